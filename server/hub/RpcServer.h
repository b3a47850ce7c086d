#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/base/Bytes.h"
#include "engine/setup/Configuration.h"

namespace Server {

/// Tells the calls of one `RpcServer` apart. No id comes twice.
using CallId = std::uint64_t;

/// Serves one duplex streaming method of gRPC on loopback, over TLS; its source file is the service's one
/// door to that library. Messages pass as they are.
class RpcServer {
public:
    /// All of these are called on the server's one thread.
    class Listener {
    public:
        virtual ~Listener() = default;

        virtual void Opened(CallId, const std::multimap<std::string, std::string>& /*headers*/) {}
        virtual void Received(CallId call, Engine::ByteView message) = 0;
        /// Called once when a call has ended, whichever side ended it.
        virtual void Ended(CallId) {}
        /// Called some fifty times a second.
        virtual void Tick() {}
    };

    struct Identity {
        /// Reads the files that the settings "tls.serverCertificate", "tls.intermediate" and "tls.serverKey"
        /// name. Throws `Engine::Error` when a file cannot be read.
        static Identity Configured(const Engine::Configuration& configuration);

        /// The certificates and the key, in PEM form. A client knows only the root, so the chain must hold
        /// all below it.
        std::string certificateChain;
        std::string key;
    };

    /// Listens on a free port for `method`, "/Service/Method". A larger message than `largestMessage` ends
    /// its call. Throws `Engine::Error` when it cannot listen. The listener must outlive it.
    RpcServer(std::string method, const Identity& identity, std::size_t largestMessage, Listener& listener);
    /// Breaks the open calls off.
    ~RpcServer();

    /// Where the server listens, as "localhost:PORT".
    std::string Address() const;

    // Any thread may call these two. They do not wait, and do nothing for a call that is ending.

    void Send(CallId call, Engine::Bytes message);
    /// Ends the call, after what was sent before. `status` is a status code of gRPC.
    void End(CallId call, int status, std::string_view detail);

private:
    class Running;
    std::unique_ptr<Running> _running;
};

}  // namespace Server
