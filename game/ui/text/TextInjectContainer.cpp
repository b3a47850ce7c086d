/*
 * Keeps a list of keys with values and, as the text's preprocessor, writes the values over the
 * bracketed keys. Setting a value has the text parsed again, which brings it back through
 * `Preprocess`.
 */
#include "ui/text/TextInjectContainer.h"

#include <algorithm>

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<TextInjectContainer> registration;
}

void TextInjectContainer::Pattern::Describe(Fields& fields) {
    fields.Required("key", key);
    fields.Optional("value", value);
}

void TextInjectContainer::Describe(Fields& fields) {
    fields.Optional("patterns", _patterns);
}

std::optional<std::string> TextInjectContainer::Get(std::string_view variable) const {
    const auto pattern = std::ranges::find(_patterns, variable, &Pattern::key);
    return pattern == _patterns.end() ? std::nullopt : std::optional(pattern->value);
}

void TextInjectContainer::Set(std::string_view variable, std::string value) {
    const auto pattern = std::ranges::find(_patterns, variable, &Pattern::key);
    if (pattern == _patterns.end()) return;
    pattern->value = std::move(value);
    // While this is disabled it is not the text's preprocessor, so the value is only kept, and
    // shows once it is enabled again.
    TextView().ParseAgain();
}

std::optional<std::string> TextInjectContainer::Preprocess(std::string text) {
    for (const Pattern& pattern : _patterns) FillPlaceholder(text, pattern.key, pattern.value);
    return text;
}

}  // namespace Zentile
