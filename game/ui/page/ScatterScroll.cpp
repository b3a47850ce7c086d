/*
 * Slides a short strip of items so that it looks like an endless row. Buttons, swipes, the wheel
 * and the end of a drag lead to GlideTo(), which brings the strip to a whole slot; Arrive() then
 * recentres it, and MoveBy() shifts the items by as many slots and replaces those that fell off.
 * The strip therefore rests in its middle between slides, and positions are counted in slots, not
 * pixels. While a slide runs, `_isPlaying` turns further ones away, but SetCount() and Focus()
 * still take effect at once.
 */
#include "ui/page/ScatterScroll.h"

#include <algorithm>

#include "engine/content/Registration.h"
#include "engine/motion/Tween.h"
#include "engine/time/Time.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<ScatterScroll> registration;

/// A finger whose last movement was no longer than this many pixels had come to rest.
constexpr float kLeastSwipe = 0.5f;
/// A touchpad tells a single swipe as wheel events for many frames, so the wheel turns one element in this
/// many seconds.
constexpr double kWheelSeconds = 0.25;

}  // namespace

std::span<const EnumName<ScatterScroll::Mode>> NamesOf(ScatterScroll::Mode) {
    using enum ScatterScroll::Mode;
    // Static, because the returned span points into it.
    static constexpr EnumName<ScatterScroll::Mode> kNames[] = {{Page, "Page"}, {Banner, "Banner"}};
    return kNames;
}

void ScatterScroll::Describe(Fields& fields) {
    fields.Optional("mode", _mode);
    fields.Required("prefab", _prefab);
    fields.Optional("capacity", _capacity);
    fields.Required("stride", _stride);
    fields.Optional("ease", _ease);
    fields.Optional("slideDuration", _slideDuration);
    fields.Optional("scrollThreshold", _scrollThreshold);
    fields.Optional("next", _next);
    fields.Optional("previous", _previous);
    fields.Optional("count", _count);
    fields.Beside("scroll", _scroll);
    if (!_scroll) fields.Fail("ScrollView", "is required beside it");
    if (_capacity < 1) fields.Fail("capacity", "must be at least 1");
    // ScrollStride() divides by the stride.
    if (_stride <= 0) fields.Fail("stride", "must be above 0");
}

void ScatterScroll::SetCount(int count) {
    _count = count;
    if (count > 0) {
        _index = std::clamp(_index, 0, count - 1);
    } else if (_index > 0) {
        // With no elements a selection above 0 becomes -1, which the next positive count clamps to
        // 0.
        _index = -1;
    }
    LayOut();
}

bool ScatterScroll::Focus(int index) {
    if (index < 0 || index >= _count) return false;
    const bool isShown = std::ranges::any_of(_items, [&](const auto& item) { return item.index == index; });
    // The distance is not wrapped: from 0 to 4 of five elements it is 4, so with three slots the
    // items are made anew although 4 stands next to 0.
    if (isShown && std::abs(index - _index) <= _capacity) {
        MoveBy(index - _index);
    } else {
        _index = index;
        LayOut();
    }
    return true;
}

void ScatterScroll::Start() {
    _scroll->SetScrolls(Axis::Horizontal, _mode == Mode::Banner);
    _scroll->OnEndDrag().Subscribe(*this, [this](const PointerEvent& end) {
        if (_mode == Mode::Banner) {
            Snap();
        } else {
            Swipe(end);
        }
    });
    _scroll->OnWheel().Subscribe(*this, [this](const WheelEvent& wheel) { TurnWheel(wheel); });
    _next->OnClick().Subscribe(*this, [this] { Advance(); });
    _previous->OnClick().Subscribe(*this, [this] { Previous(); });
}

float ScatterScroll::ScrollStride() const {
    // Three slots of 1080 in a viewport of 1080 leave 2 slots of travel, so the strip rests at
    // position 1.
    return _capacity - _scroll->Viewport()->Size().x / _stride;
}

float ScatterScroll::Position() const {
    return _scroll->NormalizedPosition(Axis::Horizontal) * ScrollStride();
}

void ScatterScroll::Slide(int delta) {
    if (MaySlide()) GlideTo(Position() + delta, delta);
}

void ScatterScroll::Snap() {
    if (!MaySlide() || ScrollStride() <= 0) return;
    const float middle = ScrollStride() / 2;
    const float pulled = Position() - middle;
    // With a threshold of 0.4, a pull of 0.3 slots gives 0 and the strip returns; 0.5 leaves 0.1,
    // which rounds up to 1.
    const int slots = static_cast<int>(std::ceil(std::max(std::abs(pulled) - _scrollThreshold, 0.f)));
    const int transit = pulled < 0 ? -slots : slots;
    GlideTo(middle + transit, transit);
}

void ScatterScroll::Swipe(const PointerEvent& end) {
    if (std::hypot(end.delta.x, end.delta.y) <= kLeastSwipe) return;
    if (end.delta.x > 0) {
        Previous();
    } else {
        Advance();
    }
}

void ScatterScroll::TurnWheel(const WheelEvent& wheel) {
    // Turning the wheel down gives a negative y and moves onwards, as does a positive x.
    const float onwards = wheel.delta.x - wheel.delta.y;
    if (onwards == 0 || !MaySlide() || !Time::HasPassed(_wheelTurnsFrom, Time::Game())) return;
    _wheelTurnsFrom = Time::Game() + kWheelSeconds;
    Slide(onwards > 0 ? 1 : -1);
}

void ScatterScroll::GlideTo(float goal, int delta) {
    _isPlaying = true;
    const auto step = [this, goal, from = Position(), travel = ScrollStride()](float part) {
        // The clamp keeps the strip between its start and its goal, whatever the ease yields.
        const float position = std::lerp(from, goal, std::clamp(part, 0.f, 1.f));
        _scroll->SetNormalizedPosition(Axis::Horizontal, position / travel);
    };
    Tween::Value(*this, _slideDuration, step, _ease).OnComplete([this, delta] { Arrive(delta); });
}

/// The strip jumps back to its middle and the items the other way, so the picture stays as it is.
void ScatterScroll::Arrive(int delta) {
    // Cleared before the change is emitted, so a subscriber can start the next slide.
    _isPlaying = false;
    _scroll->SetNormalizedPosition(Axis::Horizontal, 0.5f);
    // The count may have been set during the slide.
    if (delta == 0 || _count < 2) return;
    MoveBy(delta);
    const Ref<Rect> middle = Offset() < std::ssize(_items) ? _items[Offset()].content : nullptr;
    _onChangeItem.Emit({_index, middle->GetObject(), delta > 0 ? Direction::Forward : Direction::Back});
}

void ScatterScroll::LayOut() {
    for (const auto& item : std::exchange(_items, {})) item.content->GetObject().Destroy();
    Content()->SetSize(Axis::Horizontal, _stride * Slots());
    for (int slot = 0; slot < Slots(); ++slot) Create(Wrap(BeginIndex() + slot), slot);
}

/// Items that stay keep their element and are not announced again.
void ScatterScroll::MoveBy(int delta) {
    const int replaced = std::min<int>(std::abs(delta), std::ssize(_items));
    const int kept = static_cast<int>(_items.size()) - replaced;
    // Moving by 1 with three items drops the first and puts the other two in slots 0 and 1; moving
    // by -1 drops the last and puts them in slots 1 and 2.
    const auto leaving = _items.begin() + (delta > 0 ? 0 : kept);
    std::for_each_n(leaving, replaced, [](const auto& item) { item.content->GetObject().Destroy(); });
    _items.erase(leaving, leaving + replaced);

    const int firstKept = delta > 0 ? 0 : replaced;
    for (int i = 0; i < kept; ++i) Place(*_items[i].content, firstKept + i);
    const int firstNew = delta > 0 ? kept : 0;
    for (int slot = firstNew; slot < firstNew + replaced; ++slot)
        Create(Wrap(BeginIndex() + delta + slot), slot);
    // BeginIndex() depends on the selection, so this waits until the new items are made;
    // Selected() still gives the former element during OnCreateItem().
    _index = Wrap(_index + delta);
}

void ScatterScroll::Create(int index, int slot) {
    Object& instance = _prefab.Instantiate(Content()->GetObject());
    const Ref<Rect> rect = instance.GetOrAdd<Rect>();
    Place(*rect, slot);
    _onCreateItem.Emit({index, instance});
    // An item that enters at slot 0 pushes the kept ones to the right, so the list stays in slot
    // order.
    _items.insert(_items.begin() + std::min<int>(slot, std::ssize(_items)), {index, rect});
}

/// The item's centre goes to the slot's, wherever its pivot lies.
void ScatterScroll::Place(Rect& item, int slot) const {
    item.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    // Three slots lie at -1, 0 and 1 strides from the centre, and four at -2 to 1, so the slot
    // Slots() / 2 is the central one.
    item.SetAnchoredPosition(Vector2{_stride * (slot - Slots() / 2), 0} - item.Bounds().Center());
}

}  // namespace Zentile
