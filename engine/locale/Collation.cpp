/*
 * Compares UTF-8 texts with one Japanese ICU collator that all comparisons share.
 */
#include "engine/locale/Collation.h"

#include <unicode/coll.h>

#include <memory>

#include "engine/base/Errors.h"

namespace Engine::Collation {
namespace {

std::unique_ptr<const icu::Collator> OpenCollator() {
    UErrorCode status = U_ZERO_ERROR;
    std::unique_ptr<const icu::Collator> collator(
        icu::Collator::createInstance(icu::Locale::getJapanese(), status));
    if (U_FAILURE(status)) throw Error(std::string("no collation rules: ") + u_errorName(status));
    return collator;
}

}  // namespace

std::weak_ordering Compare(std::string_view a, std::string_view b) {
    // Opened by the first call, even when several threads race to it; if opening throws, the next
    // call tries again.
    static const auto kCollator = OpenCollator();
    UErrorCode status = U_ZERO_ERROR;
    // ICU's results are -1, 0 and 1, so comparing with 0 gives the ordering.
    return static_cast<int>(kCollator->compareUTF8(a, b, status)) <=> 0;
}

}  // namespace Engine::Collation
