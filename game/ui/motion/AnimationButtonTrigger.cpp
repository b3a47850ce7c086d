#include "engine/content/Registration.h"
#include "engine/controls/Button.h"
#include "engine/motion/animator/Animator.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Fires an animator's trigger at a click: in the state `stateLabel`, or in any while that is empty.
class AnimationButtonTrigger final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Beside("animator", _animator);
        fields.Optional("triggerButton", _triggerButton);
        fields.Optional("stateLabel", _stateLabel);
        fields.Required("triggerLabel", _triggerLabel);
    }

private:
    void Start() override {
        _triggerButton->OnClick()
            .Filter([this] { return _stateLabel.empty() || _animator->CurrentState() == _stateLabel; })
            .Subscribe(*this, [this] {
                _animator->SetTrigger(_triggerLabel);
                // What comes next stands under the same button, and nobody has read it yet.
                _triggerButton->GetObject().MarkAppeared();
            });
    }

    Ref<Animator> _animator;
    Ref<Button> _triggerButton;
    std::string _stateLabel;
    std::string _triggerLabel;
};

const Registration<AnimationButtonTrigger> registration(PerObject::Several);

}  // namespace
}  // namespace Zentile
