#include "engine/content/Registration.h"
#include "engine/controls/Button.h"
#include "engine/controls/Slider.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Has the button beside it move a slider by `step`. A level of a long slider is narrower than a finger.
class SliderStepButton final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Required("slider", _slider);
        fields.Required("step", _step);
        fields.Beside("button", _button);
    }

private:
    void Start() override {
        _button->OnClick().Subscribe(*this, [this] { _slider->SetValue(_slider->Value() + _step); });
    }

    Ref<Slider> _slider;
    Ref<Button> _button;
    float _step = 0;
};

const Registration<SliderStepButton> registration;

}  // namespace
}  // namespace Zentile
