#pragma once

#include "engine/base/Log.h"
#include "engine/outside/UrlOpener.h"

namespace Zentile {

/// Opens a page in the device's browser. False, with the reason in the log, when that cannot be done.
inline bool OpenInBrowser(std::string_view url) {
    const Engine::Result<> opened = Engine::UrlOpener::Current().Open(url);
    if (!opened) Engine::Log::Warning("The browser does not open: {}", opened.Why().message);
    return static_cast<bool>(opened);
}

}  // namespace Zentile
