/*
 * Adds up points, tension and combo one judgement at a time and tells the streams after each one
 * that counts. The score is derived on demand from the points and `JudgePointCount`, so it is a
 * share of the whole chart and not of the points judged so far.
 */
#include "play/judge/PlayScorer.h"

#include "play/judge/JudgementCoefficients.h"

namespace Zentile {
namespace {

// clang-format off
//                                                 Bad Good Great Perfect  Great Good Bad Miss
constexpr JudgementCoefficients<int> kScoreTable  { 1,  4,   7,   10, 10,  7,    4,   1,  0};
// A bad costs as much tension as a miss, though it still earns a point.
constexpr JudgementCoefficients<int> kTensionTable{-8,  1,   2,    2,  2,  2,    1,  -8, -8};
// clang-format on

}  // namespace

void PlayScorer::Add(const JudgeResult& judgeResult) {
    const Judgement judgement = judgeResult.Judgement;
    const bool isSuccess = JudgementSupport::IsSuccess(judgement);
    // The tables throw for a judgement they do not hold, so it has to be turned away first.
    if (!isSuccess && !JudgementSupport::IsFailed(judgement)) return;

    _totals.scorePoint += kScoreTable[judgement];
    _totals.tension = _totals.tension.Add(kTensionTable[judgement], JudgePointCount);
    _totals.combo = isSuccess ? _totals.combo + 1 : 0;
    const bool isLongest = _totals.combo > _totals.maxCombo;
    if (isLongest) _totals.maxCombo = _totals.combo;

    Publish();
    if (isLongest) _onChangeMaxCombo.Emit(MaxCombo());
}

void PlayScorer::Reset(std::span<const JudgeResult> judgeResults) {
    _totals = {};
    for (const JudgeResult& result : judgeResults) Add(result);
    Publish();
}

std::int64_t PlayScorer::Score() const {
    if (JudgePointCount == 0) return 0;
    // Multiplied before the division, so that a fraction is lost only once: six perfects out of 7
    // points give 60 * 900000 / 70 = 771428.
    return _totals.scorePoint * PlayResult::BasicScoreMax /
           (std::int64_t{kScoreTable.FastPerfect} * JudgePointCount);
}

PlayResult PlayScorer::Result() const {
    // Without the test for 0, a chart with no judge points would pass for a full combo.
    return {static_cast<int>(Score()), Tension(), Combo(), Combo() != 0 && Combo() == JudgePointCount};
}

void PlayScorer::Publish() const {
    _onChangeCombo.Emit(Combo());
    _onChangeScore.Emit(Score());
    _onChangeTension.Emit(Tension());
}

}  // namespace Zentile
