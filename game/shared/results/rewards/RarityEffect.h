#pragma once

#include "engine/canvas/Image.h"

namespace Zentile {

enum class DropRarity { Common = 0, Uncommon, Rare, SuperRare, HyperRare, SecretRare };

/// How rare it is to find that many coins in a box.
constexpr DropRarity RarityOfCoins(int count) {
    if (count <= 10) return DropRarity::Common;
    if (count <= 15) return DropRarity::Uncommon;
    if (count <= 25) return DropRarity::Rare;
    if (count <= 50) return DropRarity::SuperRare;
    if (count <= 100) return DropRarity::HyperRare;
    return DropRarity::SecretRare;
}

/// The plate behind a reward, whose picture tells its rarity.
class RarityEffect final : public Engine::Component {
public:
    DropRarity Rarity() const { return _rarity; }
    /// Shows the rarity's plate. A number that is no rarity shows the common plate.
    void SetRarity(DropRarity rarity);

    void Describe(Engine::Fields& fields) override;

private:
    static constexpr std::array kSpriteFields{"common",    "uncommon",  "rare",
                                              "superRare", "hyperRare", "secretRare"};

    Engine::Ref<Engine::Image> _content;
    /// The plates' pictures, indexed by rarity.
    std::array<std::shared_ptr<Engine::Sprite>, kSpriteFields.size()> _sprites;
    DropRarity _rarity = DropRarity::Common;
};

}  // namespace Zentile
