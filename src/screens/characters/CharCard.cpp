#include "screens/characters/CharCard.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "foundation/NumberText.h"
#include "game/GameManager.h"
#include "model/CharTemplate.h"
#include "model/NetworkItem.h"
#include "tables/GameText.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionCharacters.h"
#include "ui/UIFunctionSkills.h"
#include "ui/UIFunctionSteps.h"
#include "ui/Widgets.h"

namespace sorvane {

void ShowCharCard(UIElement& card, const CharTemplate& charTemplate, int StarGrade, bool IsPreview) {
    const int top = static_cast<int>(charTemplate.LevelDatas.size());
    const CharTemplate::LevelData& level = charTemplate.LevelDatas[static_cast<size_t>(std::clamp(StarGrade, 1, top)) - 1];
    SpriteMaster::GetCharacterSprite(card.Images[0], charTemplate.CharSpriteID, CharSpriteType::Full);
    UIFunction::SetCharInfoPortraitImageOffset(card.RectTrans[0], charTemplate.PortraitOffSetX, charTemplate.PortraitOffSetY,
                                               charTemplate.PortraitSize);
    card.Labels[0].SetText(ToText(charTemplate.Age));
    card.Labels[1].SetText(GameText::GetCombatStyles({charTemplate.CombatProficency1, charTemplate.CombatProficency2}));
    card.Labels[2].SetText(charTemplate.Description);
    UIFunction::SetStarPanel(card.SubLists[0][CharCard::Stars], std::max(StarGrade, 1), 5);
    UIFunction::SetCharStatTheFive(card.SubLists[0][CharCard::Stats], level);
    UIFunction::SetCharInfoCharProperty(card.SubLists[0][CharCard::Property], level.PropertyID);
    UIElement& talents = card.SubLists[0][CharCard::Talents];
    talents.Labels[0].SetText("0/" + ToText(level.TalentMax));
    talents.Images[0].SetFill(0);
    UIFunction::SetCharTemplateCombatSkills(card.SubLists[1], charTemplate.InnerStrengthPreset, charTemplate.UltimatePreset,
                                            charTemplate.SStrike1Preset, charTemplate.SStrike2Preset, StarGrade + IsPreview, IsPreview);

    const bool hasNext = StarGrade > 0 && StarGrade < top;
    card.GameObjects[0].SetShown(hasNext);
    card.GameObjects[CharCard::UpgradeButton].SetShown(hasNext);
    if (!hasNext) return;
    const int cost = charTemplate.LevelDatas[static_cast<size_t>(StarGrade)].Cost;
    const int held = GameManager::GetItemAmount(NetworkItemFactory::GetCharacterChipID(charTemplate.CharID));
    card.Labels[3].SetText(ToText(held) + "/" + ToText(cost));
    card.Images[1].SetFill(static_cast<float>(held) / std::max(static_cast<float>(cost), 0.00001f));
}

}  // namespace sorvane
