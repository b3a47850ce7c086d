#include "engine/content/Registration.h"
#include "engine/controls/Toggle.h"
#include "engine/motion/animator/Animator.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Plays the states of the animator beside it as a toggle is pressed, let go and flipped by the player.
/// "Ui/Buttons/Press.animator" has them.
class ToggleEffectController final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Optional("target", _target);
        fields.Optional("pushState", _pushState);
        fields.Optional("releaseState", _releaseState);
        fields.Optional("enterState", _enterState);
    }

private:
    void AddNeeded(Object& object) override { object.GetOrAdd<Animator>(); }

    void Start() override {
        _target->OnPointerDown().Subscribe(*this, [this] {
            _isPushed = true;
            Play(_pushState);
        });
        _target->OnPointerUp().Subscribe(*this, [this] { Play(_releaseState); });
        _target->Values().Subscribe(*this, [this] {
            if (std::exchange(_isPushed, false)) Play(_enterState);
        });
    }

    void Play(std::string_view state) const { GetObject().Get<Animator>()->Play(state, 0); }

    Ref<Toggle> _target;
    std::string _pushState = "Push";
    std::string _releaseState = "Idle";
    std::string _enterState = "Enter";
    bool _isPushed = false;
};

const Registration<ToggleEffectController> registration;

}  // namespace
}  // namespace Zentile
