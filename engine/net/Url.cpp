/*
 * Percent-encodes query values and recognises https addresses.
 */
#include "engine/net/Url.h"

#include <fmt/core.h>

#include "engine/base/Strings.h"

namespace Engine::Url {

std::string EscapeForQuery(std::string_view text) {
    std::string escaped;
    for (const char c : text) {
        const bool isPlain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
                             c == '-' || c == '.' || c == '_' || c == '~';
        // The cast keeps bytes above 127 from being formatted as negative numbers: a UTF-8 "é"
        // becomes "%C3%A9", a space "%20".
        escaped += isPlain ? std::string(1, c) : fmt::format("%{:02X}", static_cast<unsigned char>(c));
    }
    return escaped;
}

bool IsHttps(std::string_view url) {
    return ToLower(url).starts_with("https://");
}

}  // namespace Engine::Url
