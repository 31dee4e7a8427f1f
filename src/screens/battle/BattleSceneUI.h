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
    static void SetInventoryAlert(bool IsActive);

    // ---- the page: BattleSceneUI.cpp
    // The stage below it, with all that stands there.
    void ShowStage(bool isShown);
    void StartBattleUI();
    void CloseBattleUI();
    void CloseEndgamePanel();
    void SetupBattleGround(const BattlegroundData* battlegroundData);
    void OnPlayerActionPhaseStart(int RoundNumber);
    void StartEndGamePanel(bool WinGame);
    void ConfirmLoseGame();
    void ToggleCommandBlock(bool isShown);

    // ---- fighters' panels: BattleSceneUIPanels.cpp
    using Stats = std::array<float, 4>;  // health and mana, each with its maximum first
    void InitPlayerInfo(const CombatantRuntime& combatant, const Stats& stats);
    void InitOpponentInfo(const CombatantRuntime& combatant, const Stats& stats);
    void SetPlayerHPCap(float NewHPCap, float HPCurrent);
    // The new values, not the change.
    void UpdatePlayerHPMPDelta(float HPValue, float MPValue, DamageType damageType);
    void UpdateOpponentHPMPDelta(float HPValue, float MPValue, DamageType damageType);
    void PlayerEvadeBlink();
    void OpponentInfoPanelExit();
    void LoadExistingSStrikePatterns(CombatantRuntime& combatant);
    void UpdateSkillPatternState(const CombatantRuntime& combatant);
    void ToggleSkillPatternFlash(int SlotID, bool status);
    void ToggleAllSkillPatternFlash(bool ToggleOn);
    void ToggleHPBarTutorialBlinkLoop(bool ToggleOn);
    void ToggleMPBarTutorialBlinkLoop(bool ToggleOn);
    SceneObject& GetPlayerHPBarTransform() const;
    SceneObject& GetPlayerMPBarTransform() const;

    // ---- status icons and teammates: BattleSceneUIStatus.cpp
    // Hidden until its step is played. Returns its number, from 1.
    int AddStatusEffectIcon(bool IsPlayerFaction, StatusEffectNature StatusNature, int SpriteID, int TurnRemain);
    void SetStatusIconCount(int icon, int count);
    void ActivateIcon(int icon);
    void TerminateStatusIconEnd(int icon);
    void ShowStatusGainNotice(bool IsPlayerFaction, const std::string& statusName, StatusEffectNature nature, Done OnEnd);
    void ShowStatusLossNotice(bool IsPlayerFaction, const std::string& statusName, StatusEffectNature nature, Done OnEnd);
    void UpdateTeamOrder(const std::vector<TeamOrder>& teamOrders, bool IsPlayer, bool PlayerAnimation);
    static Color GetStatusNatureColor(StatusEffectNature nature);
    void LogStatusIcons() const;

    // ---- banners: BattleSceneUIBanners.cpp
    void StartBattlePanel(Done OnEnd);
    void StartFadeIn(Done OnEnd);
    void StartCombatSkillAnim(bool IsGroup1, int SkillID, int SpriteID, Done OnEnd);
    void StartCombatantKOAnim(Done OnEnd);

    // ---- friends' strikes: BattleSceneUIHelpers.cpp
    void RefreshReinforcementButton();

    void OnSceneLoad() override;
    void Open() override {}
    void mShow() override {}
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
    void StartRetreat();
    void StartInventory();
    void ShowFighter(CombatantRuntime& combatant);
    static void Note(const std::string& key);

    void BindBars(FighterPanel& panel, int firstID);
    void SetHPMP(FighterPanel& panel, const Stats& stats);
    void PlayerDamageText(float Damage, DamageType damageType);
    void SetActiveSkillPatternDisplay(UIElement& icon, int ActiveSkillID, const std::vector<int>& MatrixCombination);
    void SetSkillPatternColors(UIElement& icon, std::span<const int> Combo, bool HasMana, bool IsOpen);

    void RearrangeIcons(bool IsPlayerFaction);
    UIElement* FindIcon(int icon, bool& isPlayer);
    void ShowNotice(bool IsPlayerFaction, const std::string& statusName, StatusEffectNature nature, bool isGain, Done OnEnd);
    void SetupTeammateTab(UIElement& tab, int CombatantID, bool isDead);
    void ClearTeammateTabList(FighterPanel& panel);

    void SetAnchor(SceneObject& part, SceneObject& Anchor, float StartScale);

    void InitReinforcementPanel();
    void StartReinforcementPanel();
    void ExitReinforcement();
    void OnRefreshHit();
    std::vector<const dbPlayerInfo*> GetHelperListFromCollection(std::vector<const FriendshipInfoCollection*> HelperList,
                                                                 const std::vector<int>* ExistingIDs);
    void RefreshFriendList(const std::vector<const dbPlayerInfo*>& FriendList, bool PlayerAnim);
    void SetupReinForcementTab(UIElement& tab, const dbPlayerInfo& playerInfo);
    void SelectReinforcement(int PLY_ID);
    void ViewFriendHelpCharInfo(int PLY_ID);
    void ShowHelper(const dbPlayerCharacter& record);

    std::array<FighterPanel, 2> panels_;  // the opponent's, the player's
    int StatusIconAutoID = 0;

    OrderedMap<int, dbPlayerInfo> PlayerInfoDict;  // the friends on offer
    std::vector<Ref<UIElement>> ReinforcementTabs;
    OrderedMap<int, dbPlayerCharacter> RepresentativeCharDict;
};

}  // namespace sorvane
