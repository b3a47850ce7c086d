#include "engine/outside/UrlOpener.h"

#include "engine/base/Strings.h"
#include "engine/platform/Platform.h"

namespace Engine {

bool IsWebAddress(std::string_view url) {
    const std::string lower = ToLower(url);
    return lower.starts_with("http://") || lower.starts_with("https://");
}

Result<> UrlOpener::Open(std::string_view url) {
    if (!IsWebAddress(url)) return Failure{"only web addresses are opened"};
    return OpenInBrowser(url);
}

Result<> UrlOpener::OpenInBrowser(std::string_view url) {
    return Services::Get<Platform>().OpenUrl(url);
}

}  // namespace Engine
