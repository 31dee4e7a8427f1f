/*
 * Finds the order in which the page and the canvases are drawn. A canvas enters a shared list when
 * it is shown; Layers drops those that are gone or hidden, then sorts the rest by order and place
 * in the tree.
 */
#include "engine/Canvas.h"

#include <algorithm>
#include <tuple>

#include "engine/Engine.h"
#include "engine/SceneObject.h"

namespace sorvane {

namespace {

// All that were ever shown and may still be.
std::vector<Ref<Canvas>> seen;

// The places among siblings from the page down: smaller ones are drawn first.
std::vector<int> PlaceInTree(const SceneObject* object) {
    // Compared number by number, {2, 0} comes before {2, 0, 1} and {3}, so an outer canvas
    // precedes one inside it.
    std::vector<int> place;
    for (; object->Parent(); object = object->Parent()) place.push_back(object->SiblingIndex());
    std::reverse(place.begin(), place.end());
    return place;
}

}  // namespace

void Canvas::SetOrder(int order) {
    if (order == order_) return;
    order_ = order;
    Changed();
}

void Canvas::OnShown() {
    if (std::find(seen.begin(), seen.end(), this) == seen.end()) seen.emplace_back(this);
}

std::vector<SceneObject*> Canvas::Layers() {
    struct Layer {
        int Order;
        std::vector<int> Place;
        SceneObject* Object;
    };
    std::erase_if(seen, [](const Ref<Canvas>& canvas) { return !canvas || !canvas->Object().ShownInTree(); });
    // The empty place sorts before all others of order 0; a canvas of negative order comes before
    // the page.
    std::vector<Layer> layers{{0, {}, &TheEngine().Page()}};
    for (const Ref<Canvas>& canvas : seen) layers.push_back({canvas->order_, PlaceInTree(&canvas->Object()), &canvas->Object()});
    std::sort(layers.begin(), layers.end(),
              [](const Layer& a, const Layer& b) { return std::tie(a.Order, a.Place) < std::tie(b.Order, b.Place); });
    std::vector<SceneObject*> objects;
    for (const Layer& layer : layers) objects.push_back(layer.Object);
    return objects;
}

}  // namespace sorvane
