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

void SelectArea::SetNormalizedArea(ValueRange<float> area) {
    if (!_handler) return;
    const float contentWidth = GetShape(*Content(), Axis::Horizontal);
    SetHorizontalShape(_handler, (area.Stop - area.Start) * contentWidth);
    SetHorizontalPosition(*_handler, GetHorizontalPosition(*Content()) + area.Start * contentWidth);
}

void SelectArea::Start() {
    Listen(_startButton, End::Start, _controlStartPointer);
    Listen(_stopButton, End::Stop, _controlStopPointer);
}

void SelectArea::Listen(const Ref<Draggable>& handle, End end, std::optional<ContactId>& pointer) {
    const auto hasHandle = [&pointer](const PointerEvent& event) { return pointer == event.contact; };
    handle->OnBeginDrag().Subscribe(*this, [&pointer](const PointerEvent& event) {
        Debug::Log("[Select Area] Begin drag {}", event.contact);
        pointer = event.contact;
    });
    handle->OnDrag().Filter(hasHandle).Subscribe(
        *this, [this, end](const PointerEvent& event) { Follow(end, event.position.x); });
    handle->OnEndDrag().Filter(hasHandle).Subscribe(*this, [this, end, &pointer] {
        Debug::Log("[Select Area] End drag {}", *pointer);
        pointer.reset();
        Snap(end);
    });
}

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
        if (area.Stop - area.Start < minimumWidth || std::abs(point - from) >= shortestWay) continue;
        shortestWay = std::abs(point - from);
        snapped = area;
    }
    SetNormalizedArea(snapped);
}

}  // namespace Zentile
