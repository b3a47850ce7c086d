/*
 * Runs the popup that leads to the ticket exchange. Its buttons take taps from `Open` to `Close`,
 * and the exchange button forwards a purchase request under the scene's mutex.
 */
#include "scenes/musicplayer/views/TicketLockPopup.h"

#include "engine/content/Registration.h"
#include "ui/ForwardIfUnlocked.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<TicketLockPopup> registration;

}  // namespace

void TicketLockPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("exchangeButton", _exchangeButton);
    fields.Required("closeButton", _closeButton);
    fields.Required("mutex", _mutex);
}

Task<bool> TicketLockPopup::Open() {
    // `Close` has switched the buttons off, so each opening must switch them on again.
    SetButtonsInteractable(true);
    return Show();
}

void TicketLockPopup::Close() {
    // Switched off before the base closes the popup, so that a late tap cannot start an exchange.
    SetButtonsInteractable(false);
    PopupFrame::Close();
}

void TicketLockPopup::Start() {
    CloseOn(_closeButton);
    CloseOn(OnBack());
    _exchangeButton->OnClick().Subscribe(*this, [this] {
        return ForwardIfUnlocked(_mutex, Request::PurchaseCommand{PurchaseMode::Exchange});
    });
}

void TicketLockPopup::SetButtonsInteractable(bool interactable) {
    _closeButton->SetInteractable(interactable);
    _exchangeButton->SetInteractable(interactable);
}

}  // namespace Zentile
