#pragma once

#include <optional>

namespace Net {

/// What the network did wrong. The number is part of the tag that the player sees and quotes to the support,
/// "【code_webstatus】" or "【code_7_httpstatus】", so a member keeps its number for good.
enum class WebStatus {
    NameResolutionFailure = 1,
    ConnectFailure = 2,
    ConnectionLost = 3,
    TlsFailure = 4,
    CertificateRejected = 5,
    Timeout = 6,
    ProtocolError = 7,  ///< The server answered with an HTTP error status.
};

/// A failure of the network, as opposed to one of the client. It is handed on, never thrown.
struct WebException {
    WebStatus status;
    /// The HTTP status of the reply that came with a `ProtocolError`.
    std::optional<int> httpStatus;
};

}  // namespace Net
