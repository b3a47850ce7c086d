#include "engine/locale/TextPattern.h"

#include <unicode/regex.h>

namespace Engine {

namespace {

/// The limit of one search, in ICU's own unit, which counts work and not time: a step takes about a
/// millisecond.
constexpr int kMostSteps = 10;

}  // namespace

struct TextPattern::Matcher {
    Matcher(std::string_view pattern, UErrorCode& status)
        : regex(icu::UnicodeString::fromUTF8(pattern), UREGEX_CASE_INSENSITIVE, status) {}

    icu::RegexMatcher regex;
};

std::optional<TextPattern> TextPattern::Compile(std::string_view pattern) {
    UErrorCode status = U_ZERO_ERROR;
    auto matcher = std::make_shared<Matcher>(pattern, status);
    matcher->regex.setTimeLimit(kMostSteps, status);
    if (U_FAILURE(status)) return std::nullopt;
    return TextPattern(std::move(matcher));
}

std::optional<bool> TextPattern::OccursIn(std::string_view text) const {
    const icu::UnicodeString input = icu::UnicodeString::fromUTF8(text);
    UErrorCode status = U_ZERO_ERROR;
    const bool isFound = _matcher->regex.reset(input).find(status);
    if (U_FAILURE(status)) return std::nullopt;
    return isFound;
}

}  // namespace Engine
