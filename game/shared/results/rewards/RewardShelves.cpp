/*
 * Turns the rewards of a play into boxes, gift items and bonus cubes, made from prefabs that are
 * mostly picked by rarity. Fill first destroys the pieces of the last opening, then adds a box
 * and, where there is a place for items, an item for a free-coin reward. The pieces start with
 * alpha 0 and are kept in three vectors in the order of the rewards, for the owner to bring in.
 * OpenCubes works on what the last Fill has left.
 */
#include "shared/results/rewards/RewardShelves.h"

#include "engine/content/Fields.h"
#include "records/store/ItemAttributeRecords.h"
#include "shared/results/rewards/RarityEffect.h"

namespace Zentile {
namespace {

using namespace Engine;

template <class T>
void DestroyAll(std::vector<Ref<T>>& pieces) {
    // The vector is emptied before the first piece is destroyed, so that nothing run by Destroy
    // can find a half-destroyed list in it. An empty reference is passed over.
    for (const Ref<T>& piece : std::exchange(pieces, {})) {
        if (piece) piece->GetObject().Destroy();
    }
}

Ref<CoinboxPanel> HiddenBox(Object& instance, int count) {
    const Ref<CoinboxPanel> box = instance.Get<CoinboxPanel>();
    box->SetCount(count);
    box->Area()->SetAlpha(0);
    return box;
}

}  // namespace

void RewardShelves::Describe(Fields& fields) {
    fields.Required("coinContent", _coinContent);
    fields.Required("normalPrefab", _normalPrefab);
    fields.Required("bronzePrefab", _bronzePrefab);
    fields.Required("silverPrefab", _silverPrefab);
    fields.Required("goldPrefab", _goldPrefab);
    fields.Optional("itemContent", _itemContent);
    fields.Required("giftItemPrefab", _giftItemPrefab);
    fields.Required("multiplayBonusContent", _multiplayBonusContent);
    fields.Optional("bonusCubePrefabs", _bonusCubePrefabs);
    fields.Optional("failedBonusCube", _failedBonusCube);
}

void RewardShelves::Fill(PlayDifficulty difficulty, const BoxRewards& rewards,
                         const std::optional<BonusRewards>& bonusRewards) {
    DestroyAll(_giftItems);
    DestroyAll(_coinBoxes);
    DestroyAll(_bonusCoinBoxes);
    for (const auto& reward : rewards) {
        if (reward.AcquisitionPacket.Item != static_cast<int>(EmbeddedItemCode::CoinFree)) continue;
        AddBox(difficulty, reward);
        if (_itemContent) AddItem(reward);
    }
    // No value means that there was no match, an empty list that a match won nothing. Only the
    // second shows the failed cube.
    if (!bonusRewards) return;
    _multiplayBonusContent->Parent()->SetActive(true);
    for (const auto& reward : *bonusRewards) AddCube(reward);
    if (_failedBonusCube) _failedBonusCube->GetObject().SetActive(bonusRewards->empty());
}

void RewardShelves::OpenCubes() const {
    if (_failedBonusCube && _failedBonusCube->GetObject().IsActive()) _failedBonusCube->Open();
    for (const Ref<CoinboxPanel>& cube : _bonusCoinBoxes) cube->Open();
}

const DifficultyElements<Prefab>& RewardShelves::PrefabsOf(RewardBoxRarity rarity) const {
    switch (rarity) {
        case RewardBoxRarity::Normal: return _normalPrefab;
        case RewardBoxRarity::Bronze: return _bronzePrefab;
        case RewardBoxRarity::Silver: return _silverPrefab;
        case RewardBoxRarity::Gold: return _goldPrefab;
        case RewardBoxRarity::None: break;
    }
    // None ends here, as does a number outside the enum. The normal prefabs stand in, so the coins
    // still get a box.
    Debug::LogAssertion("no implemetation {0}", static_cast<int>(rarity));
    return _normalPrefab;
}

void RewardShelves::AddBox(PlayDifficulty difficulty, const BoxRewards::value_type& reward) {
    const Prefab prefab = PrefabsOf(reward.Rarity)[difficulty];
    if (!prefab) return;
    const int count = reward.AcquisitionPacket.Count;
    Object& box = prefab.Instantiate(*_coinContent);
    _coinBoxes.push_back(HiddenBox(box, count));
    // The plate follows the count and not the box: 40 coins in a silver box get the SuperRare
    // plate.
    box.Get<RarityEffect>()->SetRarity(RarityOfCoins(count));
}

// An item without a record is left out though its box may stand, and a box without a prefab is
// left out though its item may be made. The same index in both lists is therefore not sure to be
// the same reward.
void RewardShelves::AddItem(const BoxRewards::value_type& reward) {
    const Record<ItemSpecification> known = ItemAttributeRecords::Get(reward.AcquisitionPacket.Item);
    if (!known) return;
    Object& instance = _giftItemPrefab.Instantiate(*_itemContent);
    const Ref<GiftItem> item = _giftItems.emplace_back(instance.Get<GiftItem>());
    item->SetCount(reward.AcquisitionPacket.Count);
    item->LoadIcon(known->IconPath);
    instance.Get<Group>()->SetAlpha(0);
    item->SetOverflow(reward.OverflowCount > 0);
}

void RewardShelves::AddCube(const BonusRewards::value_type& reward) {
    const auto rarity = static_cast<std::size_t>(reward.Rarity);
    // The range is tested before the number is used as an index. A rarity without a prefab costs
    // only its own cube, and the failed cube stays hidden, since Fill goes by the list of rewards
    // and not by the cubes made.
    if (rarity >= _bonusCubePrefabs.size() || !_bonusCubePrefabs[rarity])
        return Debug::LogError("[Play Gift Popup] Multi Play Bonus Reward Prefab {0} is null", rarity);
    Object& cube = _bonusCubePrefabs[rarity].Instantiate(*_multiplayBonusContent);
    _bonusCoinBoxes.push_back(HiddenBox(cube, reward.AcquisitionPacket.Count));
}

}  // namespace Zentile
