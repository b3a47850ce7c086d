#pragma once

#include <span>

#include "matching/rpc/CallInvoker.h"

namespace MatchingPlay {

enum class ChannelState { Idle, Connecting, Ready, TransientFailure, Shutdown };

struct ChannelOption {
    std::string_view Name;
    int Value = 0;
};

struct ChannelCredentials {
    bool IsSecure = false;
    /// The trusted root certificates, in PEM form. Without them the system's are used; the server's
    /// certificate is checked in any case.
    std::optional<std::string> RootCertificates;
};

/// The way to one gRPC server; its source file is the game's one door to that library. It connects when the
/// first call starts. Main thread only.
class Channel final : public CallInvoker {
public:
    /// `target` is "host:port".
    Channel(std::string target, const ChannelCredentials& credentials,
            std::span<const ChannelOption> options);
    ~Channel() override;

    /// Starts a call. Throws `InvalidOperationError` after `Shutdown`.
    DuplexCall AsyncDuplexStreamingCall(std::string_view method, const CallOptions& options) override;

    ChannelState State() const;
    const std::string& ResolvedTarget() const { return _target; }

    /// Lets go of the connection, which closes with its last call.
    void Shutdown();
    /// Sets the function that `Shutdown` calls before it returns.
    void WhenShutDown(std::function<void()> callback) { _onShutdown = std::move(callback); }

private:
    struct Native;

    std::string _target;
    std::unique_ptr<Native> _native;
    std::function<void()> _onShutdown;
};

}  // namespace MatchingPlay
