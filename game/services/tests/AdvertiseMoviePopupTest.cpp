/*
 * Checks that the movie popup ends with the right outcome however the advert goes: the network's
 * reward, nothing after an early close, or a fixed reward when the network fails and the game's
 * own movie takes over. The fixture scripts both the network and the video player, so a test
 * steers the popup by answering a load and stepping the application. The last test covers the
 * request button in a scene of its own.
 */
#include "services/adverts/AdvertiseMoviePopup.h"

#include <gmock/gmock.h>

#include "engine/outside/testing/ScriptedServices.h"
#include "engine/testing/TestApplication.h"
#include "services/adverts/ChanceTimeRequest.h"
#include "startup/testing/Screen.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using testing::ElementsAre;
using Zentile::Testing::Screen;

// What the popup gives when the network had no advert. The tests compare with it to tell this path
// from a network's reward.
const AdvertReward kOwnMoviesReward{"enterprise advertise", 0};

class AdvertiseMoviePopupTest : public testing::Test {
protected:
    AdvertiseMoviePopupTest() {
        app.LoadScene(R"(
- {name: Focus, FocusHierarchyContext: }
- {name: Movie, template: Adverts/Movie.template, AdvertiseMoviePopup: {focusHierarchy: Focus}}
)");
        app.Step();
    }

    Task<AdvertiseMoviePopup::Outcome> Open() {
        auto& popup = app.Find<AdvertiseMoviePopup>("Movie");
        // Opens the popup under its own task home, as a flow of the scene would. The scope ends
        // with this function, while the returned task goes on.
        const Home::Scope asTheScenesFlow(popup.TaskHome());
        return popup.Open({AdvertiseMode::PromoteGift, "unit", "https://localhost/own.ogv"},
                          AdvertiseCategory::G);
    }

    // A failed load is what turns the popup to the game's own movie; the step lets it get there
    // before the caller looks.
    Task<AdvertiseMoviePopup::Outcome> OpenOwnMovie() {
        const auto outcome = Open();
        network.FailLoading("no fill");
        app.Step();
        return outcome;
    }

    // Steps first, so that a change of focus made just before is seen.
    bool HasFocus() {
        app.Step();
        return !app.Find<FocusHierarchyContext>("Focus").IsEmpty();
    }

    // Members are initialised in this order, so the application exists before the scripted
    // services are provided.
    TestApplication app;
    ScriptedAdvertNetwork& network = ScriptedAdvertNetwork::Provide();
    ScriptedVideoPlayer& player = ScriptedVideoPlayer::Provide();
};

TEST_F(AdvertiseMoviePopupTest, GivesTheNetworksRewardOnlyForTheAdvertThatEarnedIt) {
    // The second round uses the same popup without a reward and must come back empty, not with the
    // 2.5 coins of the first.
    for (const AdvertiseMoviePopup::Outcome& reward : {std::optional(AdvertReward{"coins", 2.5}), {}}) {
        const auto outcome = Open();
        network.FinishLoading();
        EXPECT_TRUE(HasFocus());
        if (reward) network.Reward(*reward);
        network.Close();
        EXPECT_EQ(app.Await(outcome), reward);
        EXPECT_FALSE(HasFocus());
    }
    EXPECT_THAT(network.loads, ElementsAre("unit", "unit"));
    EXPECT_EQ(network.shows, 2);
}

TEST_F(AdvertiseMoviePopupTest, ASecondOpeningFailsAndLeavesTheFirstRunning) {
    const auto first = Open();
    EXPECT_THROW(app.Await(Open()), InvalidOperationError);
    // The refused opening must not release the focus that the first one holds.
    EXPECT_TRUE(HasFocus());
    // The advert closes without having loaded, and the first task then ends in an error, not in an
    // outcome.
    network.Close();
    EXPECT_THROW(app.Await(first), InvalidOperationError);
}

TEST_F(AdvertiseMoviePopupTest, AMovieThatIsRefusedRewardsAtOnce) {
    player.refuses = true;
    // `Result` is read without waiting, so the reward has to be there after the single step in
    // `OpenOwnMovie`.
    EXPECT_EQ(OpenOwnMovie().Result(), kOwnMoviesReward);
    EXPECT_FALSE(HasFocus());
}

TEST_F(AdvertiseMoviePopupTest, AMovieThatIsNotPlayableInThreeSecondsIsStoppedAndRewards) {
    const auto outcome = OpenOwnMovie();
    // The movie never becomes playable here. The popup still waits at 2.9 seconds and has given up
    // at 3.1.
    app.StepFor(2.9);
    EXPECT_TRUE(outcome.IsPending());
    app.StepFor(0.2);
    EXPECT_EQ(outcome.Result(), kOwnMoviesReward);
    EXPECT_EQ(player.stops, 1);
    app.StepFor(5);
    EXPECT_FALSE(Screen::IsShown("Movie"));
}

TEST_F(AdvertiseMoviePopupTest, TheMovieStopsWithItsScene) {
    // The movie has to be running when the scene changes; it must then be stopped once.
    player.canPlay = true;
    OpenOwnMovie();
    app.LoadScene("[{name: Next}]");
    EXPECT_EQ(player.stops, 1);
}

TEST_F(AdvertiseMoviePopupTest, ASilentNetworkIsGivenUpAndItsLateAnswerBlocksNothing) {
    player.refuses = true;
    const auto outcome = Open();
    // The network never answers, and 16 seconds are more than the popup waits for it. As the
    // player refuses too, the reward follows at once.
    app.StepFor(16);
    EXPECT_EQ(outcome.Result(), kOwnMoviesReward);
    // This answer belongs to the opening that was given up. The next one must neither fail because
    // of it nor take it as its own.
    network.FinishLoading();
    EXPECT_EQ(OpenOwnMovie().Result(), kOwnMoviesReward);
}

TEST(ChanceTimeRequest, APlainButtonAsksOnlyWhileTheOfferStands) {
    TestApplication app;
    app.LoadScene(R"(
- name: Canvas
  Canvas:
  ChanceTimeRequest: {requestButton: ./Button, contents: [./Mark]}
  children: [{name: Button, template: Ui/Button.template}, {name: Mark}]
)");
    auto& control = app.Find<ChanceTimeRequest>("Canvas");
    int requests = 0;
    control.OnRequest().Subscribe(control, [&] { ++requests; });
    // The offer does not stand yet, so this tap must raise nothing; the single request counted at
    // the end comes from the second tap.
    app.Tap("Canvas/Button");
    EXPECT_FALSE(Screen::ObjectAt("Canvas/Mark").IsActive());
    control.SetActive(true);
    app.Tap("Canvas/Button");
    EXPECT_TRUE(Screen::ObjectAt("Canvas/Mark").IsActive());
    EXPECT_EQ(requests, 1);
}

}  // namespace
}  // namespace Zentile
