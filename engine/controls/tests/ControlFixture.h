#pragma once

#include <fmt/core.h>
#include <gmock/gmock.h>

#include "engine/testing/TestApplication.h"

namespace Engine {

/// A screen on which a canvas unit is not a pixel, and a log of what controls emit.
class ControlFixture : public testing::Test {
protected:
    static constexpr float kScale = 0.6f;

    ControlFixture() { app.Inject(ResizeEvent{Vector2{1080, 1920} * kScale}); }

    /// Loads a scene with these children, a YAML list, on its "Canvas".
    void Load(std::string_view children) {
        app.LoadScene(fmt::format("[{{name: Canvas, Canvas: , children: [{}]}}]", children));
        app.Step();
    }

    /// Logs each value as the pattern has it; an empty place takes the value.
    template <class T>
    void Note(const Stream<T>& stream, std::string pattern) {
        stream.Subscribe(Process(), [this, pattern](const T& value) {
            if constexpr (fmt::is_formattable<T>::value) {
                log.push_back(fmt::format(fmt::runtime(pattern), value));
            } else {
                log.push_back(pattern);
            }
        });
    }

    std::vector<std::string> Taken() { return std::exchange(log, {}); }

    std::vector<std::string> After(const Hand& hand) {
        app.Play(hand);
        return Taken();
    }

    std::vector<std::string> log;
    Testing::TestApplication app;
};

}  // namespace Engine
