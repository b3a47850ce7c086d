/*
 * Tests a download work, which fetches a set of bundles, runs an optional post-step on them and
 * can give a further work for what is left. The server offers two bundles of known size, 1000 and
 * 3000 bytes, so progress and remaining sizes can be stated exactly. Valves hold a reply back,
 * which lets a test look at a run halfway.
 */
#include "assets/download/AssetDownloadWork.h"

#include <gmock/gmock.h>

#include "assets/download/AssetDownloader.h"
#include "assets/download/AssetValidator.h"
#include "assets/testing/TestContentServer.h"
#include "engine/testing/TestApplication.h"

namespace Baskel {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using testing::ElementsAre;

/// A bundle whose file has just `size` bytes.
ContentTool::BundleSource Sized(const std::string& name, std::size_t size) {
    // Packs the bundle with an empty text to learn how many bytes surround it, then fills up with
    // text. The wanted size must not be below that, or the subtraction wraps around.
    const std::size_t frame =
        ContentTool::PackBundles({Testing::TextBundle(name, "")})[name + ".bundle"].size();
    return Testing::TextBundle(name, std::string(size - frame, 'x'));
}

struct AssetDownloadWorkTest : testing::Test {
    std::shared_ptr<IDownloadWork> Work(AssetDownloadWork::PostStep postStep = {}) {
        // The route points to the fixture's downloader and validator, so a work must not run on
        // after the fixture is gone.
        return std::make_shared<AssetDownloadWork>(
            catalog.AssetBundles(),
            AssetDownloadWork::Route{server.Url(), folder.Path(), &downloader, &validator}, postStep);
    }

    TestApplication app;
    TemporaryFolder folder;
    Testing::TestContentServer server{{Sized("small", 1000), Sized("large", 3000)}};
    // Takes its entries from the server, which therefore has to be declared first.
    AssetPathResolver catalog{folder.Path(), server.Catalog()};
    AssetDownloader downloader{8, 2};
    AssetValidator validator{folder / "validation.json"};
    float progress = 0;
    const ProgressSink keepProgress = [this](float share) { progress = share; };
};

TEST_F(AssetDownloadWorkTest, ProgressIsByBytesAndASecondCallJoinsTheRun) {
    const auto valve = std::make_shared<Valve>();
    server.Spoil("large.bundle", [valve](Reply& reply) { reply.valve = valve; });
    const auto work = Work();
    // A work that has not run yet has everything left to do, so it returns itself.
    EXPECT_EQ(work->Retry(), work);

    const Task<bool> run = work->Run(keepProgress);
    valve->Let(1500);
    // The small bundle is complete and the large one is half done: (1000 + 1500) / 4000 = 0.625.
    app.StepUntil([&] { return progress == 0.625f; });
    // The joining caller's sink must stay unused; progress goes to the sink of the first call.
    const Task<bool> joined = work->Run([](float) { ADD_FAILURE(); });
    EXPECT_THROW(work->Retry(), InvalidOperationError);
    valve->Open();

    EXPECT_TRUE(app.Await(joined) && run.Result() && work->IsDone());
    EXPECT_EQ(progress, 1);
    EXPECT_THAT(server.TakeRequests(), ElementsAre("large.bundle", "small.bundle"));
    EXPECT_THROW(work->Run().Result(), InvalidOperationError);
    EXPECT_EQ(work->Retry()->Count(), 0);
}

TEST_F(AssetDownloadWorkTest, OneFailureLeavesTheOthersInPlaceAndIsRetriedWithoutThePostStep) {
    server.Spoil("large.bundle", [](Reply& reply) { reply.status = 503; });
    std::vector<std::string> postSteps;
    const auto work = Work([&](const CatalogEntry& bundle) {
        postSteps.push_back(bundle->bundleName);
        // Refuses a bundle that already counts as valid. As "small" is not retried below, its
        // post-step must have run before the validator accepted it.
        return Done(!validator.Check(*bundle));
    });
    EXPECT_FALSE(app.Await(work->Run(keepProgress)));
    EXPECT_LT(progress, 1);

    server.Mend("large.bundle");
    const auto retry = work->Retry();
    // Just the large bundle is left. The post-step list below stays at "small", which shows that
    // the retry ran without it.
    EXPECT_EQ(retry->Size(), 3000);
    EXPECT_TRUE(app.Await(retry->Run()));
    EXPECT_THAT(postSteps, ElementsAre("small"));
}

TEST_F(AssetDownloadWorkTest, APostStepThatRefusesOrThrowsLeavesItsBundleToBeRetried) {
    const auto refused = Work([](const CatalogEntry& bundle) { return Done(bundle->bundleName == "large"); });
    EXPECT_FALSE(app.Await(refused->Run()));
    // Both files arrived, but the post-step gave false for "small", so its 1000 bytes are left to
    // do.
    EXPECT_EQ(refused->Retry()->Size(), 1000);

    const auto valve = std::make_shared<Valve>();
    server.Spoil("large.bundle", [valve](Reply& reply) { reply.valve = valve; });
    bool hasOtherLaneEnded = false;
    auto thrown = Work([&](const CatalogEntry& bundle) {
        if (bundle->bundleName == "small") throw FormatError("post-step");
        return Done(hasOtherLaneEnded = true);
    });
    // Both runs start before either is awaited, so the joined one must receive the exception too.
    for (const Task<bool>& run : {thrown->Run(), thrown->Run()}) EXPECT_THROW(app.Await(run), FormatError);
    // "small" threw and "large" is still held by its valve, so neither is done.
    EXPECT_EQ(thrown->Retry()->Count(), 2);

    thrown.reset();
    valve->Open();
    // The lane for "large" goes on though the test dropped its work. Its post-step writes to a
    // local variable, so the test must wait for it before it returns.
    app.StepUntil([&] { return hasOtherLaneEnded; });
}

}  // namespace
}  // namespace Baskel
