#pragma once

#include "engine/controls/InputField.h"
#include "engine/text/Text.h"

namespace Zentile {

/// Makes the input field beside it one for a player's id. The field holds digits only, and shows them in the
/// id's printed form: 1234 reads "ZADE-123-4".
class PlayerIdentifierCorrector final : public Engine::Component, public Engine::TextPreprocessor {
public:
    /// Emits each complete id, in its printed form.
    Engine::Stream<std::string> OnSubmit() const { return _onSubmit.AsStream(); }
    void Clear() { _inputField->SetText(""); }

    std::string InputFormat() const { return _prefix + _format; }
    /// The number of digits in a complete id.
    std::size_t InputCapacity() const;

    /// The printed form of what was typed; none while the placeholder shows.
    std::optional<std::string> PreprocessText(std::string text) const;

    void Describe(Engine::Fields& fields) override;

private:
    void Wake() override { _inputField = GetObject().Get<Engine::InputField>(); }
    void Start() override;
    void Destroyed() override { _inputField->Label()->SetPreprocessor(nullptr); }
    std::optional<std::string> Preprocess(std::string text) override {
        return PreprocessText(std::move(text));
    }
    void Correct(const std::string& text);

    std::string _prefix = "ZADE-";
    /// The printed form after the prefix, in which each "*" is the place of a digit.
    std::string _format = "***-***-***";
    Engine::Ref<Engine::InputField> _inputField;
    Engine::Subject<std::string> _onSubmit{*this};
};

}  // namespace Zentile
