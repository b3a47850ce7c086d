/*
 * Checks the scorer through its public values and streams: the worth of each judgement, the order
 * in which changes are told, and the result of a chart judged in part and in full. The expected
 * scores come from a full score of 900000 spread over `JudgePointCount`.
 */
#include "play/judge/PlayScorer.h"

#include <fmt/core.h>
#include <gtest/gtest.h>

#include "engine/testing/TestApplication.h"

namespace Zentile {
namespace {

using enum Judgement;

TEST(PlayScorer, EachJudgementHasItsWorth) {
    // `points` and `tension` are changes against ten perfects, which give 100 points and a tension
    // of 20; `combo` is the final value, so 10 means that the judgement was ignored.
    const struct {
        Judgement judgement;
        int points, tension, combo;
    } kWorths[] = {{FastBad, 1, -8, 0},      {FastGood, 4, 1, 11},     {FastGreat, 7, 2, 11},
                   {FastPerfect, 10, 2, 11}, {LatePerfect, 10, 2, 11}, {LateGreat, 7, 2, 11},
                   {LateGood, 4, 1, 11},     {LateBad, 1, -8, 0},      {Miss, 0, -8, 0},
                   {None, 0, 0, 10},         {Judgement{77}, 0, 0, 10}};
    for (const auto [judgement, points, tension, combo] : kWorths) {
        SCOPED_TRACE(static_cast<int>(judgement));
        PlayScorer scorer;
        // Makes each point of the score table worth 900000 / (10 * 3000) = 30.
        scorer.JudgePointCount = 3000;
        scorer.Reset(std::vector(10, JudgeResult{LatePerfect}));
        scorer.Add({judgement});
        EXPECT_EQ(scorer.Score(), (100 + points) * 30);
        EXPECT_EQ(scorer.Tension().Value(), 20 + tension);
        EXPECT_EQ(scorer.Combo(), combo);
    }
}

TEST(PlayScorer, StreamsTellEachChangeInOrder) {
    Engine::Testing::TestApplication app;
    PlayScorer scorer;
    scorer.JudgePointCount = 4;
    std::string told;
    const auto tell = [&](const char* what) {
        return [&told, what](std::int64_t value) { told += fmt::format("{} {} ", what, value); };
    };
    // Subscribed in the reverse of the order expected below, so that order can only come from the
    // scorer.
    const Engine::Subscription subscriptions[] = {
        scorer.OnChangeMaxCombo().Subscribe(tell("max")),
        scorer.OnChangeTension()
            .Map([](PlayTension tension) { return tension.Value(); })
            .Subscribe(tell("tension")),
        scorer.OnChangeScore().Subscribe(tell("score")), scorer.OnChangeCombo().Subscribe(tell("combo"))};

    for (const Judgement judgement : {LatePerfect, FastGreat, None, Miss, FastPerfect})
        scorer.Add({judgement});
    scorer.Reset();
    // The scores are 10, 17 and 27 fortieths of 900000. `None` tells nothing, the miss repeats the
    // score, and the last perfect makes a combo of 1, below the longest of 2, so no "max" follows
    // it.
    EXPECT_EQ(told,
              "combo 1 score 225000 tension 512 max 1 "
              "combo 2 score 382500 tension 1024 max 2 "
              "combo 0 score 382500 tension 0 "
              "combo 1 score 607500 tension 512 "
              "combo 0 score 0 tension 0 ");
}

TEST(PlayScorer, AFullComboNeedsEveryPointOfTheChart) {
    PlayScorer scorer;
    EXPECT_EQ(scorer.Result(), PlayResult::Default);

    scorer.JudgePointCount = 7;
    scorer.Reset(std::vector(6, JudgeResult{FastPerfect}));
    // 60 / 70 of 900000, cut to a whole number; a combo of 6 out of 7 is not full.
    EXPECT_EQ(scorer.Result(), PlayResult(771'428, PlayTension(1024), 6, false));
    scorer.Add({LatePerfect});
    EXPECT_EQ(scorer.Result(), PlayResult(900'000, PlayTension(1024), 7, true));
}

}  // namespace
}  // namespace Zentile
