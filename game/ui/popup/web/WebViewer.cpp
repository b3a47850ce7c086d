/*
 * Loads pages into the device's web view and turns its callbacks into one status that the loading
 * task waits on. Load hides the view, starts the page and sleeps until _status leaves Load. The
 * error callbacks set Error, and FinishLoading sets Done a frame after the view reports the page.
 * A wish to show the view before then is kept in _showsWhenLoaded and granted by FinishLoading.
 */
#include "ui/popup/web/WebViewer.h"

#include "core/util/Debug.h"
#include "engine/canvas/Canvas.h"
#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "engine/outside/UrlOpener.h"
#include "engine/outside/web/WebView.h"
#include "engine/platform/Platform.h"
#include "engine/task/Waits.h"
#include "engine/time/Time.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<WebViewer> registration;
}

std::string WebViewer::Stamped(std::string_view url, DateTime localTime) {
    // A missing mark counts as the end of the text. In "a?b=1#c" the fragment is at 5 and the
    // query at 1, which gives "a?<time>&b=1#c"; "a?#c" has an empty query and gives "a?<time>#c"
    // without an ampersand.
    const std::size_t fragment = std::min(url.find('#'), url.size());
    const std::size_t query = std::min(url.find('?'), fragment);
    const bool hasQuery = query + 1 < fragment;
    return fmt::format("{}?{}{}{}", url.substr(0, query), Formatter::ToText(localTime, "yyyyMMddhhmmss"),
                       hasQuery ? "&" : "", url.substr(hasQuery ? query + 1 : fragment));
}

void WebViewer::Describe(Fields& fields) {
    fields.Beside("area", _area);
}

void WebViewer::Start() {
    WebView& view = WebView::Current();
    view.OnError().Subscribe(*this, [this](const std::string& reason) {
        _status = Status::Error;
        Debug::Log("[WebView Message] error {}", reason);
    });
    view.OnHttpError().Subscribe(*this, [this](int status) {
        _status = Status::Error;
        Debug::Log("[WebView Message] http-error {}", status);
    });
    view.OnLoaded().Subscribe(*this, [this] { return FinishLoading(); });
    view.SetVisible(false);
}

void WebViewer::Update() {
    if (IsVisible()) Reshape();
    if (_progressReporter) _progressReporter(WebView::Current().Progress() / 100.0f);
}

Task<bool> WebViewer::Load(std::string url, ProgressSink progress) {
    co_await InProcessHome();
    Debug::Log("[WebView] Connect to {}", url);
    WebView::Current().SetVisible(false);
    if (!IsWebAddress(url)) co_return false;

    if (progress) _progressReporter = std::move(progress);
    WebView::Current().Load(Stamped(url, Time::LocalZone().ToLocal(Time::UtcNow())));
    _status = Status::Load;
    ++_loadsBegun;
    co_await WaitUntil([this] { return _status != Status::Load; });

    // The reporter is taken out before it is called, so Update stops using it. It receives 1 even
    // when the page failed.
    if (const ProgressSink reporter = std::exchange(_progressReporter, {})) reporter(1);
    co_return _status == Status::Done;
}

Task<> WebViewer::FinishLoading() {
    if (_status != Status::Load) co_return;
    // A new load begun during the wait sets the status to Load again, so only the number tells the
    // two apart. An error in that frame also wins over Done.
    const int load = _loadsBegun;
    co_await NextFrame();
    if (_status != Status::Load || load != _loadsBegun) co_return;

    _status = Status::Done;
    if (std::exchange(_showsWhenLoaded, false)) SetVisible(true);
    Debug::Log("[WebView Message] Done");
}

bool WebViewer::IsVisible() const {
    return WebView::Current().IsVisible();
}

void WebViewer::SetVisible(bool visible) {
    // Hiding also cancels an earlier wish to show the page once it has loaded.
    _showsWhenLoaded = visible && _status != Status::Done;
    if (_showsWhenLoaded) return;
    WebView::Current().SetVisible(visible);
    if (visible) Reshape();
}

void WebViewer::SetArea(Ref<Rect> area) {
    _area = std::move(area);
    Reshape();
}

float WebViewer::PageHeight() const {
    const float scale = _area->GetObject().GetUpwards<Canvas>()->ScaleFactor();
    // The view measures in screen pixels. At scale 2 an area 300 units wide is asked about as 600,
    // and an answer of 1000 becomes 500 units.
    const std::optional<float> height = WebView::Current().PageHeight(_area->Size().x * scale);
    return height ? *height / scale : Canvas::kGreatestHeight;
}

void WebViewer::Reshape() const {
    if (!_area) return;
    const Box box = _area->WorldBounds();
    const Vector2 screen = Services::Get<Platform>().ScreenSize();
    // Each margin counts inwards from its own screen edge, so right and top are taken from the
    // screen size.
    WebView::Current().SetMargins({.left = std::trunc(box.min.x),
                                   .bottom = std::trunc(box.min.y),
                                   .right = std::trunc(screen.x - box.max.x),
                                   .top = std::trunc(screen.y - box.max.y)});
}

}  // namespace Zentile
