/*
 * Converts a stretch of the scroll axis into the range of evenly spaced cells to keep, by way of
 * fractional indices that are rounded outwards.
 */
#include "ui/list/IAlignedContainer.h"

#include <algorithm>
#include <cmath>

namespace ReactiveView::IAlignedContainerOperation {

float CalcurateIndex(const IAlignedContainer& container, float position) {
    const float stride = container.Stride();
    if (stride <= 0 || container.Spacing() < 0) return 0;
    // With a header of 25, a stride of 250 and a spacing of 25, position 275 gives 1 and position
    // 550 gives 2.
    return (position - container.HeaderPadding() - stride) / (stride + container.Spacing()) + 1;
}

float CalcurateClampedIndex(const IAlignedContainer& container, float position) {
    const float secondCell = container.HeaderPadding() + container.Stride() + container.Spacing();
    return position >= secondCell ? CalcurateIndex(container, position) : 0;
}

IndexRange GetDisplayedRange(const IAlignedContainer& container, float position, float stride,
                             int forearmCount) {
    const int first = static_cast<int>(std::floor(CalcurateClampedIndex(container, position)));
    const int start = std::max(0, first - forearmCount);
    // This single index is not capped by the number of cells, so a caller has to cap it.
    if (stride <= 0) return {start, start};
    const int last = static_cast<int>(std::ceil(CalcurateClampedIndex(container, position + stride)));
    // A container without cells gives a stop of -1, hence an empty range.
    return {start, std::min(std::max(0, last + forearmCount), container.ScrollOrientedCount() - 1)};
}

}  // namespace ReactiveView::IAlignedContainerOperation
