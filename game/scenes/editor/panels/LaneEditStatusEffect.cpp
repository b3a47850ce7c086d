/*
 * Shows the outcome of an edit on its panel with two optional animators: `Play` triggers the one
 * that fits the status and sends the other back to idle.
 */
#include "scenes/editor/panels/LaneEditStatusEffect.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<LaneEditStatusEffect> registration;

}  // namespace

void LaneEditStatusEffect::Describe(Engine::Fields& fields) {
    fields.Optional("validStatusEffect", _validStatusEffect);
    fields.Optional("invalidStatusEffect", _invalidStatusEffect);
}

void LaneEditStatusEffect::Play(bool status) {
    if (const auto& shown = status ? _validStatusEffect : _invalidStatusEffect) shown->SetTrigger("Play");
    // Without this, a refusal right after a taken edit would show both flashes.
    if (const auto& other = status ? _invalidStatusEffect : _validStatusEffect) other->Play("Idle");
}

}  // namespace Zentile
