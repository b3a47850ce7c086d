/*
 * Tests the asset loader as a whole: it reloads the catalogue from a test server, downloads
 * bundles to a device folder and loads assets from them. The usual order is Reload, then a renewal
 * that is run, then loads; Install does the first two. Restart replaces the application but keeps
 * the folder, so tests can check what survives between runs. Many tests judge by the requests the
 * server saw and by the number of bundles still loaded.
 */
#include "assets/AssetLoader.h"

#include <gmock/gmock.h>

#include "assets/catalog/AssetBundleCryptoStream.h"
#include "assets/catalog/AssetCatalogConverter.h"
#include "assets/loading/AssetLoaderListed.h"
#include "assets/loading/AssetLoaderResources.h"
#include "assets/testing/TestContentServer.h"
#include "engine/base/Files.h"
#include "engine/canvas/Image.h"
#include "engine/content/AssetBundle.h"
#include "engine/content/BytesAsset.h"
#include "engine/content/Template.h"
#include "engine/platform/Png.h"
#include "engine/setup/Installation.h"
#include "engine/testing/Picture.h"
#include "engine/testing/TestApplication.h"

namespace Baskel {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using enum BundlePathCategory;
using Baskel::Testing::TextBundle;
using testing::ElementsAre;
using testing::IsEmpty;

const BundlePath kAll{"all", Label};

struct AssetLoaderTest : testing::Test {
    AssetLoaderTest() { Restart(); }

    /// Starts anew with what the last run stored.
    void Restart() {
        // Emplacing destroys the former application before the new one is built, so two never use
        // the folder at once.
        app.emplace([&](ApplicationSettings& settings) { settings.dataFolder = device / "data"; });
        AssetLoader::Initialize();
    }

    bool Reload() { return app->Await(AssetLoader::ReloadAsync(server.Url())); }
    std::shared_ptr<IDownloadWork> Renewal() {
        // Waits just until the work is known. Nothing is downloaded before the caller runs it.
        return app->Await(AssetLoader::PublishRenewalDownload({kAll}));
    }

    void Install() {
        // A failed assertion leaves this method but not the test that called it.
        ASSERT_TRUE(Reload() && app->Await(Renewal()->Run()));
        // Forgets the requests of the installation, so later checks see just what came after it.
        server.TakeRequests();
    }

    std::string TextOf(const std::string& path) {
        const auto text = app->Await(AssetLoader::LoadAssetAsync<BytesAsset>(path));
        // The text is copied because the handle ends here, and its bundles may go with it. For the
        // same reason a call leaves no bundle loaded.
        return text ? std::string(text.Asset()->Text()) : "nothing";
    }

    // Leaves out the one store that is there without any bundle, the resources.
    static std::size_t LoadedBundles() { return AssetStore::SearchOrder().size() - 1; }

    TemporaryFolder device;
    // "a" needs "b", and both carry the label "all". Loading from "a" therefore takes two bundles.
    Testing::TestContentServer server{
        {TextBundle("a", "one", {"b"}, "all"), TextBundle("b", "two", {}, "all")}};
    // Declared last and so destroyed first, while the server and the folder that its tasks may
    // still use exist.
    std::optional<TestApplication> app;
};

TEST_F(AssetLoaderTest, WhatWasDownloadedOnceWorksAtTheNextStartWithoutTheServer) {
    EXPECT_EQ(TextOf("a.txt"), "nothing");
    Install();
    Restart();

    // Nothing answers at this address, so the reload fails. The new address is kept all the same,
    // and the stored catalogue stays in use.
    EXPECT_FALSE(app->Await(AssetLoader::ReloadAsync("http://127.0.0.1:1")));
    EXPECT_EQ(AssetLoader::AssetServerPath(), "http://127.0.0.1:1");
    EXPECT_EQ(Renewal()->Count(), 0);
    EXPECT_EQ(TextOf("A.txt"), "one");
}

TEST_F(AssetLoaderTest, ARenewalFetchesOnlyWhatChangedEvenAfterTheTokensWereLost) {
    Install();
    // Without tokens the loader has to judge by the stored files. "a" is unchanged and must not be
    // fetched again, although its token is gone too.
    AssetLoader::ClearValidationCaches();
    server.Publish({TextBundle("a", "one", {"b"}, "all"), TextBundle("b", "new", {}, "all")});
    Restart();

    ASSERT_TRUE(Reload() && app->Await(Renewal()->Run()));
    EXPECT_THAT(server.TakeRequests(), ElementsAre("ablist.json", "b.bundle"));
    EXPECT_EQ(TextOf("b.txt"), "new");
}

TEST_F(AssetLoaderTest, AnUpdateIsUsedAtOnceThoughTheFormerVersionIsStillHeld) {
    Install();
    // Holds the former "a", and through it the former "b", across the update.
    const auto held = app->Await(AssetLoader::LoadAssetAsync<BytesAsset>("a.txt"));
    server.Publish({TextBundle("a", "one", {"b"}, "all"), TextBundle("b", "new", {}, "all"),
                    TextBundle("c", "three", {"b"}, "all")});
    ASSERT_TRUE(Reload() && app->Await(Renewal()->Run()));
    EXPECT_EQ(TextOf("b.txt"), "new");
    // "c" needs the new "b", which has to load beside the former one that is still held.
    EXPECT_EQ(TextOf("c.txt"), "three");
    EXPECT_EQ(held.Asset()->Text(), "one");
    // These two are the held "a" and its former "b"; what the calls above loaded is gone again.
    EXPECT_EQ(LoadedBundles(), 2u);
}

TEST_F(AssetLoaderTest, ADamagedOrHostileCatalogueChangesNothingOnTheDevice) {
    Install();
    // A copy of all files on the device, so any added, changed or removed file shows up in the
    // comparison.
    const ContentTool::FileSet stored = ContentTool::ReadFolder(device.Path());
    // Gives a catalogue that is well formed and correctly enciphered, so that nothing but the path
    // can be the reason to refuse it.
    const auto withPath = [&](std::string path) {
        auto catalog = server.Catalog();
        catalog[0].publishPath = std::move(path);
        return AssetBundleCryptoStream::CipherFile("ablist.json",
                                                   ToBytes(AssetCatalogConverter::Serialize(catalog)));
    };
    const ByteView sound = server.File("ablist.json");

    // In order: an empty reply, a page from some network in between, a catalogue without its last
    // byte, a relative path that climbs out of the folder and an absolute one.
    for (const Bytes& catalog :
         {Bytes(), ToBytes("<html>Sign in to use this network</html>"), Bytes(sound.begin(), sound.end() - 1),
          withPath("../../../outside"), withPath(device / "outside")}) {
        server.Spoil("ablist.json", [catalog](Reply& reply) { reply.body = catalog; });
        // The reload must fail before it stores anything. The catalogue in use has to stay as
        // well, so "a.txt" still loads.
        EXPECT_FALSE(Reload());
        EXPECT_EQ(ContentTool::ReadFolder(device.Path()), stored);
        EXPECT_EQ(TextOf("a.txt"), "one");
    }
}

TEST_F(AssetLoaderTest, AFileWithAWrongHashIsNeverLoadedAndIsFetchedAgain) {
    // A changed byte of the text: the container itself is still well formed.
    server.Spoil("b.bundle", [](Reply& reply) { reply.body.back() ^= 1; });
    Install();
    // The file is there, so it exists, but its hash does not match, so it does not exist
    // correctly.
    EXPECT_TRUE(AssetLoader::Exists(kAll));
    EXPECT_FALSE(AssetLoader::ExistsCorrectly(kAll));
    EXPECT_EQ(TextOf("b.txt"), "nothing");
    // "a" itself is sound, but it cannot be reserved without its dependency "b".
    EXPECT_EQ(app->Await(AssetLoader::ReserveAsync("a.txt")).Count(), 0);

    server.Mend("b.bundle");
    EXPECT_TRUE(app->Await(Renewal()->Run()));
    EXPECT_THAT(server.TakeRequests(), ElementsAre("b.bundle"));
    EXPECT_EQ(TextOf("a.txt"), "one");
}

TEST_F(AssetLoaderTest, OnlyTheFileThatFailedToLoadIsFetchedAtTheNextStart) {
    Install();
    const std::filesystem::path dependency = Application::Current().PersistentFolder() / "ab/b.bundle";
    // Damages the file in the first pass and removes it in the second. The first pass ends with a
    // fresh copy, so the second starts from a sound state.
    for (const bool isLost : {false, true}) {
        ASSERT_TRUE(isLost ? std::filesystem::remove(dependency)
                           : bool(Files::Write(dependency, AsBytes("damaged"))));
        EXPECT_EQ(TextOf("a.txt"), "nothing");
        // The failure is blamed on "b" alone. If "a" lost its token too, the next start would
        // fetch both.
        EXPECT_TRUE(AssetLoader::ExistsCorrectly("a.txt"));
        Restart();

        ASSERT_TRUE(Reload() && app->Await(Renewal()->Run()));
        EXPECT_THAT(server.TakeRequests(), ElementsAre("ablist.json", "b.bundle"));
        EXPECT_EQ(TextOf("a.txt"), "one");
    }
}

TEST_F(AssetLoaderTest, ARemovedBundleKeepsItsTokenAndComesBackOnlyByForce) {
    Install();
    AssetLoader::Remove("a.txt");
    // Exists asks for the files, ExistsCorrectly for the tokens. "a" has lost its file but not its
    // token, hence false and true. An unknown asset path or label counts as existing, an unknown
    // bundle name does not.
    const struct {
        BundlePath path;
        bool exists;
        bool existsCorrectly;
    } cases[] = {{"B.TXT", true, true},
                 {"a.txt", false, true},
                 {kAll, false, true},
                 {"unknown.txt", true, false},
                 {{"unknown", Label}, true, false},
                 {{"unknown", BundleName}, false, false}};
    for (const auto& [path, exists, existsCorrectly] : cases) {
        EXPECT_EQ(AssetLoader::Exists(path), exists) << path.path;
        EXPECT_EQ(AssetLoader::ExistsCorrectly(path), existsCorrectly) << path.path;
    }
    EXPECT_THAT(AssetLoader::DownloadAssets(), ElementsAre(BundlePath("b", BundleName)));
    EXPECT_THAT(AssetLoader::GetDownloadAssets({{"b.txt"}}), IsEmpty());
    // A renewal goes by the tokens, so the removed bundle is not fetched again.
    EXPECT_EQ(Renewal()->Count(), 0);

    EXPECT_EQ(app->Await(AssetLoader::ReserveAsync(kAll)).Count(), 0);
    // A reservation is all or nothing: "b" could be loaded, but must not stay when "a" is missing.
    EXPECT_EQ(LoadedBundles(), 0u);
    // Names the same bundle by its asset and by its own name; it is still fetched once.
    EXPECT_TRUE(app->Await(AssetLoader::PublishForcedDownload({"a.txt", {"a", BundleName}})->Run()));
    EXPECT_THAT(server.TakeRequests(), ElementsAre("a.bundle"));
}

TEST_F(AssetLoaderTest, AnAssetKeepsItsBundlesUntilItsOwnerEnds) {
    Install();
    // The bundle holds a text and no template. The load gives nothing and must let go of the
    // bundles it opened.
    EXPECT_FALSE(app->Await(AssetLoader::LoadAssetAsync<Template>("a.txt")));
    EXPECT_EQ(LoadedBundles(), 0u);

    const Ref<Object> owner = Object::Create("Owner");
    const auto text = BindTo(app->Await(AssetLoader::LoadAssetAsync<BytesAsset>("a.txt")), owner);
    EXPECT_EQ(LoadedBundles(), 2u);
    owner->Destroy();
    EXPECT_TRUE(text->IsReleased());

    // The owner has already ended, so binding to it releases the asset at once instead of keeping
    // it forever.
    BindTo(app->Await(AssetLoader::LoadAssetAsync<BytesAsset>("a.txt")), owner);
    EXPECT_EQ(LoadedBundles(), 0u);
}

TEST_F(AssetLoaderTest, ABoundSpriteIsShownAndVanishesFromOtherImagesWhenItIsReleased) {
    const Bytes red = Png::Encode(Bitmap(2, 2, {255, 0, 0, 255}), Png::Channels::Rgb);
    server.Publish({{.name = "art", .files = {{"Jacket.png", red}}, .label = "all"}});
    Install();
    app->Inject(ResizeEvent{{108, 192}});
    app->LoadScene("[{name: Canvas, Canvas: , children: [{name: Owner, Image: }, {name: Other, Image: }]}]");
    const Ref<Image> owner = app->Find<Image>("Canvas/Owner");

    BindTo(app->Await(AssetLoader::LoadAssetAsync<Sprite>("Jacket.png")), owner);
    // The second image borrows the sprite without holding its bundle.
    app->Find<Image>("Canvas/Other").SetSprite(owner->GetSprite());
    EXPECT_TRUE(Picture::Take().Shows({50, 50}, {1, 0, 0}));

    owner->GetObject().Destroy();
    EXPECT_EQ(LoadedBundles(), 0u);
    // The other image is still in the scene, but its sprite was released with the owner's, so it
    // must draw nothing.
    EXPECT_TRUE(Picture::Take().Shows({50, 50}, {0, 0, 0}));
}

TEST_F(AssetLoaderTest, OperationsOutlastTheSceneThatAskedAndLeaveNothingLoaded) {
    ASSERT_TRUE(Reload());
    const auto inAnEndingScene = [&](auto start) {
        // Makes the top scene the home of the tasks started here. Loading another scene then ends
        // that home while the task is still running.
        const Home::Scope scope(Scenes::Top().TaskHome());
        const auto task = start();
        app->LoadScene("[]");
        return task;
    };
    EXPECT_TRUE(
        app->Await(inAnEndingScene([] { return AssetLoader::PublishForcedDownload({kAll})->Run(); })));
    EXPECT_TRUE(app->Await(inAnEndingScene([] { return AssetLoader::LoadAssetAsync<BytesAsset>("a.txt"); })));
    EXPECT_EQ(LoadedBundles(), 0u);
}

TEST_F(AssetLoaderTest, TheApplicationCanEndAtAnyPointOfADownloadOrALoad) {
    ASSERT_TRUE(Reload());
    for (int frames = 0; frames < 12; ++frames) {
        AssetLoader::ReloadAsync(server.Url());
        AssetLoader::PublishForcedDownload({kAll})->Run();
        AssetLoader::ReserveAsync(kAll);
        AssetLoader::LoadAssetAsync<BytesAsset>("a.txt");
        // Waits 0, 1, 8, 27 and up to 1331 frames, so the end falls close to the start of the
        // operations at first and far behind it later.
        app->StepFrames(frames * frames * frames);
        Restart();
    }
    // Whatever the interrupted runs left on the device must not hinder a normal installation.
    Install();
    EXPECT_EQ(TextOf("a.txt"), "one");
}

TEST_F(AssetLoaderTest, EveryShippedBundleDownloadsAndLoads) {
    const std::filesystem::path served = Installation::Content() / "served";
    const TestHttpServer shipped(TestHttpServer::Serving(served));
    ASSERT_TRUE(app->Await(AssetLoader::ReloadAsync(shipped.Url("/ab"))));

    std::vector<BundlePath> names;
    // The names come from the shipped catalogue itself, so a new bundle is covered without a
    // change here.
    for (const auto& bundle :
         *AssetCatalogConverter::ParseFile("ablist.json", *Files::Read(served / "ab/ablist.json")))
        names.emplace_back(bundle.bundleName, BundleName);
    ASSERT_TRUE(app->Await(AssetLoader::PublishForcedDownload(names)->Run()));
    for (const BundlePath& name : names) {
        EXPECT_TRUE(AssetLoader::ExistsCorrectly(name)) << name.path;
        // The handle ends with this statement, so the bundles are loaded one after the other and
        // not all held together.
        EXPECT_EQ(app->Await(AssetLoader::ReserveAsync(name)).Count(), 1) << name.path;
    }
}

TEST(AssetLoaderListed, GivesTheFirstAssetOfTheWantedTypeOrLogsThatThereIsNone) {
    TestApplication app;
    app.AddResource("note.txt", "found");
    // The first loader in the list is itself an empty list. It finds nothing, and the search has
    // to go on to the resources.
    AssetLoaderListed loaders({std::make_shared<AssetLoaderListed>(AssetLoaderListed({})),
                               std::make_shared<AssetLoaderResources>()});

    EXPECT_EQ(app.Await(loaders.LoadAsync<BytesAsset>("note")).Asset()->Text(), "found");
    // The resource exists but is no template, so no loader has a match, and the logged error must
    // name the path.
    EXPECT_FALSE(app.Await(loaders.LoadAsync<Template>("note")));
    EXPECT_THAT(app.TakeErrors(), ElementsAre(testing::HasSubstr("note")));
}

TEST(AssetLoaderOff, EverythingExistsAndThereIsNothingToFetchOrReserve) {
    // AssetLoader::Initialize is not called here, so the loader is off. Callers can then use the
    // same steps as usual and find nothing to do.
    TestApplication app;
    EXPECT_TRUE(AssetLoader::Exists(kAll) && AssetLoader::ExistsCorrectly(kAll));
    EXPECT_TRUE(app.Await(app.Await(AssetLoader::PublishRenewalDownload({kAll}))->Run()));
    EXPECT_EQ(app.Await(AssetLoader::ReserveAsync(kAll)).Count(), 0);
}

}  // namespace
}  // namespace Baskel
