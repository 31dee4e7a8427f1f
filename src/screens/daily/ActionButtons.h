#pragma once

#include <string>

#include "engine/UIElement.h"

namespace sorvane {

// The round buttons of office, home and map. Each is an element of Daily/ActionButton.
namespace ActionButtons {

// What a tap on the blocker says: the text of the key, and the number that is asked for.
void SetRequirement(UIElement& button, const std::string& key, int value);
void SetRequirement(UIElement& button, const std::string& key);
void SetNewMark(UIElement& button, bool isNew);
// For one that is not locked: it says how many days it still rests. 0 or less: it is ready.
void SetDaysToWait(UIElement& button, int days);
// Those in this object come into sight one after another.
Task Emerge(Ref<SceneObject> buttons);

}  // namespace ActionButtons

}  // namespace sorvane
