#include "engine/text/LineBreaks.h"

#include <unicode/brkiter.h>

#include <memory>

#include "engine/base/Errors.h"

namespace Engine {
namespace {

bool IsHiragana(char32_t code) {
    return code >= U'ぁ' && code <= U'ゟ';
}

}  // namespace

std::vector<bool> FindLineBreaks(std::u32string_view text, LineBreaks kind) {
    const icu::Locale rules(kind == LineBreaks::Allowed ? "ja@lb=strict" : "ja@lb=strict;lw=phrase");
    UErrorCode status = U_ZERO_ERROR;
    const std::unique_ptr<icu::BreakIterator> breaks(icu::BreakIterator::createLineInstance(rules, status));
    if (U_FAILURE(status)) throw Error(std::string("No line breaking rules: ") + u_errorName(status));

    icu::UnicodeString units;
    for (const char32_t code : text) units.append(static_cast<UChar32>(code));
    breaks->setText(units);

    std::vector<bool> mayBegin;
    int next = breaks->first();
    for (int unit = 0; unit < units.length(); unit = units.moveIndex32(unit, 1)) {
        mayBegin.push_back(unit == next);
        if (unit == next) next = breaks->next();
    }
    if (kind == LineBreaks::Allowed) return mayBegin;
    // Where hiragana meet, what is taken for two phrases is often one word.
    for (std::size_t i = 1; i < text.size(); ++i) {
        if (IsHiragana(text[i - 1]) && IsHiragana(text[i])) mayBegin[i] = false;
    }
    return mayBegin;
}

}  // namespace Engine
