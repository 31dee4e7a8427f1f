#include "screens/common/InAppReview.h"

namespace sorvane {

void InAppReview::RequestReview() {}

}  // namespace sorvane
