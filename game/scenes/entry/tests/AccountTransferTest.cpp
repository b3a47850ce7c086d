/*
 * Plays account transfers through the title's own buttons, against a scripted service and a
 * browser that only records what it was asked to open. `SetUp` leaves a title in wait and a linked
 * `owner` on another device. From there a test calls `Begin`, returns with `ComeBack` or
 * `LogInAndComeBack`, and checks the notice with `ExpectEndAfter`. What counts in the end is which
 * account the device holds and which requests it sent.
 */
#include "engine/outside/LaunchUrl.h"
#include "net/NetworkResponseException.h"
#include "net/api/Transit.h"
#include "net/api/User.h"
#include "scenes/entry/tests/TitleFixture.h"
#include "server/Search.h"
#include "server/testing/LogInAtLinkPage.h"

namespace Zentile::Testing {
namespace {

using namespace Engine;
using namespace testing;
namespace Refusals = Server::Refusals;
namespace Transit = GameRequest::Transit;

/// A new device, and a player of another who is linked to the ID service.
class Transfer : public TitleFixture {
protected:
    void SetUp() override {
        AwaitTitle();
        owner = rig.AddPlayer("ゆきあかりのたびびと");
        rig.As(owner, [&] {
            const auto page =
                rig.Await(Transit::GetVarnexIdURL({}, Transit::EnterpriseAccountEntryMode::Login));
            // The login returns an address whose code follows the first equals sign. From an
            // ending such as `?code=abc`, the call below gets `abc`.
            const std::string address = rig.Await(Server::Testing::LogInAtLinkPage(page.Contents));
            ASSERT_TRUE(
                rig.Await(Transit::AssociateVarnexId(address.substr(address.find('=') + 1), false)).HasData);
        });
        // The requests made so far are thrown away, so that the tests see only their own.
        rig.service.TakeRequests();
    }

    void Begin() {
        rig.TapLabel("引き継ぎ");
        // The question appears only while the scene has no agreement yet, so a second `Begin` in
        // the same scene goes on without it.
        if (rig.Shows("同意する")) rig.TapLabel("同意する");
    }

    static void HandOver(std::string_view address) {
        LaunchUrl::HandOver(Application::Current().PersistentFolder().parent_path(), address).OrThrow();
    }

    /// Comes back from the browser. The address, if there is one, arrives a few frames after the focus.
    void ComeBack(std::string_view address) {
        Application::Current().RaiseFocus(false);
        Application::Current().RaiseFocus(true);
        // The short wait puts the address after the return of the focus, so the transfer must not
        // give up as soon as the game is back in front.
        rig.Wait(0.1);
        if (!address.empty()) HandOver(address);
        rig.Settle();
    }

    // The login takes the page opened last, so a transfer must have opened one before.
    void LogInAndComeBack() { ComeBack(rig.Await(Server::Testing::LogInAtLinkPage(browser->opened.back()))); }

    void ExpectEndAfter(std::string_view notice) {
        EXPECT_TRUE(rig.Shows(notice)) << notice;
        rig.TapLabel("OK");
        // The notice must be gone after one tap, and no loading popup may be left over the title.
        EXPECT_FALSE(rig.Shows("OK"));
        EXPECT_FALSE(rig.IsShown("Overlays/Loading"));
    }

    OtherPlayer owner;
};

TEST_F(Transfer, IsCancelledThenGivenAWrongCodeThenTheRightOne) {
    // The transfer is cut off here while it waits for the browser.
    Begin();
    // The reboot leaves a title that needs no more consent, and so waits for its tap last of all.
    rig.Await(SystemContext::Reboot());
    AwaitTitle();
    // The page from before the reboot is dropped, so that the count further down starts at zero.
    browser->opened.clear();

    Begin();
    // The player returns without an address, which counts as giving up.
    ComeBack("");
    rig.Shoot("transfer-cancelled");
    ExpectEndAfter("中止しました");

    Begin();
    ComeBack("game://back?code=wrong&more=1");
    // Everything after `code=` is sent on as it came, the second parameter included.
    EXPECT_THAT(rig.service.script.Sent("transit.ReserveVarnexId"), ElementsAre(HasSubstr("wrong&more=1")));
    rig.TapLabel("OK");
    // One page was opened by the cancelled transfer, one by this one, and a third after the wrong
    // code was turned down.
    EXPECT_THAT(browser->opened, SizeIs(3));
    EXPECT_FALSE(rig.Shows("OK")) << "the rejected code is not tried again";

    LogInAndComeBack();
    EXPECT_EQ(rig.TextAt("Transfer/Window/Body/Account/Name"), "ゆきあかりのたびびと");
    EXPECT_EQ(rig.TextAt("Transfer/Window/Body/Account/Identifier"), owner.id);
    rig.Shoot("transfer-confirm");
    rig.TapLabel("引き継ぐ");
    rig.Shoot("transfer-done");
    ExpectEndAfter("引き継ぎました");
    EXPECT_EQ(rig.TextAt("Canvas/Title/Identifier"), owner.id);

    TapToStart();
    // The start signs in with the account taken over, and registers no new player.
    EXPECT_THAT(rig.service.TakeRequests(),
                testing::AllOf(Contains("account.SignIn"), Not(Contains("account.Regist"))));
    EXPECT_EQ(rig.PlayerId(), owner.id);
    rig.As(owner, [&] {
        // The device that held the account before can no longer act for it.
        EXPECT_THROW(rig.Await(GameRequest::User::SetUserName("まえ")), Net::NoPermissionConnectionException);
    });
}

TEST_F(Transfer, BringsBackAnAccountThatAnotherDeviceHasTaken) {
    const auto takeOver = [&] {
        Begin();
        LogInAndComeBack();
        rig.TapLabel("引き継ぐ");
        ExpectEndAfter("引き継ぎました");
    };
    takeOver();
    rig.service.Change([&](Server::World& world) {
        // The digest no longer matches the token that this device holds, just as if a third device
        // had taken the account.
        Server::FindById(world.players, owner.id)->tokenDigest = "another device's";
    });
    TapToStart();
    EXPECT_TRUE(rig.Shows("タイトルの「引き継ぎ」で"));
    rig.Shoot("account-moved");
    rig.TapLabel("OK");
    AwaitTitle();

    // The same transfer wins the account back, and the next start goes through.
    takeOver();
    TapToStart();
    EXPECT_EQ(rig.PlayerId(), owner.id);
}

TEST_F(Transfer, EndsWithoutABrowserAndDropsACodeFromBeforeItBegan) {
    browser->outcome = Failure{"there is no browser"};
    Begin();
    rig.Shoot("transfer-no-browser");
    EXPECT_TRUE(rig.Shows("ブラウザーを開けませんでした"));
    ExpectEndAfter("中止しました");

    browser->outcome = {};
    // This address arrives before the transfer begins, so it cannot be the answer to it.
    HandOver("game://back?code=stray");
    Begin();
    EXPECT_TRUE(rig.Shows("ブラウザーでログインしてください"));
    rig.Shoot("transfer-in-browser");
    rig.Resize();
    rig.Shoot("transfer-in-browser-tall");
    // The stray code was not sent, and the transfer still waits for the browser.
    EXPECT_THAT(rig.service.script.Sent("transit.ReserveVarnexId"), IsEmpty());
    // The back key ends the waiting in the same way as a return without a code.
    rig.PressBack();
    ExpectEndAfter("中止しました");
}

TEST_F(Transfer, EndsWithARefusedConsentAndNeedsNoSecondOne) {
    rig.TapLabel("引き継ぎ");
    rig.TapLabel("同意しない");
    // The refusal in the transfer was not taken for an answer to the start, which asks again.
    TapToStart();
    rig.TapLabel("同意しない");
    EXPECT_THAT(browser->opened, IsEmpty());

    Begin();
    LogInAndComeBack();
    rig.TapLabel("引き継ぐ");
    ExpectEndAfter("引き継ぎました");
    // No question may come up here, as the consent given in the transfer holds for the start too.
    TapToStart();
    EXPECT_THAT(rig.service.TakeRequests(),
                testing::AllOf(Contains("account.SignIn"), Not(Contains("account.Regist"))));
}

TEST_F(Transfer, ReplacesAnAccountOnlyWhenAllWentWell) {
    RestartAsVeteran();
    const std::string own = rig.PlayerId();
    // The refusal applies to one request, so the next transfer gets its page.
    rig.service.script.Refuse("transit.GetVarnexIdURL", Refusals::kNotOffered, 1);
    Begin();
    ExpectEndAfter(Refusals::kNotOffered.message);

    Begin();
    LogInAndComeBack();
    rig.Shoot("transfer-override");
    rig.TapLabel("やめる");
    ExpectEndAfter("中止しました");

    const auto takeOver = [&](std::string_view answer = "切り替える") {
        Begin();
        LogInAndComeBack();
        rig.TapLabel(answer);
    };
    rig.service.script.Refuse("transit.CompleteVarnexId", Refusals::kLimitReached, 1);
    takeOver();
    ExpectEndAfter(Refusals::kLimitReached.message);
    // An accepted reply without an account in it must count as a failure too.
    rig.service.script.Answer("transit.CompleteVarnexId", "{}", 1);
    takeOver();
    ExpectEndAfter("通信に失敗しました");
    // After a refusal, a change of mind and two failed completions the device still has its own
    // account.
    EXPECT_EQ(rig.PlayerId(), own);

    takeOver();
    rig.Shoot("transfer-overridden");
    ExpectEndAfter("切り替えました");
    EXPECT_EQ(rig.PlayerId(), owner.id);

    BlockAccountFile();
    // The device plays as the owner by now, so the dialogue offers `引き継ぐ` again and not the
    // switch.
    takeOver("引き継ぐ");
    ExpectEndAfter("保存できませんでした");
}

TEST_F(Transfer, HoldsOffATapToStartUntilItHasEnded) {
    RestartAsVeteran();
    rig.service.TakeRequests();
    // Two fingers in one slow frame, which is over before anything covers the title.
    Hand(0).Tap("Canvas/Title/Area/Transfer");
    Hand(1).Tap("Canvas/Title/Area/Next");
    // The frames are stepped by hand, so that both taps fall into the first one.
    for (int i = 0; i < 3; ++i) rig.App().Step(0.1);
    rig.Settle();
    // The tap to start did land, but no session may be opened while the transfer is under way.
    EXPECT_THAT(rig.service.TakeRequests(), Not(Contains("account.SignIn")));
    ComeBack("");
    ExpectEndAfter("中止しました");
    // The start is only held off: once the transfer has ended, a new tap works as usual.
    TapToStart();
    EXPECT_THAT(rig.service.TakeRequests(), Contains("account.SignIn"));
}

TEST_F(Transfer, RebootsWhenItCannotGoOn) {
    rig.service.script.Refuse("policy.CheckUsePolicy", Refusals::kNotFound, 1);
    Begin();
    ExpectRebootAfter(Refusals::kNotFound.message);

    rig.service.script.Refuse("transit.GetVarnexIdURL", Refusals::kMaintenance, 1);
    Begin();
    // Maintenance leads to a reboot, whereas `kNotOffered` on the same request merely ends the
    // transfer.
    EXPECT_THAT(rig.TakeVisits(), ElementsAre(ActivityScene::Entry));
    EXPECT_FALSE(rig.IsShown("Overlays/Loading"));
}

}  // namespace
}  // namespace Zentile::Testing
