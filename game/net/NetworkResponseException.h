#pragma once

#include <string>

#include "engine/base/Errors.h"
#include "net/StatusCode.h"

namespace Net {

/// A condition of the server under which no scene can go on. It passes through commands and caches to the
/// top of the scene's flow. `what()` is the text for the player.
struct NetworkResponseException : Engine::Error {
    explicit NetworkResponseException(StatusCode code = {}, const std::string& message = {})
        : Error(message), Code(code) {}

    StatusCode Code;
};

struct MaintainanceModeException : NetworkResponseException {
    using NetworkResponseException::NetworkResponseException;
};

/// The application must be updated.
struct NoSupportedVersionException : NetworkResponseException {
    using NetworkResponseException::NetworkResponseException;
};

/// The downloaded content is out of date.
struct NoSupportedAssetException : NetworkResponseException {
    using NetworkResponseException::NetworkResponseException;
};

/// The session has ended, as when the account signed in on another device.
struct NoPermissionConnectionException : NetworkResponseException {
    using NetworkResponseException::NetworkResponseException;
};

}  // namespace Net
