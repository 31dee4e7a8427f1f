#pragma once

#include "Look.h"

namespace people {

// Heads are drawn around the middle of the face: the chin is 108 below, the crown 120 above.
// The hair that falls behind the shoulders comes before the body.
void DrawHairBehind(Canvas&, const Look&);
void DrawHead(Canvas&, const Look&);
Tint SkinOf(const Look&);

}  // namespace people
