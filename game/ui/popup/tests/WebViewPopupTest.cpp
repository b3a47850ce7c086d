/*
 * Puts a scripted web view under the popup and plays the page's part by hand: progress, finish,
 * failure and height. The checks compare what the popup shows, whether and where the view is
 * visible, and what the popup's task answers. One case stands apart and checks how an address gets
 * its time stamp.
 */
#include "ui/popup/web/WebViewPopup.h"

#include "engine/outside/testing/ScriptedServices.h"
#include "ui/popup/tests/PopupStage.h"

namespace Zentile {
namespace {

using namespace Engine;

constexpr char kPage[] = "https://example.test/terms";

class WebViewPopups : public PopupStage {
protected:
    WebViewPopup& Web() { return app.Find<WebViewPopup>("Web"); }
    bool ShowsError() { return app.Find<Group>("Web/Window/Body/Page/Error").Alpha() == 1; }

    // Made before SetUp runs, so the scripted view is in place when the scene loads.
    Testing::ScriptedWebView& view = Testing::ScriptedWebView::Provide();
};

TEST(WebViewer, TheStampIsTheFirstQueryItem) {
    const DateTime time = DateTime::FromCivil({2026, 3, 5, 14, 5, 9}, 9 * 3600);
    // The hour is on a twelve-hour clock, so 14:05:09 gives 020509. Older query items follow the
    // stamp after an ampersand and the fragment stays last; a question mark behind the hash
    // belongs to the fragment.
    const std::pair<std::string, std::string> cases[] = {
        {"http://a/b", "http://a/b?20260305020509"},
        {"http://a/b?", "http://a/b?20260305020509"},
        {"http://a/b?a=1#top", "http://a/b?20260305020509&a=1#top"},
        {"http://a/b#why?", "http://a/b?20260305020509#why?"},
    };
    for (const auto& [url, stamped] : cases) EXPECT_EQ(WebViewer::Stamped(url, time), stamped);
}

TEST_F(WebViewPopups, ThePageAppearsOnlyWhenItHasLoadedAndThePopupIsFullyOpen) {
    const Task<bool> quick = Web().Open(kPage);
    view.Finish();
    app.StepFrames(6);
    EXPECT_FALSE(view.isVisible);
    Settle();
    EXPECT_TRUE(view.isVisible);
    Back();
    EXPECT_FALSE(view.isVisible);
    EXPECT_TRUE(app.Await(quick));

    Web().Open(kPage);
    view.progress = 40;
    Settle();
    EXPECT_FALSE(view.isVisible);
    EXPECT_FLOAT_EQ(app.Find<Slider>("Web/Window/Body/Page/Bar").Value(), 0.4f);
    Shoot("web-loading");
    view.Finish();
    app.StepFrames(4);
    EXPECT_TRUE(view.isVisible);

    // The scripted view outlives the scene, so the popup has to hide it when its scene goes.
    app.LoadScene("- name: Empty");
    EXPECT_FALSE(view.isVisible);
}

TEST_F(WebViewPopups, EveryFailureShowsTheErrorPanel) {
    const std::pair<std::string, std::function<void()>> cases[] = {
        {kPage, [&] { view.Fail("no route"); }},
        {kPage, [&] { view.FailWithStatus(404); }},
        {"file:///etc/passwd", [] {}},
        {"", [] {}},
    };
    for (const auto& [url, fail] : cases) {
        const Task<bool> answer = Web().Open(url);
        // The last two addresses are refused inside Open and never reach the view, which is why
        // only two loads are counted at the end.
        EXPECT_EQ(ShowsError(), url != kPage);
        fail();
        // A finish reported after the failure must not replace the error panel with the page.
        view.Finish();
        Settle();
        EXPECT_TRUE(ShowsError()) << url;
        EXPECT_FALSE(view.isVisible);
        app.Tap("Web/Window/Buttons/Close");
        EXPECT_FALSE(app.Await(answer));
    }
    EXPECT_EQ(view.loads.size(), 2u);
}

TEST_F(WebViewPopups, TheWindowIsAsHighAsThePageButNotAsTheScreen) {
    // A missing height or one of 5000 gives 1440, and 100 is raised to 360; 700 lies between these
    // limits and is kept.
    const std::pair<std::optional<float>, float> cases[] = {{700, 700}, {5000, 1440}, {{}, 1440}, {100, 360}};
    for (const auto& [page, shown] : cases) {
        view.pageHeight = page;
        const Task<bool> answer = Web().Open(kPage);
        view.Finish();
        Settle();
        EXPECT_FLOAT_EQ(app.Find<Rect>("Web/Window/Body/Page").Size().y, shown);
        Back();
    }
}

TEST_F(WebViewPopups, APageThatComesAroundTheClosingIsNeverLeftOnTheScreen) {
    // Tries gaps of 0 to 4 frames between the finish and the closing. By the fourth the page can
    // already be visible, so the closing must hide a page as well as keep one from appearing.
    for (int frames = 0; frames < 5; ++frames) {
        Web().Open(kPage);
        Settle();
        view.Finish();
        app.StepFrames(frames);
        Web().Close();
        Settle();
        EXPECT_FALSE(view.isVisible) << frames;
    }
}

TEST_F(WebViewPopups, ThePageGoesToThePopupThatWasOpenedAndNotToTheOneMadeLast) {
    app.LoadScene(R"(
- {name: Web, template: Ui/Popups/WebView.template}
- {name: Narrow, template: Ui/Popups/WebView.template, set: {Window: {Rect: {width: 600}}}}
)");
    Web().Open(kPage);
    view.Finish();
    Settle();
    const Box page = app.Find<Rect>("Web/Window/Body/Page").WorldBounds();
    // Margins are the distances from the edges of the 1080 by 1920 screen to the page area of Web,
    // not of the narrower popup.
    EXPECT_EQ(view.margins, (Insets{page.min.x, page.min.y, 1080 - page.max.x, 1920 - page.max.y}));
}

}  // namespace
}  // namespace Zentile
