/*
 * Fixes at compile time how each record of the protocol is laid out on the wire, and lets generic
 * code find that layout through `Formatter<T>`. Each alias lists a record's member pointers, and a
 * specialisation further down derives from it, so a layout is set in one place. Inserting or
 * dropping a pointer shifts the indices after it, and both ends of the call must agree on them.
 * The specialisations must be declared before the first use that would instantiate them, so code
 * that packs or reads these records includes this header.
 */
#pragma once

#include "matching/protocol/Messages.h"
#include "matching/wire/Formatter.h"

/// How the hub's records travel: the fields in the order of their indices, `nullptr` for an index without
/// one.
namespace MatchingPlay {

using NetworkPlayerFormatter =
    RecordFormatter<NetworkPlayer, &NetworkPlayer::ConnectionIdentifier, &NetworkPlayer::Name,
                    &NetworkPlayer::Room, &NetworkPlayer::PlayerIdentifier, &NetworkPlayer::Level,
                    &NetworkPlayer::EntranceOrder>;
using NetworkRoomFormatter =
    RecordFormatter<NetworkRoom, &NetworkRoom::Identifier, &NetworkRoom::Members, &NetworkRoom::Capacity>;
using EntrananceConditionFormatter =
    RecordFormatter<EntrananceCondition, &EntrananceCondition::Self, &EntrananceCondition::Room>;
using MatchingMemberFormatter =
    RecordFormatter<MatchingMember, nullptr, &MatchingMember::Player, &MatchingMember::Status>;
using MatchingConditionFormatter =
    RecordFormatter<MatchingCondition, nullptr, &MatchingCondition::LimitTime, &MatchingCondition::Timeout,
                    &MatchingCondition::Method, &MatchingCondition::IsClosed, &MatchingCondition::IsFull,
                    &MatchingCondition::Members>;
using PerformanceResultFormatter =
    RecordFormatter<PerformanceResult, &PerformanceResult::BaseScore, &PerformanceResult::BonusScore,
                    &PerformanceResult::IsFullCombo, &PerformanceResult::ComboCount>;
using PlayerResultFormatter = RecordFormatter<PlayerResult, &PlayerResult::Player, &PlayerResult::Result,
                                              &PlayerResult::IsTopScore, &PlayerResult::IsTopCombo>;
using MultiPlayResultFormatter =
    RecordFormatter<MultiPlayResult, &MultiPlayResult::Records, &MultiPlayResult::Rarity,
                    &MultiPlayResult::BonusCount, &MultiPlayResult::BonusProgress,
                    &MultiPlayResult::FixedBonusCount, &MultiPlayResult::FixedBonusProgress>;

// clang-format off
template <> struct Formatter<NetworkPlayer> : NetworkPlayerFormatter {};
template <> struct Formatter<NetworkRoom> : NetworkRoomFormatter {};
template <> struct Formatter<EntrananceCondition> : EntrananceConditionFormatter {};
// The leading `nullptr` takes up index 0, so `Player` has index 1 and `Status` index 2.
template <> struct Formatter<MatchingMember> : MatchingMemberFormatter {};
// Index 0 has no field here either: `LimitTime` has index 1 and `Members`, the last, index 6.
template <> struct Formatter<MatchingCondition> : MatchingConditionFormatter {};
template <> struct Formatter<PerformanceResult> : PerformanceResultFormatter {};
template <> struct Formatter<PlayerResult> : PlayerResultFormatter {};
template <> struct Formatter<MultiPlayResult> : MultiPlayResultFormatter {};
// clang-format on

template <>
struct Formatter<TimeSpan> {
    // Only the bare count travels, without its unit, so both ends must count in the same one.
    static void Serialize(MessagePackWriter& writer, TimeSpan span) { writer.WriteInteger(span.count()); }
    static TimeSpan Deserialize(MessagePackReader& reader) { return TimeSpan(reader.ReadInteger()); }
};

}  // namespace MatchingPlay
