#pragma once

#include <optional>
#include <string>

#include "engine/Behaviour.h"
#include "engine/RunStep.h"

namespace sorvane {

// What a player works with a finger: a button, slider, toggle, field or scroll view. Whatever is done
// to it calls the action that code has set, or else OnClick of the element that holds it, with the
// action id of the layout: action="3". A finger finds it by its picture, or anywhere in its rectangle
// when it has none, as on a button of mere text or between the rows of a list.
class Control : public Behaviour {
public:
    // Off: it does nothing, and a button looks so.
    bool Interactable() const { return interactable_; }
    void SetInteractable(bool interactable);
    // For an element above it of this name; without one, for the nearest.
    void SetAction(int actionId, std::string element = {});

protected:
    // It is interactable, and no group around it holds it back.
    bool Answers() const;
    // A copy of the action runs, because it may replace itself or destroy this control.
    template <class Action, class... Values>
    void Report(const char* what, Action action, Values... values) const {
        RunStep(what, &Object(), [&] { action ? action(values...) : CallElement(); });
    }

private:
    void CallElement() const;

    std::optional<int> actionId_;
    std::string element_;
    bool interactable_ = true;
};

}  // namespace sorvane
