/*
 * Answers the pause menu. Continue, retry and the back key close it directly, but exit goes
 * through `ConfirmExit`, which puts a second dialogue in between and closes the menu after a yes.
 */
#include "ui/popup/play/RestartPopup.h"

#include "core/scene/LockGuard.h"
#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<RestartPopup> registration;
}

void RestartPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("continueButton", _continueButton);
    fields.Optional("retryButton", _retryButton);
    fields.Optional("exitButton", _exitButton);
    fields.Required("confirmPopup", _confirmPopup);
    fields.Optional("mutex", _mutex);
}

void RestartPopup::Start() {
    CloseOn(_continueButton, RestartPopupResponse::Continue);
    CloseOn(_retryButton, RestartPopupResponse::Retry);
    CloseOn(OnBack(), RestartPopupResponse::Continue);
    // Clicks on exit are dropped while the mutex is locked; the other ways out do not pass this
    // filter.
    ClicksOf(_exitButton).Filter(LockGuard::WhileUnlocked(_mutex)).Subscribe(*this, [this] {
        return ConfirmExit();
    });
}

Task<RestartPopupResponse> RestartPopup::Open(MusicPlayCategory playMode) {
    if (_retryButton) _retryButton->GetObject().SetActive(playMode == MusicPlayCategory::Unlimited);
    return Show();
}

Task<> RestartPopup::ConfirmExit() {
    // A second finger may have answered the menu in this same frame.
    if (!TakesAnswer()) co_return;
    // After a no, nothing is closed and the menu stays for another choice.
    if (co_await _confirmPopup->Open()) CloseWith(RestartPopupResponse::Exit);
}

}  // namespace Zentile
