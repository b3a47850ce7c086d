/*
 * Hands out the web view that is already provided, or else provides a `TextWebView` and hands out
 * that.
 */
#include "engine/outside/web/WebView.h"

#include "engine/lifetime/Services.h"
#include "engine/outside/web/TextWebView.h"

namespace Engine {

WebView& WebView::Current() {
    if (WebView* provided = Services::Find<WebView>()) return *provided;
    return Services::Provide<WebView>(std::make_shared<TextWebView>());
}

}  // namespace Engine
