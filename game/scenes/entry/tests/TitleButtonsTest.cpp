/*
 * Drives the title's links, back key, corner button and linker buttons through the rig, then
 * checks the pages loaded, the addresses given to the browser and whether the application is
 * quitting. Tests that need a registered player call RestartAsVeteran first. A double that must
 * exist from start-up is set through `provide` and takes effect at the next restart.
 */
#include "engine/base/Files.h"
#include "net/NetworkService.h"
#include "scenes/entry/tests/TitleFixture.h"
#include "ui/popup/message/MessageDialogue.h"
#include "ui/popup/message/MessagePopup.h"

namespace Zentile::Testing {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using namespace testing;

class TitleButtons : public TitleFixture {
protected:
    void TapCorner(int times) {
        Hand hand;
        // The short waits keep the taps of one call close together: for nine taps they add only
        // 0.45 seconds.
        for (int tap = 0; tap < times; ++tap) hand.Tap("Canvas/Title/CacheClear").Wait(0.05);
        rig.Play(hand);
    }
};

TEST_F(TitleButtons, EveryLinkOpensItsPage) {
    RestartAsVeteran();
    rig.TapLabel("ライセンス");
    rig.Shoot("web-page");
    rig.PressBack();

    ScriptedWebView* view = nullptr;
    // This runs during start-up, so `view` stays null until the Restart below. The page opened
    // above was not seen by this double.
    provide = [&] { view = &ScriptedWebView::Provide(); };
    Restart();
    const ServiceStatus& service = NetworkService::Service();
    const auto expectPage = [&](std::string_view label, const std::string& address, std::string query = {}) {
        rig.TapLabel(label);
        // Taking the loads out empties the list, so each page is judged by its own loads alone. An
        // empty query matches every ending, which leaves the query unchecked.
        EXPECT_THAT(std::exchange(view->loads, {}),
                    Contains(AllOf(StartsWith(address + "?"), EndsWith(query))))
            << label;
        rig.PressBack();
    };
    expectPage("ライセンス", service.LicenseLink);
    expectPage("お問い合わせ", service.SupportEntryPoint, "player_id=" + rig.PlayerId());
    rig.TapLabel("公式サイト");
    EXPECT_THAT(browser->opened, ElementsAre(service.OfficialCorporateLink));

    rig.TapLabel("規約");
    rig.Shoot("policy-list");
    // The list of policies stays open beneath each page. The back key in expectPage closes only
    // the page, so the next label can be tapped at once.
    expectPage("利用規約", service.ContentsPolicyLink);
    expectPage("プライバシーポリシー", service.PrivacyPolicyLink);
    expectPage("ゲーム内通貨について", service.VirtualCoinPolicyLink);
    expectPage("資金決済法に基づく表示", service.FundamentalPolicyLink);
    expectPage("特定商取引法に基づく表示", service.SpecifiedlTransactionPolicyLink);
    expectPage("禁止事項", service.ProhibitionLink);
    expectPage("ラボ利用規約", service.ShareDataPolicyLink);
    expectPage("広告について", service.AdvertisePolicyLink);
    expectPage("利用する広告サービス", service.UseAdvertiseServiceLink);
    expectPage("ライセンス", service.LicenseLink);
    EXPECT_FALSE(rig.IsShown("Quit"));
}

TEST_F(TitleButtons, WhatTheSequenceSaysWhileAPageIsReadLiesOverThePage) {
    RestartAsVeteran();
    rig.TapLabel("ライセンス");
    // Both boxes are opened directly while the page is up. Their OK can be tapped only if they lie
    // above it.
    rig.Find<MessageDialogue>("Maintenance").Open("メンテナンス中です。");
    rig.Settle();
    rig.TapLabel("OK");
    rig.Find<MessagePopup>("Overlays/Error").Open("接続できません。");
    rig.Settle();
    rig.TapLabel("OK");
    EXPECT_TRUE(rig.IsShown("Web"));
}

TEST_F(TitleButtons, TheBackKeyOffersToQuit) {
    AwaitTitle();
    rig.PressBack();
    rig.Shoot("quit");
    // Back presses alternate here: the first opens the question, the second closes it without
    // quitting, and the third opens it again for the answer yes.
    rig.PressBack();
    EXPECT_FALSE(rig.IsShown("Quit"));
    EXPECT_FALSE(Application::Current().IsQuitting());
    rig.PressBack();
    rig.TapLabel("はい");
    EXPECT_TRUE(Application::Current().IsQuitting());
}

TEST_F(TitleButtons, FiveQuickTapsHaveADamagedBundleFoundOut) {
    RestartAsVeteran();
    Files::Write(Application::Current().PersistentFolder() / "ab/jackets.bundle", AsBytes("damaged"))
        .OrThrow();
    // Four taps and one more after five seconds make five in all, but not in one window, so the
    // start reaches home without offering a download.
    TapCorner(4);
    rig.Wait(5);
    TapCorner(1);
    TapToStart();
    AwaitScene(ActivityScene::Home);

    // The windows follow each other from the scene's start, so of nine taps five lie in one.
    Restart();
    // Split over two windows, nine taps fall at worst as four and five, so one window still gets
    // its five.
    TapCorner(9);
    Restart();
    TapToStart();
    rig.TapLabel("ダウンロード");
    AwaitScene(ActivityScene::Home);
    // Exactly one bundle is requested, so the undamaged ones are kept.
    EXPECT_THAT(rig.service.TakeRequests(),
                AllOf(Contains("/ab/jackets.bundle"), Contains(EndsWith(".bundle")).Times(1)));
}

TEST_F(TitleButtons, ALinkerButtonOpensItsAddressInsideOrOutside) {
    ScriptedWebView& view = ScriptedWebView::Provide();
    rig.OpenText(R"(
- name: Canvas
  Canvas:
  children:
    - {name: Out, Rect: {top: 0, size: 200}, Image: , LinkerButton: {mode: External, link: "https://out/"}}
    - {name: Lone, Rect: {size: 200}, Image: , LinkerButton: {link: "https://lone/"}}
    - {name: In, Rect: {bottom: 0, size: 200}, Image: , LinkerButton: {link: "https://in/", pagePopup: Web}}
- {name: Web, template: Ui/Popups/WebView.template}
)");
    // `Lone` has neither a mode nor a popup. It stays internal with nowhere to open, so its
    // address appears in neither list below.
    for (const char* button : {"Canvas/Out", "Canvas/Lone", "Canvas/In"}) rig.Tap(button);
    EXPECT_THAT(browser->opened, ElementsAre("https://out/"));
    EXPECT_THAT(view.loads, ElementsAre(StartsWith("https://in/")));
}

}  // namespace
}  // namespace Zentile::Testing
