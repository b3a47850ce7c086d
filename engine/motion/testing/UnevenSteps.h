#pragma once

#include <algorithm>
#include <random>

#include "engine/testing/TestApplication.h"

namespace Engine::Testing {

/// Frames of random length, from 2 ms to 70 ms; the same ones for the same seed.
class UnevenSteps {
public:
    UnevenSteps(TestApplication& app, unsigned seed) : _app(app), _random(seed) {}

    void Step() { _app.Step(Next()); }

    /// The last frame is cut short, so that exactly that much time passes.
    void StepFor(double seconds) {
        while (seconds > 1e-9) {
            const double step = std::min(Next(), seconds);
            _app.Step(step);
            seconds -= step;
        }
    }

private:
    double Next() { return std::uniform_real_distribution(0.002, 0.07)(_random); }

    TestApplication& _app;
    std::mt19937 _random;
};

}  // namespace Engine::Testing
