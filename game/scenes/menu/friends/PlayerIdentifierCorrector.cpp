/*
 * Reduces what is typed or pasted to the digits of a player id, and submits the id once it is
 * complete. `Correct` works on the field's raw text and rewrites it until it holds nothing but
 * digits; `PreprocessText` builds the printed form, with prefix and separators, for the label and
 * for the submission alike.
 */
#include "scenes/menu/friends/PlayerIdentifierCorrector.h"

#include <algorithm>

#include "core/util/Debug.h"
#include "engine/base/Strings.h"
#include "engine/base/Utf8.h"
#include "engine/content/Registration.h"
#include "engine/stream/TimeOperators.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<PlayerIdentifierCorrector> registration;

constexpr char kDigitPlace = '*';

}  // namespace

void PlayerIdentifierCorrector::Describe(Fields& fields) {
    fields.Optional("prefix", _prefix);
    fields.Optional("format", _format);
}

void PlayerIdentifierCorrector::Start() {
    if (!_inputField) return;
    // A limit would cut a pasted id, whose prefix and hyphens count.
    _inputField->SetLimit(0);
    _inputField->SetSelectsAllOnFocus(false);
    _inputField->SetResetsOnCancel(false);
    // The label prints through this object, so the field's own text stays bare digits and can be
    // compared in `Correct`.
    _inputField->Label()->SetPreprocessor(this);
    AfterQuietFrame(_inputField->Changes()).Subscribe(*this, [this](const std::string& text) {
        Correct(text);
    });
}

std::size_t PlayerIdentifierCorrector::InputCapacity() const {
    return static_cast<std::size_t>(std::ranges::count(_format, kDigitPlace));
}

void PlayerIdentifierCorrector::Correct(const std::string& text) {
    Debug::Log("[Player Identifier Corrector] On Value Changed ({})", text);
    // With room for six digits, "12-3456789" becomes "123456".
    const std::string digits = DigitsIn(text).substr(0, InputCapacity());
    // That is a change too, and comes back here.
    if (digits != text) return _inputField->SetText(digits);
    if (digits.size() == InputCapacity()) _onSubmit.Emit(PreprocessText(digits).value_or(""));
}

std::optional<std::string> PlayerIdentifierCorrector::PreprocessText(std::string text) const {
    if (text.empty()) return text;
    if (_inputField && _inputField->ShowsPlaceholder()) return std::nullopt;

    // Until it is corrected the text may hold anything, kana too.
    const std::u32string typed = Utf8::Decode(text);
    std::u32string printed;
    auto next = typed.begin();
    // With three places, a hyphen and three more places, 12345 prints as 123-45 after the prefix.
    for (const char32_t place : Utf8::Decode(_format)) {
        // Stops before a separator that no digit follows yet, so 123 prints without a hanging
        // hyphen.
        if (next == typed.end()) break;
        printed += place == kDigitPlace ? *next++ : place;
    }
    return _prefix + Utf8::Encode(printed);
}

}  // namespace Zentile
