#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/Behaviour.h"
#include "engine/Geometry.h"
#include "engine/Ref.h"

namespace sorvane {

// A node of the scene tree: a name, a place on the page, and behaviours that make it do something.
// Its scene owns it. Children are drawn in order, later ones on top.
//
// The place is a rectangle. Anchors are points of the parent's rectangle, from (0, 0) at its lower
// left to (1, 1) at its upper right, that the object's own corners follow. The pivot is the point of
// the object itself that is placed, turned and scaled.
class SceneObject final : public Tracked {
public:
    // Made as the last child of the parent, or in the active scene.
    static SceneObject& Create(std::string name, SceneObject& parent);
    static SceneObject& Create(std::string name);
    // A copy of this object and all below it as they stand now, under the parent. References among them
    // lead into the copy, references to others stay. Tasks, tweens and actions set by code are not copied.
    SceneObject& Copy(SceneObject& parent) const;
    // A copy that lies over this object, as large as it is seen, whatever its parent is: to show it above a shade.
    SceneObject& CopyOnto(SceneObject& parent) const;
    // Objects made by the function get their created hooks when all of them stand.
    static void BuildTogether(const std::function<void()>& build);
    // Takes this object and all below it away: every handle to them is empty at once. An object may
    // do this in the middle of its own tap or task.
    void Destroy();

    const std::string& Name() const { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }
    // The names from its scene down to it: "LoginScene/Popup/Body".
    std::string FullName() const;
    // Stays for the object's life and is never given to another.
    int64_t InstanceId() const { return instanceId_; }

    // --- tree ---
    SceneObject* Parent() const { return parent_; }
    // Becomes the last child of the new parent, keeping its anchored position, or else looking as before
    // on the page: place, size, scale and rotation.
    void SetParent(SceneObject& parent, bool keepPlaceOnPage = false);
    int ChildCount() const { return static_cast<int>(children_.size()); }
    // None when there is no such child. A path of names leads further down: "Body/Icon".
    SceneObject* Child(int index) const;
    SceneObject* Child(std::string_view path) const;
    // For walks that move or destroy children on their way.
    std::vector<SceneObject*> Children() const;
    int SiblingIndex() const;
    // Beyond the last place means the last place.
    void SetSiblingIndex(int index);

    // --- shown: with all below it, in drawing, layout, taps and steps ---
    bool Shown() const { return shown_; }
    void SetShown(bool shown);
    // Shown itself, and so is everything above it.
    bool ShownInTree() const { return shownInTree_; }

    // --- behaviours ---
    template <std::derived_from<Behaviour> T, class... Arguments>
    T& Add(Arguments&&... arguments);
    // Destroys a behaviour of this object, as Destroy does with the whole.
    void Remove(Behaviour& behaviour);
    // The first behaviour of this kind on this object, or none.
    template <class T>
    T* Get() const;
    // The same, looking through all below it too, in the order of the tree.
    template <class T>
    T* Find() const;
    const std::vector<std::unique_ptr<Behaviour>>& Behaviours() const { return behaviours_; }
    // Has the nearest behaviour that knows the operation carry it out: on this object or above it.
    // One that nobody knows gives a log line.
    void Call(std::string_view operation, int argument = 0);
    // Tweens of this object and its widgets drop out. A sequence made of nothing else ends without a word.
    void StopTweens();

    // --- place, in page units ---
    Vector2 AnchorMin() const { return anchorMin_; }
    Vector2 AnchorMax() const { return anchorMax_; }
    void SetAnchors(Vector2 min, Vector2 max);
    Vector2 Pivot() const { return pivot_; }
    void SetPivot(Vector2 pivot);
    // From the anchors to the pivot.
    Vector2 AnchoredPosition() const { return anchoredPosition_ + offset_; }
    void SetAnchoredPosition(Vector2 position);
    // The part of it that clips add to where the object belongs. Setting any position ends it.
    Vector2 Offset() const { return offset_; }
    void SetOffset(Vector2 offset);
    // From the parent's pivot to this one.
    Vector3 LocalPosition() const;
    void SetLocalPosition(Vector3 position);
    // The pivot on the page.
    Vector3 WorldPosition() const;
    void SetWorldPosition(Vector3 position);
    Vector2 Size() const { return size_; }
    void SetSize(Vector2 size);
    void SetWidth(float width) { SetSize({width, size_.y}); }
    void SetHeight(float height) { SetSize({size_.x, height}); }
    // How much larger than the span of its anchors; the size itself when these are one point.
    Vector2 SizeDelta() const { return sizeDelta_; }
    void SetSizeDelta(Vector2 delta);
    Vector2 Scale() const { return scale_; }
    void SetScale(Vector2 scale);
    void SetScale(float scale) { SetScale({scale, scale}); }
    // Degrees, counter-clockwise.
    float Rotation() const { return rotation_; }
    void SetRotation(float degrees);

    // What shakes and punches add to the place and to the scale. It is only seen: neither of them changes.
    void SetJolt(Vector2 offset);
    void SetSwell(float scale);

    // The rectangle as seen from the pivot.
    Rect LocalRect() const { return {-pivot_.x * size_.x, -pivot_.y * size_.y, size_.x, size_.y}; }
    // The upright one around it on the page.
    Rect PageRect() const;
    // From points as seen from the pivot to points seen from the parent's pivot, or to the page.
    Transform ToParent() const;
    Transform ToPage() const;

private:
    friend class Engine;

    explicit SceneObject(std::string name);
    void AddBehaviour(std::unique_ptr<Behaviour> behaviour);
    SceneObject& CopyAlone(SceneObject& parent, CopiedObjects& copied) const;
    std::unique_ptr<SceneObject> Detach();
    void Attach(std::unique_ptr<SceneObject> child);
    void ForgetAll(std::vector<Behaviour*>& behaviours);
    void UpdateShown();
    void UpdateSize();
    Vector2 ParentSize() const { return parent_ ? parent_->size_ : Vector2{}; }
    Vector2 AnchorPoint() const;
    void Moved() const;
    Transform Placed(Vector2 offset, Vector2 scale) const;

    // How an object appears, whatever is above it.
    struct Look {
        Transform ToPage;
        Vector2 Size;
        float Depth;
    };
    Look LookOnPage() const;
    void SetLookOnPage(const Look& look);

    std::string name_;
    int64_t instanceId_;
    SceneObject* parent_ = nullptr;
    std::vector<std::unique_ptr<SceneObject>> children_;
    std::vector<std::unique_ptr<Behaviour>> behaviours_;
    bool shown_ = true, shownInTree_ = false;
    Vector2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f}, pivot_{0.5f, 0.5f};
    Vector2 anchoredPosition_, offset_, sizeDelta_{100, 100}, size_{100, 100}, scale_{1, 1};
    Vector2 jolt_;
    float depth_ = 0, rotation_ = 0, swell_ = 0;
};

// Whether T has its own version of a hook. One that is private or overloaded counts as such.
#define SORVANE_OVERRIDES(T, HOOK)                                                 \
    (![] {                                                                         \
        if constexpr (requires { &T::HOOK; })                                      \
            return std::is_same_v<decltype(&T::HOOK), decltype(&Behaviour::HOOK)>; \
        else                                                                       \
            return false;                                                          \
    }())

template <std::derived_from<Behaviour> T, class... Arguments>
T& SceneObject::Add(Arguments&&... arguments) {
    auto behaviour = std::make_unique<T>(std::forward<Arguments>(arguments)...);
    T& added = *behaviour;
    added.hooks_ = {SORVANE_OVERRIDES(T, OnFirstFrame), SORVANE_OVERRIDES(T, OnStep), SORVANE_OVERRIDES(T, OnAnimate),
                    SORVANE_OVERRIDES(T, OnLateStep)};
    AddBehaviour(std::move(behaviour));
    return added;
}
#undef SORVANE_OVERRIDES

template <class T>
T* SceneObject::Get() const {
    for (const auto& behaviour : behaviours_)
        if (T* found = dynamic_cast<T*>(behaviour.get())) return found;
    return nullptr;
}

template <class T>
T* SceneObject::Find() const {
    if (T* found = Get<T>()) return found;
    for (const auto& child : children_)
        if (T* found = child->Find<T>()) return found;
    return nullptr;
}

}  // namespace sorvane
