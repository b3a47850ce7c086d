#include "scenes/select/start/LevelMatching.h"

#include "core/util/Debug.h"
#include "net/api/Matching.h"
#include "net/api/Stage.h"
#include "records/songs/FumenRecords.h"
#include "scenes/select/start/StaminaCheck.h"
#include "shared/stamina/MatchEntry.h"
#include "ui/ForwardIfUnlocked.h"
#include "ui/OpenPlay.h"

namespace Zentile {

using namespace Engine;

using namespace GameRequest;

namespace {

Task<> EnterRoom(PlayEntryParts& parts, Record<FumenSpecification> fumen, MultiplayRoom room) {
    if (!co_await MatchEntry::TakeSeat(parts.popups, room)) co_return;
    Debug::Log("[Music Select] Consume player stamina");
    const auto session =
        co_await OpenPlay(Stage::StartRandomMultiStage(fumen->Music, fumen->Identifier, room.Identifier));
    if (!co_await parts.popups.Accept(session)) co_return;
    parts.popups.loading->Close();
    const Request::MultiPlayCommand command{fumen, session.Contents, MusicPlayCategory::Arcade, room};
    co_await ForwardIfUnlocked(nullptr, command);
}

}  // namespace

Task<> MatchByLevel(PlayEntryParts& parts, int band) {
    if (!co_await HasStamina(parts, User::CheckRandomMatchingStamina(band), AdvertOccasion::LevelMatching,
                             {.music = Music::Default()}))
        co_return;
    const auto assignment = co_await Matching::JoinMusicRandomRoom(band);
    if (!co_await parts.popups.Accept(assignment)) co_return;

    const Record<FumenSpecification> fumen = FumenRecords::Get(assignment.Contents->Fumen);
    if (IdentifiableExtend::IsValid(fumen)) {
        co_await EnterRoom(parts, fumen, assignment.Contents->Room);
    } else {
        co_await parts.popups.Fail(TextOf(parts.failedAssignedRandomMusicMessage));
    }
}

}  // namespace Zentile
