/*
 * Shows a web page inside a popup and decides in every frame whether the page may be seen. Open
 * resets the progress bar, the error content and the sheet, starts LoadPage without waiting for it
 * and returns the task of Show. LoadPage leaves its outcome in _succeeded, from which Rebuild
 * shows or hides the page. The viewer is shared, so each opening first hands it this popup's own
 * area.
 */
#include "ui/popup/web/WebViewPopup.h"

#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "engine/lifetime/Services.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<WebViewPopup> registration;

struct Shared {
    Ref<WebViewer> viewer;
};

Ref<WebViewer> SharedViewer() {
    Ref<WebViewer>& viewer = Services::State<Shared>().viewer;
    if (!viewer) {
        Object& object = Object::Create("WebView");
        object.MakeResident();
        viewer = object.Add<WebViewer>();
    }
    return viewer;
}

}  // namespace

void WebViewPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("webViewer", _webViewer);
    fields.Required("close", _close);
    fields.Optional("errorContent", _errorContent);
    fields.Optional("progressBar", _progressBar);
    fields.Optional("sheet", _sheet);
}

void WebViewPopup::Wake() {
    PopupFrame::Wake();
    if (_webViewer) {
        // The rect is kept before the template's viewer is destroyed, because it goes on marking
        // where the page belongs.
        _contentArea = _webViewer->GetObject().Get<Rect>();
        _webViewer->Destroy();
    }
    _webViewer = SharedViewer();
}

void WebViewPopup::Start() {
    CloseOn(_close);
    CloseOn(OnBack());
}

void WebViewPopup::Destroyed() {
    // The shared viewer outlives the popup, so a page left visible would stay drawn over whatever
    // comes next.
    if (_webViewer) _webViewer->SetVisible(false);
}

Task<bool> WebViewPopup::Open(std::string url) {
    if (_progressBar) _progressBar->SetRange(0, 1);
    ShowProgress(0);
    CanvasGroupExtension::SetVisible(_errorContent, false);
    _sheet->SetSize(Axis::Vertical, 0);
    _webViewer->SetArea(_contentArea);
    LoadPage(std::move(url));
    return Show();
}

void WebViewPopup::Close() {
    _webViewer->SetVisible(false);
    PopupFrame::Close();
}

Task<> WebViewPopup::LoadPage(std::string url) {
    // If a second Open raises the count from 1 to 2, the first load wakes with 1 and leaves the
    // state alone.
    const int opening = ++_openings;
    _succeeded = false;
    // WebViewer::Load hides the view by itself, so what it was last told no longer holds.
    _isVisible.reset();
    const bool loaded = co_await _webViewer->Load(std::move(url), [popup = Ref(*this)](float done) {
        if (popup) popup->ShowProgress(done);
    });
    // A load that outlived its opening says nothing about the present page.
    if (opening != _openings) co_return;
    _succeeded = loaded;
    if (loaded) {
        _sheet->SetSize(Axis::Vertical, _webViewer->PageHeight());
    } else {
        CanvasGroupExtension::SetVisible(_errorContent, true);
    }
}

void WebViewPopup::ShowProgress(float done) {
    if (_progressBar) _progressBar->SetValue(done);
}

void WebViewPopup::Rebuild() {
    // The state outlasts `Close` until the motion step; a page shown in between would never be hidden.
    if (GetAnimator().CurrentState() != "ShowIdle" || !GetAnimator().GetBool("Play")) {
        _isVisible.reset();
        return;
    }
    // Another popup that opens over this one takes the focus. The page would hide its buttons.
    const bool isVisible = _succeeded && HasFocus();
    // An empty _isVisible differs from both true and false, so the first frame after a reset
    // always tells the viewer, and later frames only when the answer changes.
    if (std::exchange(_isVisible, isVisible) != isVisible) _webViewer->SetVisible(isVisible);
}

}  // namespace Zentile
