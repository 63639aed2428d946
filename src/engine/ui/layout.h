#pragma once

#include "engine/scene/binding.h"

#include <vector>

namespace plum {

NAMED_ENUM(LayoutAlign, Start, Center, End);

/// Places the active children of its object, in their order, by their sizes; their scales do not count.
///
/// It rearranges only when children were added, removed, reordered or resized. Otherwise it leaves their
/// positions alone, so they can be tweened.
class LayoutGroup : public Component {
public:
    /// Brings the places up to date now, if anything has changed.
    void Arrange();

    /// Between neighbours: one number, or [x, y].
    Vec2 spacing{0};
    /// Between the children and the edge: one number, or [x, y].
    Vec2 padding{0};
    /// How the children are aligned: `Start` is left and top.
    LayoutAlign alignX = LayoutAlign::Center;
    LayoutAlign alignY = LayoutAlign::Center;
    /// The object takes the length its children need: a row its width, a column or grid its height.
    bool fit = false;

    FIELDS(LayoutGroup, spacing, padding, alignX, alignY, fit);

protected:
    /// Children fill lines of this many, from the left; the lines follow each other downwards.
    virtual int ItemsPerLine() const = 0;

    /// 0 when `fit` changes the width, 1 for the height.
    virtual int FittedAxis() const { return 1; }

private:
    struct Item {
        Ref<SceneObject> object;
        Vec2 size{0};
    };

    void OnLoaded() override;
    void OnLateUpdate() override;

    bool HasChanged() const;
    std::span<const Item> LineFrom(size_t first) const;
    Vec2 LineSize(std::span<const Item> line) const;
    void PlaceLine(std::span<const Item> line, Vec2 corner) const;

    /// As last arranged.
    std::vector<Item> items;
    Vec2 arrangedSize{-1};
};

/// Side by side, from the left.
class Row : public LayoutGroup {
    int ItemsPerLine() const override;

    int FittedAxis() const override { return 0; }
};

/// One below the other.
class Column : public LayoutGroup {
    int ItemsPerLine() const override { return 1; }
};

/// In lines of `columns` children.
class Grid : public LayoutGroup {
public:
    int columns = 3;

    FIELDS_EXTENDING(Grid, LayoutGroup, columns);

private:
    int ItemsPerLine() const override { return std::max(columns, 1); }
};

/// Arranges every group at and below `root` now, the innermost first: for code that reads the new places in
/// the frame in which it added rows.
void ArrangeLayouts(SceneObject* root);

} // namespace plum
