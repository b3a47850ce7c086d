#include "engine/content/Registration.h"
#include "engine/controls/Button.h"
#include "ui/motion/AnimationSequenceController.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Lets a button skip a sequence, which is the one beside it unless another is set.
class AnimationSequenceCanceler final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Optional("button", _button);
        fields.Beside("animationController", _animationController);
    }

private:
    void Start() override {
        _button->OnClick().Subscribe(*this, [this] { _animationController->Stop(); });
    }

    Ref<Button> _button;
    Ref<AnimationSequenceController> _animationController;
};

const Registration<AnimationSequenceCanceler> registration;

}  // namespace
}  // namespace Zentile
