/*
 * Links the player to an outside account through the menu page, with a scripted opener in place of
 * a real browser. A tap on the link button records an address in the opener, and the sign-in
 * helper posts a form to the login page there to get the address that leads back to the game. That
 * address is handed over through a watched file and then a focus event. The outcome is read from
 * the screen, from the service's stored identities and from the number of associate requests.
 */
#include <gmock/gmock.h>

#include "engine/base/Files.h"
#include "engine/outside/LaunchUrl.h"
#include "engine/outside/testing/ScriptedServices.h"
#include "scenes/menu/testing/MenuRig.h"
#include "server/testing/LogInAtLinkPage.h"
#include "startup/testing/Outage.h"

namespace Zentile::Testing {

using namespace Engine;

namespace {

using Engine::Testing::ScriptedUrlOpener;

constexpr const char* kAssociate = "transit.AssociateVarnexId";

class AccountLinkTest : public testing::Test {
protected:
    AccountLinkTest() { rig.OpenPage(MenuType::VarnexTransit); }

    void TapLink() { rig.TapLabel("IDと連携する"); }

    /// Fills in the service's real login page, and gives the address to which it sends the browser.
    std::string SignIn(std::string_view name) {
        const std::string form = fmt::format("name={}&passphrase=sixteen+panels", name);
        return rig.Await(Server::Testing::LogInAtLinkPage(browser.opened.back(), form));
    }

    /// Hands the address to the game as a second start with it does, which also brings the window to the
    /// front.
    void ReturnWith(std::string_view address) {
        if (!address.empty()) Files::Write(LaunchUrl::Current().WatchedFile(), ToBytes(address)).OrThrow();
        Application::Current().RaiseFocus(true);
        rig.Settle();
    }

    std::string LinkedPlayerOf(std::string_view name) {
        const Server::World world = rig.service.State();
        return std::ranges::find(world.identities, name, &Server::Identity::id)->player;
    }

    MenuRig rig;
    // Initialised after the rig and before the constructor body, so the page opens with the
    // scripted opener already in place.
    ScriptedUrlOpener& browser = ScriptedUrlOpener::Provide();
};

TEST_F(AccountLinkTest, ASecondLinkWaitsForItsOwnCodeAndAsksBeforeItOverwrites) {
    TapLink();
    ReturnWith(SignIn("zen"));
    EXPECT_TRUE(rig.Shows("IDと連携しました。"));
    EXPECT_EQ(LinkedPlayerOf("zen"), rig.PlayerId());
    rig.Shoot("link-done");
    rig.TapLabel("OK");

    TapLink();
    // Still the one request of the first link: the second tap must wait for a new code and not
    // send the old one again.
    EXPECT_EQ(rig.TimesSent(kAssociate), 1u);
    ReturnWith(SignIn("tile"));
    rig.Shoot("link-question");
    rig.PressBack();
    EXPECT_TRUE(rig.Shows("連携を中止しました。"));
    EXPECT_EQ(LinkedPlayerOf("tile"), "");
    rig.TapLabel("OK");

    TapLink();
    ReturnWith(SignIn("tile"));
    rig.TapLabel("はい");
    EXPECT_TRUE(rig.Shows("IDと連携しました。"));
    EXPECT_EQ(LinkedPlayerOf("tile"), rig.PlayerId());
}

TEST_F(AccountLinkTest, AnAccountThatWouldLoseItsIdIsNamedFirst) {
    const OtherPlayer former = rig.AddPlayer("ゆきあかりのたびびと");
    TapLink();
    const std::string address = SignIn("zen");
    // The identity changes hands after the sign-in, so the address in hand is good but linking it
    // would now take the id from another player.
    rig.service.Change([&](Server::World& world) { world.identities[0].player = former.id; });
    ReturnWith(address);
    EXPECT_TRUE(rig.Shows("ゆきあかりのたびびと"));
    EXPECT_TRUE(rig.Shows(former.id));
    rig.Shoot("link-takes-id");
    rig.TapLabel("いいえ");
    EXPECT_EQ(LinkedPlayerOf("zen"), former.id);
}

TEST_F(AccountLinkTest, AnAddressFromBeforeOrWithoutACodeLinksNothing) {
    ReturnWith("zentile://varnexid?code=stale");
    TapLink();
    TapLink();
    // The stale code did not keep the browser from opening, and the second tap during the same run
    // did not open it twice.
    EXPECT_EQ(browser.opened.size(), 1u);

    ReturnWith("zentile://varnexid?error=denied");
    EXPECT_TRUE(rig.Shows("連携を中止しました。"));
    EXPECT_EQ(rig.TimesSent(kAssociate), 0u);
    rig.Shoot("link-cancelled");
    rig.TapLabel("OK");
    EXPECT_TRUE(IsFree(rig));
}

TEST_F(AccountLinkTest, ABadCodeTheBackKeyAndABrowserThatWillNotOpenEndTheRun) {
    TapLink();
    ReturnWith("zentile://varnexid?code=wrong");
    EXPECT_TRUE(rig.Shows("認証の期限が切れました。"));
    rig.TapLabel("OK");

    // Each way out must also leave the menu free, or the next tap on the link button could not
    // begin a new run.
    const auto expectCancelled = [&] {
        EXPECT_TRUE(rig.Shows("連携を中止しました。"));
        rig.TapLabel("OK");
        EXPECT_TRUE(IsFree(rig));
    };
    TapLink();
    rig.PressBack();
    expectCancelled();

    browser.outcome = Failure{"there is no browser"};
    TapLink();
    EXPECT_TRUE(rig.Shows("ブラウザーを開けませんでした"));
    rig.Shoot("link-no-browser");
    expectCancelled();
}

TEST_F(AccountLinkTest, ThePlayerCanLeaveWhileTheBrowserIsAwaited) {
    TapLink();
    rig.Tap("Canvas/Back");
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Home);
    ReturnWith(SignIn("zen"));
    EXPECT_EQ(rig.TimesSent(kAssociate), 0u);
}

}  // namespace

}  // namespace Zentile::Testing
