#pragma once

#include <span>
#include <vector>

#include "engine/Behaviour.h"
#include "engine/Geometry.h"
#include "foundation/Enumeration.h"

namespace sorvane {

SORVANE_ENUM(LayoutKind, Row, Column, Grid)

struct LayoutSettings {
    LayoutKind Kind = LayoutKind::Column;
    Vector2 Spacing;
    float Left = 0, Top = 0, Right = 0, Bottom = 0;
    // Where the children stand when there is room left: 0 at the left or top, 1 at the right or bottom.
    Vector2 Align{0.5f, 0};
    // Children take their preferred size along the group, and its whole breadth across it.
    bool SizesChildren = false, FillsBreadth = false;
    // Of a grid.
    Vector2 Cell{100, 100};
    int Columns = 0;  // 0: as many as fit
    Vector2 From;     // the corner of the first cell, as in Align; from there it goes on across, then up or down
};

// Places the shown children of its object in a row, a column or a grid. It does so by itself at the
// end of every frame in which a child came, went or changed its size. Not while its stepping is off.
class LayoutGroup : public Behaviour {
public:
    explicit LayoutGroup(const LayoutSettings& settings) : settings_(settings) {}

    const LayoutSettings& Settings() const { return settings_; }
    void SetSettings(const LayoutSettings& settings);
    // Now, for code that reads sizes or positions in this same frame.
    void Arrange();

    // Whether the group decides about the width or the height of its child.
    bool GivesWidth(const SceneObject& child) const;
    bool GivesHeight(const SceneObject& child) const;
    // What the children need, with spacing and padding.
    float PreferredWidth() const;
    float PreferredHeight(float width) const;

    void OnCreated() override;
    std::unique_ptr<Behaviour> Copy() const override;

    // For painter and taps, which pass over the rows of a long list that are out of sight: a child and
    // the stretch of the group, from its left or its top, that it takes up.
    struct Row {
        SceneObject* Object;
        float From, To;
        Vector2 Place;
    };
    // Whether the children stand where it has placed them. Code, tweens and clips may have moved one.
    bool IsSettled() const;
    // Those that may reach into an area, given as seen from the group's pivot.
    std::span<const Row> RowsIn(const Rect& area) const;

private:
    friend class LayoutChanges;
    void Place();
    void PlaceInGrid();
    void PlaceInLine();
    Vector2 Inner() const;

    LayoutSettings settings_;
    std::vector<Row> rows_;
    bool noted_ = false;
};

// Gives its object the size that its text, picture or layout group prefers, where no group around it
// decides. Not while its stepping is off.
class ContentFitter : public Behaviour {
public:
    ContentFitter(bool width, bool height) : width_(width), height_(height) {}

    bool FitsWidth() const { return width_; }
    bool FitsHeight() const { return height_; }
    void SetFits(bool width, bool height) { width_ = width, height_ = height; }

    void OnCreated() override;
    std::unique_ptr<Behaviour> Copy() const override;

private:
    friend class LayoutChanges;
    void Fit();

    bool width_, height_, noted_ = false;
};

// Lets its object take what room is left in the row or column around it, shared with others that grow.
class Growing : public Behaviour {
public:
    explicit Growing(float share = 1) : share_(share) {}

    float Share() const { return share_; }

    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<Growing>(*this); }

private:
    float share_;
};

// Keeps the proportions of its object: the largest that fits into the parent, or the smallest that
// covers it. Where a group around it gives the width or the height, the other follows.
class AspectFitter : public Behaviour {
public:
    AspectFitter(float widthToHeight, bool covers) : ratio_(widthToHeight), covers_(covers) {}

    void OnCreated() override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<AspectFitter>(*this); }

private:
    friend class LayoutChanges;
    void Fit();

    float ratio_;
    bool covers_;
};

// Writes the texts on its children, tabs or buttons side by side, in one size: as small as the longest needs.
class TextFitter : public Behaviour {
public:
    void OnCreated() override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<TextFitter>(*this); }

private:
    friend class LayoutChanges;
    void Fit();
};

// An object changed so that those around it may have to move: noted here, settled once a frame.
void NoteLayoutChange(SceneObject& object);
void SettleLayouts();

}  // namespace sorvane
