/*
 * Turns a tension into a state number for the animator, on Start with the value from content and
 * again at each SetValue.
 */
#include "ui/gauge/TensionIcon.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<TensionIcon> registration;
}  // namespace

void TensionIcon::Describe(Fields& fields) {
    fields.Optional("tension", _tension);
    fields.Optional("lowThreshold", _lowThreshold);
    fields.Optional("middleThreshold", _middleThreshold);
    fields.Optional("highThreshold", _highThreshold);
}

void TensionIcon::SetValue(float tension) {
    _tension = tension;
    _animator->SetInteger("State", StateOf(tension));
}

int TensionIcon::StateOf(float tension) const {
    // A threshold belongs to the state above it: with the defaults, 0.8 gives 3.
    if (tension < _lowThreshold) return 1;
    if (tension < _middleThreshold) return 2;
    return tension < _highThreshold ? 3 : 4;
}

}  // namespace Zentile
