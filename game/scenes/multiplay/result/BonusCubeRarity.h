#pragma once

#include "core/model/store/BonusRarity.h"
#include "engine/object/Object.h"

namespace Zentile {

/// Holds a form of the bonus cube for each rarity, and shows that of the present one.
class BonusCubeRarity final : public Engine::Component {
public:
    MatchingPlay::BonusRarity Rarity() const { return _rarity; }
    void SetRarity(MatchingPlay::BonusRarity rarity);

    void Describe(Engine::Fields& fields) override;

private:
    struct Pair {
        MatchingPlay::BonusRarity rarity{};
        Engine::Ref<Engine::Object> target;

        void Describe(Engine::Fields& fields);
    };

    void Start() override { SetRarity(_rarity); }

    std::vector<Pair> _items;
    MatchingPlay::BonusRarity _rarity{};
};

}  // namespace Zentile
