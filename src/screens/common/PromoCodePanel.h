#pragma once

#include "ui/UIControl.h"

namespace sorvane {

enum class APIError : int32_t;
enum class APIRequestFunc : int32_t;

// Takes a code of a promotion. Its rewards come by mail.
class PromoCodePanel : public UIControl {
public:
    static inline Ref<PromoCodePanel> Instance;

    static void StartPromoCodePanel();

    void OnSceneLoad() override;
    void mShow() override;
    bool CanBeClosePage() override { return true; }

private:
    void OnConfirm();
    void OnPromoCodeRedeemFailure(APIRequestFunc func, APIError error);
};

}  // namespace sorvane
