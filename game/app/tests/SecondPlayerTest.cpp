/*
 * Lets several games and handles to the local service share one temporary folder within a single
 * process, and checks who runs the service and where it listens. Resetting a handle stands for a
 * game that leaves. The service keeps its address in a file of its folder, from which a successor
 * learns where to listen, and folder locks show which parts are in use.
 */
#include <gmock/gmock.h>

#include <semaphore>

#include "app/Game.h"
#include "engine/input/Hand.h"
#include "engine/net/HttpClient.h"
#include "engine/task/Combinators.h"
#include "engine/task/Waits.h"
#include "engine/testing/TemporaryFolder.h"
#include "matching/MatchingSystem.h"

namespace Zentile {
namespace {

using namespace Engine;

class SecondPlayer : public testing::Test {
protected:
    Options OptionsWith(std::vector<std::string_view> words) const {
        // The words are only views, and the path they point into belongs to the fixture, so it
        // outlives the parsing.
        words.insert(words.end(), {"--off-screen", "--matching-test", "--data", data.Path().native()});
        return *Options::Parse(words);
    }

    // The caller owns the handle, whether the service was started for it or found running, and
    // gives up its part by destroying it.
    std::unique_ptr<ServiceProcess> FindOrStartService(std::string_view folder = "service") const {
        return *ServiceProcess::FindOrStart(OptionsWith({}).configurationFile, data / folder);
    }

    /// Asks until the service answers at that address.
    static Task<> AnswerFrom(std::string host) {
        // The loop has no limit of its own, so callers wrap it in EndsWithin. The host is taken by
        // value because the coroutine may still run after the caller's argument is gone.
        while ((co_await HttpClient::Instance().Send({.url = host})).failure) {
        }
    }

    // As a member it is destroyed after the games and handles that a test body holds, so their
    // files stay in place until they have closed.
    Engine::Testing::TemporaryFolder data;
};

TEST_F(SecondPlayer, SharesTheRunningServiceAndKeepsFilesOfItsOwn) {
    auto first = FindOrStartService();
    const FolderLock firstGame = FolderLock::Take(data / "game", "");
    EXPECT_THAT([&] { Game(OptionsWith({}), "1.0.0"); },
                testing::ThrowsMessage<Error>(testing::HasSubstr("--player NAME")));
    {
        // The block closes this game before the service's lock is checked, which shows that its
        // leaving does not end a service that another handle started.
        const Game second(OptionsWith({"--player", "ren"}), "1.0.0");
        EXPECT_EQ(Configuration::Current().Text("api.host"), first->Host());
        EXPECT_TRUE(FolderLock::IsHeld(data / "players/ren"));
    }
    EXPECT_TRUE(FolderLock::IsHeld(data / "service")) << "the service ends with the game that started it";

    first.reset();
    const auto next = FindOrStartService();
    EXPECT_TRUE(FolderLock::IsHeld(data / "service")) << "the address that was left behind is not believed";
}

TEST_F(SecondPlayer, ANewServiceListensWhereTheFormerDidUnlessThatPortIsTaken) {
    // The handle is a temporary, so this service has ended by the next line and only its address
    // file remains.
    const std::string host = FindOrStartService()->Host();
    const auto next = FindOrStartService();
    EXPECT_EQ(next->Host(), host);

    std::filesystem::create_directory(data / "copy");
    // The copied address names a port that is still in use by the running service, so the new one
    // has to choose another.
    std::filesystem::copy(data / "service/address", data / "copy");
    EXPECT_NE(FindOrStartService("copy")->Host(), host);
}

TEST_F(SecondPlayer, IsServedOnAtTheSameAddressWhenTheGameThatRanTheServiceHasGone) {
    auto first = FindOrStartService();
    auto second = FindOrStartService();
    Game third(OptionsWith({"--player", "ren"}), "1.0.0");
    const std::string host = first->Host();
    // The handles leave one after the other, and the address must answer again each time. After
    // the second has gone, only the third game is left to serve.
    for (auto* leaving : {&first, &second}) {
        leaving->reset();
        third.RunUntil(EndsWithin(AnswerFrom(host), 60));
    }
}

TEST_F(SecondPlayer, IsServedOnceAnotherProgramHasLeftThePortThatItTookMeanwhile) {
    auto first = FindOrStartService();
    auto second = FindOrStartService();
    Game third(OptionsWith({"--player", "ren"}), "1.0.0");
    const std::string host = first->Host();
    std::filesystem::create_directories(data / "other/service");
    std::filesystem::copy(data / "service/address", data / "other/service");

    std::counting_semaphore failures(0);
    // Redirect returns the former sink, which is kept so that it can be put back.
    Log::Sink sink = Log::Redirect([&](Log::Level, std::string_view message) {
        if (message.starts_with("taking over the local service failed")) failures.release();
    });
    // Declared after the semaphore, this is destroyed before it, so no message can reach a
    // semaphore that is gone. It also runs when an ASSERT leaves the test early.
    const Subscription restoring([&] { Log::Redirect(std::move(sink)); });
    std::unique_ptr<ServiceProcess> other;
    {
        // While this lock is held, the waiting games cannot take over, which gives the other
        // service time to get the port first.
        const FolderLock turn = FolderLock::WaitFor(data.Path());
        first.reset();
        other = FindOrStartService("other/service");
    }
    ASSERT_EQ(other->Host(), host);
    // Two failures are awaited because two games are waiting, the second and the third. After
    // that, both are known to have found the port taken.
    for (int game = 0; game < 2; ++game) ASSERT_TRUE(failures.try_acquire_for(std::chrono::minutes(1)));

    const SystemClock stopwatch;
    second.reset();
    EXPECT_LT(stopwatch.RealSeconds(), 5) << "a game that waits for the port closes at once";
    other.reset();
    third.RunUntil(EndsWithin(AnswerFrom(host), 60));
}

TEST_F(SecondPlayer, AnOffScreenGameKeepsRealTimeWhileItsCallToTheHubIsOpen) {
    Game game(OptionsWith({}), "1.0.0");
    game.RunUntil(WaitSeconds(0.5));
    game.RunUntil(Hand().Tap("Canvas/Page/Hub/Connect").Done());
    game.RunUntil(EndsWithin(WaitUntil(MatchingSystem::IsConnected), 60));

    // The wait runs in the game and the stopwatch outside it. If the game hurried its clock, its
    // 0.3 seconds would be over in less real time.
    const SystemClock stopwatch;
    game.RunUntil(NextFrame());
    game.RunUntil(WaitRealSeconds(0.3));
    EXPECT_GE(stopwatch.RealSeconds(), 0.3);
}

}  // namespace
}  // namespace Zentile
