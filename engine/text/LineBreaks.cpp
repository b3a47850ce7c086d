#include "engine/text/LineBreaks.h"

#include <unicode/brkiter.h>

#include <memory>

#include "engine/base/Errors.h"

namespace Engine {

std::vector<bool> FindLineBreaks(std::u32string_view text) {
    UErrorCode status = U_ZERO_ERROR;
    const std::unique_ptr<icu::BreakIterator> breaks(
        icu::BreakIterator::createLineInstance(icu::Locale("ja@lb=strict"), status));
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
    return mayBegin;
}

}  // namespace Engine
