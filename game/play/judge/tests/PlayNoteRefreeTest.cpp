/*
 * Checks the judge by setting a frame some ms away from one fixed point and comparing whole
 * results: judgement, error and position. The bounds of each mode are written out in ms, so a
 * change to the windows or to their rounding shows up here. Further tests cover absent touches,
 * time stamps, the offset, automatic play and an unknown mode.
 */
#include "play/judge/PlayNoteRefree.h"

#include <gtest/gtest.h>

namespace Zentile {
namespace {

using enum Judgement;
using LanePhase::Press, LanePhase::Pressed, LanePhase::Release;

constexpr std::int64_t kPoint = 10'000;
constexpr double kRealTime = 64;

// The bounds of one mode in ms, without sign. The middle three apply on both sides of the point,
// `earliest` only before it and `latest` only after it.
struct Mode {
    JudgeThresholdMode mode;
    int earliest, good, great, perfect, latest;
};

constexpr Mode kModes[] = {{JudgeThresholdMode::Lax, 516, 170, 90, 50, 283},
                           {JudgeThresholdMode::Normal, 516, 160, 80, 40, 283},
                           {JudgeThresholdMode::Hard, 256, 80, 40, 20, 140},
                           {JudgeThresholdMode::AnotherHard, 256, 82, 42, 22, 140}};

// A frame that lies `error` ms after the point, or before it if negative.
PlayInstant Late(int error) {
    return {kPoint + error, kRealTime};
}

// A touch stamped `secondsAgo` before the frame. The judge reads only the phase and `Time`, so the
// begin time can stay 0.
ILaneInputProperty Panel(LanePhase phase, double secondsAgo = 0) {
    return {0, kRealTime - secondsAgo, phase};
}

// `None` stands for no result. The position is derived from the error, so this fits only where the
// error is the frame's own and the offset is 0.
std::optional<JudgeResult> Judged(Judgement judgement, int error) {
    if (judgement == None) return std::nullopt;
    return JudgeResult{judgement, error, kPoint + error};
}

TEST(PlayNoteRefree, PressesAndReleasesAtEveryBoundOfEveryMode) {
    for (const auto [mode, earliest, good, great, perfect, latest] : kModes) {
        // Each bound is tried together with the ms next to it. Presses and lifts part at the ends:
        // under Lax, a press at -517 gives nothing but a lift is a `FastBad`, and a lift after the
        // point stays `LatePerfect`.
        const struct {
            int error;
            Judgement press, release;
        } kBounds[] = {{-earliest - 1, None, FastBad},       {-earliest, FastBad, FastBad},
                       {-good - 1, FastBad, FastBad},        {-good, FastGood, FastGood},
                       {-great - 1, FastGood, FastGood},     {-great, FastGreat, FastGreat},
                       {-perfect - 1, FastGreat, FastGreat}, {-perfect, FastPerfect, FastPerfect},
                       {-1, FastPerfect, FastPerfect},       {0, LatePerfect, LatePerfect},
                       {perfect, LatePerfect, LatePerfect},  {perfect + 1, LateGreat, LatePerfect},
                       {great, LateGreat, LatePerfect},      {great + 1, LateGood, LatePerfect},
                       {good, LateGood, LatePerfect},        {good + 1, LateBad, LatePerfect},
                       {latest, LateBad, LatePerfect},       {latest + 1, Miss, LatePerfect}};
        PlayNoteRefree judge;
        judge.SetThresholdMode(mode);
        for (const auto [error, press, release] : kBounds) {
            SCOPED_TRACE(testing::Message() << "mode " << static_cast<int>(mode) << ", error " << error);
            EXPECT_EQ(judge.JudgeTrigger(kPoint, Late(error), Panel(Press)), Judged(press, error));
            EXPECT_EQ(judge.JudgeHold(kPoint, Late(error), Panel(Release)), Judged(release, error));
        }
    }
}

TEST(PlayNoteRefree, ATapWithoutAFreshPressWaitsUntilItIsAMiss) {
    // Both touches are a second old, yet the error expected below is the frame's, since without a
    // press the stamp does not count.
    const std::optional<ILaneInputProperty> kNoPress[] = {std::nullopt, Panel(Pressed, 1), Panel(Release, 1)};
    for (const Mode& mode : kModes) {
        PlayNoteRefree judge;
        judge.SetThresholdMode(mode.mode);
        for (const auto& panel : kNoPress) {
            EXPECT_EQ(judge.JudgeTrigger(kPoint, Late(mode.latest - 1), panel), std::nullopt);
            EXPECT_EQ(judge.JudgeTrigger(kPoint, Late(mode.latest), panel), Judged(Miss, mode.latest));
        }
    }
}

TEST(PlayNoteRefree, AHoldIsPerfectWhenKeptAndMissedWhenIdle) {
    const PlayNoteRefree judge;
    for (const LanePhase down : {Press, Pressed}) {
        EXPECT_EQ(judge.JudgeHold(kPoint, Late(-1), Panel(down)), std::nullopt);
        // The stamp a second back must not matter: the error is 0 and not -1000.
        EXPECT_EQ(judge.JudgeHold(kPoint, Late(0), Panel(down, 1)), Judged(FastPerfect, 0));
    }
    // An idle panel is a miss even 300 ms early, without waiting for the point.
    EXPECT_EQ(judge.JudgeHold(kPoint, Late(-300), std::nullopt), Judged(Miss, -300));
    EXPECT_EQ(judge.JudgeHold(kPoint, Late(-300), Panel(LanePhase::None)), Judged(Miss, -300));
}

TEST(PlayNoteRefree, TheErrorIsThatOfTheTouchPlusTheOffset) {
    PlayNoteRefree judge;
    // The stamp lies 16.9 ms back, which is cut to 16: 10 - 16 = -6.
    EXPECT_EQ(judge.JudgeTrigger(kPoint, Late(10), Panel(Press, 0.0169)),
              (JudgeResult{FastPerfect, -6, kPoint + 10}));
    judge.JudgeOffset = 30;
    EXPECT_EQ(judge.JudgeTrigger(kPoint, Late(-20), Panel(Press)),
              (JudgeResult{LatePerfect, 10, kPoint - 20}));
    // 20 + 30 - 125 = -75, which lies between the Lax bounds -90 and -50.
    EXPECT_EQ(judge.JudgeHold(kPoint, Late(20), Panel(Release, 0.125)),
              (JudgeResult{FastGreat, -75, kPoint + 20}));
    EXPECT_EQ(judge.GenerateMiss(kPoint, kPoint), (JudgeResult{Miss, 30, kPoint}));
}

TEST(PlayNoteRefree, TheAutomaticJudgeIgnoresThePanels) {
    PlayNoteRefree judge;
    judge.IsAuto = true;
    // By hand this press would be a `FastPerfect`; the automatic judge waits for the point itself.
    EXPECT_EQ(judge.JudgeTrigger(kPoint, Late(-1), Panel(Press)), std::nullopt);
    // 900 is far past the Lax miss bound of 283, but a late frame does not spoil an automatic
    // judgement.
    EXPECT_EQ(judge.JudgeTrigger(kPoint, Late(900), std::nullopt), Judged(LatePerfect, 900));
    EXPECT_EQ(judge.JudgeHold(kPoint, Late(-1), std::nullopt), std::nullopt);
    EXPECT_EQ(judge.JudgeHold(kPoint, Late(0), std::nullopt), Judged(LatePerfect, 0));
}

TEST(PlayNoteRefree, AnUnknownModeKeepsTheWindows) {
    PlayNoteRefree judge;
    judge.SetThresholdMode(JudgeThresholdMode{9});
    // 50 is the Lax value that the constructor put in force; Normal would give 40.
    EXPECT_EQ(judge.CurrentThreshold[LateGreat], 50);
    EXPECT_THROW(judge.CurrentThreshold[None], Engine::ArgumentError);
}

}  // namespace
}  // namespace Zentile
