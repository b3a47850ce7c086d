/*
 * Looks up headers without regard to case and puts a response into words for the log, where a
 * failure's message takes precedence over the status.
 */
#include "engine/net/HttpMessage.h"

#include <fmt/core.h>

#include "engine/base/Strings.h"

namespace Engine {

std::optional<std::string> FindHeader(const HttpHeaders& headers, std::string_view name) {
    const std::string wanted = ToLower(name);
    for (const auto& [key, value] : headers) {
        if (ToLower(key) == wanted) return value;
    }
    return std::nullopt;
}

std::string HttpResponse::Describe() const {
    return failure ? failure->message : fmt::format("HTTP status {}", status);
}

}  // namespace Engine
