/*
 * Shows one rarity in two ways, as the slider's value and as a row of marks, which Start applies
 * from the described fields.
 */
#include "shared/results/match/PlayBonusRankGauge.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<PlayBonusRankGauge> registration;

}  // namespace

void PlayBonusRankGauge::Item::Describe(Engine::Fields& fields) {
    fields.Required("rarity", Rarity);
    fields.Required("element", Element);
}

void PlayBonusRankGauge::Describe(Engine::Fields& fields) {
    fields.Beside("gauge", _gauge);
    fields.Optional("items", _items);
    fields.Optional("rarity", _rarity);
}

void PlayBonusRankGauge::SetRarity(MatchingPlay::BonusRarity rarity) {
    _rarity = rarity;
    _gauge->SetValue(static_cast<float>(rarity));
    // The marks add up: at rarity 3, those for 1 to 3 show and one for 4 hides.
    for (const Item& item : _items) item.Element->SetVisible(rarity >= item.Rarity);
}

}  // namespace Zentile
