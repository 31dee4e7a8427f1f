#include "app/TopMenu.h"

namespace sorvane {

void TopMenu::OnClickReturnBtn(UIElement*) { LayerControl->OnBackButtonHit(); }

}  // namespace sorvane
