/*
 * Keeps a scene's mode and passes it on to the subscribers.
 */
#include "ui/mode/ActivityModeHolder.h"

#include "engine/content/Registration.h"

namespace Zentile {

namespace {
const Engine::Registration<ActivityModeHolder> registration;
}

void ActivityModeHolder::Describe(Engine::Fields& fields) {
    fields.Optional("currentMode", _currentMode);
}

void ActivityModeHolder::SetCurrentMode(ActivityMode mode) {
    // Stored before the emit, so that a subscriber reading `CurrentMode` gets the new mode.
    _currentMode = mode;
    _onChangeMode.Emit(mode);
}

}  // namespace Zentile
