#include "engine/outside/UrlOpener.h"

#include "engine/base/Strings.h"

namespace Engine {

bool IsWebAddress(std::string_view url) {
    const std::string lower = ToLower(url);
    return lower.starts_with("http://") || lower.starts_with("https://");
}

}  // namespace Engine
