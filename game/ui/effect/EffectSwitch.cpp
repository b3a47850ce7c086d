/*
 * Registers the switch and lets a template replace "Play" as the animator's bool that it drives.
 */
#include "ui/effect/EffectSwitch.h"

#include "engine/content/Registration.h"

namespace Zentile {

namespace {
const Engine::Registration<EffectSwitch> registration;
}

void EffectSwitch::Describe(Engine::Fields& fields) {
    fields.Optional("parameterLabel", _parameterLabel);
}

}  // namespace Zentile
