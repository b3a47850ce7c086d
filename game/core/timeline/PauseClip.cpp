/*
 * Builds the behaviour that pauses at the configured edge, and names the two edges for timeline
 * texts.
 */
#include "core/timeline/PauseClip.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<PauseClip> registration;
}

std::span<const EnumName<PauseClipControl::Position>> NamesOf(PauseClipControl::Position) {
    using enum PauseClipControl::Position;
    static constexpr EnumName<PauseClipControl::Position> kNames[] = {{Start, "Start"}, {End, "End"}};
    return kNames;
}

void PauseClipControl::PauseAt(Position edge) {
    // Both edges report here and only the configured one acts, so a clip pauses once per pass.
    if (edge == _mode) _propagator->Pause();
}

void PauseClip::Describe(Fields& fields) {
    fields.Optional("mode", _mode);
}

std::unique_ptr<ClipBehaviour> PauseClip::CreateBehaviour(TimelinePlayer& player) const {
    return std::make_unique<PauseClipControl>(_mode, player.GetObject().GetOrAdd<ControlPropagator>());
}

}  // namespace Zentile
