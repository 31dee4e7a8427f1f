#include "screens/menu/UIStartMenuInventory.h"

#include "model/ItemData.h"
#include "screens/menu/UIStartMenu.h"
#include "screens/store/UIItemInventory.h"
#include "ui/Widgets.h"

namespace sorvane {

namespace {

using Bag = UIItemInventory;

}  // namespace

void UIStartMenuInventory::OnSceneLoad() {
    Layer = UILayer::StartMenu;
    Bag::Instance->SetMainPageInventory(Panel->SubLists[0][0]);
}

void UIStartMenuInventory::StartInventoryPanel(int) {
    LayerControl->OpenFullPage(*this);
    Bag::Instance->StartInventoryPanel(ItemUsagePoint::System, 3, Bag::InventoryPage::StartMenu);
}

void UIStartMenuInventory::ExitItemInventory() { LayerControl->ClosePage(this); }

void UIStartMenuInventory::SlideIn() {
    hide_.Stop();
    ShowPanel(true);
    Panel->Animations[0].Play("CanvasSlideIn");
    UIStartMenu::Instance->SetGlowFrame(UIStartMenu::StartMenuTab::Items);
}

void UIStartMenuInventory::Open() { SlideIn(); }

void UIStartMenuInventory::mShow() {
    if (!IsPanelShown()) SlideIn();
    UIStartMenu::Instance->SetGlowFrame(UIStartMenu::StartMenuTab::Items);
    Bag::Instance->InitInventoryPanel(Bag::InventoryPage::StartMenu, false);
    Bag::Instance->RefreshInventoryPanel();
}

void UIStartMenuInventory::mClose() {
    if (!IsPanelShown() || Panel->Animations[0].IsPlaying()) return;
    Panel->Animations[0].Play("CanvasSlideOut");
    hide_ = RunLater(0.2f, [this] { ShowPanel(false); });
}

void UIStartMenuInventory::ForceQuit() { ShowPanel(false); }

bool UIStartMenuInventory::CanBeClosePage() { return Bag::Instance->BackButtonReadyToClose(); }

}  // namespace sorvane
