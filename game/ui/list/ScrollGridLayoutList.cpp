/*
 * Lays out a grid by treating it as a list of rows. The layout step sizes the content, asks the
 * shared range helper which rows the viewport needs, and turns those rows into element indices.
 * The creation step goes the other way and splits an index into a row and a column, each with its
 * own cell. Both rest on the same column count, which is worked out from the content's breadth at
 * each call, so a change of width has to remake the elements.
 */
#include "ui/list/ScrollGridLayoutList.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/content/Registration.h"
#include "engine/stream/TimeOperators.h"
#include "ui/list/ScrollViewSupport.h"

using namespace Engine;

namespace ReactiveView {
namespace {

const Registration<ScrollGridLayoutList> registration;

Axis AxisAcross(Direction direction) {
    return direction == Direction::Vertical ? Axis::Horizontal : Axis::Vertical;
}

}  // namespace

void ScrollGridLayoutList::Describe(Fields& fields) {
    VirtualList::Describe(fields);
    fields.Optional("prefab", _prefab);
    fields.Optional("stride", _stride);
    fields.Optional("horizontalAlignment", _horizontalAlignment);
    fields.Optional("verticalAlignment", _verticalAlignment);
    fields.Optional("headerPadding", _headerPadding);
    fields.Optional("footerPadding", _footerPadding);
    fields.Optional("spacing", _spacing);
}

void ScrollGridLayoutList::SetCount(int count) {
    _count = count;
    Remake();
}

int ScrollGridLayoutList::ScrollOrientedCount() const {
    // The column count is read from the scroll view's content, so there are no rows to count
    // without one.
    if (!_scrollRect) return 0;
    const int columns = Columns();
    // Rounds up, so that a partly filled last row counts: 10 elements in 4 columns make 3 rows.
    return (_count + columns - 1) / columns;
}

void ScrollGridLayoutList::Start() {
    // Another width may hold another number of columns, and moves every cell in any case.
    Watch([this] { return _scrollRect->Viewport()->Size().x; }).WithoutValues().Subscribe(*this, [this] {
        Remake();
    });
    VirtualList::Start();
}

std::optional<IndexRange> ScrollGridLayoutList::LayOut() {
    if (_count < 1) return std::nullopt;
    if (_direction != Direction::Vertical) {
        Log::Info("[Scroll Grid Layout List] {0} is not supported in Rebuild.", "Horizontal");
        return std::nullopt;
    }
    // The content must get its height before the window is read, because the window is measured
    // from the content's top edge.
    const Cell lastRow = RowCell(ScrollOrientedCount() - 1);
    _scrollRect->Content()->SetSize(Axis::Vertical, lastRow.front + lastRow.length + _footerPadding.y);

    const auto window = ScrollViewSupport::GetWindow(*_scrollRect, _direction);
    const IndexRange rows =
        IAlignedContainerOperation::GetDisplayedRange(*this, window.start, window.length, _forearmCount);
    const int columns = Columns();
    // Rows 1 to 3 of 4 columns are elements 4 to 15. With only 14 elements the last row is not
    // full, and the range ends at 13.
    return IndexRange{std::min(rows.start * columns, _count - 1),
                      std::min((rows.stop + 1) * columns - 1, _count - 1)};
}

void ScrollGridLayoutList::Create(int index) {
    if (!_prefab) return;
    const int columns = Columns();
    // With 3 columns, element 7 lands in row 2, column 1.
    const int row = index / columns;
    const int column = index % columns;
    Object& element = Instantiate(
        _prefab, fmt::format("item({0}/{1}, {2}/{3})", row, ScrollOrientedCount(), column, columns));
    Place(element, Direction::Horizontal, ColumnCell(column), _horizontalAlignment);
    Place(element, Direction::Vertical, RowCell(row), _verticalAlignment);
    Announce({index, element});
}

float ScrollGridLayoutList::UsableBreadth() const {
    const Vector2 usable = _scrollRect->Content()->Size() - _headerPadding - _footerPadding;
    return std::max(Along(AxisAcross(_direction), usable), 0.f);
}

int ScrollGridLayoutList::Columns() const {
    const float breadth = Along(AxisAcross(_direction), _stride);
    // There is at least one column even when a cell is wider than the content, so callers can
    // divide by the result.
    return breadth > 0 ? std::max(1, static_cast<int>(UsableBreadth() / breadth)) : 1;
}

VirtualList::Cell ScrollGridLayoutList::RowCell(int row) const {
    return {_headerPadding.y + (_stride.y + _spacing) * row, _stride.y};
}

VirtualList::Cell ScrollGridLayoutList::ColumnCell(int column) const {
    const int columns = Columns();
    // A usable breadth of 1000 with cells of 300 holds 3 columns and leaves 100 for 4 gaps of 25.
    // Column 1 then begins 350 after the header padding. A cell that is too wide gets no gap
    // rather than a negative one.
    const float gap = std::max(UsableBreadth() - _stride.x * columns, 0.f) / (columns + 1);
    return {_headerPadding.x + gap + (gap + _stride.x) * column, _stride.x};
}

}  // namespace ReactiveView
