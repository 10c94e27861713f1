#pragma once

// Widgets that put the shown children of their object into slots, in their order. With "Fit" on its rectangle, the
// object is as large as they need.
//
//     { "$type": "ColumnLayout", "Spacing": 16, "Padding": 24, "Alignment": "Top" }

#include <optional>
#include <string>
#include <vector>

#include "engine/ui/Rectangle.h"
#include "engine/ui/Widget.h"

namespace Orvane {

class SlotLayout : public Widget {
public:
    const Edges& Padding() const { return _padding; }
    void SetPadding(const Edges& padding) { Change(_padding, padding); }
    /// Where the children gather when they leave room.
    Anchor Alignment() const { return _alignment; }

    bool Places(const Rectangle& child) const override;

protected:
    std::vector<Rectangle*> Children();

private:
    Edges _padding;
    Anchor _alignment = Anchor::Centre;

    ORVANE_MEMBERS(SlotLayout, (Widget), _padding, _alignment)
};

/// Along the line a child has its own length, or else that of its content; children with "Grow" share what is left.
/// Across the line, a child without a length stretches.
class LineLayout : public SlotLayout {
public:
    float ContentWidth() override;
    float ContentHeight(float width) override;
    void Arrange(const Rect& area) override;

protected:
    virtual bool IsRow() const = 0;

private:
    bool RunsAcross() const;
    float Gaps(std::size_t childCount) const;
    std::vector<float> Lengths(const std::vector<Rectangle*>& children, Vector2 room) const;

    float _spacing = 0;
    bool _turnsWhenWide = false;  // on a wide screen a column becomes a row, and a row a column

    ORVANE_MEMBERS(LineLayout, (SlotLayout), _spacing, _turnsWhenWide)
};

class RowLayout : public LineLayout {
    bool IsRow() const override { return true; }

    ORVANE_MEMBERS(RowLayout, (LineLayout))
};

class ColumnLayout : public LineLayout {
    bool IsRow() const override { return false; }

    ORVANE_MEMBERS(ColumnLayout, (LineLayout))
};

/// Equal cells, filled row by row from the top left.
class GridLayout : public SlotLayout {
public:
    Vector2 CellSize() const;
    void SetCellSize(Vector2 size) { Change(_cellSize, size); }
    Vector2 Spacing() const;
    /// The fixed number of columns, or else of rows; 0 when it has as many columns as fit.
    int ConstraintCount() const { return _columns > 0 ? _columns : _rows; }
    void SetRows(int rows);

    float ContentWidth() override;
    float ContentHeight(float width) override;
    void Arrange(const Rect& area) override;

private:
    Vector2Int CountCells(int children, float width) const;
    Vector2 SizeOf(Vector2Int cells) const;

    Vector2 _cellSize{132, 132};
    Vector2 _spacing{16, 16};
    std::optional<Vector2> _wideCellSize;  // these two hold on a wide screen
    std::optional<Vector2> _wideSpacing;
    int _columns = 0;
    int _rows = 0;
    bool _gathers = false;  // less than a row goes by the alignment too, instead of beginning where a full one does

    ORVANE_MEMBERS(GridLayout, (SlotLayout), _cellSize, _spacing, _wideCellSize, _wideSpacing, _columns, _rows,
                   _gathers)
};

/// Shows the child of that name and hides the others: the faces of a tab, of which a layout picks one by a word.
class OneOf : public Widget {
public:
    void Show(const std::string& child) { Change(_shown, child); }

    void Arrange(const Rect& area) override;

private:
    std::string _shown;

    ORVANE_MEMBERS(OneOf, (Widget), _shown)
};

}  // namespace Orvane
