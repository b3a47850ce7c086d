#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/net/HttpMessage.h"
#include "engine/object/Object.h"
#include "engine/outside/web/WebView.h"

namespace Engine {

/// The web view of a device without a browser to embed: it fetches the page, shows its text, and offers to
/// open it in the real browser. Its look is the resource "Outside/WebPage".
class TextWebView final : public WebView {
public:
    void SetMargins(Insets margins) override;
    bool IsVisible() const override { return _page && _page->Get<Canvas>()->IsEnabled(); }
    void SetVisible(bool visible) override { Page().Get<Canvas>()->SetEnabled(visible); }
    std::optional<float> PageHeight(float width) override;
    void Load(std::string url) override;
    int Progress() const override { return _progress; }

private:
    Object& Page();
    Task<> Run(CancelToken token);
    void Show(const HttpResponse& response);

    Ref<Object> _page;
    std::string _url;
    int _progress = 0;
    CancelSource _loading;
};

}  // namespace Engine
