#pragma once

#include <array>

#include "engine/controls/Slider.h"

namespace Zentile {

/// Shows a score on the slider beside it ("Ui/Gauges/Score.template"). Each rank begins at a position of its
/// own, and the slider moves evenly from one to the next, so that the high ranks can have more room.
class ScoreGaugeSlider final : public Engine::Component {
public:
    int Score() const { return _score; }
    void SetScore(int score);

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { _slider = object.GetOrAdd<Engine::Slider>(); }
    void Enabled() override;

    float PositionOf(int score) const;

    /// The slider's position, from 0 to 1, at which each rank begins, from `E` to `EXCELLENT`.
    std::array<float, 9> _positions{0, 0.35f, 0.61f, 0.79f, 0.91f, 1, 1, 1, 1};
    int _score = 0;
    Engine::Ref<Engine::Slider> _slider;
};

}  // namespace Zentile
