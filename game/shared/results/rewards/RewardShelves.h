#pragma once

#include "core/model/DifficultyElements.h"
#include "core/model/store/BonusRarity.h"
#include "core/model/store/ItemDropTransaction.h"
#include "engine/content/Prefab.h"
#include "shared/results/rewards/CoinboxPanel.h"
#include "shared/results/rewards/GiftItem.h"

namespace Zentile {

using BoxRewards = std::vector<ItemDropTransaction<RewardBoxRarity>>;
using BonusRewards = std::vector<ItemDropTransaction<MatchingPlay::BonusRarity>>;

/// The boxes, items and cubes of a `PlayGiftPopup`. They are made transparent, for the popup to bring in.
class RewardShelves {
public:
    void Describe(Engine::Fields& fields);

    /// Replaces all boxes, items and cubes with those for these rewards. Of `rewards`, only the free coins
    /// are shown. Without `bonusRewards`, the cube for a lost bonus is left as it is.
    void Fill(PlayDifficulty difficulty, const BoxRewards& rewards,
              const std::optional<BonusRewards>& bonusRewards);
    /// Opens the cubes that were won, or the one that tells that none was.
    void OpenCubes() const;

    const std::vector<Engine::Ref<CoinboxPanel>>& CoinBoxes() const { return _coinBoxes; }
    const std::vector<Engine::Ref<GiftItem>>& GiftItems() const { return _giftItems; }
    const std::vector<Engine::Ref<CoinboxPanel>>& BonusCoinBoxes() const { return _bonusCoinBoxes; }

private:
    const DifficultyElements<Engine::Prefab>& PrefabsOf(RewardBoxRarity rarity) const;
    void AddBox(PlayDifficulty difficulty, const BoxRewards::value_type& reward);
    void AddItem(const BoxRewards::value_type& reward);
    void AddCube(const BonusRewards::value_type& reward);

    Engine::Ref<Engine::Object> _coinContent;
    DifficultyElements<Engine::Prefab> _normalPrefab;
    DifficultyElements<Engine::Prefab> _bronzePrefab;
    DifficultyElements<Engine::Prefab> _silverPrefab;
    DifficultyElements<Engine::Prefab> _goldPrefab;
    Engine::Ref<Engine::Object> _itemContent;
    Engine::Prefab _giftItemPrefab;
    Engine::Ref<Engine::Object> _multiplayBonusContent;
    /// The cubes' templates, indexed by rarity.
    std::vector<Engine::Prefab> _bonusCubePrefabs;
    Engine::Ref<CoinboxPanel> _failedBonusCube;

    std::vector<Engine::Ref<CoinboxPanel>> _coinBoxes;
    std::vector<Engine::Ref<GiftItem>> _giftItems;
    std::vector<Engine::Ref<CoinboxPanel>> _bonusCoinBoxes;
};

}  // namespace Zentile
