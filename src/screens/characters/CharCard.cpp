/*
 * Fills a character card for one star grade: portrait and texts from the template, figures from
 * the level entry of that grade, and the price of the next grade against the chips held. Entry 0
 * of LevelDatas belongs to grade 1, which both lookups depend on.
 */
#include "screens/characters/CharCard.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "foundation/NumberText.h"
#include "game/GameManagerItems.h"
#include "layouts/Characters/CharCard.h"
#include "layouts/Characters/Usage.h"
#include "model/CharTemplate.h"
#include "model/NetworkItem.h"
#include "tables/GameText.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionCharacters.h"
#include "ui/UIFunctionSkills.h"
#include "ui/UIFunctionSteps.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Characters::CharCard, layouts::Characters::Usage;

void ShowCharCard(UIElement& card, const CharTemplate& charTemplate, int starGrade, bool isPreview) {
    const int top = static_cast<int>(charTemplate.LevelDatas.size());
    // LevelDatas must not be empty, or the clamp would have its bounds reversed. Grade 0 reads
    // entry 0; with five entries, grade 7 reads entry 4.
    const CharTemplate::LevelData& level = charTemplate.LevelDatas[static_cast<size_t>(std::clamp(starGrade, 1, top)) - 1];
    SpriteMaster::GetCharacterSprite(card[CharCard::Portrait], charTemplate.CharSpriteID, CharSpriteType::Full);
    UIFunction::SetCharInfoPortraitImageOffset(card[CharCard::PortraitPlace], charTemplate.PortraitOffSetX, charTemplate.PortraitOffSetY,
                                               charTemplate.PortraitSize);
    card[CharCard::Age].SetText(ToText(charTemplate.Age));
    card[CharCard::Styles].SetText(GameText::GetCombatStyles({charTemplate.CombatProficency1, charTemplate.CombatProficency2}));
    card[CharCard::Description].SetText(charTemplate.Description);
    UIFunction::SetStarPanel(card[CharCard::Stars], std::max(starGrade, 1), 5);
    UIFunction::SetCharStatTheFive(card[CharCard::TheFive], level);
    UIFunction::SetCharInfoCharProperty(card[CharCard::Property], level.PropertyID);
    UIElement& talents = card[CharCard::Usage];
    talents[Usage::Figures].SetText("0/" + ToText(level.TalentMax));
    talents[Usage::Used].SetFill(0);
    // A preview counts as 1 in the sum: grade 2 asks for the skills of grade 3. The grade goes in
    // unclamped here, so 0 stays 0 outside a preview.
    UIFunction::SetCharTemplateCombatSkills(card[CharCard::Skills], charTemplate.InnerStrengthPreset, charTemplate.UltimatePreset,
                                            charTemplate.SStrike1Preset, charTemplate.SStrike2Preset, starGrade + isPreview, isPreview);

    // Neither a locked character nor one at the top grade has a price to show.
    const bool hasNext = starGrade > 0 && starGrade < top;
    card[CharCard::ChipsPart].SetShown(hasNext);
    card[CharCard::StarUpButton].SetShown(hasNext);
    if (!hasNext) return;
    // The index is one past that of the current grade: at grade 2, entry 2 holds the cost of grade
    // 3. The check above keeps it inside the list.
    const int cost = charTemplate.LevelDatas[static_cast<size_t>(starGrade)].Cost;
    const int held = GameManagerItems::GetItemAmount(NetworkItemFactory::GetCharacterChipID(charTemplate.CharID));
    card[CharCard::Chips].SetText(ToText(held) + "/" + ToText(cost));
    // 30 chips of 50 fill 0.6. The small lower bound keeps a cost of 0 from dividing by zero.
    card[CharCard::ChipsBar].SetFill(static_cast<float>(held) / std::max(static_cast<float>(cost), 0.00001f));
}

}  // namespace sorvane
