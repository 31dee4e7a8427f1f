#pragma once

#include <string>

#include "engine/UIElement.h"

namespace sorvane {

struct CharData;

// The eleven abilities in the rows of Characters/AbilityTab, all closed, and how much room there is for more. A tap opens
// a row and closes the one that is open, which the page keeps. Prefix stands before each level.
void ShowAbilities(UIElement& tab, const CharData& character, Ref<UIElement>& currentExpandedTab, const std::string& prefix = {});

}  // namespace sorvane
