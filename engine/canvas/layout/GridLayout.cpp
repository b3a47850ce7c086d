/*
 * Arranges children in equal cells, working out columns for the horizontal pass and rows for the
 * vertical one. `Columns` may depend on the rect's current width, so widths must be settled before
 * rows are counted.
 */
#include "engine/canvas/layout/GridLayout.h"

#include "engine/content/Registration.h"

namespace Engine {
namespace {

const Registration<GridLayout> registration;

float LengthOf(int cells, float cell, float spacing) {
    // Spacing lies only between cells: three of 10 with a spacing of 2 take 34. No cells take 0,
    // not a negative spacing.
    return cells > 0 ? cells * (cell + spacing) - spacing : 0;
}

}  // namespace

void GridLayout::Describe(Fields& fields) {
    ChildLayout::Describe(fields);
    fields.Optional("cell", _cell);
    fields.Optional("spacing", _spacing);
    fields.Optional("columns", _columns);
    // Without a fixed number of columns, `Columns` divides by this sum, so it must be positive.
    if (_columns <= 0 && !(_cell && _cell->x + _spacing.x > 0))
        fields.Fail("columns", "or 'cell' is required");
}

float GridLayout::PreferredLength(Axis axis) const {
    const int cells = CellsAlong(axis, static_cast<int>(Children().size()));
    return LengthOf(cells, Along(axis, _cell.value_or(Vector2{})), Along(axis, _spacing)) +
           Along(axis, Padding().Total());
}

void GridLayout::Apply(Axis axis) {
    const std::vector<Rect*> children = Children();
    if (children.empty()) return;
    const Box inside = Inside();
    const int columns = Columns();
    const int cells = CellsAlong(axis, static_cast<int>(children.size()));
    const float spacing = Along(axis, _spacing);
    // Three cells sharing 320 with a spacing of 10 get 330 / 3 - 10 = 100 each.
    const float cell = _cell ? Along(axis, *_cell) : (Along(axis, inside.Size()) + spacing) / cells - spacing;
    const float start = OffsetFor(axis, inside, LengthOf(cells, cell, spacing));
    for (int i = 0; Rect * child : children) {
        const int place = axis == Axis::Horizontal ? i % columns : i / columns;
        Put(*child, axis, inside, start + place * (cell + spacing), cell);
        ++i;
    }
}

int GridLayout::Columns() const {
    constexpr float kRounding = 0.001f;
    if (_columns > 0 || !_cell) return std::max(1, _columns);
    // The small addition keeps a quotient such as 2.9999 from losing a column. A rect narrower
    // than one cell still gets one.
    return std::max(1,
                    static_cast<int>((Inside().Width() + _spacing.x) / (_cell->x + _spacing.x) + kRounding));
}

int GridLayout::CellsAlong(Axis axis, int children) const {
    const int columns = Columns();
    // Rows round up: seven children in three columns take (7 + 2) / 3 = 3.
    return axis == Axis::Horizontal ? columns : (children + columns - 1) / columns;
}

}  // namespace Engine
