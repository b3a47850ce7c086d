/*
 * Keeps the elements of a list in step with the range of indices that a derived class works out. A
 * scroll, a new viewport length or an owner's call leads to Rebuild, which takes the range from
 * LayOut, destroys the elements that have left it and calls Create for indices that have none yet.
 * Everything turns on _range and _displayed, and nothing is laid out until Wake has found the
 * scroll view.
 */
#include "ui/list/VirtualList.h"

#include <algorithm>

#include "core/view/TransformSupport.h"
#include "engine/content/Fields.h"
#include "engine/stream/TimeOperators.h"
#include "engine/time/Time.h"
#include "ui/list/ScrollViewSupport.h"

using namespace Engine;

namespace ReactiveView {
namespace {

/// The part of a cell's spare room that lies before the element.
float ShareBefore(VirtualList::Alignment alignment) {
    switch (alignment) {
        case VirtualList::Alignment::Front: return 0;
        case VirtualList::Alignment::Center: return 0.5f;
        case VirtualList::Alignment::Back: break;
    }
    return 1;
}

void DestroyAll(const std::vector<VirtualList::Item>& items) {
    for (const VirtualList::Item& item : items) item.Element->Destroy();
}

}  // namespace

std::span<const EnumName<VirtualList::Alignment>> NamesOf(VirtualList::Alignment) {
    using enum VirtualList::Alignment;
    static constexpr EnumName<VirtualList::Alignment> kNames[] = {
        {Front, "Front"}, {Center, "Center"}, {Back, "Back"}};
    return kNames;
}

void VirtualList::Describe(Fields& fields) {
    fields.Optional("direction", _direction);
    fields.Optional("forearmCount", _forearmCount);
    if (!GetObject().Get<ScrollView>()) fields.Fail("ScrollView", "is required beside it");
    if (GetObject().GetAll<VirtualList>().size() > 1) fields.Fail("ScrollView", "can hold only one list");
}

void VirtualList::Clear() {
    // The range counts both its ends, so this one is empty and holds no index.
    _range = {0, -1};
    DestroyOutOfRange();
}

void VirtualList::Rebuild() {
    const std::optional<IndexRange> range = _scrollRect ? LayOut() : std::nullopt;
    if (!range) return;
    _range = *range;
    DestroyOutOfRange();
    // The range is read anew each time round: a subscriber may scroll, change the count or destroy the list.
    for (int index = _range.start; _range.Contains(index) && _scrollRect; ++index) {
        if (std::ranges::find(_displayed, index, &Item::Index) == _displayed.end()) Create(index);
    }
}

void VirtualList::Wake() {
    _scrollRect = GetObject().Get<ScrollView>();
}

void VirtualList::Start() {
    const auto viewLength = [this] { return Along(AxisOf(_direction), _scrollRect->Viewport()->Size()); };
    Merge(_scrollRect->Changes().WithoutValues(), Watch(viewLength).WithoutValues()).Subscribe(*this, [this] {
        Rebuild();
    });
}

/// The old elements go last. The bundles of the pictures that the new ones show again thus stay loaded, and
/// no picture is missing for a moment.
void VirtualList::Remake() {
    // With _displayed emptied, Rebuild finds no index there and makes every element of the range
    // anew.
    const std::vector<Item> old = std::exchange(_displayed, {});
    _arrangedAt = Time::Game();
    // Should LayOut return none, this empty range stays and the list ends up without elements.
    _range = {0, -1};
    Rebuild();
    DestroyAll(old);
}

void VirtualList::ScrollTo(float progress) {
    // Comes first, since the scroll can run Rebuild before it returns, and Announce dates the new
    // elements by this time.
    _arrangedAt = Time::Game();
    ScrollViewSupport::SetProgress(*_scrollRect, _direction, progress);
}

Object& VirtualList::Instantiate(const Prefab& prefab, std::string name) const {
    Object& element = prefab.Instantiate(_scrollRect->Content()->GetObject());
    element.SetName(std::move(name));
    return element;
}

// For a cell at 300 of length 250, an element of 200 and Center, the leading edge is 300 + 50 *
// 0.5 = 325. Vertical cells count from the top but positions from the bottom, so in a content
// 27525 high the low edge is 27525 - 325 - 200 = 27000.
void VirtualList::Place(Object& element, Direction direction, Cell cell, Alignment alignment) const {
    Rect& rect = element.GetOrAdd<Rect>();
    const Axis axis = AxisOf(direction);
    const float length = Along(axis, rect.Size());
    const float leadingEdge = cell.front + (cell.length - length) * ShareBefore(alignment);
    const float lowEdge = direction == Direction::Vertical
                              ? _scrollRect->Content()->Size().y - leadingEdge - length
                              : leadingEdge;
    Zentile::TransformSupport::SetLocalPosition(rect, axis, lowEdge);
}

void VirtualList::Announce(const Item& item) {
    // Listed before the emission, so that a Rebuild set off by a subscriber finds the index and
    // does not make it twice.
    _displayed.push_back(item);
    _onCreateItem.Emit(item);
    item.Element->BackdateAppearance(_arrangedAt);
}

void VirtualList::DestroyOutOfRange() {
    const auto isUnwanted = [this](const Item& item) { return !_range.Contains(item.Index); };
    std::vector<Item> leaving;
    // The leaving elements are taken off _displayed before the first is destroyed, so whatever
    // their destruction sets off finds only living ones there.
    std::ranges::copy_if(_displayed, std::back_inserter(leaving), isUnwanted);
    std::erase_if(_displayed, isUnwanted);
    DestroyAll(leaving);
}

}  // namespace ReactiveView
