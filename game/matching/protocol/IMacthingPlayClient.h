#pragma once

#include <map>
#include <thread>

#include "engine/task/CompletionSource.h"
#include "engine/task/Inbox.h"
#include "matching/protocol/Envelope.h"
#include "matching/protocol/HubRequests.h"
#include "matching/protocol/IMacthingEventReceiver.h"
#include "matching/rpc/CallInvoker.h"
#include "matching/rpc/GrpcLogger.h"

namespace MatchingPlay {

/// One call to the hub: it writes the requests, matches the replies to them and hands the broadcasts to a
/// receiver. A thread of its own reads the call and its broadcasts, and posts each message to the main
/// thread, where all else happens, so replies and broadcasts keep their order.
///
/// An unreadable message, or an end of the call that the client did not cause, gives exactly one error to the
/// logger and then fails every pending request.
class IMacthingPlayClient final : public HubRequests,
                                  public std::enable_shared_from_this<IMacthingPlayClient> {
public:
    static constexpr std::string_view kMethod = "/IMacthingPlay/Connect";

    /// Starts the call without waiting for the hub. Receiver and logger must last until the call has ended.
    static std::shared_ptr<IMacthingPlayClient> Connect(CallInvoker& invoker, const CallOptions& options,
                                                        IMacthingEventReceiver& receiver, GrpcLogger& logger);
    /// Ends the call, and drops the requests that are still pending.
    ~IMacthingPlayClient() override;

    /// Whether any client of the application has a request pending.
    static bool IsAnyReplyDue();

    IMacthingPlay& FireAndForget() override { return *_fireAndForget; }
    Engine::Task<> DisposeAsync() override;
    Engine::Task<> WaitForDisconnect() override;

    bool HasEnded() const { return _end.has_value(); }
    /// Throws the `RpcException` with which the call has ended, if it has.
    void ThrowIfEnded() const;

private:
    class FireAndForgetClient;

    struct PendingRequest {
        MethodId method;
        ReplyReader readReply;
        Engine::CompletionSource<> completion;
        std::shared_ptr<void> dueToken;

        // These read a reply to the request, and give the failure that it brings, if any.
        std::optional<RpcException> Read(const Envelope::Reply& reply) const;
        std::optional<RpcException> Read(const Envelope::ErrorReply& reply) const;
    };

    IMacthingPlayClient(DuplexCall call, IMacthingEventReceiver& receiver, GrpcLogger& logger);

    Engine::Task<> Send(MethodId method, Engine::ByteView argument, ReplyReader readReply) override;

    void ReceiveLoop(Engine::Inbox& inbox, const std::weak_ptr<IMacthingPlayClient>& self);
    /// Passes on a broadcast, of which the receiving thread has made a call.
    void Tell(const std::function<void(IMacthingEventReceiver&)>& call) { call(_receiver); }
    /// Ends the request to which that is the reply.
    template <class Reply>
    void EndRequest(const Reply& reply);

    void Break(const RpcStatus& status);
    void StopCall();
    void FailPending();

    DuplexCall _call;
    IMacthingEventReceiver& _receiver;
    GrpcLogger& _logger;
    std::unique_ptr<IMacthingPlay> _fireAndForget;
    int _messageId = 0;
    std::map<int, PendingRequest> _pending;
    std::vector<Engine::CompletionSource<>> _disconnectWaits;
    std::optional<RpcStatus> _end;
    std::thread _receiveLoop;
};

}  // namespace MatchingPlay
