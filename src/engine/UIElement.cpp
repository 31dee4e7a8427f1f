#include "engine/UIElement.h"

#include <algorithm>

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
#include "foundation/Log.h"

namespace sorvane {

namespace {

// All stand-ins are below one hidden object that is kept through every scene.
SceneObject& StandIns() {
    // Made at first use, and again should the object be gone.
    static Ref<SceneObject> holder;
    if (!holder) {
        holder = SceneObject::Create("StandIns", TheEngine().Page());
        holder->SetShown(false);
        TheEngine().Scenes.Keep(*holder);
    }
    return *holder;
}

// A SceneObject is the object itself and a LayoutGroup needs settings, so neither fits the plain
// Add.
template <class T>
T& AddTo(SceneObject& object) {
    if constexpr (std::is_same_v<T, SceneObject>)
        return object;
    else if constexpr (std::is_same_v<T, LayoutGroup>)
        return object.Add<LayoutGroup>(LayoutSettings{});
    else
        return object.Add<T>();
}

// One for each type, shared by all who miss a slot: what one caller sets on it, the next one finds
// there.
template <class T>
T& StandIn() {
    static Ref<T> standIn;
    if (!standIn) standIn = AddTo<T>(SceneObject::Create("StandIn", StandIns()));
    return *standIn;
}

}  // namespace

template <class T>
T* Slots<T>::Find(int index) const {
    // Within the count the list alone answers, even with null for a gap or a widget that is gone.
    // With 3 items, 1 is read here, while 7 and -1 are searched among the names.
    if (index >= 0 && index < Count()) return items_[static_cast<size_t>(index)];
    const auto found = std::ranges::find(named_, index, &std::pair<int, Ref<T>>::first);
    return found == named_.end() ? nullptr : found->second.Get();
}

template <class T>
T& Slots<T>::operator[](int index) const {
    if (T* item = Find(index)) return *item;
    element_->LogMissing(name_, index);
    return StandIn<T>();
}

template <class T>
std::vector<int> Slots<T>::Filled() const {
    std::vector<int> filled;
    for (int i = 0; i < Count(); ++i)
        if (items_[static_cast<size_t>(i)]) filled.push_back(i);
    for (const auto& [name, item] : named_) filled.push_back(name);
    return filled;
}

template <class T>
void Slots<T>::Set(int index, T& item) {
    // A name is appended, and Find returns the first of equal ones, whereas a number replaces what
    // was there. Setting 4 in a list of 2 makes it 5 long, with 2 and 3 empty. A number that is no
    // name must not be negative.
    if (IsName(index)) return void(named_.emplace_back(index, item));
    if (index >= Count()) items_.resize(static_cast<size_t>(index) + 1);
    items_[static_cast<size_t>(index)] = item;
}

template <class T>
void Slots<T>::Relink(const CopiedObjects& copied) {
    for (Ref<T>& item : items_) copied.Relink(item);
    for (auto& [name, item] : named_) copied.Relink(item);
}

// The members are defined in this file, so each type whose slots are used elsewhere needs a line
// here to link.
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
template class Slots<UIElement>;
template class Slots<LayoutGroup>;
template class Slots<FadeGroup>;

const Slots<UIElement>& UIElement::Lists::operator[](int index) const {
    const auto found = lists_.find(index);
    return found == lists_.end() ? none_ : found->second;
}

void UIElement::Lists::Add(int list, UIElement& item) {
    // A new list starts as a copy of the empty one, which brings along the owner and the name for
    // log lines.
    Slots<UIElement>& items = lists_.try_emplace(list, none_).first->second;
    items.Set(items.Count(), item);
}

// Once for each slot of a layout, however many elements are made from it.
void UIElement::LogMissing(const char* slots, int index) const {
    if (Object().Parent() == &StandIns()) return;
    TheEngine().Layouts.LogOnce((layout_ ? *layout_ : Object().FullName()) + " has no " + slots + "[" + NameOfNumber(index) + "]");
}

void UIElement::SetOnClickAction(const std::vector<Action>& actions) {
    if (actions.empty()) LogInfo(Object().Name() + " loses all its actions");
    // Leaves an empty map rather than none, so a later click is logged as an invalid id.
    if (actions.empty() || !OnClickActions) ResetActions();
    for (size_t i = 0; i < actions.size(); ++i) (*OnClickActions)[static_cast<int>(i)] = actions[i];
}

void UIElement::SetOnClickAction(Action action) { SetOnClickAction(std::vector{std::move(action)}); }

void UIElement::AddAction(int actionId, Action action) {
    if (!OnClickActions) ResetActions();
    if (OnClickActions->contains(actionId))
        LogInfo("Overriding existing Action on [" + Object().Name() + "] Action ID: " + NameOfNumber(actionId));
    (*OnClickActions)[actionId] = std::move(action);
}

void UIElement::On(int actionId, std::function<void()> action) {
    On(actionId, [action = std::move(action)](UIElement&) { action(); });
}

void UIElement::On(int actionId, Action action) {
    if (!OnClickActions) ResetActions();
    (*OnClickActions)[actionId] = std::move(action);
}

void UIElement::OnClick(int actionId) {
    if (!OnClickActions) return LogWarning(Object().Name() + ": OnClickAction is null");
    const auto found = OnClickActions->find(actionId);
    if (found == OnClickActions->end()) return LogWarning(Object().Name() + ": invalid Action ID " + NameOfNumber(actionId));
    // A copy runs, because it may replace itself or destroy the element.
    if (const Action action = found->second) action(*this);
}

bool UIElement::OnCall(std::string_view operation, int argument) {
    if (operation != "OnClick") return false;
    OnClick(argument);
    return true;
}

// The copy's slots also have to know whose they are.
void UIElement::Relink(const CopiedObjects& copied) {
    OnClickActions.reset();
    // Each Slots member has to be in this list. One left out would keep the original's widgets and
    // log under its name. The empty list counts too, since Add copies it.
    const auto relink = [&](auto&... slots) { ((slots.element_ = this, slots.Relink(copied)), ...); };
    relink(Labels, Outlines, Images, RawImages, Animations, InputFields, Sliders, Buttons, RectTrans, GameObjects, Particles, LayoutGroups,
           CanvasGroups, Elements, SubLists.none_);
    for (auto& [number, list] : SubLists.lists_) relink(list);
}

}  // namespace sorvane
