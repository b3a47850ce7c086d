#pragma once

#include <optional>
#include <span>
#include <vector>

#include "core/model/player/LoginBonusSpecification.h"
#include "core/model/player/PlayStageRecord.h"
#include "core/util/Parser.h"
#include "net/api/Reply.h"

/// What the server remembers of the player's days: login bonuses and past plays.
namespace Zentile::GameRequest::User {

/// One bonus that a claim granted.
struct GetLoginBonusSpec {
    int Identifier = 0;  ///< The id of the `LoginBonusSpecification`.
    int ItemId = 0;      ///< The id of the stamp that was reached, not of an item.
};

/// The login bonuses with their stamps.
Reply<RecordList<LoginBonusSpecification>> GetLoginBonusInfo();
/// Whether a bonus can be claimed now.
Reply<bool> CheckLoginBonus();
/// Claims the login bonuses that are due, and gives those that were granted.
Reply<std::optional<std::vector<GetLoginBonusSpec>>> SetLoginBonus();

/// The sessions of which the server holds a play, their texts unchanged; none when it names no list.
Reply<std::optional<std::vector<SerializableGuid>>> GetRecitalIdList();
Reply<RecordList<PlayStageRecord>> GetRecitalDataList(std::span<const SerializableGuid> sessions);

/// Reads one play of `GetRecitalDataList`. The files of the play history have the same keys.
Record<PlayStageRecord> ReadPlayStageRecord(Parser entry);

}  // namespace Zentile::GameRequest::User
