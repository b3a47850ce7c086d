/*
 * Shows web pages as plain text in a scrollable template instead of rendering them. `Load` cancels
 * the load before it and starts `Run`, which fetches the page, fills the template through `Show`
 * and emits one of three signals. The template is created by the first call that needs it, and
 * `_url` keeps the requested address for the browser button.
 */
#include "engine/outside/web/TextWebView.h"

#include "engine/base/Strings.h"
#include "engine/base/Utf8.h"
#include "engine/content/Template.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/outside/UrlOpener.h"
#include "engine/outside/web/Fetch.h"
#include "engine/outside/web/PageText.h"
#include "engine/platform/Platform.h"
#include "engine/task/Waits.h"
#include "engine/text/Text.h"

namespace Engine {
namespace {

constexpr double kTimeoutSeconds = 30;
constexpr std::size_t kLargestPage = 8 << 20;
/// Laying out more would stall a frame; the rest can be read in the browser.
constexpr std::size_t kMostCharacters = 30'000;

/// The text to show of a response; empty for what is neither a page nor plain text.
std::string TextOf(const HttpResponse& response) {
    // A reply without a type is taken for HTML.
    const std::string type = ToLower(FindHeader(response.headers, "Content-Type").value_or("text/html"));
    const std::string_view body = AsText(response.body);
    const bool isHtml = type.find("html") != std::string::npos;
    if (!isHtml && !type.starts_with("text/")) return {};
    // Decoding first makes the limit count code points, so the cut cannot split a character.
    const std::u32string text = Utf8::Decode(isHtml ? PageText(body) : body);
    return Utf8::Encode(text.size() > kMostCharacters ? text.substr(0, kMostCharacters) + U"…" : text);
}

/// The text of the page's first main heading; empty where it has none.
std::string HeadingOf(const HttpResponse& response) {
    const std::string_view body = AsText(response.body);
    const std::size_t start = body.find("<h1");
    if (start == std::string_view::npos) return {};
    // Without a closing tag the length comes out far too large, and `substr` then takes the rest
    // of the page.
    return PageText(body.substr(start, body.find("</h1", start) - start));
}

}  // namespace

// The margins are in screen pixels, so both corners are converted to the canvas's own units before
// they size the frame.
void TextWebView::SetMargins(Insets margins) {
    const Box onScreen = Box{{}, Services::Get<Platform>().ScreenSize()}.Inset(margins);
    const Rect& canvas = *Page().Get<Rect>();
    const Box box{canvas.WorldToLocal(onScreen.min), canvas.WorldToLocal(onScreen.max)};
    Rect& frame = *Page().Find("Frame")->Get<Rect>();
    frame.SetSize(box.Size());
    frame.SetLocalPosition(box.Center());
}

// Takes and returns screen pixels, while the layout works in canvas units. The frame keeps the new
// width afterwards.
std::optional<float> TextWebView::PageHeight(float width) {
    const float scale = Page().Get<Canvas>()->ScaleFactor();
    Page().Find("Frame")->Get<Rect>()->SetSize(Axis::Horizontal, width / scale);
    // The text must be wrapped anew before its height is read.
    Layout::Settle();
    return Page().Find("Frame/Reader")->Get<ScrollView>()->Content()->Size().y * scale;
}

void TextWebView::Load(std::string url) {
    std::exchange(_loading, {}).Cancel();
    _url = std::move(url);
    _progress = 0;
    Run(_loading.Token());
}

Object& TextWebView::Page() {
    if (!_page) {
        _page = Template::InstantiateResource("Outside/WebPage");
        _page->MakeResident();
        // The address is read at the click, so the button opens the latest one requested.
        _page->Find("Frame/Reader/Viewport/Content/Browser")
            ->Get<Button>()
            ->OnClick()
            .Subscribe(*_page, [this] { UrlOpener::Current().Open(_url); });
        // Loading a page does not show it.
        _page->Get<Canvas>()->SetEnabled(false);
    }
    return *_page;
}

Task<> TextWebView::Run(CancelToken token) {
    co_await InProcessHome();
    // Even an address that is refused at once is answered later.
    co_await NextFrame(token);
    const HttpResponse response = co_await Fetch(
        {.url = _url, .timeoutSeconds = kTimeoutSeconds, .maxReplySize = kLargestPage},
        [this](float share) { _progress = static_cast<int>(share * 100); }, token);
    if (response.failure) {
        _onError.Emit(response.failure->message);
    } else if (response.status / 100 != 2) {
        // Redirects that were not followed end here too, with their 3xx status.
        _onHttpError.Emit(response.status);
    } else {
        // The page and the progress are complete before the signal, so its listeners can already
        // measure or show the page.
        Show(response);
        _progress = 100;
        _onLoaded.Emit();
    }
}

void TextWebView::Show(const HttpResponse& response) {
    const Ref<ScrollView> view = Page().Find("Frame/Reader")->Get<ScrollView>();
    const std::string text = TextOf(response);
    std::string heading = HeadingOf(response);
    // The heading is split off only where the text begins with it. "Terms", an empty line and
    // "Article 1" become the heading "Terms" and the text "Article 1"; if other words come first,
    // the text stays whole and the heading is hidden.
    if (!text.starts_with(heading)) heading.clear();

    Object& content = view->Content()->GetObject();
    content.Find("Heading")->SetActive(!heading.empty());
    content.Find("Heading")->Get<Text>()->SetText(heading);
    content.Find("Text")->Get<Text>()->SetText(std::string(Trim(text.substr(heading.size()))));
    // Back to the top, as the reader may have been scrolled on the page before.
    view->SetNormalizedPosition(Axis::Vertical, 1);
}

}  // namespace Engine
