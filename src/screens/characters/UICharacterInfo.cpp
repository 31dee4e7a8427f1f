#include "screens/characters/UICharacterInfo.h"

#include <cstdlib>

#include "assets/SpriteMaster.h"
#include "assets/UISound.h"
#include "assets/UISoundPlayer.h"
#include "foundation/NumberText.h"
#include "model/CharTemplate.h"
#include "model/CharTemplateInfo.h"
#include "model/GameData.h"
#include "model/SinglePlayerData.h"
#include "ui/CompanyInfoViewer.h"
#include "ui/SlideShow.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionSteps.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

namespace {

constexpr float kFullBar = 60;

UIElement& TabControls(const UIElement& panel) { return panel.SubLists[0][0]; }

}  // namespace

void UICharacterInfo::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->SetOnClickAction({
        [this](UIElement&) {
            UISoundPlayer::Play(UISound::PanelFullExit);
            LayerControl->ClosePage(this);
        },
        [this](UIElement&) { SlideShow::StartSlideShowByID(currentMode_ == GameMode::SinglePlay ? 30 : 9999); },
    });
    const auto onTap = [this](void (UICharacterInfo::*start)()) { return [this, start](UIElement&) { (this->*start)(); }; };
    TabControls(*Panel).SetOnClickAction({onTap(&UICharacterInfo::StartBasicInfo), onTap(&UICharacterInfo::StartCombatInfo),
                                          onTap(&UICharacterInfo::StartTalentInfo), onTap(&UICharacterInfo::StartAbilityInfo),
                                          onTap(&UICharacterInfo::StartEventLog)});
    Tab(ViewMode::Basic).SetOnClickAction([this](UIElement&) { CompanyInfoViewer::ViewCompanyInfo(Character()); });
    InitTabs();
}

void UICharacterInfo::mClose() {
    ShowPanel(false);
    UIFunction::RecycleElements(talentTabs_);
    UIObjectPool::ClearSpawnsByType(UIPrefabType::TalentTab, false);
}

const CharData& UICharacterInfo::Character() const {
    return lockedCharacter_ ? *lockedCharacter_ : SinglePlayerData::Instance->CharData.value();
}

ICharCombatSkills& UICharacterInfo::CombatSkills() {
    if (currentMode_ == GameMode::GuildMode) return *CurrentGuildChar;
    return lockedCharacter_ ? *lockedCharacter_ : SinglePlayerData::Instance->CharData.value();
}

UIElement& UICharacterInfo::Tab(ViewMode tab) const { return Panel->SubLists[1][static_cast<int>(tab)]; }

// ---- opening ----

void UICharacterInfo::StartCharInfo_SinglePlay(const CharData* charData) {
    lockedCharacter_.reset();
    if (charData) lockedCharacter_ = *charData;
    CurrentGuildChar.reset();
    StartPage(GameMode::SinglePlay);
}

void UICharacterInfo::StartCharInfo_GuildMode(GuildCharData guildChar, const dbPlayerCharacter& playerChar) {
    lockedCharacter_.reset();
    CurrentGuildChar = std::move(guildChar);
    pcrData_ = playerChar;
    StartPage(GameMode::GuildMode);
}

void UICharacterInfo::StartPage(GameMode mode) {
    currentMode_ = mode;
    UISoundPlayer::Play(UISound::PanelFullStart);
    // The guild knows nothing of abilities and of what happened.
    for (const int tab : {3, 4}) TabControls(*Panel).GameObjects[tab].SetShown(mode == GameMode::SinglePlay);
    ShowPanel(true);
    StartBasicInfo();
    LayerControl->OpenPopUpPage(*this);
}

void UICharacterInfo::SelectTab(ViewMode tab) {
    const int selection = static_cast<int>(tab);
    if (LayerControl->Current() == this && !Tab(tab).Object().Shown()) UISoundPlayer::Play(UISound::TabControlHit);
    UIFunction::OnTabPanelSelect(TabControls(*Panel), Panel->SubLists[1].All(), selection);
}

// ---- the header: who it is, and the five attributes ----

void UICharacterInfo::ShowWho(const std::string& name, int spriteID, Vector2 offset, float size, int stars, int maxStars) {
    Panel->Labels[0].SetText(name);
    UIElement& header = Tab(ViewMode::Basic);
    SpriteMaster::GetCharacterSprite(header.Images[0], spriteID, CharSpriteType::Full);
    UIFunction::SetCharInfoPortraitImageOffset(header.RectTrans[3], offset.x, offset.y, size);
    UIFunction::SetStarPanel(header.SubLists[1][0], std::abs(stars), maxStars);
}

void UICharacterInfo::ShowTheFive(const std::array<int, 5>& values) {
    UIElement& charStat = Tab(ViewMode::Basic).SubLists[1][1];
    for (int i = 0; i < 5; ++i) {
        const int value = values[static_cast<size_t>(i)];
        charStat.Labels[i].SetText(ToText(value));
        charStat.Images[i].SetFill(static_cast<float>(value) / kFullBar);
    }
}

void UICharacterInfo::SetupCharStat_SinglePlay() {
    const CharData& character = Character();
    const CharTemplate& row = *GameData::Instance()->GetCharTemplate(character.CharTemplateID);
    ShowWho(character.CharacterName, row.CharSpriteID, {row.PortraitOffSetX, row.PortraitOffSetY}, row.PortraitSize, character.StarGrade,
            5);
    ShowTheFive({character.StrengthCurrent(), character.ConstitutionCurrent(), character.DexerityCurrent(), character.InsightCurrent(),
                 character.FortuneCurrent()});
}

void UICharacterInfo::SetupCharStat_GuildMode() {
    const GuildCharData& character = *CurrentGuildChar;
    const GameData& tables = *GameData::Instance();
    const CombatCharData* npc = character.IsNPC ? tables.GetNPCCombatant(character.BaseCharTemplateID) : nullptr;
    const CharTemplate* row = character.IsNPC ? nullptr : tables.GetCharTemplate(character.BaseCharTemplateID);
    if (!npc && !row) return;
    const CharTemplateInfo info = npc ? CharTemplateInfo(*npc) : CharTemplateInfo(*row);
    ShowWho(npc ? npc->DisplayName : pcrData_.PCR_CharacterName, info.TemplateSprite, {info.TemplateSpriteX, info.TemplateSpriteY},
            info.TemplateSpriteSize, pcrData_.PCR_CurrentGrade, 6);
    const auto stat = [&character](CombatStat type) { return character.GetStatCurrent(type, GuildCharData::StatType::Current); };
    using enum CombatStat;
    ShowTheFive({stat(Strength), stat(Constitution), stat(Dexerity), stat(Insight), stat(Fortune)});
}

}  // namespace sorvane
