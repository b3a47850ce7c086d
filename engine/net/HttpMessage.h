#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Bytes.h"

namespace Engine {

using HttpHeaders = std::vector<std::pair<std::string, std::string>>;

/// The value of the first header of that name, whatever its case.
std::optional<std::string> FindHeader(const HttpHeaders& headers, std::string_view name);

struct HttpRequest {
    /// An http or https address.
    std::string url;
    /// Sent with POST. Without a body the request is a GET.
    std::optional<Bytes> body;
    HttpHeaders headers;
    /// The time limit for the whole exchange, the wait for a free connection included; 0 means no limit.
    double timeoutSeconds = 0;
    /// How long the server may go without sending a byte, in seconds; 0 means no limit. Connecting, which may
    /// include the wait for a free connection, may take as long, or 300 seconds without a limit.
    int silenceSeconds = 0;
    /// The "host:port" of an HTTP proxy. When it is empty none is used, whatever the system's settings say.
    std::string proxy;
    /// The greatest size of a reply in bytes, since replies are held in memory. A longer one fails.
    std::size_t maxReplySize = std::size_t{1} << 30;
};

/// Why an exchange did not come to its end. A reply with an error status is no failure.
struct HttpFailure {
    enum class Stage {
        Start,     ///< The request could not be made at all.
        Connect,   ///< Finding the server, connecting, the TLS handshake.
        Send,      ///< Writing the request's body.
        Response,  ///< Waiting for the reply's headers.
        Read,      ///< Reading the reply's body.
    };
    enum class Cause { Address, NameResolution, Refused, Certificate, Tls, ConnectionLost, Timeout, Other };

    Stage stage;
    Cause cause;
    /// What went wrong, in words for the log.
    std::string message;
};

struct HttpResponse {
    /// When set, the fields below hold what had arrived until then.
    std::optional<HttpFailure> failure;
    int status = 0;
    HttpHeaders headers;
    /// The Content-Length. A body that ends before it is a failure.
    std::optional<std::int64_t> declaredLength;
    /// The body as it was served: nothing is decompressed.
    Bytes body;

    /// True for a whole reply with the status 200.
    bool IsOk() const { return !failure && status == 200; }
    /// What went wrong, or else the status, for the log.
    std::string Describe() const;
};

}  // namespace Engine
