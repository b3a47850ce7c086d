#pragma once

#include <span>

#include "core/chart/Judgement.h"
#include "core/chart/PlayResult.h"
#include "engine/stream/Subject.h"

namespace Zentile {

/// Turns the judgements of one play into its score, combo and tension. The streams emit inside the call that
/// changes them: combo, then score, then tension, then the longest combo if it grew.
class PlayScorer {
public:
    PlayScorer() = default;
    /// A scorer whose streams end with `owner`.
    explicit PlayScorer(Engine::Lifetime& owner)
        : _onChangeScore(owner), _onChangeCombo(owner), _onChangeMaxCombo(owner), _onChangeTension(owner) {}

    /// Counts one judgement. `None`, and a number that is no judgement, are ignored.
    void Add(const JudgeResult& judgeResult);
    /// Starts over, with these judgements made.
    void Reset(std::span<const JudgeResult> judgeResults = {});

    /// The basic score so far: the bonus for tension is not in it.
    std::int64_t Score() const;
    int Combo() const { return _totals.combo; }
    int MaxCombo() const { return _totals.maxCombo; }
    PlayTension Tension() const { return _totals.tension; }
    /// What the play would come to if it ended now.
    PlayResult Result() const;

    Engine::Stream<std::int64_t> OnChangeScore() const { return _onChangeScore.AsStream(); }
    Engine::Stream<std::int64_t> OnChangeCombo() const { return _onChangeCombo.AsStream(); }
    /// Emits the longest combo whenever it grows, but not on a `Reset`.
    Engine::Stream<std::int64_t> OnChangeMaxCombo() const { return _onChangeMaxCombo.AsStream(); }
    Engine::Stream<PlayTension> OnChangeTension() const { return _onChangeTension.AsStream(); }

    /// The number of judge points in the whole chart; set it before the first judgement. While it is 0, score
    /// and tension stay 0.
    int JudgePointCount = 0;

private:
    struct Totals {
        std::int64_t scorePoint = 0;
        int combo = 0;
        int maxCombo = 0;
        PlayTension tension;
    };

    void Publish() const;

    Totals _totals;
    Engine::Subject<std::int64_t> _onChangeScore;
    Engine::Subject<std::int64_t> _onChangeCombo;
    Engine::Subject<std::int64_t> _onChangeMaxCombo;
    Engine::Subject<PlayTension> _onChangeTension;
};

}  // namespace Zentile
