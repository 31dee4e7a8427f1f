/*
 * Opens the character sheet for a character of the single-player game or of the guild, and fills
 * its header. The two StartCharInfo functions store whom to show; StartPage then sets the mode,
 * shows the panel and starts the basic tab, and the tab buttons later call the Start function of
 * their own tab. Character() and CombatSkills() turn the stored state into the character that the
 * tabs read, so the mode and the stored characters have to be set before a tab is filled.
 * Portrait, stars and attributes lie on the page of the basic tab, while the name belongs to the
 * panel.
 */
#include "screens/characters/UICharacterInfo.h"

#include <cstdlib>

#include "assets/SpriteMaster.h"
#include "assets/UISound.h"
#include "assets/UISoundPlayer.h"
#include "foundation/NumberText.h"
#include "layouts/Characters/BasicTab.h"
#include "layouts/Characters/CharacterInfo.h"
#include "layouts/Common/FiveStats.h"
#include "model/CharTemplate.h"
#include "model/CharTemplateInfo.h"
#include "model/GameData.h"
#include "model/SinglePlayerData.h"
#include "server/client/ClientData.h"
#include "ui/CompanyInfoViewer.h"
#include "ui/SlideShow.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionSteps.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Characters::BasicTab, layouts::Characters::CharacterInfo, layouts::Common::FiveStats;

namespace {

// The attribute value at which a bar is full: 45 fills 45 / 60 = 0.75 of it.
constexpr float kFullBar = 60;

}  // namespace

void UICharacterInfo::OnSceneLoad() {
    Layer = UILayer::UICommon;
    // The handlers look up the mode and the character when they are clicked, so they can be set up
    // before there is a character to show.
    Panel->On(CharacterInfo::Back, [this] {
        UISoundPlayer::Play(UISound::PanelFullExit);
        LayerControl->ClosePage(this);
    });
    Panel->On(CharacterInfo::Help, [this] {
        SlideShow::StartSlideShowByID(currentMode_ == GameMode::SinglePlay ? HelpPage::CharacterSheet : HelpPage::GuildCharacter);
    });
    UIElement& tabs = Panel[CharacterInfo::Tabs];
    tabs.On(CharacterInfo::ShowBasic, [this] { StartBasicInfo(); });
    tabs.On(CharacterInfo::ShowCombat, [this] { StartCombatInfo(); });
    tabs.On(CharacterInfo::ShowTalents, [this] { StartTalentInfo(); });
    tabs.On(CharacterInfo::ShowAbilities, [this] { StartAbilityInfo(); });
    tabs.On(CharacterInfo::ShowLog, [this] { StartEventLog(); });
    Tab(ViewMode::Basic).On(BasicTab::ViewCompany, [this] { CompanyInfoViewer::ViewCompanyInfo(Character()); });
    InitTabs();
}

void UICharacterInfo::mClose() {
    ShowPanel(false);
    UIFunction::RecycleElements(talentTabs_);
    UIObjectPool::ClearSpawnsByType(UIPrefabType::TalentTab, false);
}

// A locked character goes before the one being raised. The reference points into this page or into
// SinglePlayerData, so don't hold it across a new opening of the sheet.
const CharData& UICharacterInfo::Character() const {
    return lockedCharacter_ ? *lockedCharacter_ : SinglePlayerData::Instance->CharData.value();
}

ICharCombatSkills& UICharacterInfo::CombatSkills() {
    // Guild mode needs CurrentGuildChar, which StartCharInfo_GuildMode stores before the page
    // starts.
    if (currentMode_ == GameMode::GuildMode) return *CurrentGuildChar;
    return lockedCharacter_ ? *lockedCharacter_ : SinglePlayerData::Instance->CharData.value();
}

// The pages lie in the order of ViewMode, whose number is the index: Talent is page 2.
UIElement& UICharacterInfo::Tab(ViewMode tab) const { return Panel[CharacterInfo::Pages][static_cast<int>(tab)]; }

// ---- opening ----

void UICharacterInfo::StartCharInfo_SinglePlay(const CharData* charData) {
    // Cleared first, so that a call without a character doesn't keep the one of an earlier opening
    // and Character() falls back to the one being raised.
    lockedCharacter_.reset();
    if (charData) lockedCharacter_ = *charData;
    CurrentGuildChar.reset();
    StartPage(GameMode::SinglePlay);
}

void UICharacterInfo::StartCharInfo_GuildMode(GuildCharData guildChar, const dbPlayerCharacter& playerChar) {
    // The tabs take an empty lockedCharacter_ as leave to change things, so clearing it also makes
    // the martial arts of a guild character open to choice.
    lockedCharacter_.reset();
    CurrentGuildChar = std::move(guildChar);
    pcrData_ = playerChar;
    StartPage(GameMode::GuildMode);
}

void UICharacterInfo::StartPage(GameMode mode) {
    currentMode_ = mode;
    UISoundPlayer::Play(UISound::PanelFullStart);
    // The guild knows nothing of abilities and of what happened.
    for (const auto button : {CharacterInfo::AbilityButton, CharacterInfo::LogButton})
        Panel[CharacterInfo::Tabs][button].SetShown(mode == GameMode::SinglePlay);
    ShowPanel(true);
    // Filled before the page is handed to LayerControl, so a fresh opening isn't taken for a
    // change of tabs and gets no tab sound on top of the opening one.
    StartBasicInfo();
    LayerControl->OpenPopUpPage(*this);
}

void UICharacterInfo::SelectTab(ViewMode tab) {
    const int selection = static_cast<int>(tab);
    // The sound is for a real change of tabs on the current page; a click on the tab that is
    // already shown stays silent. This has to be asked before OnTabPanelSelect, which changes what
    // is shown.
    if (LayerControl->Current() == this && !Tab(tab).Object().Shown()) UISoundPlayer::Play(UISound::TabControlHit);
    UIFunction::OnTabPanelSelect(Panel[CharacterInfo::Tabs], Panel[CharacterInfo::Pages].All(), selection);
}

// ---- the header: who it is, and the five attributes ----

void UICharacterInfo::ShowWho(const std::string& name, int spriteID, Vector2 offset, float size, int stars, int maxStars) {
    Panel[CharacterInfo::Name].SetText(name);
    UIElement& header = Tab(ViewMode::Basic);
    SpriteMaster::GetCharacterSprite(header[BasicTab::Portrait], spriteID, CharSpriteType::Full);
    UIFunction::SetCharInfoPortraitImageOffset(header[BasicTab::PortraitPlace], offset.x, offset.y, size);
    // A grade can be negative; just its size counts for the stars, so -3 shows as 3.
    UIFunction::SetStarPanel(header[BasicTab::Stars], std::abs(stars), maxStars);
}

// Value i goes to the text Value + i and the bar Bar + i, so callers have to keep the order
// strength, constitution, dexterity, insight, fortune.
void UICharacterInfo::ShowTheFive(const std::array<int, 5>& values) {
    UIElement& charStat = Tab(ViewMode::Basic)[BasicTab::TheFive];
    for (int i = 0; i < 5; ++i) {
        const int value = values[static_cast<size_t>(i)];
        charStat[FiveStats::Value + i].SetText(ToText(value));
        charStat[FiveStats::Bar + i].SetFill(static_cast<float>(value) / kFullBar);
    }
}

// Needs a CharTemplateID that the tables know. The talent tab calls this too, so that the header
// follows a changed résumé.
void UICharacterInfo::SetupCharStat_SinglePlay() {
    const CharData& character = Character();
    const CharTemplate& row = *Tables().GetCharTemplate(character.CharTemplateID);
    ShowWho(character.CharacterName, row.CharSpriteID, {row.PortraitOffSetX, row.PortraitOffSetY}, row.PortraitSize, character.StarGrade,
            5);
    ShowTheFive({character.StrengthCurrent(), character.ConstitutionCurrent(), character.DexerityCurrent(), character.InsightCurrent(),
                 character.FortuneCurrent()});
}

void UICharacterInfo::SetupCharStat_GuildMode() {
    const GuildCharData& character = *CurrentGuildChar;
    const GameData& tables = Tables();
    // BaseCharTemplateID points into one of two tables, and IsNPC tells which. CharTemplateInfo
    // then brings either row to one shape. Without a row the header is left as it is.
    const CombatCharData* npc = character.IsNPC ? tables.GetNPCCombatant(character.BaseCharTemplateID) : nullptr;
    const CharTemplate* row = character.IsNPC ? nullptr : tables.GetCharTemplate(character.BaseCharTemplateID);
    if (!npc && !row) return;
    const CharTemplateInfo info = npc ? CharTemplateInfo(*npc) : CharTemplateInfo(*row);
    // An NPC is named by its row, a player's character by its record. The grade comes from the
    // record for both, out of 6 stars instead of the 5 of single play.
    ShowWho(npc ? npc->DisplayName : pcrData_.PCR_CharacterName, info.TemplateSprite, {info.TemplateSpriteX, info.TemplateSpriteY},
            info.TemplateSpriteSize, pcrData_.PCR_CurrentGrade, 6);
    const auto stat = [&character](CombatStat type) { return character.GetStatCurrent(type, GuildCharData::StatType::Current); };
    using enum CombatStat;
    ShowTheFive({stat(Strength), stat(Constitution), stat(Dexerity), stat(Insight), stat(Fortune)});
}

}  // namespace sorvane
