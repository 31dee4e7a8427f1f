#pragma once

#include <string>
#include <vector>

#include "engine/UIElement.h"

namespace sorvane {

// The round buttons of office, home and map. Each is an element of Daily/ActionButton: button 0, a blocker over it while it
// is locked (button 1), its picture (image 0), the mark of something new (image 1), and the days until it can be used again
// (label 0 on object 0).
namespace ActionButtons {

// What a tap on the blocker says: the text of the key, and the number that is asked for.
void SetRequirement(UIElement& button, const std::string& key, int value);
void SetRequirement(UIElement& button, const std::string& key);
void SetNewMark(UIElement& button, bool isNew);
// For one that is not locked: it says how many days it still rests. 0 or less: it is ready.
void SetDaysToWait(UIElement& button, int days);
// They come into sight one after another.
Task Emerge(std::vector<Ref<UIElement>> buttons);

}  // namespace ActionButtons

}  // namespace sorvane
