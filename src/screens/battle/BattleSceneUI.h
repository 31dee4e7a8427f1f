#pragma once

#include <array>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "foundation/Color.h"
#include "foundation/OrderedMap.h"
#include "model/DamageType.h"
#include "model/StatusEffectNature.h"
#include "server/records/CharacterRecords.h"
#include "server/records/PlayerRecords.h"
#include "ui/UIControl.h"
#include "ui/ValueSlider.h"

namespace sorvane {

class BattleModule;
class CombatantRuntime;
struct BattlegroundData;
struct FriendshipInfoCollection;
struct TeamOrder;

// The page over a battle: both fighters' panels, the banners, the player's commands, and the friends who may lend a
// strike. It shows and decides nothing. What takes a while gets what runs at its end.
class BattleSceneUI : public UIControl {
public:
    static inline Ref<BattleSceneUI> Instance;

    static bool IsBattleUIActive();
    static void SetInventoryAlert(bool isActive);

    // ---- the page: BattleSceneUI.cpp
    // The stage below it, with all that stands there.
    void ShowStage(bool isShown);
    void StartBattleUI();
    void CloseBattleUI();
    void CloseEndgamePanel();
    void SetupBattleGround(const BattlegroundData* battlegroundData);
    void OnPlayerActionPhaseStart(int roundNumber);
    void StartEndGamePanel(bool winGame);
    void ConfirmLoseGame();
    void ToggleCommandBlock(bool isShown);

    // ---- fighters' panels: BattleSceneUIPanels.cpp
    using Stats = std::array<float, 4>;  // health and mana, each with its maximum first
    void InitPlayerInfo(const CombatantRuntime& combatant, const Stats& stats);
    void InitOpponentInfo(const CombatantRuntime& combatant, const Stats& stats);
    void SetPlayerHPCap(float newHPCap, float hpCurrent);
    // The new values, not the change.
    void UpdatePlayerHPMPDelta(float hpValue, float mpValue, DamageType damageType);
    void UpdateOpponentHPMPDelta(float hpValue, float mpValue, DamageType damageType);
    void PlayerEvadeBlink();
    void OpponentInfoPanelExit();
    void LoadExistingSStrikePatterns(CombatantRuntime& combatant);
    void UpdateSkillPatternState(const CombatantRuntime& combatant);
    void ToggleSkillPatternFlash(int slotID, bool status);
    void ToggleAllSkillPatternFlash(bool toggleOn);
    void ToggleHPBarTutorialBlinkLoop(bool toggleOn);
    void ToggleMPBarTutorialBlinkLoop(bool toggleOn);
    SceneObject& GetPlayerHPBarTransform() const;
    SceneObject& GetPlayerMPBarTransform() const;

    // ---- status icons and teammates: BattleSceneUIStatus.cpp
    // Hidden until its step is played. Returns its number, from 1.
    int AddStatusEffectIcon(bool isPlayerFaction, StatusEffectNature statusNature, int spriteID, int turnRemain);
    void SetStatusIconCount(int icon, int count);
    void ActivateIcon(int icon);
    void TerminateStatusIconEnd(int icon);
    void ShowStatusGainNotice(bool isPlayerFaction, const std::string& statusName, StatusEffectNature nature, Done onEnd);
    void ShowStatusLossNotice(bool isPlayerFaction, const std::string& statusName, StatusEffectNature nature, Done onEnd);
    void UpdateTeamOrder(const std::vector<TeamOrder>& teamOrders, bool isPlayer, bool playerAnimation);
    static Color GetStatusNatureColor(StatusEffectNature nature);
    void LogStatusIcons() const;

    // ---- banners: BattleSceneUIBanners.cpp
    void StartBattlePanel(Done onEnd);
    void StartFadeIn(Done onEnd);
    void StartCombatSkillAnim(bool isGroup1, int skillID, int spriteID, Done onEnd);
    void StartCombatantKOAnim(Done onEnd);

    // ---- friends' strikes: BattleSceneUIHelpers.cpp
    void RefreshReinforcementButton();

    void OnSceneLoad() override;
    void Open() override {}
    void mShow() override;
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override;

private:
    // One side's panel. Both have the same names for what they show.
    struct FighterPanel {
        Ref<UIElement> Element;
        ValueSlider HP, MP;
        int HPCap = 0, MPCap = 0;
        std::vector<Ref<UIElement>> TeamTabs;
        std::vector<Ref<UIElement>> StatusIcons;  // in the order they came
    };
    static BattleModule& Battle();
    UIElement& HUD() const;
    FighterPanel& PanelOf(bool isPlayer) { return panels_[isPlayer]; }

    void InitBattleUI();
    void ResetBattleUI();
    void GetBattleGroundInfo();
    void ViewOpponentInfo();
    void AskToRetreat();
    void StartInventory();
    void ShowFighter(CombatantRuntime& combatant);
    static void Note(const std::string& key);

    void BindBars(FighterPanel& panel, int firstID);
    void SetHPMP(FighterPanel& panel, const Stats& stats);
    void PlayerDamageText(float damage, DamageType damageType);
    void SetActiveSkillPatternDisplay(UIElement& icon, int activeSkillID, const std::vector<int>& matrixCombination);
    void SetSkillPatternColors(UIElement& icon, std::span<const int> combo, bool hasMana, bool isOpen);

    void RearrangeIcons(bool isPlayerFaction);
    UIElement* FindIcon(int icon, bool& isPlayer);
    void ShowNotice(bool isPlayerFaction, const std::string& statusName, StatusEffectNature nature, bool isGain, Done onEnd);
    void SetupTeammateTab(UIElement& tab, int combatantID, bool isDead);
    void ClearTeammateTabList(FighterPanel& panel);

    void SetAnchor(SceneObject& part, SceneObject& anchor, float startScale);

    void InitReinforcementPanel();
    void StartReinforcementPanel();
    void ExitReinforcement();
    void OnRefreshHit();
    std::vector<const dbPlayerInfo*> GetHelperListFromCollection(std::vector<const FriendshipInfoCollection*> helperList,
                                                                 const std::vector<int>* existingIDs);
    void RefreshFriendList(const std::vector<const dbPlayerInfo*>& friendList, bool playerAnim);
    void SetupReinForcementTab(UIElement& tab, const dbPlayerInfo& playerInfo);
    void SelectReinforcement(int plyID);
    void ViewFriendHelpCharInfo(int plyID);
    void ShowHelper(const dbPlayerCharacter& record);

    std::array<FighterPanel, 2> panels_;  // the opponent's, the player's
    int StatusIconAutoID = 0;

    OrderedMap<int, dbPlayerInfo> PlayerInfoDict;  // the friends on offer
    std::vector<Ref<UIElement>> ReinforcementTabs;
    OrderedMap<int, dbPlayerCharacter> RepresentativeCharDict;
};

}  // namespace sorvane
