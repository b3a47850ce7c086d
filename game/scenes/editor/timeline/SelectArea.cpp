/*
 * Turns finger drags on two handles into a span of the content rect, which is stored nowhere but
 * in the band rect's own position and width. The same three callbacks serve both handles: a press
 * picks an end and records its finger, a move goes through Follow, and a lift goes through Release
 * to Snap. Follow and Snap read the span as fractions, change one end and write the whole span
 * back.
 */
#include "scenes/editor/timeline/SelectArea.h"

#include <cmath>

#include "core/util/Debug.h"
#include "core/view/TransformSupport.h"
#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace TransformSupport;

const Registration<SelectArea> registration;

float NormalizedIn(const Rect& content, float screenX) {
    return (screenX - GetHorizontalPosition(content)) / GetShape(content, Axis::Horizontal);
}

}  // namespace

void SelectArea::Describe(Fields& fields) {
    fields.Optional("content", _content);
    fields.Optional("handler", _handler);
    fields.Optional("startButton", _startButton);
    fields.Optional("stopButton", _stopButton);
    fields.Optional("minimumStride", _minimumStride);
}

ValueRange<float> SelectArea::NormalizedArea() const {
    if (!_handler) return {};
    const float left = GetHorizontalPosition(*_handler);
    return {NormalizedIn(*Content(), left),
            NormalizedIn(*Content(), left + GetShape(*_handler, Axis::Horizontal))};
}

// With a content 2000 wide whose left edge is at 100, the area 0.25 to 0.5 gives a band 500 wide
// at 600. The position is set after the width, so the left edge ends up where it is asked for.
void SelectArea::SetNormalizedArea(ValueRange<float> area) {
    if (!_handler) return;
    const float contentWidth = GetShape(*Content(), Axis::Horizontal);
    SetHorizontalShape(_handler, (area.Stop - area.Start) * contentWidth);
    SetHorizontalPosition(*_handler, GetHorizontalPosition(*Content()) + area.Start * contentWidth);
}

void SelectArea::Start() {
    Listen(_startButton);
    Listen(_stopButton);
}

void SelectArea::Listen(const Ref<Draggable>& handle) {
    handle->OnBeginDrag().Subscribe(*this, [this](const PointerEvent& event) {
        Debug::Log("[Select Area] Begin drag {}", event.contact);
        // On a narrow band one handle covers the other.
        const bool isStart = IsNearerToStart(event.pressPosition.x);
        (isStart ? _controlStartPointer : _controlStopPointer) = event.contact;
    });
    // Both ends are checked whichever handle sends the event, since the press may have given this
    // handle's finger the opposite end. A finger that a later press has displaced matches neither
    // and moves nothing.
    handle->OnDrag().Subscribe(*this, [this](const PointerEvent& event) {
        if (event.contact == _controlStartPointer) Follow(End::Start, event.position.x);
        if (event.contact == _controlStopPointer) Follow(End::Stop, event.position.x);
    });
    handle->OnEndDrag().Subscribe(*this, [this](const PointerEvent& event) {
        Debug::Log("[Select Area] End drag {}", event.contact);
        Release(End::Start, _controlStartPointer, event.contact);
        Release(End::Stop, _controlStopPointer, event.contact);
    });
}

void SelectArea::Release(End end, std::optional<ContactId>& pointer, ContactId contact) {
    // An empty optional equals no contact, so an end that nobody holds is left alone.
    if (pointer != contact) return;
    pointer.reset();
    Snap(end);
}

bool SelectArea::IsNearerToStart(float screenX) const {
    const ValueRange<float> area = NormalizedArea();
    return NormalizedIn(*Content(), screenX) < (area.Start + area.Stop) / 2;
}

// The opposite end stays put and limits the dragged one. With a stop at 0.5 and a least width of
// 0.05, the start goes no further right than 0.45. Nothing here holds the ends within 0 to 1.
void SelectArea::Follow(End end, float screenX) {
    const float finger = NormalizedIn(*Content(), screenX);
    ValueRange<float> area = NormalizedArea();
    if (end == End::Start) {
        area.Start = std::min(finger, area.Stop - MinimumWidth());
    } else {
        area.Stop = std::max(finger, area.Start + MinimumWidth());
    }
    SetNormalizedArea(area);
}

void SelectArea::Snap(End end) {
    const ValueRange<float> dragged = NormalizedArea();
    const float from = end == End::Start ? dragged.Start : dragged.Stop;
    const float minimumWidth = MinimumWidth();
    float shortestWay = std::numeric_limits<float>::infinity();
    ValueRange<float> snapped = dragged;
    for (const float point : _referencePoints) {
        const auto area = end == End::Start ? ValueRange<float>{point, dragged.Stop}
                                            : ValueRange<float>{dragged.Start, point};
        // A point on the wrong side of the fixed end gives a negative width and is passed over
        // too. With a start dragged to 0.32, a stop at 0.5 and a least width of 0.1, the point
        // 0.45 is too close, and 0.375 beats 0.25.
        if (area.Stop - area.Start < minimumWidth || std::abs(point - from) >= shortestWay) continue;
        shortestWay = std::abs(point - from);
        snapped = area;
    }
    SetNormalizedArea(snapped);
}

}  // namespace Zentile
