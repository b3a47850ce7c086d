#pragma once

namespace Zentile {

enum class LanePhase {
    None,
    /// The panel went down in this frame.
    Press,
    /// The panel is still down.
    Pressed,
    /// The panel came up in this frame.
    Release,
};

/// The state of one panel in one frame. Times are seconds of real time, as touches are stamped.
struct ILaneInputProperty {
    /// When the panel went down.
    double BeginTime = 0;
    /// The moment of the phase: the press, the latest touch on the panel, or the lift.
    double Time = 0;
    LanePhase Phase = LanePhase::None;
    /// At a press: whether the finger came from beside the panel, and not down on it.
    bool IsSlide = false;

    bool IsDown() const { return Phase == LanePhase::Press || Phase == LanePhase::Pressed; }

    bool operator==(const ILaneInputProperty&) const = default;
};

}  // namespace Zentile
