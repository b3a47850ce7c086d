/*
 * Hands a cache the one key it owns, and emits only once `OnParse` has returned without throwing.
 */
#include "net/request/ResponseCache.h"

using namespace Engine;

namespace Net {

void ResponseCacheBase::Parse(const JsonObject& result) {
    const Json* value = result.Find(ResponseName());
    if (!value) return;
    OnParse(*value);
    _onParseEnd.Emit();
}

std::string TextOf(const Json& value) {
    if (const auto* text = value.As<std::string>()) return *text;
    return value.IsNull() ? std::string() : value.ToText();
}

}  // namespace Net
