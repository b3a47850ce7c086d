/*
 * Checks that the skin cache holds at most four skins, releases the least recently used, lets
 * overlapping loads share a place and releases everything with its scene. Five small bundles are
 * served and downloaded before the scene with the cache is loaded. The tests then look at the open
 * asset stores, not at the cache itself, to see what is really in memory.
 */
#include "records/songs/MarkerAssetCache.h"

#include <gmock/gmock.h>

#include "assets/testing/TestContentServer.h"
#include "engine/content/AssetStore.h"
#include "engine/testing/TestApplication.h"

using namespace Engine;
using testing::ElementsAre;

namespace Zentile {
namespace {

using Baskel::AssetLoader;

Record<MarkerData> Marker(int id) {
    return MakeRecord<MarkerData>({.Identifier = id});
}

std::vector<ContentTool::BundleSource> SkinBundles() {
    std::vector<ContentTool::BundleSource> bundles;
    for (int id = 1; id <= 5; ++id) {
        const std::string animator = fmt::format("Skin{}.animator", id);
        // Doubled braces come out as single ones, so skin 1 gives `MarkerAssetPacket: {marker:
        // Skin1.animator, effect: Skin1.animator}`.
        const std::string packet = fmt::format("MarkerAssetPacket: {{marker: {0}, effect: {0}}}", animator);
        bundles.push_back({.name = fmt::format("skin{}", id),
                           .files = {{Marker(id)->MarkerPath(), ToBytes(packet)},
                                     {animator, ToBytes("states: {Wait: {}}")}},
                           .label = "skins"});
    }
    return bundles;
}

struct Skins : testing::Test {
    Skins() {
        AssetLoader::Initialize();
        EXPECT_TRUE(app.Await(AssetLoader::ReloadAsync(server.Url())));
        EXPECT_TRUE(app.Await(
            AssetLoader::PublishForcedDownload({{"skins", Baskel::BundlePathCategory::Label}})->Run()));
        app.LoadScene("- {name: Flow, MarkerAssetCache: {}}");
        cache = app.Find<MarkerAssetCache>("Flow");
    }

    /// The loaded skins, the one that was loaded last first.
    static std::vector<int> LoadedSkins() {
        std::vector<int> ids;
        for (AssetStore* store : AssetStore::SearchOrder()) {
            for (int id = 1; id <= 5; ++id) {
                // The store lists its names in lower case, unlike the file name in the bundle.
                if (std::ranges::count(store->Names(), fmt::format("skin{}.animator", id))) ids.push_back(id);
            }
        }
        return ids;
    }

    // The server is declared before the application, so it is there first and goes last.
    Baskel::Testing::TestContentServer server{SkinBundles()};
    Engine::Testing::TestApplication app;
    Ref<MarkerAssetCache> cache;
};

TEST_F(Skins, TheLeastRecentlyUsedIsReleasedAndAllWithTheScene) {
    for (const int id : {1, 2, 3, 4}) ASSERT_NE(app.Await(cache->LoadAsync(Marker(id))), nullptr);
    // The cache is full with 1 to 4. This look-up needs no waiting and makes 2 the least recently
    // used. Skin 6 has no bundle, so its failed load must not push anything out; skin 5 then
    // replaces 2.
    EXPECT_NE(cache->LoadAsync(Marker(1)).Result()->Marker(), nullptr);
    EXPECT_EQ(app.Await(cache->LoadAsync(Marker(6))), nullptr);
    EXPECT_EQ(cache->LoadAsync(nullptr).Result(), nullptr);
    app.Await(cache->LoadAsync(Marker(5)));
    EXPECT_THAT(LoadedSkins(), ElementsAre(5, 4, 3, 1));

    // The load is still under way when the scene ends, and its skin must not stay open when it
    // completes.
    const auto late = cache->LoadAsync(Marker(2));
    app.LoadScene("- name: Next");
    app.Await(late);
    EXPECT_THAT(LoadedSkins(), ElementsAre());
}

TEST_F(Skins, OverlappingLoadsOfOneSkinTakeOnePlace) {
    for (const int id : {1, 2, 3}) app.Await(cache->LoadAsync(Marker(id)));
    const auto first = cache->LoadAsync(Marker(4));
    const auto second = cache->LoadAsync(Marker(4));
    ASSERT_TRUE(first.IsPending());
    EXPECT_EQ(app.Await(second), app.Await(first));
    // Counted twice, skin 4 would have filled a fifth place and pushed out skin 1.
    EXPECT_THAT(LoadedSkins(), ElementsAre(4, 3, 2, 1));
}

}  // namespace
}  // namespace Zentile
