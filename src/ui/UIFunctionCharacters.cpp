#include "ui/UIFunctionCharacters.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "model/CharData.h"
#include "model/CombatCharData.h"
#include "model/GameData.h"
#include "model/PCRStatusEnum.h"
#include "model/Talent.h"
#include "server/client/ClientData.h"
#include "tables/GameText.h"
#include "ui/UICombatantInfo.h"
#include "ui/UIFunction.h"
#include "ui/Widgets.h"

namespace sorvane::UIFunction {

namespace {

constexpr int kStars = 5, kTalentDots = 6;
constexpr float kFullBar = 60;  // a stat that fills its bar

void ShowObjects(UIElement& tab, std::initializer_list<int> objects, bool shown) {
    for (const int object : objects) tab.GameObjects[object].SetShown(shown);
}

float Share(int value, int whole) { return whole > 0 ? static_cast<float>(value) / static_cast<float>(whole) : 1; }

}  // namespace

void SetupCharEntryTab(UIElement& tab, int SpriteID, int StarGrade, const std::string& CharacterName, UIElement::Action OnClickAction) {
    ShowObjects(tab, {0, 1, 3}, true);
    ShowObjects(tab, {2, 4}, false);
    tab.Labels[0].SetText(CharacterName);
    tab.Labels[1].SetDrawn(false);
    SpriteMaster::GetCharacterSprite(tab.Images[1], SpriteID, CharSpriteType::MainCharThumbnail);
    SetStarPanel(tab.SubLists[0][0], StarGrade, kStars);
    tab.SetOnClickAction(std::move(OnClickAction));
}

void SetupCharEntryTab(UIElement& charEntry, const CharData& charData, UIElement::Action OnClickAction, PCRStatusEnum PCRStatus) {
    SetupCharEntryTab(charEntry, charData.CharSpriteID, charData.StarGrade, charData.CharacterName, std::move(OnClickAction));
    const std::string status = GameText::PCRStatus(PCRStatus);
    charEntry.Labels[1].SetDrawn(true);
    charEntry.Labels[1].SetText(status);
    ShowObjects(charEntry, {2}, !status.empty());
}

void SetupGameStoreCharEntryTab(UIElement& charEntry, const CharTemplate& charTemplate, int DisplayStarGrade,
                                UIElement::Action OnClickAction, int charChipCount, int requiredChipCount) {
    const int topGrade = static_cast<int>(charTemplate.LevelDatas.size());
    const bool isOwned = DisplayStarGrade > 0, isTop = DisplayStarGrade >= topGrade;
    ShowObjects(charEntry, {0}, false);
    ShowObjects(charEntry, {1}, true);
    ShowObjects(charEntry, {2, 5}, !isOwned);
    ShowObjects(charEntry, {3}, isOwned && !isTop);
    ShowObjects(charEntry, {4}, isTop);
    charEntry.Labels[0].SetText(charTemplate.CharName);
    SpriteMaster::GetCharacterSprite(charEntry.Images[1], charTemplate.CharSpriteID, CharSpriteType::MainCharThumbnail);
    charEntry.Labels[3].SetText(ToText(charChipCount) + "/" + ToText(requiredChipCount));
    charEntry.Images[2].SetFill(Share(charChipCount, requiredChipCount));
    SetStarPanel(charEntry.SubLists[0][0], DisplayStarGrade, kStars);
    charEntry.SetOnClickAction(std::move(OnClickAction));
}

void SetupTouramentOpponentCharTab(UIElement& tab, const CombatCharData& data, int number, bool IsDefeated) {
    tab.Labels[0].SetText(data.DisplayName);
    tab.Labels[1].SetText(data.Title);
    tab.Labels[2].SetText(ToText(number));
    SetStarPanel(tab.SubLists[0][0], std::min(TruncateToInt(data.StarGrade), kStars), kStars);
    SpriteMaster::GetCharacterSprite(tab.Images[1], data.SpriteID, CharSpriteType::Thumbnail);
    tab.Images[2].SetDrawn(IsDefeated);
    tab.SetOnClickAction([data](UIElement&) { UICombatantInfo::StartCombatantInfo(data); });
}

void ResetTalentTab(UIElement& entry) {
    entry.ToggleValue = false;
    ShowObjects(entry, {0, 1}, false);
    if (entry.GameObjects.Count() > 2) ShowObjects(entry, {2}, false);
    entry.Images[5].Object().SetShown(false);
    if (entry.Animations.Count() > 0) entry.Animations[0].Rewind();
    if (entry.SubLists.Count() > 0) entry.SubLists[0][0].Object().SetShown(false);
}

void SetupTalentTab(UIElement& entry, const Talent& data, bool ViewOnly, const std::vector<UIElement::Action>& OnClickActions,
                    TalentTabState state) {
    ResetTalentTab(entry);
    ShowObjects(entry, {3}, true);
    ShowObjects(entry, {1}, state != TalentTabState::Default);
    entry.Labels[5].Object().SetShown(state == TalentTabState::Equiped);
    if (entry.SubLists.Count() > 0) SetTalentDotPanel(entry.SubLists[0][0], data.TalentCost, kTalentDots);
    entry.EntryID = data.TalentID;
    entry.Labels[0].SetText(data.TalentName);
    entry.Labels[1].SetText(GameText::GetTalentType2(data.TalentType2));
    entry.Labels[3].SetText(data.TalentEffectInfo);
    entry.Labels[4].SetText(data.TalentStoryInfo);
    entry.Images[0].SetTakesTouches(!ViewOnly);
    entry.Images[1].SetSprite(SpriteMaster::GetTalentIconSprite(data.TalentSpriteID));
    if (!OnClickActions.empty()) entry.SetOnClickAction(OnClickActions);
}

void ToggleTalentSelection(UIElement& entry, bool IsSelected) {
    entry.GameObjects[0].SetShown(IsSelected);
    entry.Images[5].Object().SetShown(IsSelected);
}

void SetCharInfoCharProperty(UIElement& tab, int propertyID) {
    const Talent* talent = Tables().GetTalent(propertyID);
    if (!talent) return LogError("Invalid char property ID " + ToText(propertyID));
    tab.Labels[0].SetText(talent->TalentName);
    tab.Labels[1].SetText(GameText::GetTalentType2(talent->TalentType2));
    tab.Labels[2].SetText(talent->TalentEffectInfo);
    tab.Images[1].SetSprite(SpriteMaster::GetTalentIconSprite(talent->TalentSpriteID));
}

void SetCharStatTheFive(UIElement& CharStat, const CharTemplate::LevelData& levelData) {
    const int stats[] = {levelData.Strength, levelData.Constitution, levelData.Dexerity, levelData.Insight, levelData.Fortune};
    for (int i = 0; i < 5; ++i) {
        CharStat.Labels[i].SetText(ToText(stats[i]));
        CharStat.Images[i].SetFill(static_cast<float>(stats[i]) / kFullBar);
    }
}

void SetCharStatIncrement(UIElement& CharStat, const std::optional<std::array<int, 5>>& IncrementValues) {
    for (int i = 0; i < 5; ++i) {
        Image& bar = CharStat.Images[6 + i];
        bar.Object().SetShown(IncrementValues.has_value());
        if (IncrementValues) bar.SetFill(static_cast<float>((*IncrementValues)[static_cast<size_t>(i)]) / kFullBar);
    }
}

}  // namespace sorvane::UIFunction
