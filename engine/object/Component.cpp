/*
 * Turns a component's own flags and those of its object into callbacks, each made when the state
 * changes. `FollowFlags` compares what should run with what does run, and enabling, farewell and
 * the object's refreshes all lead to it.
 */
#include "engine/object/Component.h"

#include "engine/base/TypeName.h"
#include "engine/lifetime/Services.h"
#include "engine/object/Callbacks.h"
#include "engine/object/Object.h"

namespace Engine {

void Component::SetEnabled(bool enabled) {
    _isEnabled = enabled;
    if (_object) FollowFlags();
}

void Component::Destroy() {
    if (_isLeaving) return;
    SayFarewell();
    _object->Remove(*this);
}

std::shared_ptr<Home> Component::TaskHome() {
    return _object ? _object->TaskHome() : nullptr;
}

void Component::Call(void (Component::*callback)()) {
    const Home::Scope scope(_object->TaskHome());
    try {
        (this->*callback)();
    } catch (const std::exception& error) {
        Log::Error("{} on '{}' failed: {}", TypeName(typeid(*this)), _object->Path(), error.what());
    }
}

void Component::FollowFlags() {
    // What `Wake` does to the flags is followed when it has returned.
    if (_isWaking) return;
    if (!_hasWoken && !_isLeaving && _object->IsActiveInHierarchy()) {
        _hasWoken = _isWaking = true;
        Call(&Component::Wake);
        _isWaking = false;
    }
    const bool shouldRun = _isEnabled && !_isLeaving && _object->IsActiveInHierarchy();
    // The new state is stored before the callback, so a change made inside it is compared with the
    // right one.
    if (shouldRun == std::exchange(_isRunning, shouldRun)) return;
    // The mark stays set after a start, so switching off and on again does not start it twice.
    if (shouldRun && !std::exchange(_isStartScheduled, true))
        Services::State<Callbacks>().ScheduleStart(*this);
    Call(shouldRun ? &Component::Enabled : &Component::Disabled);
}

void Component::SayFarewell() {
    if (std::exchange(_isLeaving, true)) return;
    // Leaving rules out running, so a running component gets `Disabled` before `Destroyed`.
    FollowFlags();
    if (_hasWoken) Call(&Component::Destroyed);
}

}  // namespace Engine
