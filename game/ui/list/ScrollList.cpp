#include "ui/list/ScrollList.h"

#include <algorithm>

#include "core/view/TransformSupport.h"
#include "engine/content/Registration.h"
#include "engine/stream/TimeOperators.h"
#include "ui/list/ScrollViewSupport.h"

using namespace Engine;

namespace ReactiveView {
namespace {

const Registration<ScrollList> registration;

/// The part of a cell's spare room that lies before the element.
float ShareBefore(ScrollList::Alignment alignment) {
    switch (alignment) {
        case ScrollList::Alignment::Front: return 0;
        case ScrollList::Alignment::Center: return 0.5f;
        case ScrollList::Alignment::Back: break;
    }
    return 1;
}

}  // namespace

std::span<const EnumName<ScrollList::Alignment>> NamesOf(ScrollList::Alignment) {
    using enum ScrollList::Alignment;
    static constexpr EnumName<ScrollList::Alignment> kNames[] = {
        {Front, "Front"}, {Center, "Center"}, {Back, "Back"}};
    return kNames;
}

void ScrollList::Describe(Fields& fields) {
    fields.Optional("prefab", _prefab);
    fields.Optional("stride", _stride);
    fields.Optional("alignment", _alignment);
    fields.Optional("headerPadding", _headerPadding);
    fields.Optional("footerPadding", _footerPadding);
    fields.Optional("spacing", _spacing);
    fields.Optional("direction", _direction);
    fields.Optional("forearmCount", _forearmCount);
    if (!GetObject().Get<ScrollView>()) fields.Fail("ScrollView", "is required beside it");
}

void ScrollList::SetCount(int count) {
    _count = count;
    Remake();
}

void ScrollList::SetTemplate(std::shared_ptr<Engine::Template> prefab) {
    _prefab = std::move(prefab);
    Remake();
}

void ScrollList::SetScrollDirection(Direction direction) {
    _direction = direction;
    Remake();
}

bool ScrollList::Focus(int) {
    _scrollRect->SetNormalizedPosition(AxisOf(_direction), _direction == Direction::Vertical ? 1 : 0);
    return true;
}

void ScrollList::Clear() {
    _range = {0, -1};
    DestroyWhere([](const Item&) { return true; });
}

void ScrollList::Rebuild() {
    if (_count <= 0 || !_scrollRect) return;
    _scrollRect->Content()->SetSize(AxisOf(_direction), ContentLength());
    const auto window = ScrollViewSupport::GetWindow(*_scrollRect, _direction);
    _range = IAlignedContainerOperation::GetDisplayedRange(*this, window.start, window.length, _forearmCount);

    DestroyWhere([&](const Item& item) { return !_range.Contains(item.Index); });
    // The range is read anew each time round: a subscriber may scroll, or change the count.
    for (int index = _range.start; _range.Contains(index) && index < _count; ++index) {
        if (std::ranges::find(_displayed, index, &Item::Index) == _displayed.end()) Create(index);
    }
}

void ScrollList::Wake() {
    _scrollRect = GetObject().Get<ScrollView>();
}

void ScrollList::Start() {
    const auto viewLength = [this] { return Along(AxisOf(_direction), _scrollRect->Viewport()->Size()); };
    Merge(_scrollRect->Changes().WithoutValues(), Watch(viewLength).WithoutValues()).Subscribe(*this, [this] {
        Rebuild();
    });
}

void ScrollList::Remake() {
    Clear();
    Rebuild();
}

float ScrollList::ContentLength() const {
    return _headerPadding + _stride * _count + _spacing * (_count - 1) + _footerPadding;
}

void ScrollList::DestroyWhere(const std::function<bool(const Item&)>& isUnwanted) {
    std::vector<Item> leaving;
    std::ranges::copy_if(_displayed, std::back_inserter(leaving), isUnwanted);
    std::erase_if(_displayed, isUnwanted);
    for (const Item& item : leaving) item.Element->Destroy();
}

void ScrollList::Create(int index) {
    if (!_prefab || !_scrollRect) return;
    Object& element = _prefab->Instantiate(_scrollRect->Content()->GetObject());
    element.SetName(fmt::format("item {0}/{1}", index, _count));
    Place(element.GetOrAdd<Rect>(), index);
    const Item item{index, element};
    _displayed.push_back(item);
    _onCreateItem.Emit(item);
}

void ScrollList::Place(Rect& element, int index) const {
    const Axis axis = AxisOf(_direction);
    const float length = Along(axis, element.Size());
    const float leadingEdge =
        _headerPadding + (_stride + _spacing) * index + (_stride - length) * ShareBefore(_alignment);
    const float lowEdge = _direction == Direction::Vertical
                              ? _scrollRect->Content()->Size().y - leadingEdge - length
                              : leadingEdge;
    Zentile::TransformSupport::SetLocalPosition(element, axis, lowEdge);
}

}  // namespace ReactiveView
