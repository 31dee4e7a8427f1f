/*
 * Lends a page of the start menu to the shared bag, which does the work with the items itself.
 * OnSceneLoad must give the bag its element before StartInventoryPanel or mShow let it fill that
 * element. This page adds the slide and the lit tab.
 */
#include "screens/menu/UIStartMenuInventory.h"

#include "layouts/Menu/Inventory.h"
#include "model/ItemData.h"
#include "screens/menu/UIStartMenu.h"
#include "screens/store/UIItemInventory.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Menu::Inventory;

namespace {

using Bag = UIItemInventory;

}  // namespace

void UIStartMenuInventory::OnSceneLoad() {
    Layer = UILayer::StartMenu;
    Bag::Instance->SetMainPageInventory(Panel[Inventory::Bag]);
}

void UIStartMenuInventory::StartInventoryPanel(int) {
    LayerControl->OpenFullPage(*this);
    Bag::Instance->StartInventoryPanel(ItemUsagePoint::System, 3, Bag::InventoryPage::StartMenu);
}

void UIStartMenuInventory::ExitItemInventory() { LayerControl->ClosePage(this); }

void UIStartMenuInventory::SlideIn() {
    ShowPanel(true);
    Panel[Inventory::Moves].Play("CanvasSlideIn");
    UIStartMenu::Instance->SetGlowFrame(UIStartMenu::StartMenuTab::Items);
}

void UIStartMenuInventory::Open() { SlideIn(); }

void UIStartMenuInventory::mShow() {
    // A page that is already in sight doesn't slide in again, but its bag is still set up and
    // refreshed, in that order, so that it shows the present items.
    if (!IsPanelShown()) SlideIn();
    UIStartMenu::Instance->SetGlowFrame(UIStartMenu::StartMenuTab::Items);
    Bag::Instance->InitInventoryPanel(Bag::InventoryPage::StartMenu, false);
    Bag::Instance->RefreshInventoryPanel();
}

void UIStartMenuInventory::mClose() {
    if (!IsPanelShown()) return;
    Panel[Inventory::Moves].Play("CanvasSlideOut");
    HidePanelIn(0.2f);
}

// Hides at once, without the slide and the delay of mClose.
void UIStartMenuInventory::ForceQuit() { ShowPanel(false); }

// The bag decides whether the back button may close the page.
bool UIStartMenuInventory::CanBeClosePage() { return Bag::Instance->BackButtonReadyToClose(); }

}  // namespace sorvane
