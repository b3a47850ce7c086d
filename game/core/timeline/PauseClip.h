#pragma once

#include "core/timeline/ControlPropagator.h"
#include "engine/base/EnumNames.h"

namespace Zentile {

/// Pauses the timeline when playback passes one edge of its clip. A seek over that edge does not.
class PauseClipControl final : public Engine::ClipBehaviour {
public:
    enum class Position { Start, End };

    PauseClipControl(Position mode, ControlPropagator& propagator) : _mode(mode), _propagator(propagator) {}

    void PassedStart() override { PauseAt(Position::Start); }
    void PassedEnd() override { PauseAt(Position::End); }

private:
    void PauseAt(Position edge);

    Position _mode;
    Engine::Ref<ControlPropagator> _propagator;
};

std::span<const Engine::EnumName<PauseClipControl::Position>> NamesOf(PauseClipControl::Position);

/// The clip of a `PauseClipControl`, written in a timeline as `PauseClip: {mode: End}`.
class PauseClip final : public Engine::TimelineClip {
public:
    void Describe(Engine::Fields& fields) override;
    std::unique_ptr<Engine::ClipBehaviour> CreateBehaviour(Engine::TimelinePlayer& player) const override;

private:
    PauseClipControl::Position _mode = PauseClipControl::Position::Start;
};

}  // namespace Zentile
