/*
 * Takes a player from a chosen band of levels into a match. The stamina check comes first, then
 * the server assigns a room and a chart, and the seat and the match follow. A refusal at one step
 * ends the chain there, so the later requests are not sent.
 */
#include "scenes/select/start/LevelMatching.h"

#include "core/util/Debug.h"
#include "net/api/Matching.h"
#include "net/api/Stage.h"
#include "records/songs/FumenRecords.h"
#include "scenes/select/start/StaminaCheck.h"
#include "shared/stamina/MatchEntry.h"

namespace Zentile {

using namespace Engine;

using namespace GameRequest;

namespace {

Task<> EnterRoom(PlayEntryParts& parts, Record<FumenSpecification> fumen, MultiplayRoom room) {
    if (!co_await MatchEntry::TakeSeat(parts.popups, room)) co_return;
    Debug::Log("[Music Select] Consume player stamina");
    const Request::MultiPlayCommand match{
        .Fumen = fumen, .PlayCategory = MusicPlayCategory::Arcade, .Room = room};
    co_await MatchEntry::StartMatch(
        parts.popups, Stage::StartRandomMultiStage(fumen->Music, fumen->Identifier, room.Identifier), match);
}

}  // namespace

Task<> MatchByLevel(PlayEntryParts& parts, int band) {
    // The chart is still unknown, so the check gets the default song and no chart.
    if (!co_await HasStamina(parts, User::CheckRandomMatchingStamina(band), AdvertOccasion::LevelMatching,
                             {.music = Music::Default()}))
        co_return;
    const auto assignment = co_await Matching::JoinMusicRandomRoom(band);
    if (!co_await parts.popups.Accept(assignment)) co_return;

    const Record<FumenSpecification> fumen = FumenRecords::Get(assignment.Contents->Fumen);
    // The server names the chart by id. When that gives no valid record here, no seat is taken.
    if (IdentifiableExtend::IsValid(fumen)) {
        co_await EnterRoom(parts, fumen, assignment.Contents->Room);
    } else {
        co_await parts.popups.Fail(TextOf(parts.failedAssignedRandomMusicMessage));
    }
}

}  // namespace Zentile
