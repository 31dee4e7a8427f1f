#include "engine/Element.h"

#include "engine/Button.h"
#include "engine/ClipPlayer.h"
#include "engine/CopiedObjects.h"
#include "engine/Engine.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/LayoutGroup.h"
#include "engine/Layouts.h"
#include "engine/Particles.h"
#include "engine/SceneObject.h"
#include "engine/Scenes.h"
#include "engine/Slider.h"

namespace sorvane {

namespace {

// All stand-ins are below one hidden object that is kept through every scene.
SceneObject& StandIns() {
    // The reference turns empty if the holder is destroyed, and the next call then makes a new
    // one.
    static Ref<SceneObject> holder;
    if (!holder) {
        holder = SceneObject::Create("StandIns", &TheEngine().Page());
        holder->SetShown(false);
        TheEngine().Scenes.Keep(*holder);
    }
    return *holder;
}

template <class T>
T& AddTo(SceneObject& object) {
    if constexpr (std::is_same_v<T, SceneObject>)
        return object;
    else if constexpr (std::is_same_v<T, LayoutGroup>)
        return object.Add<LayoutGroup>(LayoutSettings{});
    else
        return object.Add<T>();
}

// Of the class that all elements of layouts have.
template <>
Element& AddTo<Element>(SceneObject& object) {
    // The registered class may be one derived from Element. If Make gives nothing of that kind, a
    // plain Element takes its place.
    auto* element = dynamic_cast<Element*>(TheEngine().Layouts.Make("element", object));
    return element ? *element : object.Add<Element>();
}

template <class T>
T& StandIn() {
    // There is one for each type, so what one caller sets on it is still there for the next.
    static Ref<T> standIn;
    if (!standIn) standIn = AddTo<T>(SceneObject::Create("StandIn", &StandIns()));
    return *standIn;
}

}  // namespace

template <class T>
T& Slots<T>::operator[](int index) const {
    // A number within range may still have no widget, because it was never filled or its widget is
    // gone.
    if (index >= 0 && index < Count())
        if (T* item = items_[static_cast<size_t>(index)]) return *item;
    element_->LogMissing(name_, index);
    return StandIn<T>();
}

template <class T>
void Slots<T>::Set(int index, T& item) {
    // Slots may be filled in any order. Setting number 2 first makes the count 3 and leaves 0 and
    // 1 empty. The index must not be negative.
    if (index >= Count()) items_.resize(static_cast<size_t>(index) + 1);
    items_[static_cast<size_t>(index)] = item;
}

template <class T>
void Slots<T>::Relink(const CopiedObjects& copied) {
    for (Ref<T>& item : items_) copied.Relink(item);
}

// The bodies of these templates are in this source file, so a new type of slot needs its line
// here, or its users do not link.
template class Slots<Label>;
template class Slots<Outline>;
template class Slots<Image>;
template class Slots<RawImage>;
template class Slots<ClipPlayer>;
template class Slots<InputField>;
template class Slots<Slider>;
template class Slots<Button>;
template class Slots<SceneObject>;
template class Slots<Particles>;
template class Slots<Element>;
template class Slots<LayoutGroup>;
template class Slots<FadeGroup>;

const Slots<Element>& Element::Lists::operator[](int index) const {
    return index >= 0 && index < Count() ? lists_[static_cast<size_t>(index)] : none_;
}

void Element::Lists::Add(int list, Element& item) {
    // New lists are copies of the empty one, which gives them its element and name for log lines.
    if (list >= Count()) lists_.resize(static_cast<size_t>(list) + 1, none_);
    Slots<Element>& items = lists_[static_cast<size_t>(list)];
    items.Set(items.Count(), item);
}

// Once for each slot of a layout, however many elements are made from it.
void Element::LogMissing(const char* slots, int index) const {
    if (Object().Parent() == &StandIns()) return;
    TheEngine().Layouts.LogOnce((layout_ ? *layout_ : Object().FullName()) + " has no " + slots + "[" + std::to_string(index) + "]");
}

bool Element::OnCall(std::string_view operation, int argument) {
    if (operation != "OnClick") return false;
    OnClick(argument);
    return true;
}

// The copy's slots also have to know whose they are.
void Element::Relink(const CopiedObjects& copied) {
    // Copied slots still name the original element, and a missing slot would be logged for that
    // one. The empty list is included, because later lists are copied from it.
    const auto relink = [&](auto&... slots) { ((slots.element_ = this, slots.Relink(copied)), ...); };
    relink(Labels, Outlines, Images, RawImages, Animations, InputFields, Sliders, Buttons, RectTrans, GameObjects, Particles, LayoutGroups,
           CanvasGroups, SubLists.none_);
    for (Slots<Element>& list : SubLists.lists_) relink(list);
}

}  // namespace sorvane
