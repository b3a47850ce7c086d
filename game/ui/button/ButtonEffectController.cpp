/*
 * Turns a button's pointer events and clicks into triggers on the animator of the same object.
 * Start subscribes three handlers, and the trigger names come from the fields, with defaults. A
 * press is remembered from Push to Release, so a release is sent only after a push that was.
 */
#include "engine/content/Registration.h"
#include "engine/controls/Button.h"
#include "engine/motion/animator/Animator.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Tells the animator beside it, by triggers, what happens to a plain button. "Ui/Buttons/Press.animator"
/// understands them.
class ButtonEffectController final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Optional("button", _button);
        fields.Optional("pushTrigger", _pushTrigger);
        fields.Optional("releaseTrigger", _releaseTrigger);
        fields.Optional("enterTrigger", _enterTrigger);
    }

private:
    void AddNeeded(Object& object) override { object.GetOrAdd<Animator>(); }

    void Start() override {
        _button->OnPointerDown().Subscribe(*this, [this] { Push(); });
        _button->OnPointerUp().Subscribe(*this, [this] { Release(); });
        _button->OnClick().Subscribe(*this, [this] { Fire(_enterTrigger); });
    }

    void Push() {
        if (!_button->IsInteractable()) return;
        Fire(_pushTrigger);
        _isTriggered = true;
    }

    void Release() {
        // Asks the flag, not the button: a button disabled while held still gets its release, and
        // a press refused by Push gets none.
        if (std::exchange(_isTriggered, false)) Fire(_releaseTrigger);
    }

    void Fire(std::string_view trigger) const { GetObject().Get<Animator>()->SetTrigger(trigger); }

    Ref<Button> _button;
    std::string _pushTrigger = "push";
    std::string _releaseTrigger = "release";
    std::string _enterTrigger = "enter";
    bool _isTriggered = false;
};

const Registration<ButtonEffectController> registration;

}  // namespace
}  // namespace Zentile
