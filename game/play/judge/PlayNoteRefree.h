#pragma once

#include <cstdint>
#include <optional>

#include "play/judge/ILaneInputProperty.h"
#include "play/judge/JudgementCoefficients.h"

namespace Zentile {

enum class JudgeThresholdMode { Normal, Lax, Hard, AnotherHard };

/// One instant on both clocks of a play. It is what lets the judge place a touch in the song.
struct PlayInstant {
    /// The song position, in ms.
    std::int64_t position = 0;
    /// The real time at which the song stood there, in seconds.
    double realTime = 0;

    /// The position at another real time, such as that of a touch, in a song that plays.
    std::int64_t PositionAt(double time) const {
        return position + static_cast<std::int64_t>((time - realTime) * 1000);
    }
};

/// The judge. It tells what one judge point comes to, given the state of its panel in the present frame, and
/// remembers nothing. A touch is judged by its own time stamp, so the frame rate does not change its error.
///
/// Judge points and errors are in ms. No result means that the point stays open.
class PlayNoteRefree {
public:
    /// The error at which each judgement begins.
    using Windows = JudgementCoefficients<std::int64_t>;

    PlayNoteRefree() { SetThresholdMode(JudgeThresholdMode::Lax); }

    JudgeThresholdMode ThresholdMode() const { return _mode; }
    /// Puts the mode's windows in force. A number that is no mode is kept and leaves them as they are.
    void SetThresholdMode(JudgeThresholdMode mode);

    /// Judges a tap, or the start of a hold. Only a fresh press counts; left alone, the point becomes a miss.
    std::optional<JudgeResult> JudgeTrigger(std::int64_t judgePoint, PlayInstant now,
                                            const std::optional<ILaneInputProperty>& input) const;
    /// Judges the end of a hold. Keeping the panel down through it is perfect; letting go before it is judged
    /// by how early; an idle panel is a miss at once.
    std::optional<JudgeResult> JudgeHold(std::int64_t judgePoint, PlayInstant now,
                                         const std::optional<ILaneInputProperty>& input) const;
    JudgeResult GenerateMiss(std::int64_t judgePoint, std::int64_t currentPosition) const;

    Windows CurrentThreshold{};
    /// The player's own timing adjustment in ms, which is added to the song position.
    std::int64_t JudgeOffset = 0;
    /// When set, every point is perfect as soon as its time has come, whatever the panels do.
    bool IsAuto = false;

private:
    std::int64_t FrameError(std::int64_t judgePoint, std::int64_t position) const;
    std::int64_t TouchError(std::int64_t judgePoint, PlayInstant now, const ILaneInputProperty& input) const;
    std::optional<JudgeResult> OnceDue(Judgement judgement, std::int64_t judgePoint,
                                       std::int64_t position) const;
    Judgement RateEarly(std::int64_t error) const;
    Judgement RateLate(std::int64_t error) const;

    JudgeThresholdMode _mode{};
};

}  // namespace Zentile
