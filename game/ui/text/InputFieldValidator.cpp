#include "engine/base/Utf8.h"
#include "engine/content/Registration.h"
#include "engine/controls/InputValidator.h"

namespace Zentile {
namespace {

using namespace Engine;

/// A data asset for the `validator` of an input field: it takes its `validCharacters` and no others. No scene
/// places it yet.
class InputFieldValidator final : public InputValidator {
public:
    void Describe(Fields& fields) override {
        std::string validCharacters;
        fields.Optional("validCharacters", validCharacters);
        _validCharacters = Utf8::Decode(validCharacters);
    }

    bool Accepts(std::u32string_view, std::size_t, char32_t character) const override {
        return _validCharacters.find(character) != std::u32string::npos;
    }

private:
    std::u32string _validCharacters;
};

const Registration<InputFieldValidator> registration;

}  // namespace
}  // namespace Zentile
