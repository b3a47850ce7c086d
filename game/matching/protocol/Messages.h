#pragma once

#include <chrono>
#include <cstdint>
#include <string>
#include <vector>

#include "core/model/store/BonusRarity.h"
#include "core/util/SerializableGuid.h"
#include "engine/time/DateTime.h"

/// The records that the game and the hub exchange. A text, a list or a record that the hub leaves out reads
/// as empty.
namespace MatchingPlay {

enum class MatchingStatus { Idle = 0, Prepared = 1, Timeout = 2 };
enum class MatchingMethod { None = 0, Random = 1, Friend = 2 };

/// A length of time, in ticks of 100 nanoseconds.
using TimeSpan = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;

/// A sum of scores from the hub, held to the range of an `int`.
int Saturated(std::int64_t sum);

struct NetworkPlayer {
    Zentile::SerializableGuid ConnectionIdentifier;
    std::string Name;
    std::string Room;
    /// The id of the player's account.
    std::string PlayerIdentifier;
    int Level = 0;
    /// The player's place in the order of arrival in the room.
    int EntranceOrder = 0;

    bool operator==(const NetworkPlayer&) const = default;
};

struct NetworkRoom {
    std::string Identifier;
    std::vector<NetworkPlayer> Members;
    int Capacity = 0;

    bool operator==(const NetworkRoom&) const = default;
};

/// The answer to `Reserve`.
struct EntrananceCondition {
    /// The caller, as the hub registered it.
    NetworkPlayer Self;
    NetworkRoom Room;

    bool operator==(const EntrananceCondition&) const = default;
};

struct MatchingMember {
    NetworkPlayer Player;
    MatchingStatus Status = MatchingStatus::Idle;

    bool operator==(const MatchingMember&) const = default;
};

/// The state of a room's matching.
struct MatchingCondition {
    Engine::DateTime LimitTime;
    /// The length of the countdown.
    TimeSpan Timeout{};
    MatchingMethod Method = MatchingMethod::None;
    bool IsClosed = false;
    bool IsFull = false;
    std::vector<MatchingMember> Members;

    float TimeoutSeconds() const { return std::chrono::duration<float>(Timeout).count(); }

    bool operator==(const MatchingCondition&) const = default;
};

/// One player's final result.
struct PerformanceResult {
    int BaseScore = 0;
    int BonusScore = 0;
    bool IsFullCombo = false;
    int ComboCount = 0;

    int TotalScore() const;

    bool operator==(const PerformanceResult&) const = default;
};

struct PlayerResult {
    NetworkPlayer Player;
    PerformanceResult Result;
    bool IsTopScore = false;
    bool IsTopCombo = false;

    bool operator==(const PlayerResult&) const = default;
};

/// The result of the whole match.
struct MultiPlayResult {
    std::vector<PlayerResult> Records;
    BonusRarity Rarity = BonusRarity::First;
    /// The number of bonuses that the base scores gained, and the progress towards the next one from 0 to 1.
    int BonusCount = 0;
    float BonusProgress = 0;
    /// The number of bonuses and the progress towards the next once the bonus scores are counted in.
    int FixedBonusCount = 0;
    float FixedBonusProgress = 0;

    int TotalScore() const;
    int TotalBaseScore() const;
    int TotalBonusScore() const;

    bool operator==(const MultiPlayResult&) const = default;
};

}  // namespace MatchingPlay
