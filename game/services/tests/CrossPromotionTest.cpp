/*
 * Drives `EngineKestrane`, its listeners, the widgets and the emulated views, mostly against a
 * scripted plug-in. Each question goes out as a recorded call and waits for `Reply`, and the
 * answer decides which call follows, so a test has to list its answers in the order of the
 * questions. `TakeCalls` and `Ear::Take` empty their records, which keeps a check to what happened
 * since the last one.
 */
#include <fmt/core.h>
#include <gmock/gmock.h>

#include "engine/outside/testing/ScriptedServices.h"
#include "engine/testing/Picture.h"
#include "engine/testing/TestApplication.h"
#include "services/promotion/EngineKestraneEmulationView.h"
#include "services/promotion/EngineKestraneListener.h"
#include "services/promotion/KestraneBanner.h"
#include "services/promotion/KestraneService.h"
#include "startup/testing/Screen.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using Zentile::Testing::Screen;
using Kestrane = EngineKestrane;
using Model = EngineKestranePlugin::AdModel;
using View = EngineKestraneEmulationView;

/// Notes the messages that its object is sent.
struct Ear final : Component {
    // Takes any method name, so an unexpected message also ends up in the list that a test
    // compares.
    bool Receive(std::string_view method, std::string_view argument) override {
        heard.push_back(fmt::format("{}({})", method, argument));
        return true;
    }
    std::vector<std::string> Take() { return std::exchange(heard, {}); }

    std::vector<std::string> heard;
};

class CrossPromotionTest : public testing::Test {
protected:
    /// The calls since the last look, each as its method and arguments with spaces between.
    std::vector<std::string> TakeCalls() {
        std::vector<std::string> calls;
        for (const auto& call : std::exchange(plugin.calls, {})) {
            // Method and arguments become one text: `initialize` with 89999 and 3 reads
            // `initialize 89999 3`.
            calls.push_back(call.method);
            for (const auto& argument : call.arguments)
                std::visit([&](const auto& value) { calls.back() += fmt::format(" {}", value); }, argument);
        }
        return calls;
    }

    void Reply(std::initializer_list<std::string_view> answers) {
        for (const std::string_view answer : answers) plugin.Reply(answer);
    }

    Ear& Listen(EngineKestraneListener::AdType type, const char* name) {
        Object& object = Object::Create(name);
        // Added before the listener, so that it is in place for the first message the listener
        // sends to this object.
        Ear& ear = object.Add<Ear>();
        object.Add<EngineKestraneListener>(type, name);
        app.Step();
        return ear;
    }

    // Doubled braces stand for single ones in the format text; only the lone pair is replaced by
    // the widget.
    void Place(std::string_view widget) {
        app.LoadScene(
            fmt::format("[{{name: Canvas, Canvas: , children: [{{name: Back, Image: {{sprite: "
                        "Ui/Background.png}}}}, {}]}}]",
                        widget));
        app.StepFor(0.3);
    }

    void Configure(std::string_view advert) {
        // The resource has to exist before `ResetService`, whose `Initialize` loads it.
        app.AddResource("Kestrane/KestraneConfig.asset",
                        fmt::format("KestraneServiceConfig: {{identifier: game, advertises: [{}]}}", advert));
        ASSERT_TRUE(ResetService());
        app.StepFrames(2);
    }

    static bool ResetService() {
        KestraneService::Initialize();
        return KestraneService::Reset(KestraneService::Environment::Product, KestraneService::Verbose::Off);
    }

    static void Shoot(std::string_view name) { Picture::Take().Save(fmt::format("services/{}", name)); }

    TestApplication app;
    // Provided after the application above exists, as members are initialised in order of
    // declaration.
    ScriptedCrossPromotion& plugin = ScriptedCrossPromotion::Provide();
};

TEST_F(CrossPromotionTest, ARefreshInitialisesThenAsksAboutEachAdvertInTurn) {
    app.LoadScene(R"(
- name: SetUp
  EngineKestraneInitializer:
    ads:
      - {adName: Other, adModel: SQUARE}
      - {adName: Wall, adType: Reward}
      - {adName: List, adModel: LIST, adLocation: home}
)");
    // Set before the plug-in is initialised, so the name must be held back and sent right after
    // `initialize`. The later `SetUserId` goes out directly.
    Kestrane::SetUserId("early");
    Ear& ear = Listen(EngineKestraneListener::AdType::Recommend, "List");
    // The answers belong in turn to the set-up, the display of `Other`, the display of `Wall`,
    // whether `Wall` is installable, and the display of `List`. The unread count stays unanswered,
    // so that the next `Take` holds only what its answer sets off.
    Reply({"success", "1020", "on", "yes", "on"});
    ear.Take();
    Reply({"success=12"});
    Kestrane::SetUserId("late");

    EXPECT_THAT(
        TakeCalls(),
        ElementsAre("setVerbose 1", "setVerbose 1", "initialize 89999 3", "setUserId early",
                    "isEnableRecommendBanner SQUARE", "isEnableRewardBanner", "getRewardInstallableFlag",
                    "isEnableRecommendBanner LIST", "getRecommendUnreadCount LIST home", "setUserId late"));
    EXPECT_THAT(ear.Take(),
                ElementsAre("OnAdLoadFinished()", "OnCurrentAdUnreadCount(12)", "OnAdUnreadCount(12)",
                            "OnCurrentAdVisible(true)", "OnAdVisible(true)"));
    // The answer `1020` hides the advert without being kept as an error.
    EXPECT_FALSE(Kestrane::GetAd<Kestrane::Recommend>("Other")->isVisible);
    EXPECT_EQ(Kestrane::GetAd<Kestrane::Recommend>("Other")->error, std::nullopt);
    EXPECT_TRUE(Kestrane::GetAd<Kestrane::Reward>("Wall")->isInstallable);
    // The type has to match as well as the name: `Wall` is a `Reward`, so asking for a `Recommend`
    // gives null.
    EXPECT_EQ(Kestrane::GetAd<Kestrane::Recommend>("Wall"), nullptr);
}

TEST_F(CrossPromotionTest, OfflineNoDisplayFlagIsAskedAndStrangeAnswersAreKeptAsErrors) {
    // Without a connection the two display questions are left out, and only the unread count and
    // the installable flag are asked for.
    plugin.isReachable = false;
    Kestrane::AddAd<Kestrane::Recommend>("List", Model::LIST, "home");
    Kestrane::AddAd<Kestrane::Reward>("Wall", Model::LIST, "shop");
    Listen(EngineKestraneListener::AdType::Recommend, "List");
    TakeCalls();
    // `many` is no number and `perhaps` no clear yes or no. Both are kept as the error of their
    // advert, and the refresh still finishes.
    Reply({"success", "success=many", "perhaps"});
    EXPECT_THAT(TakeCalls(), ElementsAre("getRecommendUnreadCount LIST home", "getRewardInstallableFlag"));
    EXPECT_EQ(Kestrane::CurrentState(), Kestrane::State::LoadFinished);
    EXPECT_EQ(Kestrane::GetAd<Kestrane::Ad>("List")->error, "success=many");
    EXPECT_EQ(Kestrane::GetAd<Kestrane::Ad>("Wall")->error, "perhaps");

    Kestrane::UpdateState();
    // Proper answers in a later refresh must clear the errors kept before.
    Reply({"success=3", "yes"});
    EXPECT_EQ(Kestrane::GetAd<Kestrane::Ad>("List")->error, std::nullopt);
    EXPECT_EQ(Kestrane::GetAd<Kestrane::Ad>("Wall")->error, std::nullopt);
}

TEST_F(CrossPromotionTest, FailuresAreReportedAndLeaveItFreeForTheNextRequest) {
    Kestrane::AddAd<Kestrane::Reward>("Wall", Model::LIST, "shop");
    const auto wall = Kestrane::GetAd<Kestrane::Reward>("Wall");
    Ear& ear = Listen(EngineKestraneListener::AdType::Reward, "Wall");
    Reply({"no licence"});
    EXPECT_EQ(ear.Take().back(), "OnAdLoadFinishedWithError(no licence)");

    TakeCalls();
    // The second refresh comes while the first still waits for its answer, so it is reported as
    // `isBusy` and asks nothing. That report leaves the way free, which is why `Open` goes through
    // right after it.
    Kestrane::UpdateState();
    Kestrane::UpdateState();
    EXPECT_EQ(ear.Take().back(), "OnAdLoadFinishedWithError(isBusy)");
    Kestrane::Open(wall);
    Reply({"crashed"});
    EXPECT_THAT(ear.Take(), Contains("OnCurrentAdClosedWithError(crashed)"));
    // While disabled, `Open` must fail without reaching the plug-in, so `openRewardList` stands in
    // the final list only once.
    Kestrane::SetEnabled(false);
    Kestrane::Open(wall);
    EXPECT_EQ(ear.Take().back(), "OnAdClosedWithError(isBusy or Disabled)");
    EXPECT_THAT(TakeCalls(), ElementsAre("isEnableRewardBanner", "openRewardList shop"));
}

TEST_F(CrossPromotionTest, AListenerThatLeavesDuringAReportHearsNoMore) {
    struct Dismissing final : Kestrane::Listener {
        void OnState(Kestrane::State state, const std::string&) override {
            last = state;
            // Removes the second listener in the middle of the report that is due to reach it
            // next. Its last state must stay `Removed`; hearing `LoadStarted` afterwards would
            // overwrite it.
            if (other && state == Kestrane::State::LoadStarted) Kestrane::RemoveListener(*other, "");
        }
        Kestrane::Listener* other = nullptr;
        Kestrane::State last{};
    } first, second;
    first.other = &second;
    Kestrane::AddListener(first, "");
    Kestrane::AddListener(second, "");
    Kestrane::UpdateState();
    EXPECT_EQ(second.last, Kestrane::State::Removed);
    // The listener is a local object, so it must be taken off before the test returns. The second
    // one is off already.
    Kestrane::RemoveListener(first, "");
}

TEST_F(CrossPromotionTest, AListenerToAnUnknownAdvertSaysSo) {
    // The object is destroyed at once, so that the three errors cover the listener's life from its
    // start to its removal.
    Listen(EngineKestraneListener::AdType::Recommend, "Misspelt").GetObject().Destroy();
    EXPECT_THAT(app.TakeErrors(), Contains(testing::HasSubstr("no ad found: 'Misspelt'")).Times(3));
}

TEST_F(CrossPromotionTest, WithoutAConfigurationNothingIsAskedOrShown) {
    EXPECT_FALSE(ResetService());
    // The widget is placed all the same; it has to stay hidden and must not ask the plug-in
    // anything.
    Place("{name: Wall, template: Kestrane/OfferWallButton.template}");
    EXPECT_THAT(TakeCalls(), IsEmpty());
    EXPECT_FALSE(Screen::IsShown("Canvas/Wall"));
}

TEST_F(CrossPromotionTest, TheBannerIsAskedForWithItsMarginsAndFollowsTheGamesWish) {
    // The banner is placed before the service is configured, so it has to notice the service
    // becoming available. The button's test takes the opposite order.
    Place("{name: KestraneBanner, template: Kestrane/Banner.template}");
    auto& banner = app.Find<KestraneBanner>("Canvas/KestraneBanner");
    Configure("{name: Banner, model: RECTANGLE, location: title}");
    // The identifier comes from the configuration, and 0 is the number of `Product`.
    EXPECT_EQ(TakeCalls().back(), "initialize game 0");
    const std::string request = "openRecommendAdArea RECTANGLE title 60 1704 60 64 MIDDLE";
    // The last answer refuses the banner itself, after set-up, display and unread count went well.
    Reply({"success", "on", "success=0", "failed"});
    EXPECT_EQ(TakeCalls().back(), request);

    // After the refusal, the next refresh must request the banner again. The wish to hide it
    // arrives before it has loaded, so it is kept and sent only after `loaded`.
    Kestrane::UpdateState();
    banner.SetVisible(false);
    Reply({"on", "success=0"});
    EXPECT_EQ(TakeCalls().back(), request);
    Reply({"loaded"});
    EXPECT_THAT(TakeCalls(), ElementsAre("setRecommendAdAreaVisible 0"));

    banner.SetVisible(true);
    // Repeating the same wish must send nothing. Disabling then hides the banner and enabling
    // shows it again, which gives three calls for the four lines.
    banner.SetVisible(true);
    banner.SetEnabled(false);
    banner.SetEnabled(true);
    EXPECT_THAT(TakeCalls(), ElementsAre("setRecommendAdAreaVisible 1", "setRecommendAdAreaVisible 0",
                                         "setRecommendAdAreaVisible 1"));
    // The area belongs to the plug-in and not to the scene, so the banner has to close it when it
    // leaves.
    app.LoadScene("[{name: Next}]");
    EXPECT_EQ(TakeCalls().back(), "closeRecommendAdArea");
}

TEST_F(CrossPromotionTest, TheButtonOpensTheListAfterHalfASecondAndItsBadgeFollowsEachRefresh) {
    Configure("{name: OfferWall, model: LIST, location: home}");
    Place("{name: Wall, template: Kestrane/OfferWallButton.template}");
    Reply({"success", "on", "success=2"});
    app.StepFor(0.3);
    EXPECT_TRUE(Screen::IsShown("Canvas/Wall/Active/Badge"));
    Shoot("offer-wall-button");

    TakeCalls();
    // The list opens half a second after the tap, so nothing may be sent at 0.4 seconds. The
    // second tap falls into that delay and must not open the list twice.
    app.Tap("Canvas/Wall");
    app.StepFor(0.4);
    EXPECT_THAT(TakeCalls(), IsEmpty());
    app.Tap("Canvas/Wall");
    app.StepFor(1);
    EXPECT_THAT(TakeCalls(), ElementsAre("openRecommendList LIST home"));
    EXPECT_TRUE(Kestrane::IsBusy());
    // Closing the list sets off a refresh, which takes the last two answers; a count of 0 must
    // hide the badge.
    Reply({"opened", "closed", "on", "success=0"});
    EXPECT_FALSE(Screen::IsShown("Canvas/Wall/Active/Badge"));

    TakeCalls();
    // Coming back from a pause sends `resume` first. The refresh follows only after a delay,
    // between 0.1 and 0.2 seconds here.
    app->RaisePause(true);
    app->RaisePause(false);
    app.StepFor(0.1);
    EXPECT_THAT(TakeCalls(), ElementsAre("resume"));
    app.StepFor(0.1);
    EXPECT_THAT(TakeCalls(), ElementsAre("isEnableRecommendBanner LIST"));
}

TEST_F(CrossPromotionTest, TheEmulatedViewsOpenAndCloseOnce) {
    auto& browser = ScriptedUrlOpener::Provide();
    int closings = 0;
    const auto count = [&] { ++closings; };
    Place("{name: Empty}");
    View::CreateAdArea("おすすめアプリ", {}, count, {{60, 64}, {1020, 216}});
    // The function that opens the screen returns false, so no screen may remain and no closing may
    // be counted.
    View::CreateAdScreen("refused", [] { return false; }, count);
    app.Step();
    Shoot("emulated-banner");
    // The point lies inside the area, so the first tap opens a page. Once the area is hidden, the
    // same tap must open nothing, which leaves one page.
    app.Tap(Vector2{70, 140});
    View::SetVisibility(View::ViewType::AdArea, false);
    app.Tap(Vector2{70, 140});
    EXPECT_EQ(browser.opened.size(), 1);

    View::CreateAdScreen("おすすめアプリの一覧", [] { return true; }, count);
    app.Step();
    Shoot("emulated-list");
    app.Tap(Vector2{540, 960});
    EXPECT_EQ(closings, 1);
    View::Close(View::ViewType::AdArea);
    // The area is gone already, so this call must count nothing: the list made one closing and the
    // area the second.
    View::Close(View::ViewType::AdArea);
    EXPECT_EQ(closings, 2);
    EXPECT_THAT(Screen::Texts(), IsEmpty());
}

}  // namespace
}  // namespace Zentile
