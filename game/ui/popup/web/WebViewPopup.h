#pragma once

#include "engine/canvas/Group.h"
#include "engine/controls/Slider.h"
#include "ui/popup/PopupFrame.h"
#include "ui/popup/web/WebViewer.h"

namespace Zentile {

/// Shows a page of the service ("Ui/Popups/WebView.template"). The page is drawn above everything, so it
/// appears only once it has loaded, and while the popup is fully open and has the focus. All these popups
/// share one resident `WebViewer`; the one in the template only marks where the page goes, and "sheet" in it
/// takes the height of the page's text.
class WebViewPopup final : public PopupFrame<bool(std::string)> {
public:
    /// Opens the popup and loads the page. The task ends when the player has closed the popup, and tells
    /// whether the page had loaded by then.
    Engine::Task<bool> Open(std::string url) override;
    void Close() override;

    /// Shows or hides the page as the popup now stands. It runs in every frame.
    void Rebuild();

    void Describe(Engine::Fields& fields) override;

private:
    void Wake() override;
    void Start() override;
    void Update() override { Rebuild(); }
    void Destroyed() override;
    bool Answer() const override { return _succeeded; }

    Engine::Task<> LoadPage(std::string url);
    void ShowProgress(float done);

    Engine::Ref<WebViewer> _webViewer;
    Engine::Ref<Engine::Button> _close;
    Engine::Ref<Engine::Group> _errorContent;
    Engine::Ref<Engine::Slider> _progressBar;
    Engine::Ref<Engine::Rect> _sheet;
    Engine::Ref<Engine::Rect> _contentArea;
    bool _succeeded = false;
    int _openings = 0;
    /// Whether the viewer was last told to show or to hide the page, while the popup was fully open.
    std::optional<bool> _isVisible;
};

}  // namespace Zentile
