/*
 * Fills tabs that already exist with a character, a fighter, a talent or the five base stats. The
 * functions look up in the tables what only an id names, and write texts, pictures, bars and tap
 * actions into the parts that the layout constants address. Nothing is kept here between calls;
 * what lasts is in the tab. Since a tab may show something else later, parts are switched off as
 * well as on, and a talent's selection has to be set after the setup that clears it.
 */
#include "ui/UIFunctionCharacters.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "layouts/Common/FiveStats.h"
#include "layouts/Common/Property.h"
#include "layouts/Daily/OpponentTab.h"
#include "layouts/UIPrefabs/CharacterTab.h"
#include "layouts/UIPrefabs/CharacterTabAlt.h"
#include "layouts/UIPrefabs/TalentTab.h"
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

using layouts::Common::FiveStats, layouts::Common::Property, layouts::Daily::OpponentTab, layouts::UIPrefabs::CharacterTab,
    layouts::UIPrefabs::CharacterTabAlt, layouts::UIPrefabs::TalentTab;

namespace {

constexpr int kStars = 5, kTalentDots = 6;
constexpr float kFullBar = 60;  // a stat that fills its bar

// Not clamped: 12 of 30 gives 0.4 and 45 of 30 gives 1.5. A whole of 0 or less gives 1, a full
// bar, and so is never divided by.
float Share(int value, int whole) { return whole > 0 ? static_cast<float>(value) / static_cast<float>(whole) : 1; }

}  // namespace

void ShowRepresentative(Image& portrait, int characterID) {
    const CharTemplate* person = Tables().GetCharTemplate(characterID);
    const CombatCharData* fighter = Tables().GetNPCCombatant(characterID);
    // The template wins if both tables know the id. The fighter is read only where there is no
    // template, and this condition has made sure that it then exists.
    if (person || fighter)
        return SpriteMaster::GetCharacterSprite(portrait, person ? person->CharSpriteID : fighter->SpriteID,
                                                CharSpriteType::MainCharThumbnail);
    SpriteMaster::CancelOrder(portrait.Object().InstanceId());  // what it still waits for is another one's
    portrait.SetSprite(SpriteMaster::GetGeneralSprite(GeneralSprite::QuestionMark));
}

void SetupCharEntryTab(UIElement& tab, int spriteID, int starGrade, const std::string& characterName, UIElement::Action onClickAction) {
    ShowParts(tab, {CharacterTab::Frame, CharacterTab::NamePlate, CharacterTab::Arrow}, true);
    ShowParts(tab, {CharacterTab::StatusPlate, CharacterTab::Lock}, false);
    tab[CharacterTab::Name].SetText(characterName);
    tab[CharacterTab::Status].SetDrawn(false);
    SpriteMaster::GetCharacterSprite(tab[CharacterTab::Portrait], spriteID, CharSpriteType::MainCharThumbnail);
    SetStarPanel(tab[CharacterTab::Stars], starGrade, kStars);
    tab.On(CharacterTab::Open, std::move(onClickAction));
}

// Builds on the plain overload, which hides the status and its plate, so the status has to be
// written after that call. An empty status leaves no bare plate behind.
void SetupCharEntryTab(UIElement& charEntry, const CharData& charData, UIElement::Action onClickAction, PCRStatusEnum pcrStatus) {
    SetupCharEntryTab(charEntry, charData.CharSpriteID, charData.StarGrade, charData.CharacterName, std::move(onClickAction));
    const std::string status = GameText::PCRStatus(pcrStatus);
    charEntry[CharacterTab::Status].SetDrawn(true);
    charEntry[CharacterTab::Status].SetText(status);
    charEntry[CharacterTab::StatusPlate].SetShown(!status.empty());
}

void SetupGameStoreCharEntryTab(UIElement& charEntry, const CharTemplate& charTemplate, int displayStarGrade,
                                UIElement::Action onClickAction, int charChipCount, int requiredChipCount) {
    // The number of LevelDatas is the highest grade. With five of them, grade 0 shows shade and
    // lock, grade 3 the chips, and grade 5 the mark of the top grade.
    const int topGrade = static_cast<int>(charTemplate.LevelDatas.size());
    const bool isOwned = displayStarGrade > 0, isTop = displayStarGrade >= topGrade;
    ShowParts(charEntry, {CharacterTabAlt::Shade, CharacterTabAlt::Lock}, !isOwned);
    charEntry[CharacterTabAlt::Chips].SetShown(isOwned && !isTop);
    charEntry[CharacterTabAlt::TopGrade].SetShown(isTop);
    charEntry[CharacterTabAlt::Name].SetText(charTemplate.CharName);
    SpriteMaster::GetCharacterSprite(charEntry[CharacterTabAlt::Portrait], charTemplate.CharSpriteID, CharSpriteType::MainCharThumbnail);
    charEntry[CharacterTabAlt::Count].SetText(ToText(charChipCount) + "/" + ToText(requiredChipCount));
    charEntry[CharacterTabAlt::Bar].SetFill(Share(charChipCount, requiredChipCount));
    SetStarPanel(charEntry[CharacterTabAlt::Stars], displayStarGrade, kStars);
    charEntry.On(CharacterTabAlt::Open, std::move(onClickAction));
}

void SetupTouramentOpponentCharTab(UIElement& tab, const CombatCharData& data, int number, bool isDefeated) {
    tab[OpponentTab::Name].SetText(data.DisplayName);
    tab[OpponentTab::Title].SetText(data.Title);
    tab[OpponentTab::Number].SetText(ToText(number));
    // Cut down to whole stars and held to the five of the panel: 4.7 gives 4 and 6.2 gives 5.
    SetStarPanel(tab[OpponentTab::Stars], std::min(TruncateToInt(data.StarGrade), kStars), kStars);
    SpriteMaster::GetCharacterSprite(tab[OpponentTab::Portrait], data.SpriteID, CharSpriteType::Thumbnail);
    tab[OpponentTab::Check].SetDrawn(isDefeated);
    // Holds its own copy of the fighter, because the tap comes after this call, when the caller's
    // object may be gone.
    tab.On(OpponentTab::Open, [data] { UICombatantInfo::StartCombatantInfo(data); });
}

// Clears marks only. Texts, icon and EntryID stay until SetupTalentTab, which starts with this,
// writes them.
void ResetTalentTab(UIElement& entry) {
    entry.ToggleValue = false;
    ShowParts(entry, {TalentTab::Check, TalentTab::EquippedPlate, TalentTab::New}, false);
    entry[TalentTab::Glow].Object().SetShown(false);
    entry[TalentTab::Moves].Rewind();
    entry[TalentTab::Dots].Object().SetShown(false);
}

void SetupTalentTab(UIElement& entry, const Talent& data, bool viewOnly, UIElement::Action onClickAction, TalentTabState state) {
    ResetTalentTab(entry);
    // The plate shows for Equiped and NotOwned alike; the part on the next line tells the two
    // apart.
    entry[TalentTab::EquippedPlate].SetShown(state != TalentTabState::Default);
    entry[TalentTab::Equipped].Object().SetShown(state == TalentTabState::Equiped);
    SetTalentDotPanel(entry[TalentTab::Dots], data.TalentCost, kTalentDots);
    entry.EntryID = data.TalentID;
    entry[TalentTab::Name].SetText(data.TalentName);
    entry[TalentTab::Kind].SetText(GameText::GetTalentType2(data.TalentType2));
    entry[TalentTab::Effect].SetText(data.TalentEffectInfo);
    entry[TalentTab::Description].SetText(data.TalentStoryInfo);
    entry[TalentTab::Paper].SetTakesTouches(!viewOnly);
    entry[TalentTab::Icon].SetSprite(SpriteMaster::GetTalentIconSprite(data.TalentSpriteID));
    if (onClickAction) entry.On(TalentTab::Open, std::move(onClickAction));
}

// To be called after SetupTalentTab, whose reset takes both marks away again.
void ToggleTalentSelection(UIElement& entry, bool isSelected) {
    entry[TalentTab::Check].SetShown(isSelected);
    entry[TalentTab::Glow].Object().SetShown(isSelected);
}

void SetCharInfoCharProperty(UIElement& tab, int propertyID) {
    const Talent* talent = Tables().GetTalent(propertyID);
    // An unknown id leaves the tab with whatever it showed before.
    if (!talent) return LogError("Invalid char property ID " + ToText(propertyID));
    tab[Property::Name].SetText(talent->TalentName);
    tab[Property::Kind].SetText(GameText::GetTalentType2(talent->TalentType2));
    tab[Property::Effect].SetText(talent->TalentEffectInfo);
    tab[Property::Icon].SetSprite(SpriteMaster::GetTalentIconSprite(talent->TalentSpriteID));
}

void SetCharStatTheFive(UIElement& charStat, const CharTemplate::LevelData& levelData) {
    // Entry i goes to the parts Value + i and Bar + i, so this order is that of the rows, and the
    // layout has to number each set of five in one run.
    const int stats[] = {levelData.Strength, levelData.Constitution, levelData.Dexerity, levelData.Insight, levelData.Fortune};
    for (int i = 0; i < 5; ++i) {
        charStat[FiveStats::Value + i].SetText(ToText(stats[i]));
        // A stat of 45 fills three quarters; one above 60 gives more than 1, as nothing is capped
        // here.
        charStat[FiveStats::Bar + i].SetFill(static_cast<float>(stats[i]) / kFullBar);
    }
}

void SetCharStatIncrement(UIElement& charStat, const std::optional<std::array<int, 5>>& incrementValues) {
    for (int i = 0; i < 5; ++i) {
        Image& bar = charStat[FiveStats::Increase + i];
        bar.Object().SetShown(incrementValues.has_value());
        // The fill is the increase alone, on the scale of the base bars: 15 gives 0.25 whatever
        // the base stat is.
        if (incrementValues) bar.SetFill(static_cast<float>((*incrementValues)[static_cast<size_t>(i)]) / kFullBar);
    }
}

}  // namespace sorvane::UIFunction
