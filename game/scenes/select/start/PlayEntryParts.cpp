/*
 * Binds the popups, texts and references that the play operations share to their names in a
 * scene's template. `PlayEntry::Describe` calls this for its own fields, so the names appear
 * directly under `PlayEntry`. `source` and `freePlayRequestStatus` are not bound, as `Serve` and
 * `CheckAdvertOffers` set them at run time.
 */
#include "scenes/select/start/PlayEntryParts.h"

namespace Zentile {

using namespace Engine;

void PlayEntryParts::Describe(Fields& fields) {
    // A scene may name its selection by either `selector` or `model`, so neither is required.
    fields.Optional("selector", selection.selector);
    fields.Optional("model", selection.model);
    fields.Required("mutex", mutex);
    fields.Required("playModePopup", playModePopup);
    // This popup and the next belong to `popups`, which is handed to `MatchEntry` as one object.
    fields.Required("loadingPopup", popups.loading);
    fields.Required("errorMessagePopup", popups.error);
    fields.Required("messagePopup", messagePopup);
    fields.Required("staminaAlertPopup", staminaAlertPopup);
    fields.Required("recoveryPopup", recoveryPopup);
    fields.Required("chanceTimeConfirmPopup", chanceTimeConfirmPopup);
    fields.Required("moviePopup", moviePopup);
    fields.Required("confirmRetryProcessPopup", confirmRetryProcessPopup);
    fields.Required("confirmTransitPurchasePopup", confirmTransitPurchasePopup);
    fields.Optional("playResultPopup", playResultPopup);
    fields.Optional("previewPlayer", previewPlayer);

    fields.Required("serverNoResponseMessage", serverNoResponseMessage);
    fields.Required("movieFailedMessage", movieFailedMessage);
    fields.Required("movieStaminaSuccessMessage", movieStaminaSuccessMessage);
    fields.Required("movieFreePlaySuccessMessage", movieFreePlaySuccessMessage);
    fields.Required("failedAssignedRandomMusicMessage", failedAssignedRandomMusicMessage);
    fields.Required("matchingErrorTable", matchingErrorTable);
}

}  // namespace Zentile
