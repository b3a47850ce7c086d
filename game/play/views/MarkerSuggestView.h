#pragma once

#include <optional>
#include <vector>

#include "core/chart/Lane.h"
#include "engine/motion/animator/Animator.h"
#include "play/views/IConductor.h"

namespace Zentile {

/// The start hint: it marks the panels of the first notes, so that the hands are there in time.
class MarkerSuggestView final : public Engine::Component {
public:
    /// How long the hint takes to fade, in ms of song time.
    static constexpr std::int64_t Duration = 333;

    /// Plays "Show" on these panels; "Hide" follows the song, and is over at `targetTiming` (ms).
    void Show(std::int64_t targetTiming, std::vector<Lane> lanes);
    /// Stops following the song. The panels stay as they are.
    void Clear() { _targetTiming.reset(); }

    void Describe(Engine::Fields& fields) override;

    Engine::Ref<IConductor> Conductor;

private:
    struct Element {
        Lane lane{};
        Engine::Ref<Engine::Animator> animator;

        void Describe(Engine::Fields& fields);
    };

    void Update() override;
    void Play(std::string_view state, float time);

    std::vector<Element> _elements;
    std::optional<std::int64_t> _targetTiming;
    std::vector<Lane> _displayedLanes;
};

}  // namespace Zentile
