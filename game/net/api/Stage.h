#pragma once

#include <span>
#include <string>

#include "core/chart/JudgedPlayPoint.h"
#include "core/chart/PlayResult.h"
#include "core/model/Accessibility.h"
#include "core/model/FumenSpecification.h"
#include "net/api/PlayReward.h"
#include "net/api/Reply.h"

namespace Zentile::GameRequest {

/// What a session is opened for: `Action` is the `Arcade` category and `Free` the `Unlimited` one.
enum class PlayEntryMode { Action = 0, Free = 1, Tutorial = 2 };

/// The mode for a play of that category. A number that is no category gives `Action`, and is logged.
PlayEntryMode EntryModeOf(MusicPlayCategory category);

/// Play sessions. Each is opened by one of the `Start` commands, which gives its id, and stays open on the
/// server until its result is in or it is cancelled.
namespace Stage {

/// The player's answer when asked for a store review.
enum class ReviewKind { Close = 0, Review = 1, Contact = 2 };

/// The session that was still open when the game last ended, if `continuable`.
struct UnfinishedStage {
    bool continuable = false;
    SerializableGuid session;
    Record<FumenSpecification> fumen;
    PlayEntryMode entryMode{};
};

Reply<SerializableGuid> StartStage(int music, const std::string& fumen, PlayEntryMode mode);
Reply<SerializableGuid> StartMultiStage(int music, const std::string& fumen, const std::string& room,
                                        PlayEntryMode mode);
/// Opens the session of a match in a room whose song and chart the server chose.
Reply<SerializableGuid> StartRandomMultiStage(int music, const std::string& fumen, const std::string& room);

Reply<Record<PlayReward>> Result(const SerializableGuid& session, const FumenSpecification& fumen,
                                 const PlayResult& result, std::span<const JudgedPlayPoint> judgements);
Reply<Record<MultiPlayReward>> ResultMulti(const SerializableGuid& session, const FumenSpecification& fumen,
                                           const PlayResult& result,
                                           std::span<const JudgedPlayPoint> judgements);
Reply<> Cancel(const SerializableGuid& session);

/// Asks for the session that was left open. It needs no sign-in: it asks with the ids of the account file.
Reply<UnfinishedStage> GetUnfinishedStage();

/// Takes the rewards of a chart without playing it.
Reply<Record<PlayReward>> UseSkipTicket(int music, const std::string& fumen);
/// Whether the last `UseSkipTicket` for the chart got no answer. Another one then brings the rewards of that
/// one, if it was carried out.
bool IsSkipUnanswered(int music, const std::string& fumen);

Reply<> SetReview(ReviewKind review);

}  // namespace Stage
}  // namespace Zentile::GameRequest
