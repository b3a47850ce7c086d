#pragma once

#include "engine/lifetime/Services.h"
#include "net/request/ResponseCache.h"

namespace Net {

/// The session id that the server last gave, which every command sends back. It is never stored or logged.
class SessionCache final : public ResponseCacheBase {
public:
    static SessionCache& Instance() { return Engine::Services::State<SessionCache>(); }

    std::string_view ResponseName() const override { return "ssid"; }

    /// The session id; empty until a reply has carried one.
    std::string Session;

private:
    void OnParse(const Engine::Json& value) override { Session = TextOf(value); }
};

}  // namespace Net
