#pragma once

#include <optional>
#include <vector>

#include "core/chart/Judgement.h"
#include "core/chart/Lane.h"
#include "engine/base/Color.h"
#include "engine/object/Object.h"

namespace Zentile {

enum class JudgeErrorScale {
    /// Steps of 4 ms, as the timing adjustment counts.
    Normal,
    Millisecond,
    /// Sixtieths of a second.
    F60,
};

/// Writes on a panel by how much its judgement was off: with a plus when early, with a minus when late.
class PlayJudgeErrorView final : public Engine::Component {
public:
    /// Sets the texts of the lane, and plays "Show" on their animators unless the error comes to 0. An error
    /// outside the valid range is not shown, nor on the normal scale one below the lower threshold.
    void Show(const JudgeResult& result, Lane lane);

    void Describe(Engine::Fields& fields) override;

    /// When set, no error at all is shown.
    bool SuppressedJustError = false;
    JudgeErrorScale ErrorScale = JudgeErrorScale::Normal;

private:
    struct Range {
        int min = 0;
        int max = 0;

        bool Contains(std::int64_t value) const { return min <= value && value <= max; }
        void Describe(Engine::Fields& fields);
    };

    struct Element {
        Lane lane{};
        Engine::Ref<Engine::Object> view;

        void Describe(Engine::Fields& fields);
    };

    std::optional<std::int64_t> Scaled(std::int64_t error, Lane lane) const;
    void Write(Engine::Object& view, std::int64_t amount) const;

    std::vector<Element> _elements;
    Engine::Color _fastJudgeColor{0, 0, 1, 1};
    Engine::Color _lateJudgeColor{1, 0, 0, 1};
    Engine::Color _justJudgeColor;
    Range _validErrorRange{-30, 30};
    std::int64_t _lowerThreshold = 20;
};

}  // namespace Zentile
