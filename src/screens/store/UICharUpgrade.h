#pragma once

#include <optional>
#include <string>

#include "server/records/ShopRecords.h"
#include "ui/UIControl.h"

namespace sorvane {

struct CharTemplate;

// A recruitable character at its star grade, and the next step: to unlock it, or to raise it by a star with its chips.
// Diamonds pay for the chips that lack.
class UICharUpgrade : public UIControl {
public:
    static inline Ref<UICharUpgrade> Instance;

    // A grade below 1 is a character that is not unlocked. Nobody can buy it without its store record, which can be loaded.
    void StartCharUpgradePanel(const CharTemplate& charTemplate, int currentStarGrade, Done onExitAction = {},
                               const dbShopData* shopData = nullptr, bool loadShopData = false);

    void OnSceneLoad() override;
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override;

private:
    void RefreshCharInfoPanel(const CharTemplate& charTemplate, int currentStarGrade, const dbShopData* shopData);
    void ShowNextGrade(const CharTemplate& charTemplate, int grade);
    void OnCharacterPurchase();
    void OnCharacterUpgrade();
    // Without a diamond figure the chips suffice.
    void StartPopup(const std::string& text, const std::string& diamonds, Done onConfirm);
    void ClosePopup();
    void UpgradeCharacter();
    void PlayUpgradeStatChangeNotification(int newGrade, Done nextAction);
    void OnUpgradeComplete(int newGrade);
    void Exit(bool isTap);
    const CharTemplate& Shown() const;

    int charTemplateID_ = -1;
    std::optional<dbShopData> charShopData_;
    Done onConfirmUpgradeAction_, onExitCharUpgrade_;
};

}  // namespace sorvane
