/*
 * Runs the pool against a song server on the same machine and a real folder, and judges it by
 * three things: the length of the waveform it gives, the files it leaves and the number of
 * requests it makes. The track is twice as long as the preview, so a length also tells which
 * recording was played. Many tests clear the cache between loads, because a cached waveform would
 * hide whether the file or the server was used. Errors the pool logs are taken from the
 * application and compared.
 */
#include "audio/songs/SoundAssetPool.h"

#include <gmock/gmock.h>

#include "audio/songs/ResourceCatalogSource.h"
#include "audio/testing/SongServer.h"
#include "core/storage/StorageCipher.h"
#include "engine/base/Files.h"
#include "engine/lifetime/Services.h"
#include "engine/testing/FullDisk.h"
#include "engine/testing/TestApplication.h"

namespace Zentile::Testing {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using testing::ElementsAre;
using testing::HasSubstr;
using Pool = SoundAssetPool;
using enum SoundSourceKind;

// The server's track lasts 0.2 s, which is 9600 frames at 48000 Hz. With 2 channels of 4-byte
// floats that makes 76800 bytes, the unit in which Count() answers.
constexpr int kTrackBytes = 9600 * 2 * sizeof(float);

// The order of the members matters: the server needs the application to exist, and the song and
// the folder are made from these two.
struct SoundAssetPoolTest : testing::Test {
    Pool::Waveform Track(const Record<Music>& music, SoundSourceKind location = Streaming) {
        return app.Await(Pool::LoadSource(music, location));
    }

    TestApplication app;
    SongServer server;
    const Record<Music> song = server.Add(1234);
    const std::filesystem::path folder = app->PersistentFolder() / "Sounds";
    // The names are spelled out, so that a change in how the pool names its files, which would
    // lose sight of those already stored, fails here.
    const std::filesystem::path trackFile = folder / "f64fa6419172ff076bd844f1c545c673a5e2cd0f";
    const std::filesystem::path previewFile = folder / "22f6d63d49a8bb2e7b5faec83af25d3771d0c9b4";
};

TEST_F(SoundAssetPoolTest, DownloadsBothFilesLoadsThemWithoutTheServerAndRemovesThem) {
    // Nothing is stored yet, and a load from the device does not turn to the server for a missing
    // file. The count of 2 requests below, one for each file of the download, confirms it.
    EXPECT_EQ(Track(song, Download), nullptr);
    EXPECT_THAT(app.TakeErrors(), ElementsAre(HasSubstr("1234_bgm.encrypt cannot be loaded")));

    ASSERT_TRUE(app.Await(Pool::Download(song)));
    EXPECT_TRUE(Pool::IsDownloaded(song));
    EXPECT_EQ(std::ssize(*Files::Read(trackFile)), Pool::GetPlayableSize(song));
    EXPECT_EQ(std::ssize(*Files::Read(previewFile)), Pool::GetPreviewSize(song));
    EXPECT_EQ(Track(song, Download)->Count(), kTrackBytes);
    EXPECT_EQ(app.Await(Pool::LoadPreview(song, Download))->Count(), kTrackBytes / 2);
    EXPECT_EQ(server.RequestCount(), 2);

    Pool::Remove(song);
    EXPECT_TRUE(std::filesystem::is_empty(folder));
}

TEST_F(SoundAssetPoolTest, ACutTransferLeavesNoPartOfItsFile) {
    // The track arrives whole and the preview breaks off after 1000 bytes, so the song is only
    // half there.
    server.Change("1234_preview.encrypt", [](Reply& reply) { reply.cutAt = 1000; });
    EXPECT_THROW(app.Await(Pool::Download(song)), Error);

    EXPECT_FALSE(Pool::IsDownloaded(song));
    // Remove does nothing for a song that lacks a file, so the track stays. That it is alone in
    // the folder shows that the cut preview left no remnant.
    Pool::Remove(song);
    EXPECT_THAT(std::vector<std::filesystem::path>(std::filesystem::directory_iterator(folder), {}),
                ElementsAre(trackFile));
}

TEST_F(SoundAssetPoolTest, AnErrorPageOrAFailedWriteIsNoDownload) {
    // A plain file where the folder should be makes every write into it fail.
    ASSERT_TRUE(Files::Write(folder, AsBytes("a file in the folder's place")));
    EXPECT_THROW(app.Await(Pool::Download(song)), Error);
    std::filesystem::remove(folder);

    ASSERT_TRUE(app.Await(Pool::Download(song)));
    server.Change("1234_bgm.encrypt", [](Reply& reply) { reply = {503, ToBytes("busy")}; });
    EXPECT_THROW(app.Await(Pool::Download(song)), Error);
    // The refused download has not touched the stored track, which still plays.
    EXPECT_EQ(Track(song, Download)->Count(), kTrackBytes);
}

TEST_F(SoundAssetPoolTest, ACorruptFileIsDownloadedAgainOrGivesAClearErrorAndNoWaveform) {
    ASSERT_TRUE(app.Await(Pool::Download(song)));
    const Bytes whole = *Files::Read(trackFile);
    Bytes flipped = whole;
    // One changed bit keeps the size as it was, so comparing sizes cannot find this damage.
    flipped[whole.size() - 100] ^= 1;
    // This deciphers well but holds no Vorbis audio, so the damage shows only in decoding.
    const Bytes noSong = StorageCipher::Configured().Encipher(AsBytes("no song"));

    for (const Bytes& corrupt : {Bytes(), Bytes(whole.begin(), whole.end() - 7), flipped, noSong}) {
        const auto serveAndDamage = [&](const Bytes& served) {
            server.Change("1234_bgm.encrypt", [&](Reply& reply) { reply = {.body = served}; });
            Files::Write(trackFile, corrupt).OrThrow();
        };
        // The server hands out the same damaged bytes, so fetching again does not help and the
        // load ends with null and one error.
        serveAndDamage(corrupt);
        EXPECT_EQ(Track(song, Download), nullptr);
        EXPECT_THAT(app.TakeErrors(), ElementsAre(HasSubstr("1234_bgm.encrypt cannot be loaded")));
        // Now the server has the whole file, so the load mends the stored one and plays it.
        serveAndDamage(whole);
        EXPECT_EQ(Track(song, Download)->Count(), kTrackBytes);
        EXPECT_EQ(*Files::Read(trackFile), whole);
        Pool::ClearCache();
    }

    server.Change("1234_preview.encrypt", [](Reply& reply) { reply = {.hangsUp = true}; });
    ASSERT_TRUE(Files::Write(previewFile, noSong));
    EXPECT_EQ(app.Await(Pool::LoadPreview(song, Download)), nullptr);
    EXPECT_THAT(app.TakeErrors(), ElementsAre(HasSubstr("1234_preview.encrypt cannot be loaded")));
    // The track is whole, so it is the preview that no longer counts as stored: a damaged file
    // that cannot be replaced does not stay as if it were good.
    EXPECT_FALSE(Pool::IsDownloaded(song)) << "so that the player is offered the download";
}

TEST_F(SoundAssetPoolTest, ASongThatWasRecordedAnewIsAskedForOncePerStartUntilItCanBeHad) {
    ASSERT_TRUE(app.Await(Pool::Download(song)));
    // The preview's file is half as long as the track's, and serves as the new recording.
    const Bytes recording = *Files::Read(previewFile);
    const std::int64_t size = std::ssize(recording);
    // Does what a new start of the game would: the new catalogue lets the pool try a failed
    // renewal again, and the empty cache sends the next load to the file. The listed size differs
    // from that of the stored track, which marks it as outdated.
    const auto startAnew = [size] {
        Pool::Reload({{1234, {.Identifier = 1234, .PlayableSize = size, .PreviewSize = size}}});
        Pool::ClearCache();
    };

    // Three ways for the renewal to fail: no answer, a transfer cut short, and a complete reply
    // that is no song. Each time the old recording of 0.2 s must play.
    for (const Reply& broken : {Reply{.hangsUp = true}, Reply{.body = recording, .cutAt = 1000},
                                Reply{.body = ToBytes("<html>a page to log in")}}) {
        startAnew();
        server.Change("1234_bgm.encrypt", [&](Reply& reply) { reply = broken; });
        EXPECT_EQ(Track(song, Download)->Count(), kTrackBytes);
        // Counted after the first load, which may ask the server. The second load must play the
        // old file without asking.
        const int requests = server.RequestCount();
        Pool::ClearCache();
        EXPECT_EQ(Track(song, Download)->Count(), kTrackBytes);
        EXPECT_EQ(server.RequestCount(), requests)
            << "a silent server would keep the player waiting each time";
    }
    startAnew();
    server.Change("1234_bgm.encrypt", [&](Reply& reply) { reply = {.body = recording}; });
    {
        // The new recording arrives but cannot be stored. It plays all the same, at half the old
        // length, and the old file stays in its place.
        const FullDisk disk(16);
        EXPECT_EQ(Track(song, Download)->Count(), kTrackBytes / 2);
    }
    EXPECT_GT(std::ssize(*Files::Read(trackFile)), size);

    // The cache is not cleared here, yet this load stores the recording now that there is room.
    EXPECT_EQ(Track(song, Download)->Count(), kTrackBytes / 2);
    EXPECT_EQ(*Files::Read(trackFile), recording);
    const int requests = server.RequestCount();
    Pool::ClearCache();
    EXPECT_EQ(Track(song, Download)->Count(), kTrackBytes / 2);
    EXPECT_EQ(server.RequestCount(), requests);
}

TEST_F(SoundAssetPoolTest, ASongThatIsDownloadedAfterAFailedRenewalIsNotFetchedTwice) {
    ASSERT_TRUE(app.Await(Pool::Download(song)));
    const Bytes recording = *Files::Read(previewFile);
    const std::int64_t size = std::ssize(recording);
    Pool::Reload({{1234, {.Identifier = 1234, .PlayableSize = size, .PreviewSize = size}}});
    server.Change("1234_bgm.encrypt", [&](Reply& reply) { reply = {.hangsUp = true}; });
    // The renewal fails and the old recording plays, which the pool remembers until the next
    // start.
    EXPECT_NE(Track(song, Download), nullptr);
    Pool::Remove(song);
    server.Change("1234_bgm.encrypt", [&](Reply& reply) { reply = {.body = recording}; });
    ASSERT_TRUE(app.Await(Pool::Download(song)));
    Pool::ClearCache();
    const int requests = server.RequestCount();
    // The file fetched by Download has the listed size, so the earlier failure must not cause
    // another request.
    EXPECT_EQ(Track(song, Download)->Count(), kTrackBytes / 2);
    EXPECT_EQ(server.RequestCount(), requests);
}

TEST_F(SoundAssetPoolTest, ASongWhoseSizeIsListedWronglyIsFetchedAnewOnlyOnce) {
    ASSERT_TRUE(app.Await(Pool::Download(song)));
    // No file has 1 byte, so the first load takes the stored track for outdated and fetches it.
    // The size of what it then plays replaces the 1, and the two later loads find nothing to
    // renew.
    Pool::Reload({{1234, {.Identifier = 1234, .PlayableSize = 1, .PreviewSize = 1}}});
    const int requests = server.RequestCount();
    for (int load = 0; load < 3; ++load) {
        EXPECT_NE(Track(song, Download), nullptr);
        Pool::ClearCache();
    }
    EXPECT_EQ(server.RequestCount(), requests + 1);
}

TEST_F(SoundAssetPoolTest, AStreamThatFailsGivesNoWaveform) {
    // The number is that of the errors logged. A failed transfer or deciphering throws and is
    // logged once, while an empty body or a file that cannot be decoded gives null in silence.
    const struct {
        Reply reply;
        std::size_t errors;
    } cases[] = {{{404}, 1},
                 {{.hangsUp = true}, 1},
                 {{.body = ToBytes("not enciphered")}, 1},
                 {{.body = {}}, 0},
                 {{.body = StorageCipher::Configured().Encipher(AsBytes("no song"))}, 0}};
    for (const auto& [reply, errors] : cases) {
        server.Change("1234_bgm.encrypt", [&](Reply& served) { served = reply; });
        // A null is not cached, so each case reaches the server anew.
        EXPECT_EQ(Track(song), nullptr);
        const auto logged = app.TakeErrors();
        EXPECT_EQ(logged.size(), errors);
        EXPECT_THAT(logged, testing::Each(testing::StartsWith("[Tonwel WebRequest Error] ")));
    }
}

TEST_F(SoundAssetPoolTest, EvictsInTheOrderOfLoadingNotOfUse) {
    const auto first = Track(song);
    const auto second = Track(server.Add(2));
    // This use does not make the first track any younger, so the third song still pushes it out. A
    // disposed waveform counts 0 bytes.
    EXPECT_EQ(Track(song), first);
    Track(server.Add(3));
    EXPECT_EQ(first->Count(), 0);
    EXPECT_EQ(second->Count(), kTrackBytes);

    std::vector<Pool::Waveform> previews;
    // There is room for 16 previews, so the 17th disposes the first and leaves the second.
    for (int id = 1; id <= 17; ++id)
        previews.push_back(app.Await(Pool::LoadPreview(server.Add(id), Streaming)));
    EXPECT_EQ(previews[0]->Count(), 0);
    EXPECT_GT(previews[1]->Count(), 0);

    Pool::ClearCache();
    EXPECT_EQ(second->Count() + previews[1]->Count(), 0);
    EXPECT_EQ(Track(server.Add(2))->Count(), kTrackBytes);
}

TEST_F(SoundAssetPoolTest, CallersShareOneLoadThatOutlastsTheSceneOfTheFirst) {
    std::optional<Task<Pool::Waveform>> first;
    {
        // The first load is started on behalf of an object in the scene, which goes when the next
        // scene is loaded.
        const Home::Scope inScene(Object::Create("Asker").TaskHome());
        first = Pool::LoadSource(song, Streaming);
    }
    // Nothing is stored, so a load from the device would give null by itself. It succeeds only
    // because it joins the streaming load, whatever location it names.
    const auto second = Pool::LoadSource(song, Download);
    app.LoadScene("- name: Next");

    ASSERT_NE(app.Await(second), nullptr);
    EXPECT_EQ(first->Result(), second.Result());
    EXPECT_EQ(server.RequestCount(), 1);
}

TEST_F(SoundAssetPoolTest, CancellingEndsTheLoadForAllAndTheNextOneTriesAgain) {
    const CancelSource cancel;
    const auto first = Pool::LoadSource(song, Streaming, cancel.Token());
    // This caller passes no token, yet the cancellation of the load it joined ends its own wait
    // too.
    const auto joined = Pool::LoadSource(song, Streaming);
    cancel.Cancel();

    EXPECT_EQ(app.Await(first), nullptr);
    EXPECT_EQ(app.Await(joined), nullptr);
    // A cancelled transfer is logged as an error, which is of no interest here.
    app.TakeErrors();
    EXPECT_NE(Track(song), nullptr);
}

TEST_F(SoundAssetPoolTest, AnInvalidSongHasNothing) {
    // Song 0 is served and listed like any other, so the empty answers come from the pool's own
    // check of the song and not from a lack of data.
    for (const Record<Music>& invalid : {Record<Music>(), server.Add(0)}) {
        EXPECT_EQ(Track(invalid), nullptr);
        EXPECT_FALSE(app.Await(Pool::Download(invalid)));
        EXPECT_FALSE(Pool::IsDownloaded(invalid));
        EXPECT_EQ(Pool::GetSize(invalid), 0);
    }
    EXPECT_EQ(server.RequestCount(), 0);
}

TEST_F(SoundAssetPoolTest, ReloadTakesTheFirstPossibleRecordOfASongAndKeepsTheCatalogueWhenRefused) {
    struct Source : ResourceCatalogSource {
        Task<std::optional<std::vector<ResourceSpecification>>> Fetch() override { return Done(records); }
        std::optional<std::vector<ResourceSpecification>> records;
    };
    Source& source = Services::Provide<ResourceCatalogSource>(std::make_shared<Source>());
    // The source has no records yet, which stands for a refusal, and the catalogue from the
    // server's Add stays.
    EXPECT_FALSE(app.Await(Pool::Reload()));
    EXPECT_GT(Pool::GetSize(song), 0);

    // Song 5 keeps its first record, 30 + 4 = 34. In 6 and 7 each size fits by itself, but their
    // sum would overflow, and 8 has a negative size.
    source.records = {{{.Identifier = 5, .PlayableSize = 30, .PreviewSize = 4},
                       {.Identifier = 5, .PlayableSize = 9},
                       {.Identifier = 6, .PlayableSize = INT64_MAX, .PreviewSize = 1},
                       {.Identifier = 7, .PlayableSize = 1, .PreviewSize = INT64_MAX},
                       {.Identifier = 8, .PlayableSize = -1, .PreviewSize = 1}}};
    EXPECT_TRUE(app.Await(Pool::Reload()));
    EXPECT_EQ(Pool::GetSize(MakeRecord<Music>({.Identifier = 5})), 34);
    for (const int impossible : {6, 7, 8})
        EXPECT_EQ(Pool::GetSize(MakeRecord<Music>({.Identifier = impossible})), 0);
    // The new catalogue replaces the old one whole, so a song it does not list has no size any
    // more.
    EXPECT_EQ(Pool::GetSize(song), 0);

    // A song without a size can still be downloaded. Its progress cannot be weighed, so the sink
    // must not be called at all.
    EXPECT_TRUE(app.Await(Pool::Download(song, [](float) { ADD_FAILURE() << "no size, no progress"; })));
}

}  // namespace
}  // namespace Zentile::Testing
