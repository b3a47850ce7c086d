/*
 * Keeps listening to both animators from the start, before the buttons are wired up.
 */
#include "ui/button/ButtonSwitch.h"

#include "engine/content/Registration.h"

namespace Zentile {

namespace {
const Engine::Registration<ButtonSwitch> registration;
}

void ButtonSwitch::Start() {
    Keep(ListenToAnimators());
    TwoFacedButton::Start();
}

}  // namespace Zentile
