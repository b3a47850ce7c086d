/*
 * Plays the matching test page through taps and typed keys, against a TestService that the fixture
 * owns. The helpers find controls by their scene paths and step the application until a wanted
 * state shows, since answers from the hub arrive over several frames. A partner client joins
 * beside the page, so the first test compares both the page's log and what the partner heard. The
 * second test goes through failed connections and then connects by way of a proxy.
 */
#include <gmock/gmock.h>

#include "engine/canvas/Group.h"
#include "engine/content/SceneLoader.h"
#include "engine/controls/InputField.h"
#include "engine/testing/Picture.h"
#include "engine/testing/TestApplication.h"
#include "matching/MatchingSystem.h"
#include "matching/testing/HubPartner.h"

namespace Zentile {
namespace {

using namespace Engine;
using Engine::Testing::Picture;
using testing::ElementsAre;

constexpr const char* kConnect = "Canvas/Page/Hub/Connect";
constexpr const char* kLogin = "Canvas/Page/Room/Seat/Login";
constexpr const char* kLogout = "Canvas/Page/Room/Seat/Logout";
constexpr const char* kPort = "Canvas/Page/Hub/Address/Port";
constexpr const char* kScore = "Canvas/Page/Room/Score/Input";

class TestScreen : public testing::Test {
protected:
    TestScreen() {
        MatchingSystem::Initialize();
        SceneLoader::LoadNow("TestMatching");
        app.StepFrames(2);
    }

    void Type(const char* input, std::string_view text) {
        app.Play(Hand().Tap(input).Wait(0.1).Type(text).Key(KeyEvent::Key::Enter));
    }

    // The next control becoming usable is the sign that the tap has taken effect, so the following
    // step must not start earlier.
    void TapUntilUsable(const char* button, const char* next) {
        app.Tap(button);
        app.StepUntil([&] { return IsUsable(next); });
    }

    // The whole log is searched, so words that an earlier line already holds end the wait at once.
    // Pick words that are new at that point.
    void UntilLogged(std::string_view words) {
        app.StepUntil([&] { return Lines().find(words) != std::string::npos; });
    }

    bool IsUsable(const char* control) { return app.Find<Control>(control).IsInteractable(); }
    bool ShowsError() { return app.Find<Group>("Canvas/Page/Heading/Error").Alpha() > 0; }
    std::string Lines() { return app.Find<Text>("Canvas/Page/Log/Window/Lines").GetText(); }

    // Must stay declared before app, whose settings callback asks it for the hub's address.
    // Members are destroyed in reverse, so the service also outlives the application.
    Server::Testing::TestService service;
    Engine::Testing::TestApplication app{[this](ApplicationSettings& settings) {
        settings.configuration.Set("hub.address", service.HubAddress());
    }};
};

TEST_F(TestScreen, TwoClientsReadEachOthersLines) {
    Zentile::Testing::HubPartner other(service, "ほか");
    EXPECT_FALSE(IsUsable(kLogin) || IsUsable(kLogout) || IsUsable(kScore));
    // The address is typed but Proxy/Use is not tapped, so the connection has to succeed without
    // it.
    Type("Canvas/Page/Hub/Proxy/Input", "ignored:1");
    TapUntilUsable(kConnect, kLogin);
    TapUntilUsable(kLogin, kLogout);

    app.Await(other.Hub().Reserve("", "", 0, std::nullopt));
    app.Await(other.Hub().Join());
    UntilLogged("ゲスト2 login");
    service.clock.Advance(3600);
    // "many" is no number and must leave no trace: the log and the partner's list below hold a
    // single score of ゲスト1, 1200.
    Type(kScore, "many");
    Type(kScore, "1200");
    // Without this wait the partner's 34 could reach the log before 1200, and the exact comparison
    // below would fail.
    app.StepUntil([&] { return other.HasHeard("OnChangeScore"); });
    app.Await(other.Hub().SendScore(34));
    app.Await(other.Hub().Leave());
    UntilLogged("logout");
    EXPECT_EQ(Lines(),
              "ゲスト1 login practice-1 1\nゲスト2 login practice-1 2\nゲスト1 update score 1200\n"
              "ゲスト2 update score 34\nゲスト2 logout practice-1 1\n");
    Picture::Take().Save("matching/test-screen");

    app.Await(other.Hub().Reserve("", "", 0, std::nullopt));
    app.Await(other.Hub().Join());
    TapUntilUsable(kLogout, kLogin);
    app.StepUntil([&] { return other.HasHeard("OnLeave"); });
    // The partner hears its own joins, but neither its own score of 34 nor its own leaving.
    // Joining again makes it ゲスト3, as the number 2 is not given out twice.
    EXPECT_THAT(other.TakeHeard(), ElementsAre("OnJoin ゲスト2 2", "OnChangeScore ゲスト1 1200",
                                               "OnJoin ゲスト3 2", "OnLeave ゲスト1 1"));
    EXPECT_FALSE(IsUsable(kConnect) || IsUsable(kScore) || ShowsError());

    app.LoadScene("- name: Other");
    EXPECT_FALSE(MatchingSystem::HasOpenCall());
}

TEST_F(TestScreen, AWrongPortShowsTheMarkerForTwoSecondsAndAProxyGetsPastIt) {
    for (const char* port : {"1", "abc"}) {
        Type(kPort, port);
        app.Tap(kConnect);
        app.StepUntil([&] { return ShowsError() && !MatchingSystem::HasOpenCall(); }, 0);
        app.StepFor(1.5);
        EXPECT_TRUE(ShowsError() && !IsUsable(kConnect) && !IsUsable(kPort)) << port;
        Picture::Take().Save("matching/test-screen-error");
        // 1.5 and 0.7 seconds make 2.2, just past the two seconds for which the marker stays and
        // the controls are locked.
        app.StepFor(0.7);
        EXPECT_TRUE(!ShowsError() && IsUsable(kConnect) && IsUsable(kPort)) << port;
    }
    // The port stays wrong here, so reaching the login shows that the connection went through the
    // proxy's address.
    Type(kPort, "0");
    Type("Canvas/Page/Hub/Proxy/Input", service.HubAddress());
    app.Tap("Canvas/Page/Hub/Proxy/Use");
    TapUntilUsable(kConnect, kLogin);
}

}  // namespace
}  // namespace Zentile
