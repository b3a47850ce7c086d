/*
 * Lets only web addresses through to a replaceable step that starts the browser. A refused address
 * and a failed start end alike: in a warning, a notice with the address, and false.
 */
#include "engine/outside/UrlOpener.h"

#include "engine/base/Strings.h"
#include "engine/outside/DesktopOpener.h"
#include "engine/outside/Notice.h"
#include "engine/platform/Platform.h"

namespace Engine {

bool IsWebAddress(std::string_view url) {
    const std::string lower = ToLower(url);
    return lower.starts_with("http://") || lower.starts_with("https://");
}

Task<bool> UrlOpener::Open(std::string url) {
    co_await InProcessHome();
    const Result<> opened =
        IsWebAddress(url) ? co_await OpenInBrowser(url) : Failure{"only web addresses are opened"};
    if (opened) co_return true;
    Log::Warning("The browser does not open {}: {}", url, opened.Why().message);
    ShowNotice("Outside/BrowserNotice", url);
    co_return false;
}

Task<Result<>> UrlOpener::OpenInBrowser(std::string url) {
    if (Services::Get<Platform>().HasWindow()) return OpenOnDesktop(std::move(url));
    Log::Info("No screen to open {} on", url);
    return Done(Result<>());
}

}  // namespace Engine
