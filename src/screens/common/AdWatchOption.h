#pragma once

#include "ui/UIControl.h"

namespace sorvane {

enum class AdRewardType : int32_t;
enum class AdsUsage : int32_t;

// Asks how a benefit is paid for: with an advert or with diamonds. Whoever asks then grants it.
class AdWatchOption : public UIControl {
public:
    static inline Ref<AdWatchOption> Instance;

    // The answer is true for diamonds, which the server takes with the benefit, and false for an advert. A month card
    // answers for the player. adsUsageID is the draw's, or -1. Whoever closes the panel gives no answer.
    static void StartAdWatchPanel(AdRewardType subject, int adsUsageID, Then<bool> onOptionConfirm);
    static bool IsPanelActive() { return Instance && Instance->IsPanelShown(); }
    static void ClosePanel();

    void OnSceneLoad() override;
    void ForceQuit() override;
    bool CanBeClosePage() override { return true; }

private:
    void OnConfirmAdOption();
    void OnConfirmPayOption();
    void Answer(bool hasPaid);

    AdsUsage currentAdsUsage_{};
    Then<bool> onOptionConfirmAction_;
};

}  // namespace sorvane
