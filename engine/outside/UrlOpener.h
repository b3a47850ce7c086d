#pragma once

#include <string_view>
#include "engine/base/Result.h"
#include "engine/lifetime/Services.h"

namespace Engine {

/// True for an address that begins with "http://" or "https://", in any case.
bool IsWebAddress(std::string_view url);

/// Hands an address to the device's browser; a service. This class asks the `Platform`.
class UrlOpener {
public:
    static UrlOpener& Current() { return Services::State<UrlOpener>(); }

    virtual ~UrlOpener() = default;

    /// Addresses come from servers and from texts, so all but web addresses are refused.
    Result<> Open(std::string_view url);

private:
    virtual Result<> OpenInBrowser(std::string_view url);
};

}  // namespace Engine
