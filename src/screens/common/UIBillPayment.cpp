#include "screens/common/UIBillPayment.h"

#include "engine/SceneObject.h"
#include "engine/UIElement.h"

namespace sorvane {

void UIBillPayment::UpdateMiniTab() {}
void UIBillPayment::ClosePaymentMiniTab() {}
void UIBillPayment::StartBillPaymentPanel() {}
void UIBillPayment::TryCloseBillPanel() {}
void UIBillPayment::OnSceneLoad() { Layer = UILayer::GameAction; }
void UIBillPayment::Open() { monthBackTrack_ = 0; }
void UIBillPayment::ForceQuit() { ShowPanel(false); }

}  // namespace sorvane
