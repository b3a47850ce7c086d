/*
 * Checks how the window's life events turn into notices of focus, pause and frames. A `Listener`
 * writes every notice into one log, and `After` injects events, runs one step and hands back what
 * was logged, so order counts as well as content. A log without "frame" means that the game stood
 * still, since `RunFrame` returns early while paused.
 */
#include <gmock/gmock.h>

#include "engine/stream/FramePoint.h"
#include "engine/testing/TestApplication.h"
#include "engine/time/Time.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using enum LifeEvent;

struct Listener {
    explicit Listener(Background background = Background::WhenUnfocused)
        : app([&](ApplicationSettings& settings) { settings.background = background; }) {
        app->OnFocus().Subscribe(Process(),
                                 [this](bool focus) { log.push_back(focus ? "focus" : "no focus"); });
        app->OnPause().Subscribe(Process(),
                                 [this](bool pause) { log.push_back(pause ? "pause" : "resume"); });
        EveryFrame().Subscribe(Process(), [this] { log.push_back("frame"); });
    }

    /// What happens in the frame that takes these events.
    std::vector<std::string> After(std::initializer_list<LifeEvent> events) {
        for (const LifeEvent event : events) app.Inject(event);
        app.Step();
        return std::exchange(log, {});
    }

    // Declared ahead of `app` and so destroyed after it: the handlers can write here for as long
    // as the application lives.
    std::vector<std::string> log;
    Testing::TestApplication app;
};

TEST(Background, TheFocusGoesFirstAndComesBackLastInEveryOrderOfEvents) {
    Listener game;
    EXPECT_THAT(game.After({Hidden, FocusLost}), ElementsAre("no focus", "pause"));
    EXPECT_THAT(game.After({FocusGained}), ElementsAre());
    EXPECT_THAT(game.After({Shown, Shown}), ElementsAre("resume", "focus", "frame"));
    EXPECT_THAT(game.After({FocusLost}), ElementsAre("no focus", "pause"));
}

TEST(Background, ASettingLetsTheGameGoOnUntilItIsHidden) {
    Listener game(Background::WhenHidden);
    EXPECT_THAT(game.After({FocusLost}), ElementsAre("no focus", "frame"));
    EXPECT_THAT(game.After({Hidden}), ElementsAre("pause"));
    EXPECT_THAT(game.After({Quit}), ElementsAre());
    EXPECT_TRUE(game.app->IsQuitting());
}

TEST(Background, ClosingTheWindowTakesTheFocusAndPausesFirst) {
    for (const Background background : {Background::WhenUnfocused, Background::WhenHidden}) {
        Listener game(background);
        // Quitting counts as being out of sight, so the focus gained after it brings nothing back.
        EXPECT_THAT(game.After({Quit, FocusGained}), ElementsAre("no focus", "pause"));
    }
}

TEST(Background, AGameThatStaysOpenStillEndsWithItsDisplay) {
    Listener game;
    // The handler runs once the quit is noted but before focus and pause follow from it, so it can
    // still take the quit back. `DisplayLost` emits no close event to answer.
    game.app->OnClose().Subscribe(Process(), [&] { game.app->StayOpen(); });
    game.After({Quit});
    EXPECT_FALSE(game.app->IsQuitting());
    game.After({Quit, DisplayLost});
    EXPECT_TRUE(game.app->IsQuitting());
}

TEST(Background, ASleepOfTheMachineTakesTheFocusForAMomentUnlessItWasAway) {
    Listener game(Background::WhenHidden);
    const auto afterSleep = [&](std::initializer_list<LifeEvent> events) {
        game.app.clock.Sleep(3);
        return game.After(events);
    };
    for (int sleep = 0; sleep < 2; ++sleep)
        EXPECT_THAT(afterSleep({}), ElementsAre("no focus", "focus", "frame"));
    EXPECT_THAT(game.After({}), ElementsAre("frame"));
    EXPECT_THAT(afterSleep({FocusLost}), ElementsAre("no focus", "frame"));
    EXPECT_THAT(afterSleep({}), ElementsAre("frame"));
    // `Hidden` is handled before the sleep is looked at, so the loss and return that stand for the
    // sleep change nothing.
    EXPECT_THAT(afterSleep({Hidden, FocusGained}), ElementsAre("pause"));
    EXPECT_THAT(game.After({Shown}), ElementsAre("resume", "focus", "frame"));
}

TEST(Background, FrozenTimeIsSkippedAndOnlyFingersWaitForTheReturn) {
    Listener game;
    std::vector<PlatformEvent> seen;
    At(FramePoint::AfterInput).Subscribe(Process(), [&] {
        std::ranges::copy(game.app->InputEvents(), std::back_inserter(seen));
    });
    game.app.Inject(FingerEvent{FingerEvent::Phase::Down});
    game.After({});
    const double frozenAt = Time::Game();

    // The loss of focus is itself queued as input. The lift joins it, while the key is dropped
    // because the game is paused.
    game.After({FocusLost});
    const double liftedAt = Time::Real();
    game.app.Inject(FingerEvent{FingerEvent::Phase::Up});
    game.app.Inject(KeyEvent{KeyEvent::Key::Back});
    game.app.Step(30);
    game.After({FocusGained});
    game.After({});

    // Two frames run from the return on, yet game time may grow by one frame's length: the time
    // away adds nothing.
    EXPECT_NEAR(Time::Game() - frozenAt, Testing::TestApplication::kFrame, 1e-6);
    ASSERT_EQ(seen.size(), 3u) << "the press, the loss of focus and the lift";
    EXPECT_TRUE(seen[2].As<FingerEvent>());
    EXPECT_EQ(seen[2].time, liftedAt);
}

}  // namespace
}  // namespace Engine
