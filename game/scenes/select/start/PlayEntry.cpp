/*
 * Connects the play-mode popup and the matching view to the operations that start a play. `Serve`
 * stores the source before it subscribes, because the handlers read the selection from it at the
 * press. Plays, matches and skip plays pass through `Run`, which holds the scene's lock until they
 * end, while the friend list and lottery buttons use `ForwardIfUnlocked`. `OfferPlayModes` stands
 * apart from this and turns the current selection into the popup's mode and cost.
 */
#include "scenes/select/start/PlayEntry.h"

#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"
#include "engine/content/Registration.h"
#include "records/community/RandomMatchingRecords.h"
#include "records/player/PlayerProperty.h"
#include "scenes/select/start/LevelMatching.h"
#include "scenes/select/start/PlayOffer.h"
#include "scenes/select/start/PlayStart.h"
#include "scenes/select/start/SkipPlay.h"
#include "services/adverts/AdvertOffers.h"
#include "shared/stamina/MatchEntry.h"
#include "ui/ForwardIfUnlocked.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<PlayEntry> registration;
}

void PlayEntry::Describe(Fields& fields) {
    _parts.Describe(fields);
    fields.Optional("matchingSelectView", _matchingSelectView);
}

void PlayEntry::Serve(const IPlaySource& source) {
    _parts.source = &source;
    if (_matchingSelectView) ServeMatchingView();
    ServePlayModes();
}

void PlayEntry::ServeMatchingView() {
    _matchingSelectView->OnSelectLevel().Subscribe(*this, [this](const Record<RandomMatchingMethod>& band) {
        return Run([this, band] { return MatchByLevel(_parts, band->Identifier); });
    });
    _matchingSelectView->OnRequestShowFriendList().Subscribe(
        *this, [this] { return ForwardIfUnlocked(_parts.mutex, Request::MenuCommand{MenuType::Friend}); });
    _matchingSelectView->SetMatchingMethods(RandomMatchingRecords::Elements());
}

void PlayEntry::ServePlayModes() {
    _parts.playModePopup->OnSelect().Subscribe(*this, [this](PlayStyleMode style) {
        return RunWithSelection(
            [this, style](PlaySelection chosen) { return StartPlay(_parts, chosen, style); });
    });
    if (_parts.playResultPopup) {
        _parts.playModePopup->OnRequestSkipPlay().Subscribe(*this, [this] {
            return RunWithSelection([this](PlaySelection chosen) { return SkipPlay(_parts, chosen); });
        });
    }
    // This bypasses `RunWithSelection` because a selection without a chart can still lead to the
    // song's lottery.
    _parts.playModePopup->OnRequestGacha().Subscribe(
        *this, [this] { return ForwardIfUnlocked(_parts.mutex, _parts.source->Selection().ToLottery()); });
    _parts.playModePopup->SetSkippable(SystemContext::CurrentMode() == ActivityMode::Normal);
    // `StartWith` runs the handler once at the subscription, so the count is set before the first
    // change.
    PlayerProperty::OnChangePossesions().StartWith({}).Subscribe(*this, [this] {
        _parts.playModePopup->SetSkipTicketCount(PlayerProperty::Count(ItemAbility::PlaySkipTicket));
    });
}

// The free-play answer takes effect at the next `OfferPlayModes`; a mode already shown is not
// changed here.
Task<> PlayEntry::CheckAdvertOffers() {
    const auto offers = co_await AdvertOffers();
    _parts.staminaAlertPopup->SetVisibleAdvertise(offers.IsValidRecovery);
    _parts.freePlayRequestStatus = offers.IsValidFreePlay;
}

void PlayEntry::OfferPlayModes(PlayDifficulty difficulty, bool passesFilter) const {
    const PlaySelection chosen = _parts.source->Selection();
    // For example, an arcade chart that streams and is not won gives `Advertise` while free play
    // is offered, and `Promoted` otherwise.
    const PlayOffer offer{
        .hasChart = IdentifiableExtend::IsValid(chosen.fumen),
        .category = chosen.category,
        .accessibility = chosen.music->FumenAccessibility[difficulty],
        .isFreePlayOffered = _parts.freePlayRequestStatus,
        .passesFilter = passesFilter,
        .isStreamed = chosen.music->SoundSourceMethod == SoundSourceKind::Streaming,
    };
    _parts.playModePopup->SetConsumedStamina(offer.hasChart ? chosen.fumen->Stamina : 0);
    if (const auto mode = offer.Mode()) _parts.playModePopup->SetMode(*mode);
}

Task<> PlayEntry::RunWithSelection(std::function<Task<>(PlaySelection)> operation) {
    const PlaySelection chosen = _parts.source->Selection();
    if (!chosen.IsValid()) co_return;
    // The captured references stay valid because this frame waits until `Run` ends.
    co_await Run([&] { return operation(chosen); });
}

Task<> PlayEntry::Run(std::function<Task<>()> operation) {
    // Testing first drops the press; waiting for the lock alone would start it once the earlier
    // operation had ended.
    if (LockGuard::IsLocked(_parts.mutex)) co_return;
    const MutexLock lock = co_await LockGuard::Lock(_parts.mutex);
    // `operation` is called only now, under the lock, and `lock` stays in this frame until the
    // guarded task ends.
    co_await MatchEntry::Guard(_parts.popups, _parts.matchingErrorTable, operation());
}

}  // namespace Zentile
