/*
 * Switches the cube's forms on and off so that those paired with the present rarity show, at the
 * start and at each later change.
 */
#include "scenes/multiplay/result/BonusCubeRarity.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<BonusCubeRarity> registration;

}  // namespace

void BonusCubeRarity::Pair::Describe(Engine::Fields& fields) {
    fields.Required("rarity", rarity);
    fields.Optional("target", target);
}

void BonusCubeRarity::Describe(Engine::Fields& fields) {
    fields.Optional("items", _items);
    fields.Optional("rarity", _rarity);
}

void BonusCubeRarity::SetRarity(MatchingPlay::BonusRarity rarity) {
    // A rarity without a pair hides all forms.
    for (const Pair& form : _items) form.target->SetActive(form.rarity == rarity);
    _rarity = rarity;
}

}  // namespace Zentile
