/*
 * Turns a judge point, the present instant and the state of a panel into a judgement, or into no
 * result while the point stays open. An error is the song position plus the player's offset minus
 * the point, so a negative one is early. A press or a lift is measured at its own time stamp,
 * while waiting, holding and missing go by the time of the frame. `SetThresholdMode` picks the
 * windows against which the errors are rated.
 */
#include "play/judge/PlayNoteRefree.h"

#include "core/chart/Sector.h"
#include "core/util/Debug.h"

namespace Zentile {
namespace {

using Windows = PlayNoteRefree::Windows;

// Comes to whole ms, cut towards zero: -155 gives -516 and 51 gives 170.
constexpr std::int64_t Ticks(int count) {
    return Sector(count).MillisecondTime();
}

// clang-format off
constexpr Windows kLax    {Ticks(-155), Ticks(-51), Ticks(-27), Ticks(-15), 0, Ticks(15), Ticks(27), Ticks(51), Ticks(85)};
constexpr Windows kNormal {Ticks(-155), Ticks(-48), Ticks(-24), Ticks(-12), 0, Ticks(12), Ticks(24), Ticks(48), Ticks(85)};
constexpr Windows kHard   {Ticks(-77),  Ticks(-24), Ticks(-12), Ticks(-6),  0, Ticks(6),  Ticks(12), Ticks(24), Ticks(42)};
// The inner bounds are plain ms, each 2 wider than the 80, 40 and 20 of `kHard`; the outermost two
// are the same.
constexpr Windows kAnotherHard {Ticks(-77), -82, -42, -22, 0, 22, 42, 82, Ticks(42)};
// clang-format on

}  // namespace

void PlayNoteRefree::SetThresholdMode(JudgeThresholdMode mode) {
    _mode = mode;
    switch (mode) {
        case JudgeThresholdMode::Normal: CurrentThreshold = kNormal; break;
        case JudgeThresholdMode::Lax: CurrentThreshold = kLax; break;
        case JudgeThresholdMode::Hard: CurrentThreshold = kHard; break;
        case JudgeThresholdMode::AnotherHard: CurrentThreshold = kAnotherHard; break;
        default: Debug::LogError("[NoteRefree] {} is not supported!", static_cast<int>(mode));
    }
}

std::optional<JudgeResult> PlayNoteRefree::JudgeTrigger(
    std::int64_t judgePoint, PlayInstant now, const std::optional<ILaneInputProperty>& input) const {
    if (IsAuto) return OnceDue(Judgement::LatePerfect, judgePoint, now.position);
    if (!input || input->Phase != LanePhase::Press) {
        // Without a press the point is given up once the frame reaches the last bound: under Lax
        // it is still open at 282 ms and a miss at 283.
        if (FrameError(judgePoint, now.position) < CurrentThreshold.Miss) return std::nullopt;
        return GenerateMiss(judgePoint, now.position);
    }
    const std::int64_t error = TouchError(judgePoint, now, *input);
    // A press that is too early leaves the point open for a later one: under Lax, -517 does
    // nothing and -516 is a `FastBad`.
    if (error < CurrentThreshold.FastBad) return std::nullopt;
    return JudgeResult{error < CurrentThreshold.LatePerfect ? RateEarly(error) : RateLate(error), error,
                       now.position};
}

std::optional<JudgeResult> PlayNoteRefree::JudgeHold(std::int64_t judgePoint, PlayInstant now,
                                                     const std::optional<ILaneInputProperty>& input) const {
    if (IsAuto) return OnceDue(Judgement::LatePerfect, judgePoint, now.position);
    if (!input || input->Phase == LanePhase::None) return GenerateMiss(judgePoint, now.position);
    if (input->IsDown()) return OnceDue(Judgement::FastPerfect, judgePoint, now.position);
    // Only a lift gets here. It is judged at once, however early: under Lax, -600 is a `FastBad`,
    // and a lift at 0 or later is `LatePerfect`.
    const std::int64_t error = TouchError(judgePoint, now, *input);
    return JudgeResult{error < CurrentThreshold.LatePerfect ? RateEarly(error) : Judgement::LatePerfect,
                       error, now.position};
}

JudgeResult PlayNoteRefree::GenerateMiss(std::int64_t judgePoint, std::int64_t currentPosition) const {
    return {Judgement::Miss, FrameError(judgePoint, currentPosition), currentPosition};
}

std::int64_t PlayNoteRefree::FrameError(std::int64_t judgePoint, std::int64_t position) const {
    return position + JudgeOffset - judgePoint;
}

std::int64_t PlayNoteRefree::TouchError(std::int64_t judgePoint, PlayInstant now,
                                        const ILaneInputProperty& input) const {
    return FrameError(judgePoint, now.PositionAt(input.Time));
}

std::optional<JudgeResult> PlayNoteRefree::OnceDue(Judgement judgement, std::int64_t judgePoint,
                                                   std::int64_t position) const {
    const std::int64_t error = FrameError(judgePoint, position);
    // This bound is 0 in each mode, so the result comes with the first frame at or after the point
    // and carries that frame's error: 7 if the frames fall at -9 and 7.
    if (error < CurrentThreshold.LatePerfect) return std::nullopt;
    return JudgeResult{judgement, error, position};
}

// On both sides an error that lies exactly on a bound gets the better judgement.

Judgement PlayNoteRefree::RateEarly(std::int64_t error) const {
    if (error < CurrentThreshold.FastGood) return Judgement::FastBad;
    if (error < CurrentThreshold.FastGreat) return Judgement::FastGood;
    if (error < CurrentThreshold.FastPerfect) return Judgement::FastGreat;
    return Judgement::FastPerfect;
}

Judgement PlayNoteRefree::RateLate(std::int64_t error) const {
    // A late bound is the last error of the judgement before it: under Lax, 50 is still
    // `LatePerfect` and 51 is `LateGreat`.
    if (error <= CurrentThreshold.LateGreat) return Judgement::LatePerfect;
    if (error <= CurrentThreshold.LateGood) return Judgement::LateGreat;
    if (error <= CurrentThreshold.LateBad) return Judgement::LateGood;
    if (error <= CurrentThreshold.Miss) return Judgement::LateBad;
    // Reached when a press comes past the last bound but between two frames: under Lax, with
    // frames at 280 and 296, a press stamped at 290 ends here.
    return Judgement::Miss;
}

}  // namespace Zentile
