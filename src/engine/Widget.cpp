/*
 * Keeps a widget's look and calls Changed only when a value differs; SizeChanged also notes a
 * layout change.
 */
#include "engine/Widget.h"

#include "engine/LayoutGroup.h"
#include "engine/SceneObject.h"

namespace sorvane {

void Widget::SetDrawn(bool drawn) {
    if (drawn == drawn_) return;
    drawn_ = drawn;
    Changed();
}

void Widget::SetColor(const sorvane::Color& color) {
    if (color == color_) return;
    color_ = color;
    // An undrawn widget takes the new colour silently; SetDrawn reports the change when it is
    // shown.
    if (drawn_) Changed();
}

void Widget::SetAlpha(float alpha) { SetColor({color_.r, color_.g, color_.b, alpha}); }

float Widget::PreferredWidth() const { return Object().Size().x; }
float Widget::PreferredHeight(float) const { return Object().Size().y; }
void Widget::Paint(Painter&) const {}

void Widget::SizeChanged() const {
    NoteLayoutChange(Object());
    Changed();
}

}  // namespace sorvane
