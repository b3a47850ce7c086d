/*
 * Places equal cells at positions that follow from the index alone, so no cell has to be stored.
 * The setters store a value and remake the list; the layout step then picks the indices near the
 * viewport, and the creation step builds one element for an index.
 */
#include "ui/list/ScrollList.h"

#include "engine/content/Registration.h"
#include "ui/list/ScrollViewSupport.h"

using namespace Engine;

namespace ReactiveView {
namespace {

const Registration<ScrollList> registration;

}  // namespace

void ScrollList::Describe(Fields& fields) {
    VirtualList::Describe(fields);
    fields.Optional("prefab", _prefab);
    fields.Optional("stride", _stride);
    fields.Optional("alignment", _alignment);
    fields.Optional("headerPadding", _headerPadding);
    fields.Optional("footerPadding", _footerPadding);
    fields.Optional("spacing", _spacing);
}

void ScrollList::SetCount(int count) {
    _count = count;
    Remake();
}

void ScrollList::SetTemplate(Engine::Prefab prefab) {
    _prefab = std::move(prefab);
    Remake();
}

void ScrollList::SetScrollDirection(Direction direction) {
    _direction = direction;
    Remake();
}

bool ScrollList::Focus(int) {
    ScrollTo(0);
    return true;
}

std::optional<IndexRange> ScrollList::LayOut() {
    if (_count <= 0) return std::nullopt;
    // With the default lengths, 10 elements give 2500 + 250 + 25 = 2775. This comes before the
    // window is read, since that depends on the content's bounds.
    _scrollRect->Content()->SetSize(AxisOf(_direction), FrontOf(_count - 1) + _stride + _footerPadding);
    const auto window = ScrollViewSupport::GetWindow(*_scrollRect, _direction);
    IndexRange range =
        IAlignedContainerOperation::GetDisplayedRange(*this, window.start, window.length, _forearmCount);
    // A window without length yields one index that the helper has not capped. If that index lies
    // beyond the last element, the cap leaves the range empty.
    range.stop = std::min(range.stop, _count - 1);
    return range;
}

void ScrollList::Create(int index) {
    if (!_prefab) return;
    Object& element = Instantiate(_prefab, fmt::format("item {0}/{1}", index, _count));
    Place(element, _direction, {FrontOf(index), _stride}, _alignment);
    Announce({index, element});
}

}  // namespace ReactiveView
