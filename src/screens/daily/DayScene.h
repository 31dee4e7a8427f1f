#pragma once

#include "ui/UIControl.h"

namespace sorvane {

// A place where the day is spent: office, home or map. The back key asks whether to leave it for the start menu.
class DayScene : public UIControl {
public:
    bool CanBeClosePage() override;
    // The character has changed, and perhaps what it can do here.
    virtual void Refresh() {}

protected:
    bool exitConfirmed_ = false;
};

}  // namespace sorvane
