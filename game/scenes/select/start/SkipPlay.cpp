#include "scenes/select/start/SkipPlay.h"

#include "net/api/Stage.h"
#include "records/player/PlayerProperty.h"
#include "scenes/select/start/StaminaCheck.h"
#include "ui/ForwardIfUnlocked.h"
#include "ui/failure/IsRefusal.h"
#include "ui/failure/RefreshAfter.h"

namespace Zentile {

using namespace Engine;

using namespace GameRequest;

namespace {

int TicketCount() {
    return PlayerProperty::Count(ItemAbility::PlaySkipTicket);
}

bool IsUnanswered(const PlaySelection& chosen) {
    return Stage::IsSkipUnanswered(chosen.music->Identifier, chosen.fumen->Identifier);
}

Reply<Record<Stage::PlayReward>> Skip(const PlaySelection& chosen) {
    return RefreshAfter(Stage::UseSkipTicket(chosen.music->Identifier, chosen.fumen->Identifier),
                        {PlayerProperty::Reset});
}

Task<> OfferExchange(PlayEntryParts& parts) {
    if (co_await parts.confirmTransitPurchasePopup->Open())
        co_await ForwardIfUnlocked(nullptr, Request::PurchaseCommand{PurchaseMode::Exchange});
}

Task<> UseTicket(PlayEntryParts& parts, PlaySelection chosen) {
    const int tickets = TicketCount();
    const bool isRepeat = IsUnanswered(chosen);
    auto skip = co_await Skip(chosen);
    // When the ticket went, only the reply was lost. The server gives it again to the same command.
    if (IsUnanswered(chosen) && TicketCount() < tickets) skip = co_await Skip(chosen);
    // When the server refuses the repeat, the first one never arrived, and what it had passed need not hold
    // any more. A gateway's refusal leaves the command unanswered, and would come again.
    if (isRepeat && IsRefusal(skip.Result) && !IsUnanswered(chosen))
        co_return co_await SkipPlay(parts, chosen);
    parts.popups.loading->Close();
    if (!co_await parts.popups.Accept(skip)) co_return;
    co_await parts.playResultPopup->Open(chosen.fumen, skip.Contents->AcquisitionGrowth,
                                         skip.Contents->ItemDrops, std::nullopt);
}

}  // namespace

Task<> SkipPlay(PlayEntryParts& parts, PlaySelection chosen) {
    parts.popups.loading->Open();
    if (IsUnanswered(chosen)) {
        // It has passed the questions below, and may have used the last ticket and the stamina already.
        co_await UseTicket(parts, chosen);
    } else if (TicketCount() < 1) {
        co_await OfferExchange(parts);
    } else if (co_await HasStamina(parts, User::CheckStamina(chosen.fumen->Identifier),
                                   AdvertOccasion::SkipPlay, chosen)) {
        co_await UseTicket(parts, chosen);
    }
}

}  // namespace Zentile
