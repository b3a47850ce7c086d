/*
 * Keeps the shared progress and writes it to the slider; Start repeats this with the value read
 * from the fields.
 */
#include "shared/results/match/PlayBonusGauge.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<PlayBonusGauge> registration;

}  // namespace

void PlayBonusGauge::Describe(Engine::Fields& fields) {
    fields.Optional("progress", _progress);
    fields.Beside("gauge", _gauge);
    fields.Optional("effectAnimator", _effectAnimator);
    fields.Optional("bonusEffectAnimator", _bonusEffectAnimator);
}

void PlayBonusGauge::SetProgress(float progress) {
    _progress = progress;
    // The range makes the value a fraction of the whole gauge.
    _gauge->SetRange(0, 1);
    _gauge->SetValue(progress);
}

}  // namespace Zentile
