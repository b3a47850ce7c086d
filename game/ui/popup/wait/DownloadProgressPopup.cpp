/*
 * Shows a popup while one work runs and hands its outcome to the caller once the popup has closed.
 * Open drives the window, Run turns the work's exceptions into a plain false, and Close cancels
 * through the token that Run gave to the work.
 */
#include "ui/popup/wait/DownloadProgressPopup.h"

#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<DownloadProgressPopup> registration;
}

void DownloadProgressPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Optional("progressCounter", _progressCounter);
    fields.Required("progressBar", _progressBar);
}

Task<bool> DownloadProgressPopup::Open(std::shared_ptr<Baskel::IDownloadWork> download) {
    Appear();
    _progressBar->SetRange(0, 1);
    ShowProgress(0);

    // Set beforehand, so a popup that closes while the work runs answers false.
    SetAnswer(false);
    const bool succeeded = co_await Run(std::move(download));
    SetAnswer(succeeded);
    Disappear();

    // The popup never got to show, or a cancelled work has outlasted it: no closing is left to wait for.
    const std::string_view state = GetAnimator().CurrentState();
    if (state == "Idle" || state == "End") {
        EmitAnswer();
        co_return succeeded;
    }
    co_return co_await OnEnd().First();
}

void DownloadProgressPopup::Close() {
    _cancellation.Cancel();
    PopupFrame::Close();
}

Task<bool> DownloadProgressPopup::Run(std::shared_ptr<Baskel::IDownloadWork> download) {
    // A source cancelled by an earlier Close stays cancelled, so each run needs a new one.
    _cancellation = {};
    // The work may still report after the popup is gone, hence the checked Ref.
    const auto progress = [popup = Ref(*this)](float done) {
        if (popup) popup->ShowProgress(done);
    };
    try {
        // Awaited inside the try, so failures during the work are caught too, not just those of
        // the call.
        co_return co_await download->Run(progress, _cancellation.Token());
    } catch (const std::exception& error) {
        Log::Warning("A download has failed: {}", error.what());
        co_return false;
    }
}

void DownloadProgressPopup::ShowProgress(float done) {
    if (_progressCounter) _progressCounter->SetText(Formatter::Format("{0:P1}", done));
    _progressBar->SetValue(done);
}

}  // namespace Zentile
