/*
 * Asks ICU where lines may begin and turns its positions, which count UTF-16 units, into one flag
 * for each character. For `BetweenPhrases`, `JoinWords` then takes some of these breaks back.
 */
#include "engine/text/LineBreaks.h"

#include <unicode/brkiter.h>

#include <memory>

#include "engine/base/Errors.h"

namespace Engine {
namespace {

bool IsHiragana(char32_t code) {
    return code >= U'ぁ' && code <= U'ゟ';
}

/// Takes back the breaks before what is too short for a phrase: in hiragana it is mostly the end of a word.
void JoinWords(std::u32string_view text, std::vector<bool>& mayBegin) {
    constexpr std::size_t kShortest = 5;
    std::size_t next = text.size();
    for (std::size_t i = text.size(); i-- > 1;) {
        if (!mayBegin[i]) continue;
        // Trailing spaces and line ends do not count; a piece made only of them has length 0,
        // since npos + 1 wraps round.
        const std::size_t length = text.substr(i, next - i).find_last_not_of(U"\n ") + 1;
        if (length < kShortest && IsHiragana(text[i - 1]) && IsHiragana(text[i])) mayBegin[i] = false;
        // Moves on even when the break was taken back, so lengths are those of ICU's pieces, not
        // of joined ones.
        next = i;
    }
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
    // Steps by whole code points: a surrogate pair is two units but gets one flag.
    for (int unit = 0; unit < units.length(); unit = units.moveIndex32(unit, 1)) {
        mayBegin.push_back(unit == next);
        if (unit == next) next = breaks->next();
    }
    if (kind == LineBreaks::BetweenPhrases) JoinWords(text, mayBegin);
    return mayBegin;
}

}  // namespace Engine
