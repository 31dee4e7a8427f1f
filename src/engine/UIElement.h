#pragma once

#include <any>
#include <cstddef>
#include <functional>
#include <initializer_list>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/Behaviour.h"
#include "engine/Slot.h"

namespace sorvane {

class Button;
class ClipPlayer;
class FadeGroup;
class Image;
class InputField;
class Label;
class LayoutGroup;
class Outline;
class Particles;
class RawImage;
class SceneObject;
class Slider;
class UIElement;

// Numbered places of an element. One that the layout lacks gives a harmless stand-in, and one log
// line that names the layout and the slot.
template <class T>
class Slots {
public:
    Slots(const UIElement& element, const char* name) : element_(&element), name_(name) {}

    T& operator[](int index) const;
    // Of those that are counted, not named.
    int Count() const { return static_cast<int>(items_.size()); }
    // What still exists, in order; none where it does not.
    const std::vector<Ref<T>>& All() const { return items_; }
    // Numbers and names of all that the layout has filled.
    std::vector<int> Filled() const;

    void Set(int index, T& item);
    void Relink(const CopiedObjects& copied);

private:
    friend class UIElement;

    T* Find(int index) const;

    const UIElement* element_;
    const char* name_;
    std::vector<Ref<T>> items_;
    std::vector<std::pair<int, Ref<T>>> named_;  // few: a search is as fast as an index
};

// A panel, row, tab or dialog as code sees it: its widgets by name, panel[MailBox::Title], or by kind and
// number where code counts them, panel->Labels[2]; and what its buttons do by action id. A widget of a layout
// says which slot it fills, label="Title", in the nearest element above it.
class UIElement : public Behaviour {
public:
    using Action = std::function<void(UIElement& element)>;

    // For the screen that uses the element, as it likes.
    int EntryID = 0, IntValue = 0;
    float FloatValue = 0;
    bool ToggleValue = false;
    std::string StringValue;
    std::any ObjectValue;
    bool IsInUse = false;  // for a pool, which hands out only those where it is false

    // Named groups of elements, such as the stars of a star panel. One that the layout lacks is empty.
    class Lists {
    public:
        explicit Lists(const UIElement& element) : none_(element, "SubLists") {}

        const Slots<UIElement>& operator[](int index) const;
        int Count() const { return static_cast<int>(lists_.size()); }
        // At the end of the list.
        void Add(int list, UIElement& item);

    private:
        friend class UIElement;

        std::map<int, Slots<UIElement>> lists_;
        Slots<UIElement> none_;
    };

    // By the names of its layout. A wrong one doesn't compile.
    template <class T>
    T& operator[](Slot<T> slot) const {
        return (this->*slot.List)[slot.Number];
    }
    const Slots<UIElement>& operator[](ListSlot list) const { return SubLists[list.Number]; }

    Slots<Label> Labels{*this, "Labels"};
    Slots<Outline> Outlines{*this, "Outlines"};
    Slots<Image> Images{*this, "Images"};
    Slots<RawImage> RawImages{*this, "RawImages"};
    Slots<ClipPlayer> Animations{*this, "Animations"};
    Slots<InputField> InputFields{*this, "InputFields"};
    Slots<Slider> Sliders{*this, "Sliders"};
    Slots<Button> Buttons{*this, "Buttons"};
    Slots<SceneObject> RectTrans{*this, "RectTrans"};
    Slots<SceneObject> GameObjects{*this, "GameObjects"};
    Slots<sorvane::Particles> Particles{*this, "Particles"};
    Slots<UIElement> Elements{*this, "Elements"};
    Lists SubLists{*this};
    Slots<LayoutGroup> LayoutGroups{*this, "LayoutGroups"};
    Slots<FadeGroup> CanvasGroups{*this, "CanvasGroups"};

    // By action id; none until the first is set.
    std::optional<std::map<int, Action>> OnClickActions;

    // Those of ids 0, 1, 2, ... in their order; other ids keep theirs. An empty action does nothing, and an
    // empty list takes all actions away.
    void SetOnClickAction(const std::vector<Action>& actions);
    // That of id 0.
    void SetOnClickAction(Action action);
    void AddAction(int actionId, Action action);
    // By name, in place of what it did before: panel->On(MailBox::Help, [] { ... }). None does nothing.
    void On(int actionId, std::function<void()> action);
    void On(int actionId, Action action);
    void ResetActions() { OnClickActions.emplace(); }
    // What the element's buttons and clips call. An id without an action gives a log line.
    void OnClick(int actionId);

    // "OnClick" with the action id.
    bool OnCall(std::string_view operation, int argument) override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<UIElement>(*this); }
    // The copy loses its actions.
    void Relink(const CopiedObjects& copied) override;

    // The layout that it comes from, for log lines.
    void SetLayout(std::shared_ptr<const std::string> path) { layout_ = std::move(path); }

private:
    template <class T>
    friend class Slots;
    void LogMissing(const char* slots, int index) const;

    std::shared_ptr<const std::string> layout_;
};

}  // namespace sorvane
