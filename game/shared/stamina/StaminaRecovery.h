#pragma once

#include "shared/stamina/EntryPopups.h"
#include "shared/stamina/RecoveryResultPopup.h"
#include "shared/stamina/StaminaAlertPopup.h"

namespace Zentile {

/// What follows when the server says that stamina is short. The caller holds its scene's lock, and ends
/// afterwards whatever the outcome: a player whose stamina was restored asks for the play again.
struct StaminaRecovery {
    EntryPopups popups;
    Engine::Ref<StaminaAlertPopup> alert;
    Engine::Ref<RecoveryResultPopup> result;
    /// The message that is shown when an item has restored nothing.
    std::shared_ptr<const SimpleMessage> serverNoResponseMessage;
};

/// Shows the alert in place of the loading popup, and closes it again. An `Item` has been used and its
/// outcome shown when this ends. `Advertise`, and `Purchase` for the shop button, are left to the caller.
Engine::Task<RecoveryStaminaAction> OfferRecovery(StaminaRecovery recovery, int shortage);

/// Follows a `Purchase` to the shop once the alert has gone. The scene is kept, so that the player comes back
/// to the chosen chart.
Engine::Task<> VisitShop(Engine::Ref<StaminaAlertPopup> alert);

}  // namespace Zentile
