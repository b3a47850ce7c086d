#pragma once

#include "ui/list/VirtualList.h"

namespace ReactiveView {

/// A virtual list of equally sized cells in rows, with as many columns as fit across the content. The width
/// that is left over is shared by the gaps beside and between them. It scrolls vertically only. Place
/// "Ui/Lists/ScrollGridLayoutList.template".
class ScrollGridLayoutList : public VirtualList, public IAlignedContainer {
public:
    using Direction = ReactiveView::Direction;

    void Describe(Engine::Fields& fields) override;

    int Count() const { return _count; }
    /// Sets the number of elements and makes them all anew, even when the number is the old one.
    void SetCount(int count);

    /// As an `IAlignedContainer`, the grid counts each row as one cell.
    float HeaderPadding() const override { return IfVertical(_headerPadding.y); }
    float FooterPadding() const { return IfVertical(_footerPadding.y); }
    float Spacing() const override { return _spacing; }
    float Stride() const override { return IfVertical(_stride.y); }
    int ScrollOrientedCount() const override;

private:
    void Start() override;
    std::optional<IndexRange> LayOut() override;
    void Create(int index) override;

    float IfVertical(float length) const { return _direction == Direction::Vertical ? length : 0; }
    /// The length of the content across the scroll axis, without the paddings.
    float UsableBreadth() const;
    int Columns() const;
    Cell RowCell(int row) const;
    Cell ColumnCell(int column) const;

    Engine::Prefab _prefab;
    /// The width of a cell and the height of a row.
    Engine::Vector2 _stride;
    Alignment _horizontalAlignment = Alignment::Center;
    Alignment _verticalAlignment = Alignment::Center;
    /// The space at the left and above the first row.
    Engine::Vector2 _headerPadding;
    /// The space at the right and below the last row.
    Engine::Vector2 _footerPadding;
    /// The gap between two rows.
    float _spacing = 0;
    int _count = 0;
};

}  // namespace ReactiveView

namespace Zentile {
using ReactiveView::ScrollGridLayoutList;
}
