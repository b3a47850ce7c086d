#include "engine/base/Utf8.h"
#include "engine/content/Registration.h"
#include "engine/controls/InputField.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Lets the button beside it be pressed only while the input `field` shows something.
class NeedsText final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Beside("button", _button);
        fields.Required("field", _field);
    }

private:
    void Start() override {
        _field->Values().Subscribe(
            *this, [this](const std::string& text) { _button->SetInteractable(!Utf8::IsBlank(text)); });
    }

    Ref<Button> _button;
    Ref<InputField> _field;
};

const Registration<NeedsText> registration;

}  // namespace
}  // namespace Zentile
