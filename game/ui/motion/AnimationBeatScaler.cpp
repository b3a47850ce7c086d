/*
 * Registers the component that seeks its animator to `beat` at each update, and describes that
 * field.
 */
#include "ui/motion/AnimationBeatScaler.h"

#include "engine/content/Registration.h"

namespace Zentile {

namespace {
const Engine::Registration<AnimationBeatScaler> registration;
}

void AnimationBeatScaler::Describe(Engine::Fields& fields) {
    fields.Optional("beat", _beat);
}

}  // namespace Zentile
