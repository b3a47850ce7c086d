#pragma once

#include <string_view>
#include "engine/base/Result.h"

namespace Engine {

/// Hands an address to the device's browser; a service.
class UrlOpener {
public:
    virtual ~UrlOpener() = default;

    /// Addresses come from servers and from other players' texts, so all but http and https are refused.
    virtual Result<> Open(std::string_view url) = 0;
};

/// True for an address that begins with "http://" or "https://", in any case.
bool IsWebAddress(std::string_view url);

}  // namespace Engine
