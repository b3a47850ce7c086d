#pragma once

#include <list>

#include "engine/net/HttpTransfer.h"

namespace Net {

/// The request layer's door to the network; a service. A test provides a subclass.
class HttpTransport {
public:
    static HttpTransport& Current();

    virtual ~HttpTransport() = default;

    virtual Engine::HttpTransfer Start(Engine::HttpRequest request);

    /// Lets a transfer that nobody will read run on, since the server may be in the middle of its command.
    /// Only the last few are kept: those to a silent server would take up every connection.
    void Abandon(Engine::HttpTransfer transfer);

private:
    std::list<Engine::HttpTransfer> _abandoned;
};

}  // namespace Net
