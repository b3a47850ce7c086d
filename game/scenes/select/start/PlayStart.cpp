/*
 * Carries a chosen chart from the popup's choice into a play. `StartPlay` picks the way: a single
 * play asks the server for a session, a match needs a room and a seat, and a bonus play earns its
 * session through an advert. These three first pass `MayPlay`, which checks the stamina where it
 * is needed. They work on the selection taken at the press, so a later change of the choice does
 * not alter the running play.
 */
#include "scenes/select/start/PlayStart.h"

#include "core/util/Debug.h"
#include "net/api/Matching.h"
#include "net/api/Stage.h"
#include "net/api/Video.h"
#include "scenes/select/start/AdvertBonus.h"
#include "scenes/select/start/DeletedChart.h"
#include "scenes/select/start/StaminaCheck.h"
#include "shared/stamina/MatchEntry.h"
#include "ui/ForwardIfUnlocked.h"
#include "ui/OpenPlay.h"
#include "ui/failure/RepeatUntilGranted.h"

namespace Zentile {

using namespace Engine;

using namespace GameRequest;

namespace {

Task<> EnterPlay(PlaySelection chosen, SerializableGuid session) {
    const Request::PlayCommand command{
        .Fumen = chosen.fumen, .Session = session, .PlayCategory = chosen.category};
    // No lock is passed because `PlayEntry::Run` already holds it around `StartPlay`; testing the
    // scene's lock here would block the play's own transition.
    co_await ForwardIfUnlocked(nullptr, command);
}

Task<> PlayAlone(PlayEntryParts& parts, PlaySelection chosen) {
    const auto session = co_await OpenPlay(
        Stage::StartStage(chosen.music->Identifier, chosen.fumen->Identifier, EntryModeOf(chosen.category)));
    co_await LeaveDeletedChart(parts, chosen, session.Result);
    // `MayPlay` opened the loading popup, and it closes before `Accept` can report a failure.
    parts.popups.loading->Close();
    if (co_await parts.popups.Accept(session, parts.serverNoResponseMessage))
        co_await EnterPlay(chosen, session.Contents);
}

// A random room is sought by the song alone, while a friend room is created for the exact chart.
Reply<std::optional<MultiplayRoom>> AskForRoom(const PlaySelection& chosen, PlayStyleMode style) {
    if (style == PlayStyleMode::RandomMatching) {
        Debug::Log("[Music Select] Request random matching.");
        return Matching::JoinRandomRoom(chosen.music->Identifier);
    }
    Debug::Log("[Music Select] Request Friend matching.");
    return Matching::CreateFriendRoom(chosen.music->Identifier, chosen.fumen->Identifier);
}

Task<> PlayInRoom(PlayEntryParts& parts, PlaySelection chosen, PlayStyleMode style) {
    const auto offer = co_await AskForRoom(chosen, style);
    if (!co_await parts.popups.Accept(offer)) co_return;
    // The reference points into `offer`, which this frame keeps until the match request is done.
    const MultiplayRoom& room = *offer.Contents;
    if (!co_await MatchEntry::TakeSeat(parts.popups, room)) co_return;

    Debug::Log("[Music Select] Consume player stamina");
    const Request::MultiPlayCommand match{
        .Fumen = chosen.fumen, .PlayCategory = chosen.category, .Room = room};
    co_await MatchEntry::StartMatch(parts.popups,
                                    Stage::StartMultiStage(chosen.music->Identifier, chosen.fumen->Identifier,
                                                           room.Identifier, EntryModeOf(chosen.category)),
                                    match);
}

/// Plays a locked chart as an advert's bonus. The claim of the bonus itself opens the session.
Task<> PlayAsBonus(PlayEntryParts& parts, PlaySelection chosen) {
    if (!co_await AdvertBonus::Earn(parts, AdvertOccasion::BonusPlay, chosen.music)) co_return;
    // The chart is captured by value, and each try to claim the bonus sends the same id.
    const auto claim = [fumen = chosen.fumen] { return Video::GetFreePlayBonus(fumen->Identifier); };
    // The wait ends with a granted session, so no `Accept` follows as it does in `PlayAlone`.
    const SerializableGuid session = co_await RepeatUntilGranted(
        claim, [retry = parts.confirmRetryProcessPopup](const auto&) { return retry->Open(); });
    // The bonus is spent, so the next `OfferPlayModes` gives `Promoted` for such a chart instead
    // of `Advertise`.
    parts.freePlayRequestStatus = false;
    parts.popups.loading->Close();
    co_await parts.messagePopup->Open(TextOf(parts.movieFreePlaySuccessMessage));
    co_await EnterPlay(chosen, session);
}

/// Only `Arcade` plays cost stamina. The loading popup is open when the play may begin.
Task<bool> MayPlay(PlayEntryParts& parts, const PlaySelection& chosen) {
    parts.popups.loading->Open();
    if (chosen.category != MusicPlayCategory::Arcade) return Done(true);
    return HasStamina(parts, User::CheckStamina(chosen.fumen->Identifier), AdvertOccasion::PlayStart, chosen);
}

}  // namespace

Task<> StartPlay(PlayEntryParts& parts, PlaySelection chosen, PlayStyleMode style) {
    switch (style) {
        case PlayStyleMode::NoPlay: break;
        case PlayStyleMode::Normal:
            if (co_await MayPlay(parts, chosen)) co_await PlayAlone(parts, chosen);
            break;
        case PlayStyleMode::RandomMatching:
        case PlayStyleMode::FriendMatching:
            if (co_await MayPlay(parts, chosen)) co_await PlayInRoom(parts, chosen, style);
            break;
        case PlayStyleMode::JoinFriendMatching:
            // The friend menu takes over from here, so no stamina is checked and no loading popup
            // opens.
            co_await ForwardIfUnlocked(nullptr, Request::MenuCommand{MenuType::Friend});
            break;
        case PlayStyleMode::BonusPlay:
            // The stamina check comes before the advert, so the bonus advert is not shown for a
            // play that lacks stamina.
            if (co_await MayPlay(parts, chosen)) co_await PlayAsBonus(parts, chosen);
            break;
    }
}

}  // namespace Zentile
