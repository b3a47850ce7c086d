/*
 * Starts the animation for a beaten best score and hands the gain to a counter.
 */
#include "shared/results/effects/NewRecordEffect.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<NewRecordEffect> registration;
}

void NewRecordEffect::Describe(Fields& fields) {
    fields.Beside("animator", _animator);
    fields.Optional("scoreCounter", _scoreCounter);
}

void NewRecordEffect::Play(int currentScore, int previousScore) {
    if (_animator) _animator->SetBool("Play", true);
    // The counter gets the difference, not the total: 905000 after 900000 gives 5000.
    _scoreCounter->SetValue(currentScore - previousScore);
}

}  // namespace Zentile
