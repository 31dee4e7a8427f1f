#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "foundation/Enumeration.h"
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
    void mClose() override;
    bool CanBeClosePage() override { return true; }

private:
    // ---- page and header: UICharacterInfo.cpp ----
    const CharData& Character() const;
    ICharCombatSkills& CombatSkills();
    UIElement& Tab(ViewMode tab) const;
    void StartPage(GameMode mode);
    void SelectTab(ViewMode tab);
    void ShowWho(const std::string& name, int spriteID, Vector2 offset, float size, int stars, int maxStars);
    void ShowTheFive(const std::array<int, 5>& values);
    void SetupCharStat_SinglePlay();
    void SetupCharStat_GuildMode();
    // ---- Basic: UICharacterInfoBasic.cpp ----
    void StartBasicInfo();
    void UpdateCharBasicTab();
    void UpdateCharBasicTab_GuildMode();
    void ListCharStatus();
    // ---- the other tabs: UICharacterInfoTabs.cpp ----
    void InitTabs();
    void StartCombatInfo();
    void StartTalentInfo();
    void StartAbilityInfo();
    void StartEventLog();
    void OnSkillSlotSelected(CombatSkillSlot slot);
    void OnTalentTabClicked(UIElement& entry);

    GameMode currentMode_ = GameMode::SinglePlay;
    std::optional<CharData> lockedCharacter_;  // one that is not being raised, and so can't be changed
    dbPlayerCharacter pcrData_;                // of the guild's character
    std::vector<Ref<UIElement>> charStatusTabs_, talentTabs_;
    Ref<UIElement> currentExpandedTab_, currentExpandedTalent_;
};

}  // namespace sorvane
