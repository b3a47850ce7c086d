#include "ui/drag/NestedFixedDirectionScrollRect.h"

#include <cmath>

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<NestedFixedDirectionScrollRect> registration;
}

void NestedFixedDirectionScrollRect::Start() {
    _parentScrollRect = Ref(GetObject().Parent())->GetUpwards<ScrollView>();
    ScrollView::Start();
}

void NestedFixedDirectionScrollRect::Drag(const PointerEvent& event) {
    if (!_eventFixed) return FixDirection(event.position - event.pressPosition);
    if (!_parentEvent) return ScrollView::Drag(event);
    if (!_parentEventInit) HandOver(event);
    _parentScrollRect->Drag(event);
}

void NestedFixedDirectionScrollRect::EndDrag(const PointerEvent& event) {
    // A second finger that comes and goes leaves the first one's drag with the parent.
    if (_parentEventInit && event.contact != _parentEventInit)
        return ScrollView::EndDrag({.contact = event.contact});
    if (_parentEventInit) {
        _parentScrollRect->EndDrag(event);
    } else {
        ScrollView::EndDrag(_parentEvent ? PointerEvent{.contact = event.contact} : event);
    }
    ForgetDrag();
}

void NestedFixedDirectionScrollRect::Disabled() {
    // A row may scroll out of its list under the finger. The end of that drag would never arrive.
    if (_parentEventInit) _parentScrollRect->EndDrag({.contact = *_parentEventInit});
    ForgetDrag();
    ScrollView::Disabled();
}

void NestedFixedDirectionScrollRect::FixDirection(Vector2 way) {
    _eventFixed = std::abs(way.x) != std::abs(way.y);
    _parentEvent = std::abs(way.x) < std::abs(way.y);
}

void NestedFixedDirectionScrollRect::HandOver(const PointerEvent& event) {
    _parentEventInit = event.contact;
    // Its own drag ends without a throw, so that it can spring back and glide again.
    ScrollView::EndDrag({.contact = event.contact, .position = event.position});
    _parentScrollRect->MayDrag(event);
    _parentScrollRect->BeginDrag(event);
}

void NestedFixedDirectionScrollRect::ForgetDrag() {
    _eventFixed = _parentEvent = false;
    _parentEventInit.reset();
}

}  // namespace Zentile
