#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "foundation/Enumeration.h"
#include "foundation/OrderedMap.h"
#include "model/CharData.h"
#include "model/CombatSkillSlot.h"
#include "model/GuildCharData.h"
#include "server/records/CharacterRecords.h"
#include "ui/UIControl.h"

namespace sorvane {

// The character sheet, with five tabs. It shows the character being raised, whose martial arts and résumé can be changed
// here, another one of the roster, or one of the guild, which has three tabs.
class UICharacterInfo : public UIControl {
public:
    static inline Ref<UICharacterInfo> Instance;

    SORVANE_NESTED_ENUM(GameMode, SinglePlay = 0, GuildMode = 1)
    SORVANE_NESTED_ENUM(ViewMode, Basic = 0, Combat = 1, Talent = 2, Ability = 3, Notification = 4)

    // Without a character, the one being raised; any other can't be changed.
    void StartCharInfo_SinglePlay(const CharData* charData = nullptr);
    void StartCharInfo_GuildMode(GuildCharData guildChar, const dbPlayerCharacter& playerChar);

    // Of the guild, while one is shown.
    std::optional<GuildCharData> CurrentGuildChar;
    // The loadout changed.
    void RefreshCombatSkillSlotsInfo();
    void RefreshCombatSkillSlotInfo(CombatSkillSlot skillSlot);
    // The résumé changed. Without a character, the one that is shown.
    void UpdateCharTalentPanel(const CharData* charData = nullptr);

    void OnSceneLoad() override;
    void Open() override { mShow(); }
    void mShow() override;
    void mClose() override;
    bool CanBeClosePage() override { return true; }

private:
    // ---- page and header: UICharacterInfo.cpp ----
    const CharData& Character() const;
    ICharCombatSkills& CombatSkills();
    UIElement& Tab(ViewMode tab) const;
    UIElement& Header() const;
    void StartPage();
    void SelectTab(ViewMode tab, bool isTap);
    void MoveCharStatPanel(ViewMode tab);
    void SetTheFive(const std::array<int, 5>& values);
    void SetupCharStat_SinglePlay();
    void SetupCharStat_GuildMode();
    // ---- Basic: UICharacterInfoBasic.cpp ----
    void StartBasicInfo(bool isTap);
    void StartBasicInfo_GuildMode(bool isTap);
    void ShowLivelihood(bool shown);
    void UpdateCharBasicTab();
    void UpdateCharBasicTab_GuildMode(const std::string& unknown);
    void ListCharStatus();
    // ---- the other tabs: UICharacterInfoTabs.cpp ----
    void InitTabs();
    void StartCombatInfo();
    void StartTalentInfo();
    void StartAbilityInfo();
    void StartEventLog();
    void UpdateInnerSkillTab(int InnerStrengthID, int SkillLevel, int OverrideLevel);
    void UpdateSpecialStrikeSkillTab(UIElement& tab, bool IsUnlock, int SpecialStrikeID, int SkillLevel, int OverrideLevel);
    void OnSkillSlotSelected(CombatSkillSlot slot);
    void OnCombatSkillSelected(UIElement& entry);
    void StartTalentEditPanel();
    void UpdateAbilityList();
    void LoadNotificationLogList();

    GameMode currentMode_ = GameMode::SinglePlay;
    std::optional<CharData> lockedCharacter_;  // one that is not being raised, and so can't be changed
    dbPlayerCharacter pcrData_;
    std::vector<Ref<UIElement>> charStatusTabs_;
    OrderedMap<int, Ref<UIElement>> talentTabDict_;
    Ref<UIElement> currentExpandedTab_, currentExpandedTalent_;
    TaskHandle blur_;
};

}  // namespace sorvane
