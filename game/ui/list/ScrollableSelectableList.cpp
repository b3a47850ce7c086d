/*
 * Keeps a sliding window of panels over a longer list. Scrolling the view leads to a new offset,
 * which destroys the panels that fall outside the window and makes those that are missing.
 * Changing the count or growing the list resizes the content first, because all scroll arithmetic
 * derives from its length, and then fills the window. The map of panels is the record of what
 * exists: binding skips an index found there, and selection reaches a button through it. A panel's
 * button reports back to the list, which keeps the one selected index.
 */
#include "ui/list/ScrollableSelectableList.h"

#include <algorithm>

#include "engine/canvas/Group.h"
#include "engine/content/Registration.h"
#include "engine/time/Time.h"
#include "ui/button/SelectableButton.h"
#include "ui/list/ScrollViewSupport.h"

using namespace Engine;
namespace ScrollViewSupport = ReactiveView::ScrollViewSupport;

namespace Zentile {
namespace {

const Registration<ScrollableSelectableList> registration;

}  // namespace

void ScrollableSelectableList::Describe(Fields& fields) {
    fields.Optional("panelPrefab", _panelPrefab);
    fields.Optional("capacity", _capacity);
    fields.Optional("stride", _stride);
    fields.Optional("headerPadding", _headerPadding);
    fields.Optional("footerPadding", _footerPadding);
    fields.Optional("target", _target);
    fields.Optional("mode", _mode);
    fields.Beside("scroll", _scroll);
    if (!_scroll) fields.Fail("scroll", "is required");
    // The number of hidden elements is found by dividing by the stride.
    if (_stride <= 0) fields.Fail("stride", "must be above 0");
}

void ScrollableSelectableList::SetCount(int count) {
    // The old panels go last: the bundles of the pictures that the new ones show again thus stay loaded.
    const std::vector<Item> old = Items();
    _arrangedAt = Time::Game();
    // With the map empty, every index in the window counts as missing and gets a new panel. The
    // old ones live on in the copy above.
    _panels.clear();
    _count = count;
    StretchContent();
    if (IsElement(_selected)) {
        // The window starts at the selected element unless that would run past the end: of 50
        // elements with a capacity of 10, a selected 47 gives an offset of 40. It is set by hand
        // because the scroll below is not followed.
        _offset = std::min(_selected, OffsetCapacity());
        _isRepositioning = true;
        ScrollTo(_selected, _headerPadding);
        _isRepositioning = false;
    } else {
        _offset = OffsetAt(ScrollViewSupport::GetProgress(*_scroll, _mode));
    }
    BindWindow(false);
    for (const Item& panel : old) panel.item->Destroy();
}

void ScrollableSelectableList::Grow(int count) {
    _arrangedAt = Time::Game();
    // A smaller number changes nothing, so the list cannot shrink here. The offset stays, and only
    // indices without a panel are bound.
    _count = std::max(_count, count);
    StretchContent();
    BindWindow(false);
}

void ScrollableSelectableList::SetSelected(int index) {
    ShowSelected(_selected, false);
    // The index is stored before the new button is switched on. The button's state handler then
    // finds its own index already selected and does not select it a second time.
    _selected = index;
    ShowSelected(index, true);
    _onChangeSelect.Emit(index);
}

bool ScrollableSelectableList::Focus(int index) {
    if (!IsElement(index)) return false;
    _arrangedAt = Time::Game();
    ScrollTo(index, 0);
    return true;
}

std::vector<ScrollableSelectableList::Item> ScrollableSelectableList::Items() const {
    std::vector<Item> items;
    for (const auto& [index, panel] : _panels) items.push_back({index, panel.object});
    return items;
}

void ScrollableSelectableList::Start() {
    _scroll->Changes().WithoutValues().Subscribe(*this, [this] { FollowScroll(); });
    // A `Focus` before the first frame has scrolled unheard.
    FollowScroll();
}

float ScrollableSelectableList::Extent() const {
    return Along(AxisOf(_mode), _scroll->Viewport()->Size());
}

int ScrollableSelectableList::OffsetAt(float progress) const {
    // With 50 elements of 220 in a viewport of 1100, 45 are hidden, so a progress of 0.5 gives
    // 22.5 and an offset of 22. The cap of 40 keeps a window of 10 full at the end.
    return static_cast<int>(std::clamp<float>(progress * HiddenCount(), 0, OffsetCapacity()));
}

void ScrollableSelectableList::StretchContent() {
    Rect& content = *_scroll->Content();
    ScrollViewSupport::PinToFront(content, _mode);
    content.SetSize(AxisOf(_mode), ContentStretch());
}

/// Scrolls the view to `index` strides and a further `lead` units.
void ScrollableSelectableList::ScrollTo(int index, float lead) {
    if (Scrollable() <= 0) return _scroll->SetNormalizedPosition(AxisOf(_mode), 0);
    // Where all the panels fit and only the paddings do not, no panel has to be passed.
    const float passed = std::clamp<float>(HiddenCount(), 0, index);
    // With 50 elements of 220, no paddings and a viewport of 1100, the content can move 9900.
    // Index 18 without a lead gives 3960 / 9900 = 0.4.
    const float progress = (lead + passed * _stride) / Scrollable();
    ScrollViewSupport::SetProgress(*_scroll, _mode, std::min(progress, 1.f));
}

void ScrollableSelectableList::FollowScroll() {
    const float scrollable = Scrollable();
    if (_isRepositioning || scrollable <= 0) return;
    // The header padding is taken off, so the window does not move until the scroll has passed it.
    const float passed = scrollable * ScrollViewSupport::GetProgress(*_scroll, _mode) - _headerPadding;
    const int offset = OffsetAt(std::clamp(passed / scrollable, 0.f, 1.f));
    if (offset != _offset) MoveWindow(offset);
}

void ScrollableSelectableList::MoveWindow(int offset) {
    // Negative when the window moves towards the front.
    const int way = offset - std::exchange(_offset, offset);
    UnbindAllBut(offset, Shown());
    // After a short move back, panels are made from the kept ones outwards: going from 22 to 20
    // makes 21, then 20. A longer jump keeps none and fills from its first element.
    BindWindow(way < 0 && -way <= Shown());
}

void ScrollableSelectableList::BindWindow(bool descending) {
    // The window is read anew each time round: a subscriber may scroll, or change the count.
    for (int step = 0; step < Shown(); ++step) {
        const int index = _offset + (descending ? Shown() - 1 - step : step);
        if (!_panels.contains(index)) Bind(index);
    }
}

void ScrollableSelectableList::Bind(int index) {
    if (!_panelPrefab) return;
    const Ref<Rect> target = _target ? _target : _scroll->Content();
    Object& panel = _panelPrefab.Instantiate(target->GetObject());
    ScrollViewSupport::PlaceRow(panel.GetOrAdd<Rect>(), _mode, _headerPadding + _stride * index);

    const Ref<SelectableButton> button = panel.Get<SelectableButton>();
    // The panel is recorded before anyone is told of it. ShowSelected finds its button here, and a
    // subscriber that moves the window does not cause a second panel for the same index.
    _panels[index] = {panel, button};
    // The handlers hold a reference to the list and test it, because a panel may have another
    // parent and outlive the list.
    button->OnChangeState().Subscribe(panel, [list = Ref(*this), index](bool isSelected) {
        if (isSelected && list && index != list->_selected) list->SetSelected(index);
    });
    // The selected button takes no clicks. The tap that selects it is told before it is selected.
    button->OnPointerClick().Subscribe(panel, [list = Ref(*this), index] {
        if (list && index == list->_selected && Group::AllowsInteraction(list->GetObject()))
            list->_onTapSelected.Emit(index);
    });
    // A selected element that had left the window gets its mark back on its new panel, without
    // another selection event.
    if (index == _selected) ShowSelected(index, true);
    _onCreateItem.Emit({index, panel});
    panel.BackdateAppearance(_arrangedAt);
}

void ScrollableSelectableList::UnbindAllBut(int first, int count) {
    // Items() returns a copy, so erasing from the map does not disturb the loop. Each panel leaves
    // the map before it is destroyed.
    for (const auto& [index, panel] : Items()) {
        if (index >= first && index < first + count) continue;
        _panels.erase(index);
        panel->Destroy();
    }
}

void ScrollableSelectableList::ShowSelected(int index, bool selected) {
    // An index without a panel, such as -1 or one outside the window, is passed over.
    if (const auto found = _panels.find(index); found != _panels.end())
        found->second.button->SetSelected(selected);
}

}  // namespace Zentile
