/*
 * Lays out cells of different lengths in one pass and stores them, then finds the visible ones by
 * binary search. Setting the items turns kinds into cells, and the layout, creation and focus
 * steps read those cells without working them out again. The search relies on the cells being in
 * ascending order along the axis.
 */
#include "ui/list/ScrollMultiList.h"

#include <algorithm>

#include "engine/content/Registration.h"
#include "ui/list/ScrollViewSupport.h"

using namespace Engine;

namespace ReactiveView {
namespace {

const Registration<ScrollMultiList> registration;

}  // namespace

void ScrollMultiList::Replica::Describe(Fields& fields) {
    fields.Required("prefab", Prefab);
    fields.Required("stride", Stride);
    fields.Optional("alignment", Alignment);
}

void ScrollMultiList::Describe(Fields& fields) {
    VirtualList::Describe(fields);
    fields.Optional("replicas", _replicas);
    fields.Optional("headerPadding", _headerPadding);
    fields.Optional("footerPadding", _footerPadding);
    fields.Optional("spacing", _spacing);
}

std::vector<int> ScrollMultiList::Items() const {
    std::vector<int> kinds;
    std::ranges::transform(_elements, std::back_inserter(kinds), &Entry::kind);
    return kinds;
}

void ScrollMultiList::SetItems(const std::vector<int>& kinds) {
    _elements.clear();
    // The running position is a double, so that rounding errors do not build up over a long list
    // as they would in a float.
    double front = _headerPadding;
    for (const int kind : kinds) {
        const bool isKnown = kind >= 0 && kind < std::ssize(_replicas);
        const float stride = isKnown ? _replicas[kind].Stride : 0;
        // An unknown kind is stored as kNoReplica, so a stored kind is either that or a valid
        // position in the replicas. With a spacing of 10, no header and lengths 100 and 50, the
        // kinds 0, 7, 1 begin at 0, 110 and 120.
        _elements.push_back({isKnown ? kind : kNoReplica, {static_cast<float>(front), stride}});
        front += stride + _spacing;
    }
    Remake();
}

bool ScrollMultiList::Focus(int index) {
    if (index < 0 || index >= Count() || !_scrollRect) return false;
    const float travel =
        Along(AxisOf(_direction), _scrollRect->Content()->Size() - _scrollRect->Viewport()->Size());
    // With content of 1000 in a viewport of 400, an element at 300 gives 300 / 600 = 0.5, and one
    // at 900 stops at 1. Content that fits has no travel to divide by.
    const float progress = travel > 0 ? std::clamp(_elements[index].cell.front / travel, 0.f, 1.f) : 0;
    ScrollTo(progress);
    return true;
}

std::optional<IndexRange> ScrollMultiList::LayOut() {
    // This runs for an empty list too, so that the content shrinks to its paddings.
    _scrollRect->Content()->SetSize(AxisOf(_direction), ContentLength());
    if (_elements.empty()) return std::nullopt;
    const auto window = ScrollViewSupport::GetWindow(*_scrollRect, _direction);
    const auto [first, last] = Touching(window.start, window.start + window.length);
    // A window that ends before the first cell has a last of -1, which is raised to 0 here, so the
    // first element stays.
    return IndexRange{std::clamp(first - _forearmCount, 0, Count() - 1),
                      std::clamp(last + _forearmCount, 0, Count() - 1)};
}

void ScrollMultiList::Create(int index) {
    const auto [kind, cell] = _elements[index];
    // This check must precede the lookup, as kNoReplica is no position in the replicas.
    if (kind == kNoReplica) return;
    const Replica& replica = _replicas[kind];
    Object& element = Instantiate(replica.Prefab, fmt::format("item {0}(id:{1})", index, kind));
    Place(element, _direction, cell, replica.Alignment);
    Announce({index, element, kind});
}

float ScrollMultiList::ContentLength() const {
    if (_elements.empty()) return _headerPadding + _footerPadding;
    const Cell last = _elements.back().cell;
    return last.front + last.length + _footerPadding;
}

/// The first cell that ends at or after `start` and the last that begins by `end`; each is -1 if none does.
IndexRange ScrollMultiList::Touching(float start, float end) const {
    const auto frontOf = [](const Entry& entry) { return entry.cell.front; };
    const auto backOf = [](const Entry& entry) { return entry.cell.front + entry.cell.length; };
    // Both searches need ascending edges, which holds as long as lengths and spacing are not
    // negative. For cells 0 to 100, 110 to 110 and 120 to 170, a window from 105 to 125 gives 1
    // and 2.
    const int first = std::ranges::lower_bound(_elements, start, {}, backOf) - _elements.begin();
    const int afterLast = std::ranges::upper_bound(_elements, end, {}, frontOf) - _elements.begin();
    return {first < Count() ? first : -1, afterLast - 1};
}

}  // namespace ReactiveView
