/*
 * Supplies the behaviour that sends playback from the clip's end back to its start, by way of the
 * propagator, so that a nested timeline moves its parent.
 */
#include "core/timeline/LoopClip.h"

#include "core/timeline/ControlPropagator.h"
#include "core/util/Debug.h"
#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<LoopClip> registration;

class LoopClipControl final : public ClipBehaviour {
public:
    LoopClipControl(const LoopClip& clip, ControlPropagator& propagator)
        : _clip(clip), _propagator(propagator) {}

    void PassedEnd() override {
        Debug::Log("[LoopClip] loop to {0}", _clip.Start());
        _propagator->SetTime(_clip.Start());
    }

private:
    // Only a reference, so the clip must outlive its behaviour.
    const LoopClip& _clip;
    Ref<ControlPropagator> _propagator;
};

}  // namespace

void LoopClip::Describe(Fields& fields) {
    fields.Optional("count", _count);
}

std::unique_ptr<ClipBehaviour> LoopClip::CreateBehaviour(TimelinePlayer& player) const {
    // Adds a propagator when the player's object has none.
    return std::make_unique<LoopClipControl>(*this, player.GetObject().GetOrAdd<ControlPropagator>());
}

}  // namespace Zentile
