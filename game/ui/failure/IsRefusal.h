#pragma once

#include "net/StatusCode.h"

namespace Zentile {

/// Whether the server has looked at a command and said no. A lost connection, trouble of the server's own and
/// a gateway that asks for patience may all pass.
constexpr bool IsRefusal(Net::StatusCode result) {
    using enum Net::StatusCode;
    constexpr Net::StatusCode kTooManyRequests{429};
    if (result == ProxyAuthenticationRequired || result == RequestTimeout || result == kTooManyRequests)
        return false;
    return (result >= BadRequest && result < InternalServerError) || result >= SystemError;
}

}  // namespace Zentile
