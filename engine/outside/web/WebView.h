#pragma once

#include <optional>
#include <string>

#include "engine/base/Box.h"
#include "engine/stream/Subject.h"

namespace Engine {

/// The one view that shows web pages, above everything the scenes draw; a service. It starts hidden. Unless
/// another is provided it is a `TextWebView`.
class WebView {
public:
    static WebView& Current();

    virtual ~WebView() = default;

    /// The view's distances from the edges of the screen, in pixels.
    virtual void SetMargins(Insets margins) = 0;
    virtual bool IsVisible() const = 0;
    virtual void SetVisible(bool visible) = 0;
    /// How high the loaded page is at that width, both in pixels. None from a view that cannot tell.
    virtual std::optional<float> PageHeight(float /*width*/) { return std::nullopt; }

    /// Begins to load a page. That ends in exactly one of the three events, never inside the call, unless
    /// another load takes its place.
    virtual void Load(std::string url) = 0;
    /// The progress of the latest load, from 0 to 100.
    virtual int Progress() const = 0;

    Stream<> OnLoaded() const { return _onLoaded.AsStream(); }
    /// Emits the reason, for the log, when no page came.
    Stream<std::string> OnError() const { return _onError.AsStream(); }
    /// The server answered with this status in place of a page.
    Stream<int> OnHttpError() const { return _onHttpError.AsStream(); }

protected:
    Subject<> _onLoaded;
    Subject<std::string> _onError;
    Subject<int> _onHttpError;
};

}  // namespace Engine
