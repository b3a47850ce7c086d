#include "audio/effects/SoundEffectController.h"
#include "engine/content/Registration.h"
#include "engine/controls/Control.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Plays the "sound" of every control that is clicked, from the track of the controller beside it. The game
/// has one, on the overlay that outlives the scenes.
class ControlSoundPlayer final : public Component {
    void AddNeeded(Object& object) override { object.GetOrAdd<SoundEffectController>(); }

    void Wake() override {
        Control::OnSound().Subscribe(*this, [this](const std::string& label) {
            GetObject().Get<SoundEffectController>()->PlayBy(label);
        });
    }
};

const Registration<ControlSoundPlayer> registration;

}  // namespace
}  // namespace Zentile
