#pragma once

#include "engine/canvas/layout/ChildLayout.h"

namespace Engine {

/// Puts its children into equal cells, row by row from the top left. Without a cell size the cells share the
/// rect; without a number of columns there are as many as fit.
class GridLayout final : public ChildLayout {
public:
    void Describe(Fields& fields) override;

    float PreferredLength(Axis axis) const override;

private:
    void Apply(Axis axis) override;
    int Columns() const;
    /// The number of columns or of rows that this many children take.
    int CellsAlong(Axis axis, int children) const;

    std::optional<Vector2> _cell;
    Vector2 _spacing;
    int _columns = 0;
};

}  // namespace Engine
