/*
 * Sets up the record caches at start-up and refreshes them in a fixed order. `ProvideServices`
 * registers look-ups that forward to the caches, `CreateResidents` instantiates the residents from
 * one table, and the refills in a second table are then run by `ResetAll` or by a caller that
 * walks `Refills` itself. The order of each table is part of its meaning, so a new entry belongs
 * after those it depends on. A cache without a component, such as `RandomMatchingRecords`, stands
 * only in the second table.
 */
#include "records/Records.h"

#include "audio/songs/SoundAssetPool.h"
#include "engine/content/Template.h"
#include "net/api/Catalogues.h"
#include "net/api/ServerResourceCatalog.h"
#include "records/community/FriendRecords.h"
#include "records/community/NotificationRecords.h"
#include "records/community/RandomMatchingRecords.h"
#include "records/local/CacheAssets.h"
#include "records/player/LoginBonusRecords.h"
#include "records/player/PlayConfigProperty.h"
#include "records/player/PlayResultRecords.h"
#include "records/player/PlayerLevelRecords.h"
#include "records/player/PlayerProperty.h"
#include "records/player/PresentRecords.h"
#include "records/player/TutorialProgress.h"
#include "records/songs/AlbumGroupRecords.h"
#include "records/songs/FumenDataRecords.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MarkerAssets.h"
#include "records/songs/MusicPlayerRecords.h"
#include "records/songs/MusicRecords.h"
#include "records/store/ExchangeRecords.h"
#include "records/store/GachaRecords.h"
#include "records/store/ItemAttributeRecords.h"
#include "records/store/MusicPackRecords.h"
#include "records/store/PurchasedPackRecords.h"

using namespace Engine;

namespace Zentile::Records {
namespace {

/// The residents start, and so read their files, in this order.
constexpr std::string_view kResidents[] = {
    "Data/Prefabs/MarkerAssets",
    "Data/Prefabs/MusicRecords",
    "Data/Prefabs/FumenRecords",
    "Data/Prefabs/MusicPackRecords",
    "Data/Prefabs/ItemAttributeRecords",
    "Data/Prefabs/PurchasedPackRecords",
    "Data/Prefabs/ExchangeRecords",
    "Data/Prefabs/GachaRecords",
    "Data/Prefabs/LoginBonusRecords",
    "Data/Prefabs/AlbumGroupRecords",
    "Data/Prefabs/NotificationRecords",
    "Data/Prefabs/PresentRecords",
    "Data/Prefabs/PlayResultRecords",
    "Data/Prefabs/PlayerLevelRecords",
    "Data/Prefabs/TutorialProgress",
    "Data/Prefabs/FumenDataRecords",
    "Data/Prefabs/MusicPlayerRecords",
    "Data/Prefabs/PlayerAccountRecords",
    "Data/Prefabs/FestivalRecords",
    "Data/Prefabs/SoundEffectScheduler",
    "Data/Prefabs/PlayConfigProperty",
    "Data/Prefabs/MissionRecords",
    "Data/Prefabs/FriendRecords",
    "System/PlayerProperty",
    "System/SessionPlayDataCache",
    "System/SoundVolumeProperty",
    "System/PlaySelectCache",
};

/// Items come before the player's possessions, songs before friends, and charts before plays.
constexpr Refill kRefills[] = {
    {ItemAttributeRecords::Reset, 10}, {MarkerAssets::Reset, 15},
    {MusicRecords::Reset, 20},         {FumenRecords::Reset, 30},
    {PlayerLevelRecords::Reset},       {PlayResultRecords::Reset},
    {PresentRecords::Reset},           {NotificationRecords::Reset},
    {TutorialProgress::Reset},         {GachaRecords::Reset},
    {LoginBonusRecords::Reset},        {FriendRecords::Reset},
    {ExchangeRecords::Reset},          {MusicPlayerRecords::Reset},
    {AlbumGroupRecords::Reset},        {RandomMatchingRecords::Reset},
    {SoundAssetPool::Reload},          {MusicPackRecords::Reset},
    {PurchasedPackRecords::Reset, 35}, {PlayConfigProperty::Reset},
    {PlayerProperty::Reset, 40},
};

// Answers song look-ups from the net layer out of `MusicRecords`, so that layer needs to know only
// the interface. It holds no state: each call reads what the cache has at that moment, so a
// refresh shows at once.
struct Songs final : GameRequest::SongCatalogue {
    Record<Music> FindSong(int music) const override { return MusicRecords::Get(music); }
};

// The same bridge for charts, over two caches: `FumenRecords` gives the specification and
// `FumenDataRecords` the chart itself.
struct Charts final : GameRequest::ChartCatalogue {
    Record<FumenSpecification> FindEditSource(int music) const override {
        return FumenRecords::GetEditSource(music);
    }
    // Hands the task on without awaiting it, so whoever awaits it gets the chart or the exception
    // directly.
    Task<FumenDataRecords::Chart> LoadChart(Record<FumenSpecification> fumen) override {
        return FumenDataRecords::Load(fumen);
    }
};

}  // namespace

// `Songs` and `Charts` can be provided before any resident exists, because they reach for a cache
// only when they are asked. A look-up made before `CreateResidents` would come too early.
void ProvideServices() {
    Services::Provide<LocalStore>(CacheAssets::AsLocalStore());
    Services::Provide<ResourceCatalogSource>(std::make_shared<GameRequest::ServerResourceCatalog>());
    Services::Provide<GameRequest::SongCatalogue>(std::make_shared<Songs>());
    Services::Provide<GameRequest::ChartCatalogue>(std::make_shared<Charts>());
}

void CreateResidents() {
    for (const std::string_view path : kResidents) Template::InstantiateResource(path);
}

// The span views a constant array, so it stays valid for as long as the program runs.
std::span<const Refill> Refills() {
    return kRefills;
}

// Moves no progress bar: the percentages in `kRefills` are for callers that go through `Refills`
// themselves.
Task<bool> ResetAll() {
    co_await InProcessHome();
    for (const Refill& refill : kRefills) {
        // One refill ends before the next begins, which keeps the order of the table. After a
        // failure the earlier caches stay refreshed and the later ones keep what they had. An
        // exception is not caught here and reaches the caller.
        if (!co_await refill.reset()) co_return false;
    }
    co_return true;
}

}  // namespace Zentile::Records
