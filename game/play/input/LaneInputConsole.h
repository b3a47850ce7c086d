#pragma once

#include <array>
#include <optional>

#include "play/input/LanePanelView.h"
#include "play/input/TouchSampler.h"
#include "play/judge/ILaneInputProperty.h"

namespace Zentile {

/// Turns the touches of each frame into the states of the panels below it, before any update of that frame
/// runs, and lights those that are down.
///
/// A panel is down while any finger lies on it and nothing that catches pointers lies above. A press carries
/// the time of the earliest touch, however brief. A lift still counts as down in its own frame, and is a
/// release with the time of the lift in the next.
class LaneInputConsole final : public Engine::Component {
public:
    /// Adds the sampling step to the frame. Called at start-up; before it, no console hears a touch.
    static void Initialize();

    /// The state of a panel in this frame; none while the panel is idle.
    std::optional<ILaneInputProperty> Get(Lane lane) const;

    /// The panel of a lane; none when there is none.
    Engine::Ref<LanePanelView> Panel(Lane lane) const;
    /// Where that panel lies, in screen pixels; empty when there is none.
    Engine::Box operator[](Lane lane) const;

    /// How far beyond its edges each panel can be touched, in canvas units. A touch where two overlap presses
    /// both.
    int PanelColliderPadding() const { return _panelRaycastPadding; }
    void SetPanelColliderPadding(int padding);

private:
    /// The times of the first and the last touch that a panel had in one frame, and whether no finger came
    /// down on it.
    struct Touched {
        double first;
        double last;
        bool isSlide;
    };
    using TouchedPanels = std::array<std::optional<Touched>, kLaneCount>;

    void Wake() override;
    void Enabled() override;
    void Disabled() override;
    void Update() override;

    void Process();
    void Relate(const Engine::Touch& touch, TouchedPanels& touched) const;
    void RelateKey(const Engine::Touch& key, TouchedPanels& touched);
    static ILaneInputProperty Next(ILaneInputProperty state, std::optional<Touched> touched);

    std::vector<Engine::Ref<LanePanelView>> _views;
    std::array<ILaneInputProperty, kLaneCount> _properties;
    int _panelRaycastPadding = 0;
    std::optional<TouchSampler> _sampler;
    Engine::Subscription _sampling;
};

}  // namespace Zentile
