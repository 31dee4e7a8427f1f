#include "ui/UIObjectPool.h"

#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"

namespace sorvane {

UIElement& UIObjectPool::GetUIObject(UIPrefabType type, SceneObject& parent) {
    Spawns& spawns = Instance->spawns_[type];
    std::erase(spawns.Elements, nullptr);
    for (auto it = spawns.Elements.rbegin(); it != spawns.Elements.rend(); ++it) {
        UIElement& element = **it;
        if (element.IsInUse) continue;
        element.ResetActions();
        element.IsInUse = true;
        element.Object().SetParent(parent);
        element.Object().SetScale(1);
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
    element.Object().SetShown(false);
    if (Instance) element.Object().SetParent(Instance->Object());
}

void UIObjectPool::ClearSpawnsByType(UIPrefabType type, bool ForceClear) {
    auto& elements = spawns_[type].Elements;
    for (const Ref<UIElement>& element : elements)
        if (element && (ForceClear || !element->IsInUse)) element->Object().Destroy();
    std::erase(elements, nullptr);
}

}  // namespace sorvane
