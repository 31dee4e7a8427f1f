#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Behaviour.h"

namespace sorvane {

class Button;
class ClipPlayer;
class Element;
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

// Numbered places of an element. One that the layout lacks gives a harmless stand-in, and one log
// line that names the layout and the slot.
template <class T>
class Slots {
public:
    Slots(const Element& element, const char* name) : element_(&element), name_(name) {}

    T& operator[](int index) const;
    int Count() const { return static_cast<int>(items_.size()); }
    // What still exists, in order; none where it does not.
    const std::vector<Ref<T>>& All() const { return items_; }

    void Set(int index, T& item);
    void Relink(const CopiedObjects& copied);

private:
    friend class Element;

    const Element* element_;
    const char* name_;
    std::vector<Ref<T>> items_;
};

// Gives code the widgets of a layout by kind and number: panel->Labels[2].SetText("..."). A widget
// names the slot that it fills, label="2", in the nearest element above it.
class Element : public Behaviour {
public:
    // Named groups of elements, such as the stars of a star panel. One that the layout lacks is empty.
    class Lists {
    public:
        explicit Lists(const Element& element) : none_(element, "SubLists") {}

        const Slots<Element>& operator[](int index) const;
        int Count() const { return static_cast<int>(lists_.size()); }
        // At the end of the list.
        void Add(int list, Element& item);

    private:
        friend class Element;

        std::vector<Slots<Element>> lists_;
        Slots<Element> none_;
    };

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
    Lists SubLists{*this};
    Slots<LayoutGroup> LayoutGroups{*this, "LayoutGroups"};
    Slots<FadeGroup> CanvasGroups{*this, "CanvasGroups"};

    // A button, a clip or code acts on this element. What it does is up to the class derived from it.
    virtual void OnClick(int /*actionId*/) {}

    // "OnClick" with the action id.
    bool OnCall(std::string_view operation, int argument) override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<Element>(*this); }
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
