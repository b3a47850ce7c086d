#include "engine/base/Utf8.h"
#include "engine/content/Registration.h"
#include "engine/controls/InputField.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Lets the button beside it be pressed only while the input `field` holds more than blanks.
class NeedsText final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Beside("button", _button);
        fields.Required("field", _field);
    }

private:
    void Start() override {
        _field->Values().Subscribe(*this, [this](const std::string& text) {
            const std::u32string blanks = U" \n\u3000";
            _button->SetInteractable(Utf8::Decode(text).find_first_not_of(blanks) != std::u32string::npos);
        });
    }

    Ref<Button> _button;
    Ref<InputField> _field;
};

const Registration<NeedsText> registration;

}  // namespace
}  // namespace Zentile
