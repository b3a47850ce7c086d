#pragma once

#include <optional>
#include <string>

#include "net/StatusCode.h"
#include "net/transport/WebException.h"

namespace Net {

/// Why a request has no reply to decode.
struct RequestFailure {
    StatusCode code;
    /// The reason as it is written to the log.
    std::string error;
    /// The text that the player is shown.
    std::string userError;
};

namespace RequestStatus {

/// The player's text for a failure: its tag in brackets, a line break and the game's apology.
std::string GetStatusMessage(StatusCode code, const std::optional<WebException>& exception = std::nullopt);

/// The HTTP status when the server answered with an error status, else `defaultCode`.
StatusCode GetStatusCode(StatusCode defaultCode, const std::optional<WebException>& exception);

/// A failure with the code and the text that the two functions above give.
RequestFailure Fail(StatusCode defaultCode, std::string error,
                    const std::optional<WebException>& exception = std::nullopt);

}  // namespace RequestStatus
}  // namespace Net
