#pragma once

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
    T& operator[](int index) const;
    int Count() const { return static_cast<int>(items_.size()); }
    // What still exists, in order; none where it does not.
    const std::vector<Ref<T>>& All() const { return items_; }

    void Set(int index, T& item);
    void Relink(const CopiedObjects& copied);

private:
    std::vector<Ref<T>> items_;
};

// Gives code the widgets of a layout by kind and number: panel->Labels[2].SetText("..."). A widget
// names the slot that it fills, label="2", in the nearest element above it.
class Element : public Behaviour {
public:
    struct List {
        std::string Name;
        Slots<Element> Elements;
    };

    Slots<Label> Labels;
    Slots<Outline> Outlines;
    Slots<Image> Images;
    Slots<RawImage> RawImages;
    Slots<ClipPlayer> Animations;
    Slots<InputField> InputFields;
    Slots<Slider> Sliders;
    Slots<Button> Buttons;
    Slots<SceneObject> RectTrans;
    Slots<SceneObject> GameObjects;
    Slots<sorvane::Particles> Particles;
    std::vector<List> SubLists;
    Slots<LayoutGroup> LayoutGroups;
    Slots<FadeGroup> CanvasGroups;

    // A button, a clip or code acts on this element. What it does is up to the class derived from it.
    virtual void OnClick(int actionId);

    // "OnClick" with the action id.
    bool OnCall(std::string_view operation, int argument) override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<Element>(*this); }
    void Relink(const CopiedObjects& copied) override;
};

}  // namespace sorvane
