/*
 * Runs downloads of listed songs' sound files against a test server and checks progress, outcome
 * and number of requests. Tests put songs on the server, start a work and wait for it through the
 * test application. A work runs once: callers who come during the run join it, and another try
 * takes a new work from `Retry`.
 */
#include "audio/songs/SoundDownloadWork.h"

#include <gmock/gmock.h>

#include "audio/songs/SoundAssetPool.h"
#include "audio/testing/SongServer.h"
#include "engine/testing/TestApplication.h"

namespace Zentile::Testing {
namespace {

using namespace Engine;
using namespace Engine::Testing;

struct SoundDownloadWorkTest : testing::Test {
    static std::shared_ptr<Baskel::IDownloadWork> Work(RecordList<Music> songs) {
        return std::make_shared<SoundDownloadWork>(std::move(songs));
    }
    ProgressSink Noting() {
        return [this](float fraction) { reports.push_back(fraction); };
    }

    // Declared before the application and the server, so it is destroyed after them and a sink
    // they still hold stays valid.
    std::vector<float> reports;
    TestApplication app;
    SongServer server;
};

TEST_F(SoundDownloadWorkTest, ProgressRisesOverAllFilesByTheirSizes) {
    const RecordList<Music> songs{server.Add(1), server.Add(2)};
    SoundAssetPool::Reload(
        {{1, {.PlayableSize = 1500, .PreviewSize = 1500}}, {2, {.PlayableSize = 500, .PreviewSize = 500}}});
    const auto work = Work(songs);
    EXPECT_EQ(work->Count(), 2);
    EXPECT_EQ(work->Size(), 4000);

    EXPECT_TRUE(app.Await(work->Run(Noting())));

    EXPECT_TRUE(std::ranges::is_sorted(reports));
    // The four files end at 1500, 3000, 3500 and 4000 of 4000 bytes; reports in between are
    // allowed.
    EXPECT_THAT(reports, testing::IsSupersetOf({0.375f, 0.75f, 0.875f, 1.0f}));
    EXPECT_TRUE(SoundAssetPool::IsDownloaded(songs[1]));
}

TEST_F(SoundDownloadWorkTest, StopsAtAnInvalidSong) {
    const RecordList<Music> songs{server.Add(5), server.Add(0), server.Add(9)};
    EXPECT_FALSE(app.Await(Work(songs)->Run()));
    EXPECT_TRUE(SoundAssetPool::IsDownloaded(songs[0]));
    // Both requests belong to the first song; the invalid one costs none, and the third is never
    // reached.
    EXPECT_EQ(server.RequestCount(), 2);
}

TEST_F(SoundDownloadWorkTest, RunsOnceAndGivesThoseWhoJoinItsOutcome) {
    const auto work = Work({server.Add(1)});
    server.Change("1_bgm.encrypt", [](Reply& reply) { reply.status = 500; });
    const auto failing = work->Run();
    const auto joined = work->Run();
    EXPECT_FALSE(work->IsDone());
    EXPECT_THROW(app.Await(failing), Error);
    EXPECT_FALSE(joined.Result());
    EXPECT_TRUE(work->IsDone());

    server.Add(1);
    const auto retry = work->Retry();
    retry->Run();
    EXPECT_TRUE(app.Await(retry->Run()));
    EXPECT_FALSE(retry->Run().Result());
    // One request failed in the first work and two succeeded in the retry, so neither joining nor
    // running a finished work asks the server again.
    EXPECT_EQ(server.RequestCount(), 3);
}

TEST_F(SoundDownloadWorkTest, AnEmptyListReportsItsEndAndNoListNothing) {
    EXPECT_TRUE(std::make_shared<SoundDownloadWork>(std::nullopt)->Run(Noting()).Result());
    EXPECT_TRUE(Work({})->Run(Noting()).Result());
    // Both runs report into the same list, so the single 1 shows that the missing list reported
    // nothing.
    EXPECT_THAT(reports, testing::ElementsAre(1));
}

}  // namespace
}  // namespace Zentile::Testing
