/*
 * Shows a reward's rarity as a plate picture: the rarity's number indexes the sprites, which are
 * bound under field names in that same order.
 */
#include "shared/results/rewards/RarityEffect.h"

#include "core/util/Debug.h"
#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<RarityEffect> registration;
}

void RarityEffect::Describe(Fields& fields) {
    fields.Beside("content", _content);
    for (std::size_t i = 0; i < _sprites.size(); ++i) fields.Optional(kSpriteFields[i], _sprites[i]);
}

void RarityEffect::SetRarity(DropRarity rarity) {
    _rarity = rarity;
    const auto index = static_cast<std::size_t>(rarity);
    // A negative number becomes huge as size_t, so this one test catches -1 as well as 6.
    const bool isKnown = index < _sprites.size();
    if (!isKnown) Debug::LogAssertion("{0} is not supported.", static_cast<int>(rarity));
    _content->SetSprite(_sprites[isKnown ? index : 0]);
}

}  // namespace Zentile
