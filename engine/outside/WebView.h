#pragma once

#include <string>
#include "engine/base/Box.h"
#include "engine/stream/Stream.h"

namespace Engine {

/// The one view that shows web pages, above everything the scenes draw; a service. It starts hidden.
class WebView {
public:
    virtual ~WebView() = default;

    /// From the edges of the screen, in pixels.
    virtual void SetMargins(Insets margins) = 0;
    virtual bool IsVisible() const = 0;
    virtual void SetVisible(bool visible) = 0;

    /// Ends in exactly one of the three events, in a later frame, unless another load takes its place.
    virtual void Load(std::string url) = 0;
    /// Of the current load, from 0 to 100.
    virtual int Progress() const = 0;

    virtual Stream<> OnLoaded() const = 0;
    /// No page came; with the reason, for the log.
    virtual Stream<std::string> OnError() const = 0;
    /// The server answered with this status in place of a page.
    virtual Stream<int> OnHttpError() const = 0;
};

}  // namespace Engine
