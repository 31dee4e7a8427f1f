/*
 * Keeps the tree of objects on a page, in which each parent owns its children and each object its
 * behaviours. Size and visibility are stored and passed down when they change, while places on the
 * page are worked out anew from the parents at each call. Changes that may show go through Moved,
 * which asks for a new drawing only if the object can be seen. Hooks may alter the tree while it
 * is being walked, so whatever is destroyed or removed is unlinked and marked gone first, and its
 * memory is handed to the engine's parts instead of being freed on the spot.
 */
#include "engine/SceneObject.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>
#include <typeinfo>

#include "engine/CopiedObjects.h"
#include "engine/EngineParts.h"
#include "engine/LayoutGroup.h"
#include "engine/RunStep.h"
#include "engine/Widget.h"
#include "foundation/Log.h"

namespace sorvane {

namespace {

// A mark may pulse all the while that it waits to be drawn.
bool IsUnseen(const SceneObject& object) {
    // Only an object without children can count as unseen, since children may show though their
    // parent's own widget does not.
    const auto* widget = object.ChildCount() == 0 ? object.Get<Widget>() : nullptr;
    return widget && (!widget->Drawn() || widget->Color().a <= 0);
}

}  // namespace

SceneObject::SceneObject(std::string name) : name_(std::move(name)) {
    static int64_t lastId = 0;
    instanceId_ = ++lastId;
}

SceneObject& SceneObject::Create(std::string name, SceneObject& parent) {
    std::unique_ptr<SceneObject> object(new SceneObject(std::move(name)));
    SceneObject& created = *object;
    parent.Attach(std::move(object));
    return created;
}

SceneObject& SceneObject::Create(std::string name) { return Create(std::move(name), TheEngine().Scenes.Active()); }

SceneObject& SceneObject::Copy(SceneObject& parent) const {
    // Listed first, because the copy may go below this very object.
    std::vector<const SceneObject*> originals{this};
    // The list grows while it is walked, level by level, so each parent stands before its children
    // and has its copy by the time they need it.
    for (size_t i = 0; i < originals.size(); ++i)
        for (const auto& child : originals[i]->children_) originals.push_back(child.get());

    SceneObject* copy = nullptr;
    BuildTogether([&] {
        CopiedObjects copied;
        copy = &CopyAlone(parent, copied);
        for (size_t i = 1; i < originals.size(); ++i) {
            // Starts as the original parent and is exchanged for that parent's copy.
            Ref<SceneObject> above = originals[i]->parent_;
            copied.Relink(above);
            originals[i]->CopyAlone(*above, copied);
        }
        // Only now does every copy exist, so references between the copied objects can be turned
        // to their twins.
        for (Behaviour* behaviour : copied.Behaviours()) behaviour->Relink(copied);
    });
    return *copy;
}

// Without what is below.
SceneObject& SceneObject::CopyAlone(SceneObject& parent, CopiedObjects& copied) const {
    SceneObject& copy = Create(name_, parent);
    copied.Add(*this, copy);
    copy.anchorMin_ = anchorMin_, copy.anchorMax_ = anchorMax_, copy.pivot_ = pivot_;
    copy.anchoredPosition_ = anchoredPosition_, copy.offset_ = offset_, copy.depth_ = depth_;
    copy.scale_ = scale_, copy.rotation_ = rotation_;
    // After the anchors, from which the size is worked out. Jolt and swell are not taken over.
    copy.SetSizeDelta(sizeDelta_);
    copy.SetShown(shown_);
    for (const auto& behaviour : behaviours_) {
        std::unique_ptr<Behaviour> twin = behaviour->Copy();
        if (!twin) continue;
        if (const Behaviour& was = *behaviour, &is = *twin; typeid(was) != typeid(is))
            LogError(FullName() + " is copied as a plainer " + (behaviour->AsWidget() ? "widget" : "behaviour") +
                     ", because its class has no Copy of its own");
        // Before the move below, which leaves twin empty.
        copied.Add(*behaviour, *twin);
        copy.AddBehaviour(std::move(twin));
    }
    return copy;
}

void SceneObject::BuildTogether(const std::function<void()>& build) { TheEngine().parts_->BuildTogether(build); }

void SceneObject::Destroy() {
    if (IsGone() || !parent_) return;
    // Owns the subtree from here on, so this object stays valid while the hooks below run.
    std::unique_ptr<SceneObject> self = Detach();
    std::vector<Behaviour*> behaviours;
    ForgetAll(behaviours);
    // All handles into the subtree already read as none and all its tasks stop before the first
    // hook runs, so no hook meets a half-destroyed neighbour through a handle.
    for (Behaviour* behaviour : behaviours) behaviour->StopTasks();
    for (Behaviour* behaviour : behaviours)
        if (behaviour->created_) RunStep("the destruction", this, [&] { behaviour->OnDestroyed(); });
    TheEngine().parts_->Destroyed.push_back(std::move(self));
}

// Marks the whole subtree as gone and gathers its behaviours, those of an object before those of
// its children.
void SceneObject::ForgetAll(std::vector<Behaviour*>& behaviours) {
    Forget();
    for (const auto& behaviour : behaviours_) {
        behaviour->Forget();
        behaviours.push_back(behaviour.get());
    }
    for (const auto& child : children_) child->ForgetAll(behaviours);
}

// The root's own name is left out: a Title in a Panel directly below the root is "Panel/Title".
std::string SceneObject::FullName() const { return parent_ && parent_->parent_ ? parent_->FullName() + "/" + name_ : name_; }

void SceneObject::SetParent(SceneObject& parent, bool keepPlaceOnPage) {
    for (const SceneObject* above = &parent; above; above = above->parent_)
        if (above == this) throw std::logic_error(FullName() + " cannot be moved below itself");
    // Tested before Detach, because if Attach threw afterwards, the object would be deleted with
    // the pointer it was passed in.
    if (IsGone() || parent.IsGone()) throw GoneError(name_ + " cannot be moved, because it or its new parent is gone");
    const Look look = LookOnPage();
    parent.Attach(Detach());
    TheEngine().Input.Lose(*this);
    if (keepPlaceOnPage) SetLookOnPage(look);
}

SceneObject& SceneObject::CopyOnto(SceneObject& parent) const {
    const Look look = LookOnPage();
    SceneObject& copy = Copy(parent);
    // A fitter could give the copy another size than the one it is to keep.
    if (auto* fitter = copy.Get<ContentFitter>()) fitter->SetFits(false, false);
    copy.SetLookOnPage(look);
    return copy;
}

SceneObject::Look SceneObject::LookOnPage() const {
    // Without its own jolt and swell, which would otherwise turn into a lasting place and scale.
    // Those of its parents count.
    const Transform own = Placed({}, scale_);
    return {parent_ ? parent_->ToPage() * own : own, size_, WorldPosition().z};
}

// A parent of no size cannot show it as it was; then it keeps its scale.
void SceneObject::SetLookOnPage(const Look& look) {
    SetSize(look.Size);
    const Transform own = parent_->ToPage().Inverse() * look.ToPage;
    const float across = std::hypot(own.a, own.b);
    if (across > 0) {
        // Exact again where it was: letters are sharp only at their own size.
        const auto tidy = [](float scale) { return std::round(scale * 65536) / 65536; };
        // Across is the length of the x axis, and the determinant divided by it gives the y scale.
        // For a = 0, b = 2, c = -3, d = 0 that is 2 and 6 / 2 = 3, turned by 90 degrees. A
        // mirrored x comes out as a negative y scale and half a turn; a slant cannot be expressed
        // and is lost.
        SetScale({tidy(across), tidy((own.a * own.d - own.b * own.c) / across)});
        SetRotation(std::atan2(own.b, own.a) * 180 / std::numbers::pi_v<float>);
    }
    SetLocalPosition({own.tx, own.ty, look.Depth - parent_->WorldPosition().z});
}

SceneObject* SceneObject::Child(int index) const {
    return index >= 0 && index < ChildCount() ? children_[static_cast<size_t>(index)].get() : nullptr;
}

SceneObject* SceneObject::Child(std::string_view path) const {
    const size_t end = path.find('/');
    // The first child of a matching name decides: if the rest of the path is not found below it,
    // later ones of the same name are not tried.
    for (const auto& child : children_)
        if (child->name_ == path.substr(0, end)) return end == path.npos ? child.get() : child->Child(path.substr(end + 1));
    return nullptr;
}

std::vector<SceneObject*> SceneObject::Children() const {
    std::vector<SceneObject*> children;
    children.reserve(children_.size());
    for (const auto& child : children_) children.push_back(child.get());
    return children;
}

int SceneObject::SiblingIndex() const {
    if (!parent_) return 0;
    const auto& siblings = parent_->children_;
    return static_cast<int>(std::find_if(siblings.begin(), siblings.end(), [this](const auto& s) { return s.get() == this; }) -
                            siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
    if (!parent_) return;
    auto& siblings = parent_->children_;
    // An index out of range is clamped to the first or last place. In A B C D, moving A to 2 gives
    // B C A D, and moving D to 1 gives A D B C.
    const auto from = siblings.begin() + SiblingIndex(), to = siblings.begin() + std::clamp(index, 0, parent_->ChildCount() - 1);
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
    NoteLayoutChange(*this);
    Moved();
}

// The last children are looked at first: lists are cleared from their end.
std::unique_ptr<SceneObject> SceneObject::Detach() {
    auto& siblings = parent_->children_;
    const auto place = std::find_if(siblings.rbegin(), siblings.rend(), [this](const auto& s) { return s.get() == this; });
    // Both are told while the object still has its parent. Its shown state stays as it was, so
    // that moving between two shown parents calls no hooks for being shown or hidden.
    Moved();
    NoteLayoutChange(*this);
    std::unique_ptr<SceneObject> self = std::move(*place);
    // The base of a reverse iterator lies one behind its element, hence the extra step.
    siblings.erase(std::next(place).base());
    parent_ = nullptr;
    return self;
}

void SceneObject::Attach(std::unique_ptr<SceneObject> child) {
    if (IsGone()) throw GoneError(name_ + " is gone and takes no children");
    SceneObject& added = *child;
    added.parent_ = this;
    children_.push_back(std::move(child));
    // Size comes before visibility, so that hooks run by UpdateShown already find the object at
    // its new size.
    added.UpdateSize();
    added.UpdateShown();
    NoteLayoutChange(added);
    added.Moved();
}

void SceneObject::SetShown(bool shown) {
    if (shown == shown_) return;
    // Moved does nothing for a hidden object: this call serves one that disappears, the one at the
    // end one that appears.
    Moved();
    shown_ = shown;
    UpdateShown();
    if (!shown) TheEngine().Input.Lose(*this);
    NoteLayoutChange(*this);
    Moved();
}

void SceneObject::UpdateShown() {
    if (IsGone()) return;  // by the hook of another
    const bool shown = shown_ && (!parent_ || parent_->shownInTree_);
    if (shown == shownInTree_) return;
    shownInTree_ = shown;
    if (shown) TheEngine().parts_->IsSomethingNewShown = true;
    // By index, because a hook may add behaviours, and with the stored state, because it may also
    // hide the object again; the rest then hear what holds now.
    for (size_t i = 0; i < behaviours_.size(); ++i) behaviours_[i]->TellShown(shownInTree_);
    // Children gives a list of its own, which stays whole when a hook adds, moves or destroys some
    // of them.
    for (SceneObject* child : Children()) child->UpdateShown();
}

void SceneObject::AddBehaviour(std::unique_ptr<Behaviour> behaviour) {
    if (IsGone()) throw GoneError(name_ + " is gone and takes no behaviours");
    behaviour->object_ = this;
    behaviours_.push_back(std::move(behaviour));
    TheEngine().parts_->Add(*behaviours_.back());
    Moved();
}

void SceneObject::Remove(Behaviour& behaviour) {
    const auto place = std::find_if(behaviours_.begin(), behaviours_.end(), [&](const auto& b) { return b.get() == &behaviour; });
    if (place == behaviours_.end()) return;
    // Kept alive here, because the behaviour is still used below and may even be the one that
    // asked for its removal. It has left the object's list before its last hook runs.
    TheEngine().parts_->Removed.push_back(std::move(*place));
    behaviours_.erase(place);
    behaviour.Forget();
    behaviour.StopTasks();
    if (behaviour.created_) RunStep("the destruction", this, [&] { behaviour.OnDestroyed(); });
    NoteLayoutChange(*this);
    Moved();
}

void SceneObject::Call(std::string_view operation, int argument) {
    // Asks the behaviours here, then those of each parent, until one takes the operation. It ends
    // without a warning if this object is destroyed on the way.
    for (SceneObject* object = this; object && !IsGone(); object = object->parent_)
        for (size_t i = 0; i < object->behaviours_.size(); ++i)
            if (object->behaviours_[i]->OnCall(operation, argument)) return;
    if (!IsGone()) LogWarning("nobody at " + FullName() + " knows the operation " + std::string(operation));
}

void SceneObject::StopTweens() { TheEngine().parts_->Tweens.Stop(*this); }

void SceneObject::SetAnchors(Vector2 min, Vector2 max) {
    anchorMin_ = min;
    anchorMax_ = max;
    UpdateSize();
    Moved();
}

void SceneObject::SetPivot(Vector2 pivot) {
    pivot_ = pivot;
    Moved();
}

void SceneObject::SetAnchoredPosition(Vector2 position) {
    const bool moves = position != AnchoredPosition();
    anchoredPosition_ = position;
    // A newly set position replaces any offset as well.
    offset_ = {};
    if (moves) Moved();
}

void SceneObject::SetOffset(Vector2 offset) {
    if (offset == offset_) return;
    offset_ = offset;
    Moved();
}

// Where an anchored position of zero lies, as seen from the parent's pivot.
Vector2 SceneObject::AnchorPoint() const {
    if (!parent_) return {};
    const auto along = [](float min, float max, float pivot, float parentPivot, float size) {
        return (min + (max - min) * pivot - parentPivot) * size;
    };
    // In a parent 400 wide with pivot 0.5, both anchors at 1 give (1 - 0.5) * 400 = 200, its right
    // edge. Anchors 0 and 1 with an own pivot of 0.25 give -100.
    return {along(anchorMin_.x, anchorMax_.x, pivot_.x, parent_->pivot_.x, parent_->size_.x),
            along(anchorMin_.y, anchorMax_.y, pivot_.y, parent_->pivot_.y, parent_->size_.y)};
}

Vector3 SceneObject::LocalPosition() const {
    const Vector2 place = AnchorPoint() + AnchoredPosition();
    return {place.x, place.y, depth_};
}

void SceneObject::SetLocalPosition(Vector3 position) {
    depth_ = position.z;
    SetAnchoredPosition(Vector2{position.x, position.y} - AnchorPoint());
}

Vector3 SceneObject::WorldPosition() const {
    const Vector2 place = ToPage()({0, 0});
    float depth = 0;
    // Depths are simply added up; no scale on the way changes them.
    for (const SceneObject* object = this; object; object = object->parent_) depth += object->depth_;
    return {place.x, place.y, depth};
}

void SceneObject::SetWorldPosition(Vector3 position) {
    if (!parent_) return SetLocalPosition(position);
    const Vector2 place = parent_->ToPage().Inverse()({position.x, position.y});
    SetLocalPosition({place.x, place.y, position.z - parent_->WorldPosition().z});
}

void SceneObject::SetSize(Vector2 size) {
    const Vector2 parent = ParentSize();
    // UpdateSize the other way round. In a parent 400 wide, anchors 0 and 1 and a wanted width of
    // 360 give a delta of -40; where both anchors are the same, the delta is the size.
    SetSizeDelta({size.x - parent.x * (anchorMax_.x - anchorMin_.x), size.y - parent.y * (anchorMax_.y - anchorMin_.y)});
}

void SceneObject::SetSizeDelta(Vector2 delta) {
    sizeDelta_ = delta;
    UpdateSize();
}

void SceneObject::UpdateSize() {
    const Vector2 parent = ParentSize();
    const Vector2 size{parent.x * (anchorMax_.x - anchorMin_.x) + sizeDelta_.x, parent.y * (anchorMax_.y - anchorMin_.y) + sizeDelta_.y};
    // Also ends the way down: below an object whose size stays, nothing needs to be worked out.
    if (size == size_) return;
    size_ = size;
    // Children with both anchors in one point keep their size. Their place still follows, since
    // AnchorPoint reads the parent's size whenever it is asked.
    for (const auto& child : children_)
        if (child->anchorMin_ != child->anchorMax_) child->UpdateSize();
    NoteLayoutChange(*this);
    Moved();
}

void SceneObject::SetScale(Vector2 scale) {
    if (scale == scale_) return;
    scale_ = scale;
    Moved();
}

void SceneObject::SetRotation(float degrees) {
    if (degrees == rotation_) return;
    rotation_ = degrees;
    Moved();
}

void SceneObject::SetJolt(Vector2 offset) {
    if (offset == jolt_) return;
    jolt_ = offset;
    Moved();
}

void SceneObject::SetSwell(float scale) {
    if (scale == swell_) return;
    swell_ = scale;
    Moved();
}

// Depends on the state at the moment of the call, so a change that hides something must be told
// before it takes effect.
void SceneObject::Moved() const {
    if (shownInTree_ && !IsUnseen(*this)) TheEngine().PageChanged();
}

Transform SceneObject::ToParent() const { return Placed(jolt_, scale_ + Vector2{swell_, swell_}); }

Transform SceneObject::Placed(Vector2 offset, Vector2 scale) const {
    const Vector2 place = AnchorPoint() + AnchoredPosition() + offset;
    if (rotation_ == 0) return {scale.x, 0, 0, scale.y, place.x, place.y};
    const float angle = rotation_ * std::numbers::pi_v<float> / 180, sine = std::sin(angle), cosine = std::cos(angle);
    // The first two numbers are where the x axis goes, the next two the y axis. A scale of 2 by 3
    // turned by 90 degrees gives about 0, 2, -3, 0: counter-clockwise, as y grows upwards.
    return {cosine * scale.x, sine * scale.x, -sine * scale.y, cosine * scale.y, place.x, place.y};
}

Rect SceneObject::PageRect() const {
    const Rect own = LocalRect();
    const Transform toPage = ToPage();
    const float right = own.x + own.width, top = own.y + own.height;
    // All four corners are needed, as a turned object reaches beyond any two: a square of 100
    // turned by 45 degrees fills a box about 141 wide.
    return BoxAround({toPage({own.x, own.y}), toPage({right, own.y}), toPage({right, top}), toPage({own.x, top})});
}

// Nothing is stored here, so setters have no old transforms to clear, but each call climbs to the
// root.
Transform SceneObject::ToPage() const { return parent_ ? parent_->ToPage() * ToParent() : ToParent(); }

}  // namespace sorvane
