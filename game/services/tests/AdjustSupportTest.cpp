/*
 * Checks how `AdjustSupport` starts the attribution service and passes events on to it. The tests
 * mostly script that service, so they decide when a start completes, fails or meets a player's
 * refusal, and then look at the settings and events it received. `Reset` returns the start as a
 * task, which a test can leave pending while it raises events.
 */
#include "services/analytics/AdjustSupport.h"

#include <gmock/gmock.h>

#include "engine/outside/testing/ScriptedServices.h"
#include "startup/testing/SceneRig.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using Environment = AdjustSupport::Environment;

// Builds an expected event; the ones compared here all carry the player as `open_user_id`.
Attribution::Event EventOf(const char* token) {
    return {token, {{"open_user_id", "player"}}};
}

TEST(AdjustSupport, EventsRaisedBeforeTheStartArriveOnceEachWhateverBecomesOfTheirScene) {
    TestApplication app;
    auto& analytics = ScriptedAttribution::Provide();
    AdjustSupport::Initialize();
    AdjustSupport::Publish("player");
    // The scripted start stays pending until `started` is completed below, so events raised
    // meanwhile have to be held.
    const Task<bool> started = AdjustSupport::Reset();
    AdjustSupport::NotifyLaunch("player");
    // The scene changes and frames pass before the start completes. The held events must outlast
    // this and still not go out early.
    app.LoadScene("[{name: Next}]");
    app.StepFrames(3);
    EXPECT_TRUE(analytics.events.empty());

    analytics.started.Complete({"advertising", "device"});
    EXPECT_TRUE(app.Await(started));
    AdjustSupport::NotifyCompleteTutorial("player");
    // The match is exact and in the order of the calls, so an event sent twice would fail it as
    // surely as a lost one.
    EXPECT_THAT(analytics.events,
                testing::ElementsAre(EventOf("qh4mxa"), EventOf("rb82jn"), EventOf("wd51kp")));
    ASSERT_EQ(analytics.starts.size(), 1);
    EXPECT_EQ(analytics.starts[0].appToken, "k2ttqp8mzr3n");
    EXPECT_EQ(AdjustSupport::Identifier(), "advertising");
    EXPECT_EQ(AdjustSupport::Device(), "device");
}

TEST(AdjustSupport, TheModeAtTheStartChoosesEnvironmentAndLogging) {
    // `Check` logs without being a sandbox. The last entry lies outside the named modes and must
    // behave like `Develop`.
    for (const auto& [mode, isSandbox, isVerbose] : {std::tuple{Environment::Develop, true, true},
                                                     {Environment::Product, false, false},
                                                     {Environment::Check, false, true},
                                                     {Environment{9}, true, true}}) {
        TestApplication app;
        auto& analytics = ScriptedAttribution::Provide();
        analytics.started.Complete({});
        AdjustSupport::Initialize();
        AdjustSupport::SetMode(mode);
        app.Await(AdjustSupport::Reset());
        EXPECT_EQ(analytics.starts.at(0).isSandbox, isSandbox);
        EXPECT_EQ(analytics.starts.at(0).isVerbose, isVerbose);
        // The mode is fixed by the start: a later `SetMode` must not change what `Mode` returns.
        AdjustSupport::SetMode(Environment::Product);
        EXPECT_EQ(AdjustSupport::Mode(), mode);
    }
}

TEST(AdjustSupport, AStartThatFailsIsTriedAgain) {
    struct FailingOnce final : Attribution {
        Task<Identifiers> Start(Settings) override {
            // `exchange` returns the old value, so the first start throws and the later ones
            // succeed. As this is a coroutine, the error travels in the task.
            if (!std::exchange(hasFailed, true)) throw Error("out of order");
            co_return Identifiers{};
        }
        bool hasFailed = false;
    };
    TestApplication app;
    Services::Provide<Attribution>(std::make_shared<FailingOnce>());
    AdjustSupport::Initialize();
    // A failed start must not be kept as the result, or the second `Reset` would report the same
    // error.
    EXPECT_THROW(app.Await(AdjustSupport::Reset()), Error);
    EXPECT_TRUE(app.Await(AdjustSupport::Reset()));
}

TEST(AdjustSupport, ThePlayerIsAskedOnlyWhileUndecided) {
    TestApplication app;
    // A refusal is a decision too, so the question must not be required again after it.
    ScriptedAttribution::Provide().playersAnswer = TrackingPermission::Denied;
    EXPECT_TRUE(AdjustSupport::IsRequiredAuthorization());
    EXPECT_EQ(app.Await(AdjustSupport::RequestPermission()), TrackingPermission::Denied);
    EXPECT_FALSE(AdjustSupport::IsRequiredAuthorization());
}

TEST(AdjustSupport, TheGameAsItShipsNeverWaitsForIt) {
    Zentile::Testing::SceneRig rig({.start = Zentile::Testing::Start::SignedOut});
    ASSERT_TRUE(AdjustSupport::IsAlive());
    EXPECT_FALSE(AdjustSupport::IsRequiredAuthorization());
    EXPECT_TRUE(rig.Await(AdjustSupport::Reset()));
    EXPECT_TRUE(AdjustSupport::IsAvailable());
}

}  // namespace
}  // namespace Zentile
