/*
 * Runs the whole game off screen and checks what shows only when its parts work together: the tour
 * through the scenes, what a round leaves behind, repeated starts, sound, and failed loads. A test
 * launches the game, drives it with RunUntil, and then looks at the service's log, the records or
 * the recorded sound. Stored files outlast a launch within a test, which is what the tests of
 * repeated starts rely on. The last tests concern the command line and the handing over of a
 * launch address, and need no running scene.
 */
#include <gmock/gmock.h>

#include <cmath>
#include <set>

#include "app/testing/SceneRounds.h"
#include "app/testing/TestGame.h"
#include "app/tour/Tour.h"
#include "app/tour/Tourist.h"
#include "assets/AssetLoader.h"
#include "core/device/Intent.h"
#include "core/scene/SystemContext.h"
#include "core/sound/SoundVolumeProperty.h"
#include "engine/input/Hand.h"
#include "engine/object/Scenes.h"
#include "engine/sound/output/ManualSink.h"
#include "engine/task/Combinators.h"
#include "engine/task/Waits.h"
#include "net/NetworkService.h"
#include "net/account/AccountFile.h"
#include "net/request/ServerTime.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MarkerAssets.h"
#include "records/songs/MusicRecords.h"
#include "records/store/ItemAttributeRecords.h"
#include "ui/popup/NowLoadingPopup.h"

namespace Zentile {
namespace {

using namespace Engine;

class WholeGame : public testing::Test, public Zentile::Testing::TestGame {
protected:
    /// Something of each list that is mirrored on the device.
    static std::vector<std::string> Mirrored() {
        // The result is compared as a whole, so a lost entry, a changed one or another order all
        // count as a difference.
        std::vector<std::string> seen{Net::AccountFile::PlayerIdentifier()};
        for (const auto& song : MusicRecords::Musics()) seen.push_back(song->Name);
        for (const auto& chart : FumenRecords::Fumens()) seen.push_back(chart->Identifier);
        for (const auto& skin : MarkerAssets::Markers()) seen.push_back(skin->MarkerPath());
        seen.push_back(ItemAttributeRecords::Get(1)->Name);
        return seen;
    }

    void LaunchToTheError(std::vector<std::string_view> words) {
        Launch(std::move(words));
        // The home scene is out of reach in these launches, so the error overlay is the point to
        // wait for.
        RunUntil(EndsWithin(WaitUntil([] { return Tour::IsOpen("Overlays/Error"); }), 600));
    }

    static void RemoveBundle(const std::string& name) {
        std::filesystem::remove(Application::Current().PersistentFolder() / "ab" / (name + ".bundle"));
    }

    static int CountWith(const std::vector<std::string>& lines, std::string_view part) {
        // A line counts once, however often the part occurs in it.
        return std::ranges::count_if(lines,
                                     [&](const std::string& line) { return line.find(part) != line.npos; });
    }

    /// The root mean square of what the device is given during the next two seconds.
    double Loudness() {
        // The pause keeps the moment of a change, such as a new volume, out of the recording.
        RunUntil(WaitSeconds(0.5));
        ManualSink& device = Services::Get<ManualSink>();
        device.Record();
        RunUntil(WaitSeconds(2));
        const std::vector<float> samples = device.TakeRecording();
        double energy = 0;
        // Squaring keeps positive and negative samples from cancelling out: 0.5 and -0.5 give an
        // energy of 0.5, and the root of 0.5 / 2 is 0.5. Pure silence gives exactly 0, which the
        // tests compare without a tolerance.
        for (const float sample : samples) energy += sample * sample;
        return std::sqrt(energy / samples.size());
    }
};

TEST_F(WholeGame, TheTourFindsEveryScreenAnsweringItsTouches) {
    Launch();
    // The subscription begins only after the launch, so the entry scene is put in by hand.
    // Repeated visits do not matter in a set, and its size must reach the number of scenes that
    // the enumeration names.
    std::set<ActivityScene> entered{ActivityScene::Entry};
    const Subscription watching =
        SystemContext::OnEndLoadScene().Subscribe([&](SceneChange change) { entered.insert(change.next); });
    RunUntil(Tour::Take({}));
    EXPECT_EQ(entered.size(), StringValuesOf(ActivityScene{}).size());
    EXPECT_EQ(SystemContext::CurrentCommand().Scene(), ActivityScene::Home);

    // A line holds the name of a request followed by its status, so a search for "gacha.Exec 200"
    // passes over calls that were refused.
    const std::vector<std::string> served = TakeServiceLog();
    for (const char* deed :
         {"stage.Result", "stage.ResultMulti", "gacha.Exec", "billing.BuyzBlockPack", "user.ExchangeItem",
          "lab.UploadSeq", "lab.DownloadSeq", "festival.FumenCreateEntry"})
        EXPECT_GE(CountWith(served, fmt::format("{} 200", deed)), 1) << deed;
}

TEST_F(WholeGame, ARoundThroughAllScenesLeavesNothingBehind) {
    Launch();
    Zentile::Testing::SceneRounds rounds;
    RunUntil(rounds.Begin());
    Census before, after;
    // The pictures of a new day's bonus stay until the next round, so both counts must be of one day.
    const auto today = [] { return Net::ServerTime::GetDateTime().Civil().day; };
    // No date has day 0, so the body runs at least once. If the day turns from 14 to 15 during the
    // two rounds, the condition holds again and both counts are taken anew on day 15.
    for (int day = 0; day != today();) {
        day = today();
        RunUntil(rounds.Take(1));
        // Only growth during the second round counts. What the first one loads and keeps for later
        // is part of both counts.
        before = Census::Take();
        RunUntil(rounds.Take(1));
        after = Census::Take();
    }
    EXPECT_EQ(after.Total(), before.Total()) << fmt::format(
        "objects {:+}, tasks {:+}, subscriptions {:+}, assets {:+}", after.objects - before.objects,
        after.tasks - before.tasks, after.subscriptions - before.subscriptions, after.assets - before.assets);
}

TEST_F(WholeGame, TheShortcutPlaysTheChartThatWasAskedFor) {
    Launch({"--auto", "--chart", "extreme"});
    // The words name a difficulty but no song, and song 1 is expected then. The command that is
    // current after the tour tells which chart was played.
    RunUntil(Tour::Take({}));
    const auto played = SystemContext::CurrentCommand().Arguments<Request::PlayCommand>().Fumen;
    EXPECT_EQ(std::pair(played->Music, played->Kind), std::pair(1, FumenKind::Extreme));
}

TEST_F(WholeGame, StartsThreeTimesNewThenWithoutTheServiceThenFetchingOnlyWhatIsMissing) {
    LaunchIntoHome();
    const std::vector<std::string> first = TakeServiceLog();
    const std::vector<std::string> mirrored = Mirrored();
    // The space at the end keeps out requests whose names merely begin in the same way.
    EXPECT_EQ(CountWith(first, "account.Regist "), 1);
    EXPECT_GE(CountWith(first, ".bundle"), 6);
    // The sum stands for 1 account, 6 songs, 24 charts, 2 skins and 1 item attribute, so at least
    // 34 entries. Without this bound, the comparisons below would also hold for lists that are
    // nearly empty.
    EXPECT_GE(mirrored.size(), 1u + 6 + 24 + 2 + 1);

    LaunchToTheError({"--no-service"});
    EXPECT_FALSE(NetworkService::IsOnline());
    // With the service away, the same lists can come only from what the first start left on the
    // device.
    EXPECT_EQ(Mirrored(), mirrored);
    RemoveBundle("jackets");
    // All three starts happen in one process, so what the loader remembers of bundles it has
    // validated must be dropped, as it would be in a real restart.
    Baskel::AssetLoader::ClearValidationCaches();

    LaunchIntoHome();
    const std::vector<std::string> third = TakeServiceLog();
    EXPECT_EQ(Mirrored(), mirrored);
    // The stored account is used to sign in and no second one is registered. Of the bundles, just
    // the one that was removed is fetched.
    EXPECT_EQ(CountWith(third, "account.SignIn"), 1);
    EXPECT_EQ(CountWith(third, "account.Regist "), 0);
    EXPECT_EQ(CountWith(third, ".bundle"), 1);
}

TEST_F(WholeGame, AFirstStartWithoutTheServiceSaysSoAndTriesAgainWhenAsked) {
    LaunchToTheError({"--no-service"});
    RunUntil(WaitSeconds(0.5));
    Hand().Tap("Overlays/Error/Window/Buttons/Close");
    RunUntil(EndsWithin(SystemContext::OnEndLoadScene().First(), 60));
    // The flag tells an entry scene that was reached by a reboot from the one of the first launch.
    EXPECT_TRUE(SystemContext::CurrentCommand().Arguments<Request::EntryCommand>().IsReboot);
}

TEST_F(WholeGame, TheMenuMusicFollowsTheVolumeWhichOutlastsTheRun) {
    LaunchIntoHome();
    const double usual = Loudness();
    // The menu music must be audible to begin with, or the silence expected below would prove
    // nothing.
    EXPECT_GT(usual, 0.005);
    SoundVolumeProperty::Reset(SoundVolumeProperty::MinimumVolumeLevel());
    EXPECT_EQ(Loudness(), 0);

    LaunchIntoHome();
    EXPECT_EQ(SoundVolumeProperty::BackgroundVolumeLevel(), 0);
    EXPECT_EQ(Loudness(), 0);
    SoundVolumeProperty::Reset(SoundVolumeProperty::MaximumVolumeLevel());
    // The volume is raised to the maximum here, so the silence at the end of the test cannot come
    // from the volume setting.
    EXPECT_GT(Loudness(), 1.5 * usual);

    // The menu music stops before the missing scene is found out.
    RemoveBundle("scene_musicplayer");
    EXPECT_THROW(RunUntil(SystemContext::Forward(ActivityScene::MusicPlayer)), FileLoadError);
    EXPECT_EQ(Loudness(), 0);
}

TEST_F(WholeGame, AFailedSceneChangeLeavesTheLoadingPopupUpUntilTheReboot) {
    LaunchIntoHome();
    const Ref<NowLoadingPopup> loading = Scenes::FindActive<NowLoadingPopup>();
    EXPECT_FALSE(loading->IsOpened());
    RemoveBundle("scene_store");
    EXPECT_THROW(RunUntil(SystemContext::Forward(ActivityScene::Store)), FileLoadError);
    // The popup is looked at only after two more seconds, so one that closes itself a little later
    // would be noticed.
    RunUntil(WaitSeconds(2));
    EXPECT_TRUE(loading->IsOpened());
    RunUntil(SystemContext::Reboot());
    // The reference was taken before the failure, so it is the same popup whose end is awaited
    // after the reboot.
    RunUntil(EndsWithin(loading->OnEnd().First(), 60));
}

// An address meets three situations in turn: no game runs and the answer is false, a game runs but
// nothing waits for an address and an error is thrown, and a game waits and receives it. The order
// matters, because each step adds to the state that the next one needs.
TEST(LaunchAddress, GoesToTheGameThatWaitsForItAndIsRefusedWhenNoneDoes) {
    const Engine::Testing::TemporaryFolder data;
    const auto optionsWith = [&](std::string_view word, std::string_view player = {}) {
        std::vector<std::string_view> words{"--off-screen", "--no-service", "--data", data.Path().native(),
                                            word};
        if (!player.empty()) words.insert(words.end(), {"--player", player});
        return *Options::Parse(words);
    };
    const auto handOver = [&](std::string_view url, std::string_view player = {}) {
        return Game::HandOverLaunchUrl(optionsWith(url, player));
    };
    EXPECT_FALSE(handOver("game://back?code=1"));
    // The lock alone plays the part of a first game, since a held game folder is the mark of one
    // that runs.
    const FolderLock firstGame = FolderLock::Take(optionsWith("--off-screen").GameFolder(), "");
    const Game second(optionsWith("--off-screen", "Yuki"), "1.0.0");
    // A word that is no address is not handed over, even though a game is running.
    EXPECT_FALSE(handOver("--auto"));

    EXPECT_THROW(handOver("game://back?code=2"), Error);
    EXPECT_THROW(handOver("game://back?code=3", "Yuki"), Error);
    // The two failed attempts must leave no address behind, or the checks below could pass on an
    // old one.
    EXPECT_EQ(Intent::GetRedirect(), "");

    // The subscription has to live until the end of the test, as the game counts as waiting only
    // while it is held. An address arrives whether or not the player is named.
    const Subscription waiting = LaunchUrl::Current().Await();
    EXPECT_TRUE(handOver("game://back?code=4"));
    EXPECT_EQ(Intent::GetRedirect(), "game://back?code=4");
    EXPECT_TRUE(handOver("game://back?code=5", "Yuki"));
    EXPECT_EQ(Intent::GetRedirect(), "game://back?code=5");
}

TEST(Options, AMistakeIsNamed) {
    // Parse returns a failure with a message and does not throw. The name of a player becomes part
    // of a path: "ren" leads to players/ren, while "../game" would lead out of that folder and
    // into another.
    const std::pair<std::vector<std::string_view>, const char*> mistakes[] = {
        {{"--chart"}, "--chart needs a value"},
        {{"--chart", "hard"}, "'hard' is no chart"},
        {{"--player", "../game"}, "'../game' is no name for a player"},
        {{"--match", "first"}, "'first' is no number of a song"},
        {{"--fast"}, "'--fast' is no option"},
    };
    for (const auto& [words, message] : mistakes) EXPECT_EQ(Options::Parse(words).Why().message, message);
}

TEST(Options, WhatTheJudgePlaysIsKeptApartFromThePlayersRecords) {
    const auto folderWith = [](std::vector<std::string_view> words) {
        return Options::Parse(words)->GameFolder();
    };
    // Without a named player, automatic play gets a folder of its own. A named player has a
    // separate folder already, so the option changes nothing there.
    EXPECT_NE(folderWith({"--auto"}), folderWith({}));
    EXPECT_EQ(folderWith({"--auto", "--player", "ren"}), folderWith({"--player", "ren"}));
}

TEST(Options, TheTourLeavesThePlayersFilesAloneButAPartnerSharesTheirService) {
    const auto serviceWith = [](std::vector<std::string_view> words) {
        return Options::Parse(words)->ServiceFolder();
    };
    // Running off screen moves the service elsewhere, also for a named player. A partner for a
    // match has to meet the player at the same service, so --match brings it back, and a folder
    // given with --data is used either way.
    const std::filesystem::path players = serviceWith({});
    EXPECT_NE(serviceWith({"--off-screen"}), players);
    EXPECT_NE(serviceWith({"--off-screen", "--player", "ren"}), players);
    EXPECT_EQ(serviceWith({"--off-screen", "--auto", "--match", "1"}), players);
    EXPECT_EQ(serviceWith({"--off-screen", "--data", "mine"}), serviceWith({"--data", "mine"}));
}

}  // namespace
}  // namespace Zentile
