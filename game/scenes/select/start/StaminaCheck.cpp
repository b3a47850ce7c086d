/*
 * Stands between the choice of a play and its start, and lets only a chart with enough stamina
 * through. HasStamina waits for the server's answer, deals with a deleted chart and a refusal, and
 * passes a shortage to HandleShortage. The offer there may lead to an advert, whose bonus
 * RecoverByAdvert claims, or to the shop.
 */
#include "scenes/select/start/StaminaCheck.h"

#include "engine/locale/Formatter.h"
#include "net/api/Video.h"
#include "records/RefreshLater.h"
#include "records/player/PlayerProperty.h"
#include "scenes/select/start/AdvertBonus.h"
#include "scenes/select/start/DeletedChart.h"
#include "ui/failure/RepeatUntilGranted.h"

namespace Zentile {

using namespace Engine;

namespace {

Task<> RecoverByAdvert(PlayEntryParts& parts, AdvertOccasion occasion, Record<Music> taken) {
    if (!co_await AdvertBonus::Earn(parts, occasion, taken)) co_return;
    parts.staminaAlertPopup->SetVisibleAdvertise(false);
    // Claims again after each failure for as long as the retry popup is answered with yes, so that
    // an advert watched to its end does not lose its bonus to one bad reply.
    const int restored = co_await RepeatUntilAccepted(
        &GameRequest::Video::GetRecoveryStaminaBonus,
        [retry = parts.confirmRetryProcessPopup](const auto&) { return retry->Open(); });
    co_await RefreshNowOrLater({PlayerProperty::Reset});
    parts.popups.loading->Close();
    co_await parts.messagePopup->Open(Formatter::Format(TextOf(parts.movieStaminaSuccessMessage), restored));
}

Task<> HandleShortage(PlayEntryParts& parts, int shortage, AdvertOccasion occasion, Record<Music> taken) {
    const StaminaRecovery recovery{parts.popups, parts.staminaAlertPopup, parts.recoveryPopup,
                                   parts.serverNoResponseMessage};
    const RecoveryStaminaAction action = co_await OfferRecovery(recovery, shortage);
    if (action == RecoveryStaminaAction::Advertise) co_await RecoverByAdvert(parts, occasion, taken);
    if (action == RecoveryStaminaAction::Purchase) co_await VisitShop(parts.staminaAlertPopup);
}

}  // namespace

Task<bool> HasStamina(PlayEntryParts& parts,
                      GameRequest::Reply<GameRequest::User::CheckedStaminaStatus> check,
                      AdvertOccasion occasion, PlaySelection chosen) {
    parts.popups.loading->Open();
    const auto status = co_await check;
    // Needs the raw result, so it runs before Accept, which ends the check on a refusal.
    co_await LeaveDeletedChart(parts, chosen, status.Result);
    if (!co_await parts.popups.Accept(status)) co_return false;
    if (!status.Contents.IsSufficient)
        co_await HandleShortage(parts, status.Contents.Shortage, occasion, chosen.music);
    // Still the answer from before any recovery. With 0 points and a shortage of 5, an advert may
    // restore 15, yet this returns false and the player has to start the play again.
    co_return status.Contents.IsSufficient;
}

}  // namespace Zentile
