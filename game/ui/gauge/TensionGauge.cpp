/*
 * Start sets the slider's range and then zeroes it, discarding a value set earlier.
 */
#include "ui/gauge/TensionGauge.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<TensionGauge> registration;
}  // namespace

void TensionGauge::Start() {
    _gauge->SetRange(0, 1);
    _gauge->SetValue(0);
}

}  // namespace Zentile
