/*
 * Reads the number next to a caption from where the labels lie on the page, not from how the
 * objects are nested. It gathers the shown labels, keeps those on the caption's line to its right
 * and adds up the numbers in the nearest one.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <regex>
#include <string>
#include <vector>

#include "engine/Label.h"
#include "engine/SceneObject.h"

namespace sorvane {

inline void CollectLabels(const SceneObject& object, std::vector<const Label*>& labels) {
    if (const Label* label = object.Get<Label>(); label && object.Shown()) labels.push_back(label);
    for (const SceneObject* child : object.Children()) CollectLabels(*child, labels);
}

// The figure on the right of a caption, as a player reads it; "30+5", where something is added, is 35. -1 without one.
inline int FigureBeside(const SceneObject& page, const std::string& caption) {
    std::vector<const Label*> labels;
    CollectLabels(page, labels);
    const auto place = [](const Label* label) { return label->Object().PageRect().Center(); };
    const auto found = std::ranges::find(labels, caption, [](const Label* label) { return label->Text(); });
    if (found == labels.end()) return -1;
    const Vector2 from = place(*found);
    // Same line means centres at most 10 apart in height. The caption drops out here too, not
    // being to the right of itself.
    std::erase_if(labels, [&](const Label* label) { return std::abs(place(label).y - from.y) > 10 || place(label).x <= from.x; });
    if (labels.empty()) return -1;
    const std::string text = (*std::ranges::min_element(labels, {}, [&](const Label* label) { return place(label).x; }))->Text();
    // Tags match the first half and leave the group unset, so digits inside them aren't added:
    // "30<color=green>+5</color>" gives 30 + 5 = 35. A label without digits gives 0, not -1.
    const std::regex number("<[^>]*>|([+-]?[0-9]+)");
    int sum = 0;
    for (std::sregex_iterator at(text.begin(), text.end(), number), end; at != end; ++at)
        if ((*at)[1].matched) sum += std::stoi((*at)[1]);
    return sum;
}

}  // namespace sorvane
