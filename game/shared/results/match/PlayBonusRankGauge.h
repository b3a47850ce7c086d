#pragma once

#include "core/model/store/BonusRarity.h"
#include "engine/controls/Slider.h"
#include "ui/effect/VisibleStatusControl.h"

namespace Zentile {

/// Shows how far the rarity of a match's bonuses has risen: on a slider from 0 to 5, and by a mark for each
/// rarity that has been reached.
class PlayBonusRankGauge final : public Engine::Component {
public:
    MatchingPlay::BonusRarity Rarity() const { return _rarity; }
    void SetRarity(MatchingPlay::BonusRarity rarity);

    void Describe(Engine::Fields& fields) override;

private:
    struct Item {
        MatchingPlay::BonusRarity Rarity{};
        Engine::Ref<VisibleStatusControl> Element;

        void Describe(Engine::Fields& fields);
    };

    void Start() override { SetRarity(_rarity); }

    Engine::Ref<Engine::Slider> _gauge;
    std::vector<Item> _items;
    MatchingPlay::BonusRarity _rarity{};
};

}  // namespace Zentile
