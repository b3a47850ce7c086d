#pragma once

#include <cstdint>
#include <optional>
#include <span>

#include "engine/base/EnumNames.h"

namespace Zentile {

/// How one judge point was met, from too early to not at all. The numbers are stored and sent.
enum class Judgement {
    None,
    FastBad,
    FastGood,
    FastGreat,
    FastPerfect,
    LatePerfect,
    LateGreat,
    LateGood,
    LateBad,
    Miss,
};

inline std::span<const Engine::EnumName<Judgement>> NamesOf(Judgement) {
    using enum Judgement;
    static constexpr Engine::EnumName<Judgement> kNames[] = {{None, "None"},
                                                             {FastBad, "FastBad"},
                                                             {FastGood, "FastGood"},
                                                             {FastGreat, "FastGreat"},
                                                             {FastPerfect, "FastPerfect"},
                                                             {LatePerfect, "LatePerfect"},
                                                             {LateGreat, "LateGreat"},
                                                             {LateGood, "LateGood"},
                                                             {LateBad, "LateBad"},
                                                             {Miss, "Miss"}};
    return kNames;
}

/// These tests tell a judgement's grade, whether it was early or late. `None` passes none of them.
namespace JudgementSupport {

constexpr bool IsPerfect(Judgement judgement) {
    return judgement == Judgement::FastPerfect || judgement == Judgement::LatePerfect;
}

constexpr bool IsGreat(Judgement judgement) {
    return judgement == Judgement::FastGreat || judgement == Judgement::LateGreat;
}

constexpr bool IsGood(Judgement judgement) {
    return judgement == Judgement::FastGood || judgement == Judgement::LateGood;
}

constexpr bool IsBad(Judgement judgement) {
    return judgement == Judgement::FastBad || judgement == Judgement::LateBad;
}

/// Whether the combo goes on after this judgement.
constexpr bool IsSuccess(Judgement judgement) {
    return IsPerfect(judgement) || IsGreat(judgement) || IsGood(judgement);
}

/// Whether this judgement breaks the combo.
constexpr bool IsFailed(Judgement judgement) {
    return IsBad(judgement) || judgement == Judgement::Miss;
}

}  // namespace JudgementSupport

/// What the judge says of one judge point.
struct JudgeResult {
    Zentile::Judgement Judgement = Zentile::Judgement::None;
    /// How late the input was, in ms; negative is early.
    std::int64_t JudgeError = 0;
    /// The song position at which the judgement was made, in ms.
    std::int64_t JudgePosition = 0;

    bool operator==(const JudgeResult&) const = default;
};

namespace JudgeResultSupport {

constexpr bool IsValid(const std::optional<JudgeResult>& judge) {
    return judge && judge->Judgement != Judgement::None;
}

}  // namespace JudgeResultSupport
}  // namespace Zentile
