#include "app/TopMenu.h"

namespace sorvane {

void TopMenu::OnClickReturnBtn(UIElement* entry) {
    if (entry)
        LayerControl->OnBackButtonHit();
    else
        SetTopPanelMode(TopPanelMode::Default);
}

}  // namespace sorvane
