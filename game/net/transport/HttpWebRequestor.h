#pragma once

#include <optional>
#include <string>

#include "engine/net/HttpTransfer.h"
#include "net/transport/NetEnvironment.h"
#include "net/transport/RequestStatus.h"

namespace Net {

/// One POST of one body, to be looked at once a frame. It has no time-out of its own and throws nothing.
class HttpWebRequestor {
public:
    /// The user agent of every request: "system/model/engine version/graphics".
    static const std::string& UserAgent();

    /// Starts the exchange.
    HttpWebRequestor(const NetEnvironmentProxy& proxy, std::string url, std::string contentType,
                     Engine::Bytes form);

    bool IsDone() const { return _transfer.IsDone(); }
    /// The share of the reply that has arrived; 0 as long as its length is unknown.
    float Progress() const { return _transfer.Progress(); }

    /// Why the exchange failed, if it did; ask once it is done. The code tells the stage at which it broke
    /// off, unless an HTTP error status takes its place.
    std::optional<RequestFailure> Failure();
    /// The reply's content type and body; ask once the exchange is done without a failure. The type is empty
    /// when the reply names none.
    std::string ResponceContentType();
    Engine::ByteView ResponceBytes() { return _transfer.Response().body; }

    /// Gives up on an exchange that is not done, without breaking it off.
    void Abandon() &&;

private:
    std::string _url;
    Engine::HttpTransfer _transfer;
};

}  // namespace Net
