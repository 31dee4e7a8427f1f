/*
 * Gives objects their sizes and places from what is in them and around them. Changes gather in one
 * shared LayoutChanges, which also notes the parents that depend on a changed object.
 * SettleLayouts then works in rounds: content fitters from the deepest up, groups from the outside
 * in, then aspect and text fitters. What is noted during a round asks for another, so the code
 * that sets sizes and places compares first; without that the rounds would not come to an end.
 */
#include "engine/LayoutGroup.h"

#include <algorithm>
#include <cmath>

#include "engine/Engine.h"
#include "engine/Label.h"
#include "engine/Layouts.h"
#include "engine/SceneObject.h"
#include "engine/Widget.h"

namespace sorvane {

namespace {

int DepthOf(const Behaviour& behaviour) {
    int depth = 0;
    for (const SceneObject* above = behaviour.Object().Parent(); above; above = above->Parent()) ++depth;
    return depth;
}

// A group is asked before a widget, so a panel that has both is as wide as its contents. An object
// with neither keeps the size it has.
float WantedWidth(const SceneObject& object) {
    if (const auto* group = object.Get<LayoutGroup>()) return group->PreferredWidth();
    if (const auto* widget = object.Get<Widget>()) return widget->PreferredWidth();
    return object.Size().x;
}

// Needs the width first, because a wrapped text is higher the narrower it gets.
float WantedHeight(const SceneObject& object, float width) {
    if (const auto* group = object.Get<LayoutGroup>()) return group->PreferredHeight(width);
    if (const auto* widget = object.Get<Widget>()) return widget->PreferredHeight(width);
    return object.Size().y;
}

int ColumnsIn(const LayoutSettings& settings, float width) {
    if (settings.Columns > 0) return settings.Columns;
    // n cells have only n - 1 gaps, so one more gap is added to the room before dividing. With a
    // width of 320, 15 on either side, cells of 90 and gaps of 10, 300.01 / 100 gives 3. The
    // hundredth keeps a cell that just fits from being lost to rounding.
    const float room = width - settings.Left - settings.Right + settings.Spacing.x + 0.01f;
    // Never less than 1, since callers divide by the number of columns.
    return std::max(1, static_cast<int>(room / std::max(settings.Cell.x + settings.Spacing.x, 1.0f)));
}

std::vector<SceneObject*> ShownChildren(const SceneObject& object) {
    std::vector<SceneObject*> children = object.Children();
    std::erase_if(children, [](const SceneObject* child) { return !child->Shown(); });
    return children;
}

// At so much from the left and the top of its parent. A clip goes on from there. Gives its anchored position.
Vector2 PutAt(SceneObject& child, Vector2 corner, Vector2 size) {
    constexpr Vector2 upperLeft{0, 1};
    if (child.AnchorMin() != upperLeft || child.AnchorMax() != upperLeft) child.SetAnchors(upperLeft, upperLeft);
    if (child.Size() != size) child.SetSize(size);
    const Vector2 pivot = child.Pivot();
    // Corners are counted downwards from the top, but y runs upwards in the scene, hence the
    // minus. A corner of 10, 20 with a size of 100, 40 and the pivot in the middle gives 60, -40.
    const Vector2 place{corner.x + size.x * pivot.x, -corner.y - size.y * (1 - pivot.y)}, offset = child.Offset();
    // The object's position is its place plus the offset, so that sum is compared. Setting the
    // place alone would lose the offset, which is therefore put back.
    if (child.AnchoredPosition() != place + offset) {
        child.SetAnchoredPosition(place);
        child.SetOffset(offset);
    }
    return place;
}

}  // namespace

// What has changed since layouts were last settled.
class LayoutChanges {
public:
    static LayoutChanges& All() {
        static LayoutChanges changes;
        return changes;
    }

    void Note(const SceneObject& object) {
        // Set even where no group or fitter is found, because aspect and text fitters are not
        // noted one by one and run in each round.
        changed_ = true;
        NoteOne(object);
        // Climbs only as long as a parent has a group or a fitter. The first one without ends it,
        // as its size does not follow from its contents.
        for (const SceneObject* above = object.Parent(); above && NoteOne(*above);) above = above->Parent();
    }

    void Note(LayoutGroup& group) { Note(group, groups_); }
    void Note(ContentFitter& fitter) { Note(fitter, fitters_); }
    // Aspect and text fitters are entered once and stay for good; groups and content fitters are
    // noted anew for each change.
    void Add(AspectFitter& fitter) { Add(fitter, aspects_); }
    void Add(TextFitter& fitter) { Add(fitter, texts_); }

    // Sizes come from within and places from outside; a text that got another width needs another round.
    void Settle() {
        // Those whose stepping was off have waited until it is on again.
        const auto steps = [](const auto& behaviour) { return behaviour && behaviour->Stepping(); };
        changed_ |= std::any_of(groups_.begin(), groups_.end(), steps) || std::any_of(fitters_.begin(), fitters_.end(), steps);
        // The flag is cleared before the work, so that a change made during the round is seen by
        // the next test.
        for (int round = 0; std::exchange(changed_, false); ++round) {
            // After 20 full rounds it gives up. The flag is already off, so the next try comes
            // with a new change.
            if (round == 20) return LogRestless();
            // An outer fitter measures what inner ones have set, so the deepest go first.
            for (ContentFitter* fitter : Take(fitters_, true)) {
                fitter->Fit();
                // Cleared only after Fit: while it is on, the fitter's own new size does not put
                // it on the list again.
                fitter->noted_ = false;
            }
            // An outer group hands its children their sizes, which inner groups then divide, so
            // the outermost go first.
            for (LayoutGroup* group : Take(groups_, false)) group->Place();
            FitAll(aspects_);
            FitAll(texts_);
        }
    }

private:
    void LogRestless() const {
        const SceneObject* restless = nullptr;
        // Names the last one that is still noted, with fitters taking precedence over groups.
        for (const Ref<LayoutGroup>& group : groups_)
            if (group) restless = &group->Object();
        for (const Ref<ContentFitter>& fitter : fitters_)
            if (fitter) restless = &fitter->Object();
        TheEngine().Layouts.LogOnce("the layout does not come to rest" + (restless ? " at " + restless->FullName() : ""));
    }

    // False when nothing about the object depends on what is in it.
    bool NoteOne(const SceneObject& object) {
        bool found = false;
        for (const auto& behaviour : object.Behaviours()) {
            if (behaviour->AsWidget()) continue;
            if (auto* group = dynamic_cast<LayoutGroup*>(behaviour.get()))
                Note(*group), found = true;
            else if (auto* fitter = dynamic_cast<ContentFitter*>(behaviour.get()))
                Note(*fitter), found = true;
        }
        return found;
    }

    template <class T>
    void Add(T& fitter, std::vector<Ref<T>>& fitters) {
        fitters.emplace_back(fitter);
        changed_ = true;
    }

    template <class T>
    static void FitAll(std::vector<Ref<T>>& fitters) {
        std::erase_if(fitters, [](const auto& fitter) { return !fitter; });
        for (const auto& fitter : fitters) fitter->Fit();
    }

    template <class T>
    void Note(T& behaviour, std::vector<Ref<T>>& noted) {
        changed_ = true;
        // The mark keeps a behaviour from standing in the list twice, however many changes reach
        // it.
        if (!std::exchange(behaviour.noted_, true)) noted.emplace_back(behaviour);
    }

    // Leaves those whose stepping is off.
    template <class T>
    static std::vector<T*> Take(std::vector<Ref<T>>& noted, bool deepestFirst) {
        std::vector<std::pair<int, T*>> byDepth;
        // For the deepest first the depth is negated: depths 1 and 3 become -1 and -3, and 3 comes
        // first. Equal depths stay in the order in which they were noted.
        for (const Ref<T>& behaviour : noted)
            if (behaviour && behaviour->Stepping()) byDepth.emplace_back(DepthOf(*behaviour) * (deepestFirst ? -1 : 1), behaviour);
        // Those whose stepping is off stay in the list with their mark on, and Settle picks them
        // up later.
        std::erase_if(noted, [](const Ref<T>& behaviour) { return !behaviour || behaviour->Stepping(); });
        std::stable_sort(byDepth.begin(), byDepth.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
        std::vector<T*> taken;
        for (const auto& [depth, behaviour] : byDepth) taken.push_back(behaviour);
        return taken;
    }

    std::vector<Ref<LayoutGroup>> groups_;
    std::vector<Ref<ContentFitter>> fitters_;
    std::vector<Ref<AspectFitter>> aspects_;
    std::vector<Ref<TextFitter>> texts_;
    bool changed_ = false;
};

void NoteLayoutChange(SceneObject& object) { LayoutChanges::All().Note(object); }
void SettleLayouts() { LayoutChanges::All().Settle(); }

void LayoutGroup::SetSettings(const LayoutSettings& settings) {
    settings_ = settings;
    // Notes the object and not just the group, so that parents which measure this group are noted
    // as well.
    LayoutChanges::All().Note(Object());
}

void LayoutGroup::OnCreated() { LayoutChanges::All().Note(*this); }

std::unique_ptr<Behaviour> LayoutGroup::Copy() const { return std::make_unique<LayoutGroup>(settings_); }

// Settles first so that the children have their proper sizes, then places them even if nothing was
// noted, and settles whatever that changed.
void LayoutGroup::Arrange() {
    SettleLayouts();
    Place();
    SettleLayouts();
}

void LayoutGroup::Place() {
    rows_.clear();
    if (settings_.Kind == LayoutKind::Grid)
        PlaceInGrid();
    else
        PlaceInLine();
    // Comes last, so that moving its own children does not note the group again.
    noted_ = false;
}

Vector2 LayoutGroup::Inner() const {
    const Vector2 size = Object().Size();
    return {size.x - settings_.Left - settings_.Right, size.y - settings_.Top - settings_.Bottom};
}

void LayoutGroup::PlaceInGrid() {
    const std::vector<SceneObject*> children = ShownChildren(Object());
    const Vector2 inner = Inner(), step = settings_.Cell + settings_.Spacing;
    // Lines are rounded up: 7 children in 3 columns make (7 + 2) / 3 = 3.
    const int columns = ColumnsIn(settings_, Object().Size().x), count = static_cast<int>(children.size());
    // Where the columns are given, fewer things stand in the middle; a list begins at its edge.
    const int used = settings_.Columns > 0 ? std::min(columns, count) : columns, lines = (count + columns - 1) / columns;
    // Each step includes a gap, so the one after the last cell is taken off.
    const Vector2 all = Vector2{static_cast<float>(used) * step.x, static_cast<float>(lines) * step.y} - settings_.Spacing;
    // Align shares out only room that is left over. Contents larger than the group start at the
    // padding and run out at the far side.
    const Vector2 start{settings_.Left + std::max(0.0f, inner.x - all.x) * settings_.Align.x,
                        settings_.Top + std::max(0.0f, inner.y - all.y) * settings_.Align.y};
    for (int i = 0; i < count; ++i) {
        SceneObject& child = *children[static_cast<size_t>(i)];
        // Filling from the right mirrors the column: of 3, the first child goes to column 2.
        const int column = settings_.From.x == 1 ? used - 1 - i % columns : i % columns;
        const int line = settings_.From.y == 1 ? lines - 1 - i / columns : i / columns;
        const Vector2 place = start + Vector2{static_cast<float>(column) * step.x, static_cast<float>(line) * step.y};
        rows_.push_back({&child, place.y, place.y + settings_.Cell.y, PutAt(child, place, settings_.Cell)});
    }
    // Lines filled from the bottom were added with the lowest first, but RowsIn searches by halves
    // and needs them ordered from the top. Cells of one line keep their order.
    if (settings_.From.y == 1) std::ranges::stable_sort(rows_, {}, &Row::From);
}

void LayoutGroup::PlaceInLine() {
    const std::vector<SceneObject*> children = ShownChildren(Object());
    const Vector2 inner = Inner(), corner{settings_.Left, settings_.Top};
    // Along the group and across it, whichever way it runs.
    const bool isRow = settings_.Kind == LayoutKind::Row;
    float Vector2::*const along = isRow ? &Vector2::x : &Vector2::y;
    float Vector2::*const across = isRow ? &Vector2::y : &Vector2::x;
    std::vector<Vector2> sizes;
    // Starts one gap below zero, since there is a gap less than there are children: three of 50
    // with gaps of 10 take 170.
    float taken = 0 - settings_.Spacing.*along, shares = 0;
    for (const SceneObject* child : children) {
        Vector2 wanted = child->Size();
        if (settings_.FillsBreadth) wanted.*across = inner.*across;
        if (settings_.SizesChildren) {
            // The width is settled before the height, which is measured for it. A measure that
            // fills the breadth is not asked of the child.
            if (isRow || !settings_.FillsBreadth) wanted.x = WantedWidth(*child);
            if (!isRow || !settings_.FillsBreadth) wanted.y = WantedHeight(*child, wanted.x);
        }
        if (const auto* growing = child->Get<Growing>()) {
            shares += growing->Share();
            // A growing child takes nothing at first, though its gap counts. It then divides what
            // the others leave.
            wanted.*along = 0;
        }
        taken += wanted.*along + settings_.Spacing.*along;
        sizes.push_back(wanted);
    }
    const float room = std::max(0.0f, inner.*along - taken);
    // Growing children use up the spare room, so there is nothing left to align.
    float at = corner.*along + (shares > 0 ? 0 : room * settings_.Align.*along);
    for (size_t i = 0; i < children.size(); ++i) {
        // Of a room of 300, shares of 1 and 2 get 100 and 200. Shares that add up to 0 get
        // nothing, which also avoids dividing by zero.
        if (const auto* growing = children[i]->Get<Growing>()) sizes[i].*along = shares > 0 ? room * growing->Share() / shares : 0;
        Vector2 place;
        place.*along = at;
        // Not held at zero as it is along the group: a child broader than the group sticks out, on
        // both sides if it is centred.
        place.*across = corner.*across + (inner.*across - sizes[i].*across) * settings_.Align.*across;
        rows_.push_back({children[i], at, at + sizes[i].*along, PutAt(*children[i], place, sizes[i])});
        at += sizes[i].*along + settings_.Spacing.*along;
    }
}

bool LayoutGroup::IsSettled() const {
    // Place holds no offset, so the group does not count as settled while a clip shifts one of its
    // rows.
    return !noted_ && std::all_of(rows_.begin(), rows_.end(), [](const Row& row) { return row.Object->AnchoredPosition() == row.Place; });
}

std::span<const LayoutGroup::Row> LayoutGroup::RowsIn(const Rect& area) const {
    constexpr float margin = 120;  // what rows may draw beyond their rectangles
    const Rect own = Object().LocalRect();
    const bool isRow = settings_.Kind == LayoutKind::Row;
    // Turns the area into distances from the left, or from the top for columns and grids. In a
    // group 1000 high that begins at 0, an area from 600 to 800 covers 200 to 400, and 80 to 520
    // with the margin.
    const float from = (isRow ? area.x - own.x : own.y + own.height - area.y - area.height) - margin;
    const float to = (isRow ? area.x + area.width - own.x : own.y + own.height - area.y) + margin;
    // Both searches rely on rows_ being ordered. The first passes rows that end before the area,
    // the second stops at the first that begins behind it.
    const auto first = std::partition_point(rows_.begin(), rows_.end(), [from](const Row& row) { return row.To < from; });
    const auto last = std::partition_point(first, rows_.end(), [to](const Row& row) { return row.From <= to; });
    return {first, last};
}

// Tells fitters which measure the group sets itself. If both set it, they could undo each other's
// work in each round.
bool LayoutGroup::GivesWidth(const SceneObject& child) const {
    const bool isBreadth = settings_.Kind == LayoutKind::Column, isRow = settings_.Kind == LayoutKind::Row;
    return settings_.Kind == LayoutKind::Grid || settings_.SizesChildren || (isBreadth && settings_.FillsBreadth) ||
           (isRow && child.Get<Growing>());
}

bool LayoutGroup::GivesHeight(const SceneObject& child) const {
    const bool isBreadth = settings_.Kind == LayoutKind::Row, isColumn = settings_.Kind == LayoutKind::Column;
    return settings_.Kind == LayoutKind::Grid || settings_.SizesChildren || (isBreadth && settings_.FillsBreadth) ||
           (isColumn && child.Get<Growing>());
}

float LayoutGroup::PreferredWidth() const {
    const std::vector<SceneObject*> children = ShownChildren(Object());
    const float padding = settings_.Left + settings_.Right;
    if (children.empty()) return padding;
    if (settings_.Kind == LayoutKind::Grid) {
        // Without given columns it asks for all children side by side, with no wrapping.
        const float columns = settings_.Columns > 0 ? static_cast<float>(settings_.Columns) : static_cast<float>(children.size());
        return padding + columns * (settings_.Cell.x + settings_.Spacing.x) - settings_.Spacing.x;
    }
    const bool isRow = settings_.Kind == LayoutKind::Row;
    float sum = -settings_.Spacing.x, widest = 0;
    for (const SceneObject* child : children) {
        // A growing child in a row counts with what it wants here, although PlaceInLine starts it
        // from nothing.
        const float width = GivesWidth(*child) ? WantedWidth(*child) : child->Size().x;
        sum += width + settings_.Spacing.x;
        widest = std::max(widest, width);
    }
    return padding + (isRow ? sum : widest);
}

float LayoutGroup::PreferredHeight(float width) const {
    const std::vector<SceneObject*> children = ShownChildren(Object());
    const float padding = settings_.Top + settings_.Bottom;
    if (children.empty()) return padding;
    if (settings_.Kind == LayoutKind::Grid) {
        // Counts columns for the width asked about, not the present one. Five children in 2
        // columns make 3 lines; with cells of 50 and gaps of 10 that is 170 and the padding.
        const int columns = ColumnsIn(settings_, width), lines = (static_cast<int>(children.size()) + columns - 1) / columns;
        return padding + static_cast<float>(lines) * (settings_.Cell.y + settings_.Spacing.y) - settings_.Spacing.y;
    }
    const bool isRow = settings_.Kind == LayoutKind::Row;
    float sum = -settings_.Spacing.y, highest = 0;
    for (const SceneObject* child : children) {
        // Where a column fills its breadth, a text is measured at the width it will be given
        // there, not at the one it has now.
        const float breadth = settings_.FillsBreadth && !isRow ? width - settings_.Left - settings_.Right : child->Size().x;
        const float height = GivesHeight(*child) ? WantedHeight(*child, breadth) : child->Size().y;
        sum += height + settings_.Spacing.y;
        highest = std::max(highest, height);
    }
    return padding + (isRow ? highest : sum);
}

void ContentFitter::OnCreated() { LayoutChanges::All().Note(*this); }
std::unique_ptr<Behaviour> ContentFitter::Copy() const { return std::make_unique<ContentFitter>(width_, height_); }

void ContentFitter::Fit() {
    const SceneObject* parent = Object().Parent();
    const auto* around = parent ? parent->Get<LayoutGroup>() : nullptr;
    Vector2 size = Object().Size();
    // A measure that the group around it sets is left alone. The new width goes straight into the
    // height below, so one pass does for both.
    if (width_ && !(around && around->GivesWidth(Object()))) size.x = WantedWidth(Object());
    if (height_ && !(around && around->GivesHeight(Object()))) size.y = WantedHeight(Object(), size.x);
    if (size != Object().Size()) Object().SetSize(size);
}

void AspectFitter::OnCreated() { LayoutChanges::All().Add(*this); }

void AspectFitter::Fit() {
    const SceneObject* parent = Object().Parent();
    // The ratio is width to height and is divided by below.
    if (!parent || ratio_ <= 0) return;
    const auto* around = parent->Get<LayoutGroup>();
    const bool hasWidth = around && around->GivesWidth(Object()), hasHeight = around && around->GivesHeight(Object());
    if (hasWidth && hasHeight) return;
    Vector2 room = parent->Size();
    if (hasWidth) room.x = Object().Size().x;
    if (hasHeight) room.y = Object().Size().y;
    // A room of 400 by 300 with a ratio of 2 would need a height of 200, which fits, so the object
    // becomes 400 by 200. With covers_ the choice turns round and it becomes 600 by 300, leaving
    // no part of the room bare.
    const bool byWidth = hasWidth || (!hasHeight && (room.x / ratio_ <= room.y) != covers_);
    const Vector2 size = byWidth ? Vector2{room.x, room.x / ratio_} : Vector2{room.y * ratio_, room.y};
    // Rounding may give a slightly different result each time. The tolerance keeps that from
    // starting round after round.
    if (std::abs(size.x - Object().Size().x) > 0.01f || std::abs(size.y - Object().Size().y) > 0.01f) Object().SetSize(size);
}

void TextFitter::OnCreated() { LayoutChanges::All().Add(*this); }

// The one that is marked by larger letters has them only where there is room.
void TextFitter::Fit() {
    if (!Object().ShownInTree()) return;
    std::vector<Label*> labels;
    for (const SceneObject* child : ShownChildren(Object()))
        if (auto* label = child->Find<Label>()) labels.push_back(label);
    // The labels are all measured from the largest font among them, and the smallest result
    // becomes the limit for all. With fonts of 40 and 48, if one fits only at 42.4, the larger is
    // held to that and the smaller stays at 40, since a label takes the lesser of its own size and
    // the limit.
    float largest = 0;
    for (const Label* label : labels) largest = std::max(largest, label->FontSize());
    float size = largest;
    for (const Label* label : labels) size = std::min(size, label->SizeFrom(largest));
    for (Label* label : labels) label->SetLargest(size);
}

}  // namespace sorvane
