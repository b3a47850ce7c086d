/*
 * Tests the download of one file: it either replaces the target by the whole new content or leaves
 * the old file untouched with no remains beside it. The fixture writes an old file first, and a
 * local server then gives good, cut, refused or delayed replies. Progress is collected in a list,
 * where the value 1 is reserved for success.
 */
#include "assets/download/AssetDownloader.h"

#include <gmock/gmock.h>

#include "engine/base/Files.h"
#include "engine/net/HttpClient.h"
#include "engine/net/testing/TestHttpServer.h"
#include "engine/testing/FullDisk.h"
#include "engine/testing/TestApplication.h"

namespace Baskel {
namespace {

using namespace Engine;
using namespace Engine::Testing;

const Bytes kNew = ToBytes("the new content of the file");

struct AssetDownloaderTest : testing::Test {
    AssetDownloaderTest() { *Files::Write(file, AsBytes("old")); }

    void Serve(Reply reply) {
        server.Answer([reply](const ReceivedRequest&) { return reply; });
    }

    bool Download(const std::string& url) { return app.Await(downloader.Download(url, file, keepProgress)); }

    void ExpectOnlyTheOldFile() {
        EXPECT_EQ(AsText(*Files::Read(file)), "old");
        // The old file must be the sole entry, so a partial file left under another name is
        // noticed as well.
        EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder.Path()), {}), 1);
    }

    TestApplication app;
    TemporaryFolder folder;
    const std::filesystem::path file = folder / "file";
    TestHttpServer server{[](const ReceivedRequest&) { return Reply{.body = kNew}; }};
    AssetDownloader downloader{8, 5};
    std::vector<float> progress;
    const ProgressSink keepProgress = [this](float share) { progress.push_back(share); };
};

TEST_F(AssetDownloaderTest, ABodyCutAtAnyByteLeavesTheOldFile) {
    // One trial for each cut, so that the loop does not repeat every broken reply.
    downloader.TrialCount = 1;
    // Runs from no byte at all up to one byte short of the whole content.
    for (std::size_t cut = 0; cut < kNew.size(); ++cut) {
        Serve({.body = kNew, .cutAt = cut});
        EXPECT_FALSE(Download(server.Url())) << cut;
        ExpectOnlyTheOldFile();
    }
    EXPECT_THAT(progress, testing::Each(testing::Lt(1)));
}

TEST_F(AssetDownloaderTest, AnythingButAWholeReplyOfStatus200IsTriedFiveTimesAndFails) {
    // Some of these carry the full content and must still fail: the status has to be 200, and
    // without a declared length the end of the body proves nothing.
    const Reply replies[] = {{.status = 404, .body = kNew},
                             {.status = 206, .body = kNew},
                             {.status = 204},
                             {.status = 302, .headers = {{"Location", "/"}}},
                             {.body = kNew, .declaresLength = false},
                             {.hangsUp = true}};
    std::size_t requests = 0;
    for (const Reply& reply : replies) {
        Serve(reply);
        EXPECT_FALSE(Download(server.Url())) << reply.status;
        // The server's list keeps growing, so the expected total rises by five with each reply. A
        // redirect that was followed would add requests and break the sum.
        EXPECT_EQ(server.Requests().size(), requests += 5);
    }
    EXPECT_FALSE(Download("no address"));
    EXPECT_THAT(progress, testing::Each(testing::Lt(1)));
    ExpectOnlyTheOldFile();
}

TEST_F(AssetDownloaderTest, TheLastTrialCanStillSucceed) {
    // Four replies are cut after three bytes and the fifth is whole, which is the last of the
    // downloader's five trials.
    server.Answer([left = 4](const ReceivedRequest&) mutable {
        return left-- > 0 ? Reply{.body = kNew, .cutAt = 3} : Reply{.body = kNew};
    });
    EXPECT_TRUE(Download(server.Url()));
    EXPECT_EQ(*Files::Read(file), kNew);
}

TEST_F(AssetDownloaderTest, AFullDiskFailsAndLeavesNoPartOfTheFile) {
    {
        // Leaves less room than the new content needs. The limit ends with this block, so the
        // download below can succeed.
        const FullDisk disk(10);
        EXPECT_FALSE(Download(server.Url()));
    }
    ExpectOnlyTheOldFile();
    EXPECT_TRUE(Download(server.Url()));
}

// Downloads are joined by their address, even if the second caller names another target. That
// caller gets the result, but its own file is not written and its sink is not called.
TEST_F(AssetDownloaderTest, ASecondCallerJoinsTheDownloadInFlight) {
    const auto valve = std::make_shared<Valve>();
    Serve({.body = Bytes(100), .valve = valve});
    const Task<bool> first = downloader.Download(server.Url(), folder / "new/first", keepProgress);
    // Lets 25 of 100 bytes through, which gives the progress 0.25. The first download is then
    // surely in flight when the second call comes.
    valve->Let(25);
    app.StepUntil([&] { return !progress.empty(); });
    const Task<bool> second = downloader.Download(server.Url(), file, [](float) { ADD_FAILURE(); });
    valve->Open();

    EXPECT_TRUE(app.Await(second) && first.Result());
    EXPECT_THAT(progress, testing::ElementsAre(0.25f, 1));
    EXPECT_EQ(server.Requests().size(), 1u);
    // The folder "new" did not exist before; the downloader has to create it.
    EXPECT_EQ(Files::Read(folder / "new/first")->size(), 100u);
    EXPECT_EQ(AsText(*Files::Read(file)), "old");
}

TEST_F(AssetDownloaderTest, TheCertificateRuleOfTheProcessHolds) {
    const auto root = TestCertificate::Root();
    const auto intermediate = root.IssueIntermediate();
    const TestHttpServer secure([](const ReceivedRequest&) { return Reply{.body = kNew}; },
                                intermediate.IssueServer());
    CertificateRule& rule = HttpClient::Instance().Certificates();

    rule.AddIntermediate(intermediate.certificate).OrThrow();
    // The intermediate merely links the server's certificate to its root. As long as that root is
    // unknown, the download must fail.
    EXPECT_FALSE(Download(secure.Url()));
    ExpectOnlyTheOldFile();
    rule.AddRoots(root.certificate).OrThrow();
    // The same downloader succeeds now, so the changed rule applies without building a new one.
    EXPECT_TRUE(Download(secure.Url()));
}

}  // namespace
}  // namespace Baskel
