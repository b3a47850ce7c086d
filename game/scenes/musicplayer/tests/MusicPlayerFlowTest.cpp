/*
 * Walks through the music player scene as a user would: the tests enter it by the rig, tap labels
 * or object paths, and read back rows, the player, the server's requests and the stored files. The
 * fixture turns popups into rows, titles and marks, so that tests can speak of tracks by number.
 * Identifiers run on across albums: the garden holds 1 to 3, 星まつり begins with 4 and ends with 5,
 * タイル工房 has 14. Sound is recorded from a ManualSink, and the server is stopped, scripted or moved
 * in time to bring about failures.
 */
#include <gmock/gmock.h>

#include "assets/AssetBundleConfig.h"
#include "assets/AssetLoader.h"
#include "assets/download/Cache.h"
#include "core/sound/BackSoundEngine.h"
#include "core/storage/StorageCipher.h"
#include "engine/base/Files.h"
#include "engine/controls/Slider.h"
#include "engine/setup/Installation.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/output/ManualSink.h"
#include "engine/sound/pcm/Vorbis.h"
#include "engine/sound/testing/TestSounds.h"
#include "records/player/PlayerProperty.h"
#include "records/songs/MusicPlayerRecords.h"
#include "scenes/musicplayer/testing/MusicPlayerRig.h"
#include "scenes/musicplayer/tracks/DownloadPublisher.h"
#include "scenes/musicplayer/views/MusicPlayerPanel.h"
#include "server/Refusal.h"
#include "ui/button/SelectableButton.h"

namespace Zentile {
namespace {

using namespace Engine;
using ::testing::ElementsAre;
using ::testing::HasSubstr;
using ::testing::IsEmpty;

constexpr int kMusicTicket = 12;
constexpr std::string_view kGarden = "はじまりの庭";

class MusicPlayerFlowTest : public ::testing::Test {
protected:
    static std::string TitleOf(int track) {
        return MusicPlayerRecords::GetSound(track)->DisplayOrientedTitle;
    }
    // Gives 0 when no track is current, so a test can compare plain numbers without a null check.
    int Played() { return rig.Player().Played() ? rig.Player().Played()->Identifier : 0; }
    void Press(std::string_view button) { rig.Tap(fmt::format("Controls/Window/Buttons/{}", button)); }

    std::vector<Ref<MusicPlayerPanel>> Rows(std::string_view popup = "Album") {
        return rig.ObjectAt(popup).GetAllInTree<MusicPlayerPanel>();
    }
    // Counts rows from 0, so in the garden album row 1 is track 2. A row that does not exist
    // throws from at(), which fails the test.
    void TapRow(int row, std::string_view popup = "Album") { rig.Tap(Rows(popup).at(row)->GetObject()); }
    // The title of the first selected row of the album, or an empty string when none is selected
    // or the album is closed.
    std::string LitRow() {
        for (const Ref<MusicPlayerPanel>& row : Rows()) {
            if (row->GetObject().Get<SelectableButton>()->IsSelected()) return row->Title();
        }
        return {};
    }
    std::vector<bool> StoredMarks() {
        std::vector<bool> marks;
        for (const Ref<MusicPlayerPanel>& row : Rows()) marks.push_back(row->IsDonwnloaded());
        return marks;
    }
    /// The titles of the rows that are lit for playing, whether or not they are selected.
    std::vector<std::string> LightsOf(std::string_view popup) {
        std::vector<std::string> titles;
        for (const Ref<MusicPlayerPanel>& row : Rows(popup)) {
            if (row->GetObject().Find("Light")->IsActive()) titles.push_back(row->Title());
        }
        return titles;
    }
    bool OffersDownload() { return rig.Find<ButtonStateSwitch>("Album/Window/Head/Download").State(); }

    // Keeps the requests for track bundles and drops the rest, such as access checks. They are
    // sorted because the order in which downloads reach the server is not what the tests are
    // about.
    std::vector<std::string> TakeFetchedTracks() {
        std::vector<std::string> requests = rig.service.TakeRequests();
        std::erase_if(requests, [](const std::string& each) { return each.find("track_") == each.npos; });
        std::ranges::sort(requests);
        return requests;
    }
    static std::vector<std::filesystem::path> TrackFiles() {
        std::vector<std::filesystem::path> files;
        // Looks at the root folder alone and skips folders, since the favorites are kept in a
        // subfolder of the same root.
        for (const auto& file : std::filesystem::directory_iterator(SoundAssetConfig().RootPath())) {
            if (file.is_regular_file()) files.push_back(file);
        }
        return files;
    }

    // Recording starts before the wait and is taken after it, so the result covers just these
    // seconds.
    std::vector<float> Listen(double seconds) {
        Services::Get<ManualSink>().Record();
        rig.Wait(seconds);
        return Services::Get<ManualSink>().TakeRecording();
    }
    /// Lets the current track run out. The player's own thread moves on, which no clock of the game hastens.
    void PlayToTheEnd() {
        // Milliseconds, as the player reports them each time its position changes.
        int position = 0;
        const Subscription watch = rig.Player().OnChangeTime().Subscribe([&](int now) { position = now; });
        rig.Player().SetCurrentPosition(rig.Player().GetDuration() - 100);
        // Lets a frame report the position near the end first. Without it, position would still be
        // 0 and the condition below could hold before the track has ended.
        rig.Wait(0.05);
        // A position below ten seconds tells that the end has passed, whether the next track
        // began, the same one began again, or the music stopped. The duration check passes over
        // moments in which no track is loaded.
        rig.Until([&] { return position < 10'000 && rig.Player().GetDuration() > 0; }, 1e6);
        rig.Settle();
    }

    Zentile::Testing::MusicPlayerRig rig;
};

/// How alike a recording is to the stretch of the song that it fits best, from -1 to 1, and its gain there.
std::pair<double, double> BestFit(std::span<const float> heard, const Pcm& song, double aboutSeconds) {
    std::pair<double, double> best;
    const auto about = static_cast<std::int64_t>(aboutSeconds * song.rate);
    // Tries 2400 frames to either side of the expected place, which is 50 ms at 48 kHz, because
    // the recording does not start at an exactly known frame.
    for (std::int64_t frame = about - 2400; frame < about + 2400; ++frame) {
        double both = 0, ofHeard = 0, ofSong = 0;
        for (std::size_t i = 0; i < 1024; ++i) {
            // Samples are interleaved in stereo, so frame n begins at sample 2n, and the 1024
            // samples compared are 512 frames. The recording must hold at least that many, and the
            // song must reach beyond the searched stretch.
            const double sample = song.samples[frame * 2 + i];
            both += heard[i] * sample;
            ofHeard += heard[i] * heard[i];
            ofSong += sample * sample;
        }
        // Pairs compare by their first member, so likeness decides and the gain comes along. A
        // recording that is 0.7 times the song gives both = 0.7 * ofSong and ofHeard = 0.49 *
        // ofSong, hence likeness 0.7 / sqrt(0.49) = 1 and gain 0.7.
        best = std::max(best, {both / std::sqrt(ofHeard * ofSong), both / ofSong});
    }
    return best;
}

// Covers the whole way of a track: refused and accepted download, bundle deleted, encrypted file
// stored, and the sound compared with the song that the server's content holds.
TEST_F(MusicPlayerFlowTest, AnAlbumIsDownloadedIntoTrackFilesAndItsFirstTrackIsHeard) {
    rig.Enter();
    EXPECT_TRUE(rig.Shows("残り 30 日"));
    rig.Shoot("albums");
    EXPECT_TRUE(rig.Shows("アルバムを選んでください"));
    rig.TapLabel(kGarden);
    EXPECT_FALSE(rig.Shows("アルバムを選んでください"));
    // A tap on a track that is not stored yet must neither play it nor select its row.
    TapRow(1);
    EXPECT_EQ(Played(), 0);
    EXPECT_EQ(LitRow(), "");
    rig.Shoot("album-missing");

    rig.TapLabel("すべてダウンロード");
    rig.Shoot("download-question");
    rig.TapLabel("いいえ");
    // Taking the requests here also shows that declining the question has fetched nothing.
    EXPECT_THAT(TakeFetchedTracks(), IsEmpty());

    rig.DownloadAll();
    rig.Shoot("download-success");
    rig.TapLabel("OK");
    // The dot after the number keeps "track_1." from matching a bundle such as track_10.
    EXPECT_THAT(TakeFetchedTracks(),
                ElementsAre(HasSubstr("track_1."), HasSubstr("track_2."), HasSubstr("track_3.")));
    EXPECT_THAT(StoredMarks(), ElementsAre(true, true, true));
    EXPECT_FALSE(OffersDownload());
    EXPECT_EQ(LitRow(), TitleOf(1));
    // The bundle has to be gone once its track is stored, or DownloadPublisher::Check would go on
    // asking for the download.
    EXPECT_FALSE(Baskel::AssetLoader::Exists("Tracks/1.ogg.bytes"));
    EXPECT_EQ(TrackFiles().size(), 3u);
    for (const std::filesystem::path& file : TrackFiles()) {
        EXPECT_THAT(file.filename().string(), ::testing::MatchesRegex("[0-9a-f]{64}"));
        // "OggS" opens every Ogg file, so its absence shows that the audio was not written to disk
        // in plain form.
        EXPECT_FALSE(AsText(*Files::Read(file)).starts_with("OggS"));
    }
    EXPECT_EQ(SoundAssetConfig().Resolve("TRACKS/1.ogg.bytes"),
              SoundAssetConfig().Resolve("tracks/1.OGG.bytes"));

    rig.Player().SetCurrentPosition(20'000);
    rig.Wait(1);
    const Bytes served = *Files::Read(Installation::Content() / "served/playables/origin/1_bgm.encrypt");
    const Pcm song = *DecodeVorbis(*StorageCipher::Configured().Decipher(served));
    constexpr double kCountIn = 8 * 60 / 144.0;  // The song's first two bars, which a listener is spared.
    // The track was set to 20 s and played for 1 s, so it stands near 21 s. The count-in is 8
    // beats at 144 a minute, about 3.33 s, which puts the matching stretch of the full song near
    // 24.33 s.
    const auto [likeness, gain] = BestFit(Listen(0.1), song, kCountIn + 21);
    EXPECT_GT(likeness, 0.999);
    EXPECT_NEAR(gain, 0.7, 0.01);
    rig.Shoot("playing");
}

TEST_F(MusicPlayerFlowTest, ThePanelSeeksPausesSkipsAndShuffles) {
    rig.Enter();
    rig.PlayAlbum(kGarden);
    // The album is already playing, so this press pauses it, and the seek that follows happens
    // during a pause.
    Press("Play");
    const int seconds = rig.Player().GetDuration() / 1000;
    // The spot is a fraction of the bar's width: in a track of 120 seconds, 30 / 120 taps a
    // quarter of the way along, which must read 0:30.
    const Spot middle("Controls/Window/Seek/Way", {30.0f / seconds, 0.5f});
    rig.Play(Hand().Tap(middle));
    EXPECT_EQ(rig.TextAt("Controls/Window/Position"),
              fmt::format("0:30/{}:{:02}", seconds / 60, seconds % 60));
    EXPECT_EQ(Engine::Testing::Peak(Listen(0.1)), 0);
    rig.Shoot("paused");

    // The skip comes during the pause. Track 2 must still start, which rests on the player noting
    // the skip and calling Play when it announces the new track.
    Press("Next");
    EXPECT_EQ(Played(), 2);
    EXPECT_TRUE(rig.Player().IsPlaying());
    EXPECT_EQ(LitRow(), TitleOf(2));
    EXPECT_EQ(rig.TextAt("Controls/Window/Title"), TitleOf(2));
    EXPECT_EQ(rig.TextAt("Canvas/Header/Playing"), TitleOf(2));

    Slider& bar = rig.Find<Slider>("Controls/Window/Seek");
    Hand finger;
    // The finger stays down after the move, so the bar is held while the music plays on.
    rig.Play(finger.Press(Spot("Controls/Window/Seek/Way", {0.1f, 0.5f})).MoveTo(middle, 0.2));
    const float held = bar.Value();
    rig.Wait(2);
    EXPECT_EQ(bar.Value(), held) << "under the finger it does not follow the music";
    rig.Play(finger.Lift());
    rig.Wait(2);
    // Once released, the bar runs with the music again. Two seconds of waiting must move it
    // between 1.5 and 3.5 from where it was held.
    EXPECT_NEAR(bar.Value(), held + 2.5, 1);

    Press("Shuffle");
    // Shuffling puts the track that is playing at the front of the new play order, so it is not
    // interrupted.
    EXPECT_EQ(rig.Player().PlayedIndex(), 0);
    // The rows keep the album's order while shuffled, so track 3 is still row 2 and track 1 still
    // row 0.
    for (const int track : {3, 1}) {
        TapRow(track - 1);
        EXPECT_EQ(Played(), track);
    }
    // With the shuffle off again the order is 1, 2, 3, so one step forward and one back end on
    // track 1.
    Press("Shuffle");
    Press("Next");
    Press("Previous");
    EXPECT_EQ(Played(), 1);
}

TEST_F(MusicPlayerFlowTest, AtTheEndOfTheListItStopsWrapsOrRepeats) {
    rig.Enter();
    rig.PlayAlbum("星まつり");
    // Row 1 is track 5, the last of this album, so its end is the end of the list.
    TapRow(1);
    PlayToTheEnd();
    EXPECT_EQ(Played(), 5);
    EXPECT_FALSE(rig.Player().IsPlaying());

    // The first press turns repeating from off to all. The list has stopped, so Play has to start
    // it again before its end can wrap to track 4.
    Press("Repeat");
    Press("Play");
    PlayToTheEnd();
    EXPECT_EQ(LitRow(), TitleOf(4));
    rig.Shoot("repeat-all");

    // The second press goes on from all to one. Shuffling is added to show that the same track
    // still repeats, whatever the play order.
    Press("Repeat");
    Press("Shuffle");
    PlayToTheEnd();
    EXPECT_EQ(Played(), 4);
    EXPECT_TRUE(rig.Player().IsPlaying());
    rig.Shoot("repeat-one");

    // Going back takes three steps: the first closes the album and leaves the music on, the second
    // stops the music, the third leads home.
    rig.PressBack();
    EXPECT_FALSE(rig.IsShown("Album"));
    EXPECT_TRUE(rig.Player().IsPlaying());
    rig.Resize();
    rig.Shoot("albums-tall");
    rig.PressBack();
    EXPECT_FALSE(rig.Player().IsPlaying());
    rig.PressBack();
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Home);
}

TEST_F(MusicPlayerFlowTest, AListThatRanOutWhileTheWindowWasHiddenStaysSilent) {
    rig.Enter();
    rig.PlayAlbum("星まつり");
    ManualSink& device = Services::Get<ManualSink>();
    // From here sound advances by Pull alone. No frame of the game runs in the loop, as when the
    // window is hidden, so SoundTrackPlayer::Update does not see the tracks change.
    device.DriveByHand();
    // Each round jumps to the end of the current track and pulls sound until the next one is
    // current or the list has stopped.
    while (rig.Player().IsPlaying()) {
        const int track = Played();
        rig.Player().SetCurrentPosition(std::numeric_limits<int>::max());
        while (Played() == track && rig.Player().IsPlaying()) device.Pull(480);
    }

    // The one frame in which the player finds track 5 current, though it last announced track 4.
    // It must announce it without calling Play, as no skip was noted.
    rig.App().Step();
    EXPECT_EQ(LitRow(), TitleOf(5));
    EXPECT_FALSE(rig.Player().IsPlaying());
}

TEST_F(MusicPlayerFlowTest, FavoritesOutlastARestartAndPlayFromTheirTab) {
    rig.Enter();
    rig.TapLabel("お気に入り");
    rig.Shoot("favorites-empty");
    EXPECT_TRUE(rig.Shows("まだありません"));
    rig.PressBack();
    EXPECT_TRUE(rig.Find<SelectableButton>("Canvas/Tabs/Albums").IsSelected());

    rig.PlayAlbum(kGarden);
    rig.Tap("Controls/Window/Favorite");
    // Row 2 is track 3, so the favorites become tracks 1 and 3, the two ends of the album.
    TapRow(2);
    rig.Tap("Controls/Window/Favorite");
    EXPECT_EQ(Rows().size(), 3u) << "the album stays in view";
    EXPECT_THAT(Rows("Favorites"), IsEmpty());
    rig.TapLabel("お気に入り");
    EXPECT_FALSE(rig.IsShown("Album"));
    EXPECT_THAT(Rows(), IsEmpty());
    EXPECT_THAT(LightsOf("Favorites"), ElementsAre(TitleOf(3)));
    rig.Shoot("favorites-beside-the-album");
    // The album is still the playlist: two steps back from 3 pass through 2, which is no favorite,
    // and reach 1. Had the tab replaced the playlist, they would not end there in this order.
    Press("Previous");
    Press("Previous");
    EXPECT_THAT(LightsOf("Favorites"), ElementsAre(TitleOf(1)));

    // After the restart the favorites must come from storage, in the order 1, 3, so that row 1
    // plays track 3.
    rig.Restart();
    rig.Enter();
    rig.TapLabel("お気に入り");
    TapRow(1, "Favorites");
    EXPECT_EQ(Played(), 3);
    // The track files also outlast the restart, so playing needs no new download.
    EXPECT_THAT(TakeFetchedTracks(), IsEmpty());
    rig.Shoot("favorites");

    rig.Tap("Controls/Window/Favorite");
    // Stops the test here if the row is missing, as the next line reads the first element.
    ASSERT_EQ(Rows("Favorites").size(), 1u);
    EXPECT_EQ(Rows("Favorites")[0]->Title(), TitleOf(1));
    rig.TapLabel("アルバム");
    EXPECT_FALSE(rig.IsShown("Favorites"));

    rig.Tap("MenuBar/Bar/Normal/Tabs/Home");
    rig.Wait(2);
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Home);
}

// The favorites hold track 1 alone, which the album is already playing when its row is first
// tapped.
TEST_F(MusicPlayerFlowTest, ARowTappedWhileAnotherListPlaysItsTrackCanBeTappedAgainAfterThatTrack) {
    rig.Enter();
    rig.PlayAlbum(kGarden);
    rig.Tap("Controls/Window/Favorite");
    rig.TapLabel("お気に入り");
    TapRow(0, "Favorites");
    // Reaching track 2 shows that the tap left the album as the playlist, as the favorites have no
    // second track.
    Press("Next");
    EXPECT_EQ(Played(), 2);
    // The row was tapped before, but its track is no longer the current one, so this second tap
    // must count.
    TapRow(0, "Favorites");
    EXPECT_EQ(Played(), 1);
}

TEST_F(MusicPlayerFlowTest, AFavoriteThatCannotBeStoredIsNone) {
    rig.Enter();
    rig.PlayAlbum("タイル工房");
    // Puts a folder where the favorites would be written. It has a folder inside, so a write can
    // neither open it as a file nor simply replace it.
    std::filesystem::create_directories(Application::Current().PersistentFolder() /
                                        "MusicPlayer/Data/Favorites/in the way");
    rig.Tap("Controls/Window/Favorite");
    EXPECT_TRUE(rig.Shows("保存できませんでした"));
    rig.TapLabel("OK");
    rig.Shoot("favorite-not-stored");
    EXPECT_TRUE(rig.Find<ButtonStateSwitch>("Controls/Window/Favorite").State()) << "it can be added still";
    rig.TapLabel("お気に入り");
    EXPECT_TRUE(rig.Shows("まだありません"));
}

TEST_F(MusicPlayerFlowTest, TheMenuMusicStopsAlsoWhenTheSceneBeforeBringsItBackAsItLeaves) {
    // Starts the menu music at the very end of loading, later than the scene's own first chance to
    // silence it.
    const Subscription leaving =
        SystemContext::OnEndLoadScene().Subscribe([] { BackSoundEngine::Play(BackgroundSound::MainTheme); });
    rig.Enter();
    EXPECT_FALSE(BackSoundEngine::Instance()->GetObject().GetInTree<SoundSource>()->IsPlaying());
}

TEST_F(MusicPlayerFlowTest, WithoutAccessATrackLeadsToTheExchange) {
    rig.Enter();
    // One day more than the 30 days of access, so that none is left after the restart.
    rig.SkipTime(31 * Server::kDay);
    rig.Restart();
    rig.Enter();
    EXPECT_TRUE(rig.Shows("残り 0 日"));
    rig.TapLabel(kGarden);
    EXPECT_FALSE(OffersDownload());
    TapRow(0);
    rig.Shoot("lock");
    // Back closes the lock message and leaves the album open, so the row can be tapped again.
    rig.PressBack();
    EXPECT_TRUE(rig.IsShown("Album"));
    TapRow(0);
    rig.TapLabel("ショップへ");
    EXPECT_EQ(rig.Arrival<Request::PurchaseCommand>().Mode, PurchaseMode::Exchange);

    // Gives the player a ticket on the server while the exchange is open. Coming back to the scene
    // must then turn it into a new 30 days.
    rig.ChangePlayer([](Server::Player& player) { player.items[kMusicTicket] = 1; });
    rig.Await(SystemContext::Back());
    rig.Settle();
    EXPECT_TRUE(rig.Shows("残り 30 日"));
    EXPECT_EQ(PlayerProperty::Count(kMusicTicket), 0) << "the ticket is used up";
}

TEST_F(MusicPlayerFlowTest, NobodyIsSentToTheExchangeBeforeTheAccessIsKnown) {
    constexpr std::string_view kAlbum = "タイル工房", kCheck = "music.CheckMusicPlayerStatus";
    rig.Enter();
    // Stores the track while access is still known, so that later only the missing answer can hold
    // it back.
    rig.PlayAlbum(kAlbum);
    rig.service.script.LeaveUnanswered(kCheck);
    rig.BeginToOpen(Request::MusicPlayerCommand{});
    // The waits are spelled out because the access check stays open while the hand taps.
    rig.App().Play(Hand().Wait(1).Tap(rig.Labelled(kAlbum)).Wait(1));
    rig.App().Play(Hand().Tap(Rows().at(0)->GetObject()).Wait(1));
    EXPECT_TRUE(rig.Shows("確認中"));
    EXPECT_FALSE(rig.Shows("ショップへ"));

    // Once the check is answered, the same row plays without the scene being opened anew.
    rig.service.script.Restore(kCheck);
    rig.Settle();
    EXPECT_TRUE(rig.Shows("残り 30 日"));
    TapRow(0);
    EXPECT_EQ(Played(), 14);
}

// Tries three outcomes of the same check in turn: no answer leads home, an empty answer counts as
// no access, and maintenance reboots.
TEST_F(MusicPlayerFlowTest, AFailedAccessCheckLeadsHomeAndMaintenanceReboots) {
    rig.service.script.LeaveUnanswered("music.CheckMusicPlayerStatus");
    rig.Enter();
    rig.TapLabel("OK");
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Home);

    // "null" is an answer, not a failure, so the scene opens and shows 0 days left.
    rig.service.script.Answer("music.CheckMusicPlayerStatus", "null");
    rig.Enter();
    EXPECT_TRUE(rig.Shows("残り 0 日"));

    rig.service.script.Refuse("music.CheckMusicPlayerStatus", Server::Refusals::kMaintenance);
    rig.Enter();
    rig.TapLabel("OK");
    EXPECT_TRUE(rig.HasRebooted());
}

TEST_F(MusicPlayerFlowTest, AFailedDownloadSaysSoAndCanBeTriedAgain) {
    rig.Enter();
    rig.TapLabel("タイル工房");
    rig.service.Stop();
    rig.DownloadAll();
    EXPECT_TRUE(rig.Shows("ダウンロードに失敗しました"));
    rig.Shoot("download-failure");
    rig.TapLabel("OK");
    rig.service.Restart();

    // A folder in the file's place: the bundle arrives, but the track cannot be stored.
    const std::filesystem::path file = SoundAssetConfig().Resolve("Tracks/14.ogg.bytes");
    std::filesystem::create_directories(file / "in the way");
    rig.DownloadAll();
    EXPECT_TRUE(rig.Shows("ダウンロードに失敗しました"));
    rig.TapLabel("OK");
    // A path does exist where the track file should be, so the file check alone would call the
    // track stored. The bundle is what tells: StoreTracksOf deletes it only after storing has
    // succeeded.
    EXPECT_THAT(StoredMarks(), ElementsAre(false));

    std::filesystem::remove_all(file);
    rig.DownloadAll();
    rig.TapLabel("OK");
    EXPECT_EQ(Played(), 14);
}

TEST_F(MusicPlayerFlowTest, ATrackIsOfferedAgainOnceItsBundleIsKnownToHaveChanged) {
    rig.Enter();
    rig.PlayAlbum("タイル工房");
    // Drops the known tokens. Nothing is left that could call the stored track outdated, so it has
    // to stay playable.
    Baskel::AssetLoader::ClearValidationCaches();
    rig.Enter();
    rig.TapLabel("タイル工房");
    EXPECT_THAT(StoredMarks(), ElementsAre(true)) << "it plays, though the player has emptied the cache";

    const auto tokens = Baskel::AssetBundleConfig::Load()->ValidationPath();
    constexpr std::string_view kFormer = R"({"Contents": [{"BundleName": "track_14", "Token": "former"}]})";
    // Writes a token for track_14 that differs from the present one, as if the bundle had changed
    // since the track was stored.
    ASSERT_TRUE(Baskel::Cache::Save(tokens, kFormer));
    rig.Restart();
    rig.Enter();
    rig.TapLabel("タイル工房");
    EXPECT_THAT(StoredMarks(), ElementsAre(false));
    rig.DownloadAll();
    rig.TapLabel("OK");
    EXPECT_THAT(StoredMarks(), ElementsAre(true));
}

TEST_F(MusicPlayerFlowTest, EveryTrackHasABundleAndAllWantedAssetsOfOneAreStored) {
    rig.Enter();
    // Talks to the publisher directly, since the screens show one album at a time.
    DownloadPublisher& publisher = rig.Find<DownloadPublisher>();
    for (const auto& album : MusicPlayerRecords::Albums()) {
        for (const int id : album->MusicList)
            EXPECT_EQ(publisher.Publish(MusicPlayerRecords::GetSound(id))->Count(), 1) << id;
    }

    // The settings' bundle stands in for one that holds two tracks.
    const SoundTracks tracks{
        MakeRecord<SoundSpecification>({.Identifier = 1, .DataPath = "Settings/Sample.ogg.bytes"}),
        MakeRecord<SoundSpecification>({.Identifier = 2, .DataPath = "Settings/Sample.txt"})};
    // Both assets lie in one bundle, so one run has to store both before the bundle is deleted.
    EXPECT_TRUE(rig.Await(publisher.Publish(tracks)->Run()));
    // A false Check needs the bundle gone and the file in place, so it confirms both steps for
    // each track.
    for (const SoundTrack& track : tracks) EXPECT_FALSE(publisher.Check(track)) << track->DataPath;
}

TEST_F(MusicPlayerFlowTest, AnEmptyEntryStaysOutOfThePlaylist) {
    rig.Enter();
    rig.TapLabel(kGarden);
    SoundSpecification track = *MusicPlayerRecords::GetSound(14);
    track.DisplayOrientedTitle =
        "とても長い題名の曲 〜 十六枚のタイルのための、終わらない夜と朝の変奏曲 (Extended Mix)";
    track.DisplayOrientedArtist = "とても長い名前の楽団 feat. もうひとつの、さらに長い名前の合唱団と仲間たち";
    // The list keeps its null entry here. It has to be left out on the way to the player, whose
    // playlist then counts 1.
    rig.Find<MusicPlayerModel>().SetDisplayedTracks({nullptr, MakeRecord(track)});
    rig.DownloadAll();
    rig.TapLabel("OK");
    EXPECT_EQ(rig.Player().Playlist().size(), 1u);
    EXPECT_FALSE(OffersDownload());

    TapRow(0);
    EXPECT_EQ(LitRow(), track.DisplayOrientedTitle);
    rig.Resize();
    rig.Shoot("long-texts-tall");

    // Twenty null entries stand before the playing track, which puts it at the far end of the
    // list.
    SoundTracks many(20);
    many.push_back(rig.Player().Played());
    rig.Find<MusicPlayerModel>().SetDisplayedTracks(many);
    rig.Settle();
    EXPECT_NO_THROW(TapRow(static_cast<int>(Rows().size()) - 1)) << "the controls hide the lit row";
}

}  // namespace
}  // namespace Zentile
