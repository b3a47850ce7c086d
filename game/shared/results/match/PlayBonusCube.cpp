/*
 * Passes a bonus's rarity on to the colour control and keeps it for the getter.
 */
#include "shared/results/match/PlayBonusCube.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<PlayBonusCube> registration;

}  // namespace

void PlayBonusCube::Describe(Engine::Fields& fields) {
    fields.Optional("statusControl", _statusControl);
    fields.Optional("colorControl", _colorControl);
}

void PlayBonusCube::SetRarity(MatchingPlay::BonusRarity rarity) {
    _rarity = rarity;
    // The enum's number is the index, so the presets must stay in the enum's order.
    _colorControl->SetSelected(static_cast<int>(rarity));
}

}  // namespace Zentile
