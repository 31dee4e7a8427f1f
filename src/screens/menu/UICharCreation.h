#pragma once

#include <array>
#include <string>
#include <vector>

#include "foundation/Enumeration.h"
#include "foundation/OrderedMap.h"
#include "model/CharTemplate.h"
#include "model/Talent.h"
#include "ui/UIControl.h"

namespace sorvane {

// Makes a new character in four steps: who it is, what that one can do, its talents and name, and a last look. With a
// character ticket the first step is settled.
class UICharCreation : public UIControl {
public:
    static inline Ref<UICharCreation> Instance;

    SORVANE_NESTED_ENUM(SubPage, CharSelect = 0, CharInfo = 1, CharSetting = 2, CharFinalize = 3)
    SORVANE_NESTED_ENUM(CreationMode, Default = 0, OneTimeTicket = 1)

    void StartCharCreationPanel();
    void StartOneTimeTicketCharCreation(int charTemplateID, int starGrade);
    // What has been unlocked or upgraded meanwhile shows.
    static void RefreshCharTemplateList();
    static void OnUpgradeRefreshCharTempInfo(const CharTemplate& charTemplate, int starGrade);
    bool IsCharTempSelectActive() const;
    void CloseCharCreationTemplateSelction();
    void ExitCharCreation();
    void ConfirmStartGame();

    // --- for the tutorial, which lets the player tap on copies above its shade. The actions run once ---
    void SetOnLoadCompleteAction(Done action) { onCharSelectionLoadComplete_ = std::move(action); }
    void SetOnTemplateInfoLoadedAction(Done action) { SetOnLoadCompleteAction(std::move(action)); }
    void SetOnCharSettingLoaded(Done action) { onCharCreationSettingLoaded_ = std::move(action); }
    void SetOnCharFinalizeLoaded(Done action) { onCharFinalizeLoaded_ = std::move(action); }
    // The two characters that a new player can choose; empty when one is missing.
    std::vector<UIElement*> GetCharCreationTab();
    UIElement& GetCharCreationInfoPanel() const;
    Vector3 GetTemplateInfoConfirmButtonPos() const;
    void SetTutorialCharTemplateInfo(UIElement& charTemplateClone, Done onConfirm, Done onReturn);
    void CloseCharTempInfo();
    SceneObject& GetNameGenerationPanel() const;
    SceneObject& GetConfirmSettingButton() const;
    SceneObject& GetStartGameButton() const;
    // None when the player lacks the talent.
    UIElement* GetTutorialTalent1() const { return ShowTalentTab(101); }
    UIElement* GetTutorialTalent2() const { return ShowTalentTab(301); }
    void SetTutorialTalentClone1(UIElement& clone, Done onToggleOn, Done onSelectTalent);
    void SetTutorialTalentClone2(UIElement& clone, Done onSelectTalent);

    // The choice of the character lies over the roster, whose part it is.
    bool IsPanelShown() const override;
    void OnSceneLoad() override;
    void Open() override;
    void mShow() override;
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override;

private:
    struct TalentEntry {
        const Talent* Row;
        Ref<UIElement> Tab;
    };

    UIElement& Page(SubPage page) const;
    UIElement& Card(SubPage page) const;
    // One of the last three steps; the choice of the character is shown and hidden for itself.
    void ShowSubPage(SubPage page);
    void ShowSelection(bool shown);
    // The panel holds both, and shows while one of them does.
    void ShowRoot(bool shown);
    void UpdatePanel();

    // ---- the first two steps: UICharCreation.cpp ----
    void LoadCharTemplateList();
    void OnCharTemplateSelected(UIElement& entry);
    void CharTicketButtonCheck();
    void StartCharInfoPanel(const CharTemplate& charTemplate, int starGrade, bool refreshOnly);
    void OnHitCharacterUpgrade();
    void OnConfirmCharSelection();
    void ReturnToCharSelect();

    // ---- talents and name: UICharCreationSetting.cpp ----
    void InitCharSetting();
    void StartCharSetting();
    void LoadTalentList();
    void TalentFilter(TalentType2 viewType);
    void ToggleTalent(int id);
    int TalentUsage() const;
    void UpdatePotentialUsage();
    void ResetTalentSelection();
    void GenerateCharName();
    void SetCharacterName(const std::string& charName);
    void OnCompleteCharacterCreation();
    UIElement* FindTalentTab(int id) const;
    // Brings it into sight.
    UIElement* ShowTalentTab(int id) const;

    // ---- the last look: UICharCreationFinalize.cpp ----
    void InitCharFinalize();
    void StartCharFinalizePanel();
    // What the chosen talents add to the five attributes.
    std::array<int, 5> GetBaseStatTalentBonus() const;
    void SetUIFinalCharStat();
    void LoadFinalTalentList();
    Task UpdateFinalLayout();
    void StartGame(bool enableTutorial);

    SubPage currentSubpage_ = SubPage::CharSelect;
    CreationMode currentCreationMode_ = CreationMode::Default;
    OrderedMap<int, Ref<UIElement>> charTemplateTabs_;
    CharTemplate currentCharSelected_;
    int currentStarLevel_ = 0;
    bool mayStart_ = false;
    CharTemplate::LevelData currentLevelData_;
    std::vector<int> currentTalentSelection_;  // in the order of choice, as the server gets them
    std::string characterName_;
    OrderedMap<int, TalentEntry> talents_;
    Done onCharSelectionLoadComplete_, onCharCreationSettingLoaded_, onCharFinalizeLoaded_;
};

}  // namespace sorvane
