#pragma once

#include <string>
#include "engine/base/Result.h"
#include "engine/lifetime/Services.h"
#include "engine/task/Task.h"

namespace Engine {

/// True for an address that begins with "http://" or "https://", in any case.
bool IsWebAddress(std::string_view url);

/// Shows pages in the device's browser; a service. This class starts the desktop's opener. Without a window
/// it only logs the address.
class UrlOpener {
public:
    static UrlOpener& Current() { return Services::State<UrlOpener>(); }

    virtual ~UrlOpener() = default;

    /// Opens a page. Addresses come from servers and from texts, so all but web addresses are refused. Gives
    /// false when the page did not open; a notice has told the player so, and only those who wait for what
    /// the player does there need to look.
    Task<bool> Open(std::string url);

private:
    virtual Task<Result<>> OpenInBrowser(std::string url);
};

}  // namespace Engine
