/*
 * Lends out UI elements by prefab type and takes them back for another use. A request takes an
 * idle element from its type's list and builds one from the type's template only when none is
 * idle; the template is loaded at the first need and kept. A recycled element stays in its list
 * with IsInUse cleared, hidden under the pool, unless its clips have played, in which case it is
 * destroyed. References can turn null in the lists, so they are swept out before a search.
 */
#include "ui/UIObjectPool.h"

#include "engine/ClipPlayer.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "engine/Resources.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"

namespace sorvane {

namespace {

void DestroyAll(std::vector<Ref<UIElement>>& elements, bool alsoThoseInUse) {
    for (const Ref<UIElement>& element : elements)
        if (element && (alsoThoseInUse || !element->IsInUse)) element->Object().Destroy();
    std::erase(elements, nullptr);
}

}  // namespace

UIElement& UIObjectPool::GetUIObject(UIPrefabType type, SceneObject& parent) {
    Spawns& spawns = Instance->spawns_[type];
    std::erase(spawns.Elements, nullptr);
    for (auto it = spawns.Elements.rbegin(); it != spawns.Elements.rend(); ++it) {
        UIElement& element = **it;
        if (element.IsInUse) continue;
        element.ResetActions();
        element.IsInUse = true;
        element.Object().SetParent(parent);
        // The last user may have scaled or moved the element, so both are put back after it has
        // its new parent.
        element.Object().SetScale(1);
        element.Object().SetAnchoredPosition({0, 0});
        element.Object().SetShown(true);
        return element;
    }
    if (!spawns.Template) spawns.Template = TheEngine().Layouts.Load("UIPrefabs/" + Name(type));
    if (!spawns.Template) throw LayoutError("there is no layout UIPrefabs/" + Name(type));
    UIElement& element = *spawns.Template->Build(parent).Get<UIElement>();
    element.ResetActions();
    element.IsInUse = true;
    spawns.Elements.emplace_back(element);
    return element;
}

void UIObjectPool::Recycle(UIElement& element) {
    element.IsInUse = false;
    // What its clips did to it, as a row that is still unfolded, goes with it.
    if (const auto* moves = element.Object().Get<ClipPlayer>(); moves && moves->HasPlayed()) return element.Object().Destroy();
    element.Object().SetShown(false);
    if (Instance) element.Object().SetParent(Instance->Object());
}

// The template is kept, so a later request builds without loading.
void UIObjectPool::ClearSpawnsByType(UIPrefabType type, bool forceClear) {
    if (!Instance) return;
    DestroyAll(Instance->spawns_[type].Elements, forceClear);
    TheEngine().Resources.FreeUnused();
}

void UIObjectPool::DestoryPool(UIPrefabType type) {
    if (Instance) DestroyAll(Instance->spawns_[type].Elements, false);
}

}  // namespace sorvane
