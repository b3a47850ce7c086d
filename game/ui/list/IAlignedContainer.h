#pragma once

namespace ReactiveView {

/// A container whose cells are evenly spaced along one axis. Lengths are in the units of its content.
class IAlignedContainer {
public:
    virtual ~IAlignedContainer() = default;

    /// The space before the first cell.
    virtual float HeaderPadding() const = 0;
    /// The gap between two cells.
    virtual float Spacing() const = 0;
    /// The length of a cell.
    virtual float Stride() const = 0;
    /// The number of cells along the axis.
    virtual int ScrollOrientedCount() const = 0;
};

/// A range of indices that includes both its ends. It is empty when `start` is beyond `stop`.
struct IndexRange {
    int start = 0;
    int stop = 0;

    bool Contains(int index) const { return index >= start && index <= stop; }
    bool operator==(const IndexRange&) const = default;
};

namespace IAlignedContainerOperation {

/// Turns a position along the axis into a fractional cell index. A whole result k falls on the far edge of
/// cell k - 1, so its floor is the first cell that ends beyond `position`. The result is 0 when the cells
/// have no length, or overlap.
float CalcurateIndex(const IAlignedContainer& container, float position);
/// The result of `CalcurateIndex`, but 0 for any position before the second cell.
float CalcurateClampedIndex(const IAlignedContainer& container, float position);
/// The cells to keep alive for a window of length `stride` at `position`, with `forearmCount` more at each
/// end.
IndexRange GetDisplayedRange(const IAlignedContainer& container, float position, float stride,
                             int forearmCount);

}  // namespace IAlignedContainerOperation
}  // namespace ReactiveView
