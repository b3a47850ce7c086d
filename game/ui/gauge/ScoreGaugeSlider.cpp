/*
 * Turns a score into a slider position by finding the rank it falls in and interpolating between
 * that rank's start and the next one's. `Enabled` sets the slider's range first and then places
 * the stored score again.
 */
#include "ui/gauge/ScoreGaugeSlider.h"

#include "core/chart/ScoreRank.h"
#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<ScoreGaugeSlider> registration;

// In the order of `_positions`, since `Describe` pairs the two by index.
constexpr std::array kPositionFields{"e", "d", "c", "b", "a", "s", "sS", "sSS", "excellent"};

/// The lowest score of the rank that lies that many above `E`.
int LowestScore(std::size_t rank) {
    return EnumExtend::Threshold(static_cast<ScoreRank>(static_cast<std::size_t>(ScoreRank::E) + rank));
}

}  // namespace

void ScoreGaugeSlider::Describe(Fields& fields) {
    for (std::size_t rank = 0; rank < _positions.size(); ++rank)
        fields.Optional(kPositionFields[rank], _positions[rank]);
    fields.Optional("score", _score);
}

void ScoreGaugeSlider::Enabled() {
    _slider->SetRange(_positions.front(), _positions.back());
    SetScore(_score);
}

void ScoreGaugeSlider::SetScore(int score) {
    _score = score;
    _slider->SetValue(PositionOf(score));
}

float ScoreGaugeSlider::PositionOf(int score) const {
    if (score < 0) return 0;
    for (std::size_t rank = 0; rank + 1 < _positions.size(); ++rank) {
        const int from = LowestScore(rank);
        const int to = LowestScore(rank + 1);
        if (score >= to) continue;
        const float room = _positions[rank + 1] - _positions[rank];
        // With the default positions, a score halfway from rank 1 to rank 2 gives 0.35 + 0.26 *
        // 0.5 = 0.48.
        return _positions[rank] + room * static_cast<float>(score - from) / static_cast<float>(to - from);
    }
    // Reached from the lowest score of the last rank on.
    return _positions.back();
}

}  // namespace Zentile
