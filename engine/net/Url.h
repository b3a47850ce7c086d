#pragma once

#include <string>
#include <string_view>

namespace Engine::Url {

/// A text as one value of a query: every byte but ASCII letters, digits and "-._~" is percent-encoded.
std::string EscapeForQuery(std::string_view text);

/// Whether the address has the scheme "https", in any case.
bool IsHttps(std::string_view url);

}  // namespace Engine::Url
