/*
 * Checks how pages turn into text, how references resolve, and how the text web view loads and
 * lays out a page. The first two tests run plain functions over tables of cases; the others drive
 * the view against a test server whose replies come from `Site`. The fixture records each signal
 * of the view as a string in `events`, and its `Load` hands back what one load produced.
 */
#include <gmock/gmock.h>

#include "engine/controls/ScrollView.h"
#include "engine/net/testing/TestHttpServer.h"
#include "engine/outside/testing/ScriptedServices.h"
#include "engine/outside/web/Fetch.h"
#include "engine/outside/web/PageText.h"
#include "engine/testing/Picture.h"
#include "engine/testing/TestApplication.h"
#include "engine/text/Text.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using Testing::Reply;

TEST(PageText, KeepsWhatAReaderSees) {
    const std::pair<const char*, const char*> cases[] = {
        {"<!DOCTYPE html><title>T</title><style>p>a{}</style><H1>規約</H1>\n<p>a\n  <b>b</b>c<br>d</p>",
         "規約\n\na bc\nd"},
        {"<ul>\n<li>一</li>\n<li>二</li></ul>終", "・一\n・二\n\n終"},
        {"<tr><td>a</td><td>b</td></tr><tr><th>c</th>", "a b\nc"},
        {"a<!-- <p>x</p> -->b<SCRIPT>if (1<2) x='<p>'</SCRIPT >c", "abc"},
        {"&lt;b&gt; &#x96EA;&#38;amp; &bogus; &#0; &#xD800; R&D", "<b> 雪&amp; &bogus; &#0; &#xD800; R&D"},
        {"1 < 2 <3 <a href=", "1 < 2 <3"},
    };
    // Decoding runs once: in the entity row `&#38;amp;` gives an ampersand followed by the plain
    // letters "amp;". In the last row the unfinished tag swallows the rest of the input.
    for (const auto& [html, text] : cases) EXPECT_EQ(PageText(html), text);
}

TEST(Fetch, ResolvesAReferenceAgainstItsPage) {
    const std::pair<const char*, const char*> cases[] = {{"http://b/x", "http://b/x"},
                                                         {"//b/x", "https://b/x"},
                                                         {"/x?t=1:2", "https://a:1/x?t=1:2"},
                                                         {"x", "https://a:1/dir/x"},
                                                         {"?p=2", "https://a:1/dir/page?p=2"}};
    // The base has a slash in its query, so the query must be dropped before the last slash is
    // looked for; otherwise "x" would land behind "q=/" instead of in "dir".
    for (const auto& [reference, url] : cases)
        EXPECT_EQ(ResolveAddress("https://a:1/dir/page?q=/", reference), url);
    EXPECT_EQ(ResolveAddress("https://a?q", "x"), "https://a/x");
}

// The target of /old is relative and leads to /terms, while /loop never arrives and /file leads
// away from the web.
Reply Site(const Testing::ReceivedRequest& request) {
    if (request.path == "/old") return {.status = 302, .headers = {{"Location", "terms"}}};
    if (request.path == "/loop") return {.status = 302, .headers = {{"Location", "/loop"}}};
    if (request.path == "/file") return {.status = 302, .headers = {{"Location", "file:///etc/passwd"}}};
    if (request.path == "/broken") return {.hangsUp = true};
    if (request.path != "/terms") return {.status = 404};
    std::string html = "<h1>利用規約</h1>";
    for (int article = 1; article <= 20; ++article) {
        html += fmt::format(
            "<p>第{}条 このゲームを遊ぶときは、まわりの人と自分の指を大切にしてください。</p>", article);
    }
    return {.body = ToBytes(html), .contentType = "text/html; charset=utf-8"};
}

class TextWebViewTest : public testing::Test {
protected:
    TextWebViewTest() {
        app.Inject(ResizeEvent{{540, 960}});
        view.OnLoaded().Subscribe(Process(), [this] { events.push_back("loaded"); });
        view.OnError().Subscribe(Process(), [this] { events.push_back("error"); });
        view.OnHttpError().Subscribe(Process(),
                                     [this](int status) { events.push_back(std::to_string(status)); });
    }

    // Empties the list as it returns it, because the next call first checks that nothing is
    // emitted inside `Load` itself. The three extra frames give a second, unwanted event time to
    // show up.
    std::vector<std::string> Load(std::string url) {
        view.Load(std::move(url));
        EXPECT_THAT(events, testing::IsEmpty());
        app.StepUntil([this] { return !events.empty(); });
        app.StepFrames(3);
        return std::exchange(events, {});
    }

    std::vector<std::string> events;
    Testing::TestHttpServer server{Site};
    Testing::TestApplication app;
    WebView& view = WebView::Current();
};

TEST_F(TextWebViewTest, ShowsThePageInsideItsMarginsAndOffersTheBrowser) {
    auto& browser = Testing::ScriptedUrlOpener::Provide();
    view.SetMargins({.left = 40, .bottom = 200, .right = 20, .top = 100});
    EXPECT_THAT(Load(server.Url("/old")), ElementsAre("loaded"));
    EXPECT_EQ(view.Progress(), 100);
    EXPECT_FALSE(view.IsVisible());

    view.SetVisible(true);
    app.LoadScene("[{name: Next}]");
    app.StepFrames(2);
    Testing::Picture::Take().Save("WebPage");
    // The screen is 540 by 960 and y grows upwards, so the far corner is at 540 - 20 = 520 and 960
    // - 100 = 860.
    EXPECT_EQ(app.Find<Rect>("WebPage/Frame").WorldBounds(), (Box{{40, 200}, {520, 860}}));
    ScrollView& reader = app.Find<ScrollView>("WebPage/Frame/Reader");
    Object& content = reader.Content()->GetObject();
    EXPECT_EQ(content.Find("Heading")->Get<Text>()->GetText(), "利用規約");
    EXPECT_THAT(content.Find("Text")->Get<Text>()->GetText(), testing::StartsWith("第1条 "));

    app.Play(Hand().Drag(Vector2{200, 400}, Vector2{200, 700}));
    EXPECT_LT(reader.NormalizedPosition(Axis::Vertical), 0.9);
    reader.SetNormalizedPosition(Axis::Vertical, 0);
    app.Tap("WebPage/Frame/Reader/Viewport/Content/Browser");
    // The browser gets the address that was asked for, not the one the redirect led to.
    EXPECT_THAT(browser.opened, ElementsAre(server.Url("/old")));

    Load(server.Url("/terms"));
    EXPECT_EQ(reader.NormalizedPosition(Axis::Vertical), 1);
    // The frame is 860 - 200 = 660 high. At half the width the lines wrap about twice as often,
    // hence the factor below.
    const float height = view.PageHeight(480).value();
    EXPECT_GT(height, 660) << "it fills more than there is room for";
    EXPECT_GT(view.PageHeight(240), 1.5f * height);
}

TEST_F(TextWebViewTest, EveryLoadEndsInOneEventUnlessAnotherTakesItsPlace) {
    EXPECT_THAT(Load(server.Url("/nothing")), ElementsAre("404"));
    EXPECT_THAT(Load(server.Url("/loop")), ElementsAre("302"));
    EXPECT_THAT(Load(server.Url("/file")), ElementsAre("302"));
    EXPECT_THAT(Load(server.Url("/broken")), ElementsAre("error"));
    EXPECT_THAT(Load("file:///etc/passwd"), ElementsAre("error"));

    // The first load gets one step to set out, and whatever it has reported by then is dropped.
    // Were it not cancelled, its 404 could still turn up beside the second load's event.
    view.Load(server.Url("/nothing"));
    app.Step();
    events.clear();
    EXPECT_THAT(Load(server.Url("/terms")), ElementsAre("loaded"));
}

}  // namespace
}  // namespace Engine
