/*
 * Requests go out numbered and wait in a map until a reply with their number comes back. The
 * receiving thread decodes what arrives and posts it as a step for the main thread, so the map and
 * the end status need no lock. Once the end status is set, later requests throw and steps still
 * queued are dropped. Both ways to end a living client keep one order: set that status, stop the
 * call and its thread, then fail what is pending.
 */
#include "matching/protocol/IMacthingPlayClient.h"

#include <fmt/core.h>

#include "engine/lifetime/Services.h"
#include "matching/protocol/ErrorCode.h"
#include "matching/protocol/Formatters.h"

using namespace Engine;

namespace MatchingPlay {
namespace {

using Receiver = IMacthingEventReceiver;

/// Each pending request holds a copy of the token.
struct DueReplies {
    // The shared state holds the first reference itself, so with two requests pending the count is
    // 3.
    std::shared_ptr<void> token = std::make_shared<int>();
};

// The code's number goes in unchanged, which lets `MatchingException` cast it back.
RpcStatus StatusOf(ErrorCode code, std::string detail) {
    return {static_cast<int>(code), std::move(detail)};
}

RpcStatus Unreadable(const std::exception& why) {
    return StatusOf(ErrorCode::Internal, fmt::format("a message of the hub is unreadable: {}", why.what()));
}

/// Even a call that the hub ends in good order leaves the match unfinished.
RpcStatus AsFailure(RpcStatus status) {
    return status.IsOk() ? StatusOf(ErrorCode::Unavailable, "the hub ended the call") : status;
}

/// Reads the arguments of a broadcast. The call that it gives hands them over, so it may be made once.
template <class... Parameters>
std::function<void(Receiver&)> Bind(void (Receiver::*callback)(Parameters...), ByteView argument) {
    // The arguments are unpacked here, on the receiving thread, so unreadable ones throw inside
    // `ReceiveLoop` and end the call there.
    return [callback,
            values = ValueBlock::UnpackArguments<Parameters...>(argument)](Receiver& receiver) mutable {
        std::apply([&](Parameters&... each) { (receiver.*callback)(std::move(each)...); }, values);
    };
}

std::function<void(Receiver&)> Read(const Envelope::Broadcast& broadcast) {
    const auto to = [&](auto callback) { return Bind(callback, broadcast.argument); };
    switch (broadcast.method) {
        case MethodId::OnJoin: return to(&Receiver::OnJoin);
        case MethodId::OnLeave: return to(&Receiver::OnLeave);
        case MethodId::OnNotifyPlayerPrepared: return to(&Receiver::OnNotifyPlayerPrepared);
        case MethodId::OnCloseMatching: return to(&Receiver::OnCloseMatching);
        case MethodId::OnRequestStart: return to(&Receiver::OnRequestStart);
        case MethodId::OnChangeScore: return to(&Receiver::OnChangeScore);
        case MethodId::OnChangeCombo: return to(&Receiver::OnChangeCombo);
        case MethodId::OnChangeBonus: return to(&Receiver::OnChangeBonus);
        case MethodId::OnChangeRarity: return to(&Receiver::OnChangeRarity);
        case MethodId::OnFinished: return to(&Receiver::OnFinished);
        // An unknown broadcast is ignored and the call goes on.
        default: return [](Receiver&) {};
    }
}

}  // namespace

class IMacthingPlayClient::FireAndForgetClient final : public HubRequests {
public:
    explicit FireAndForgetClient(IMacthingPlayClient& client) : _client(client) {}

    IMacthingPlay& FireAndForget() override { throw NotSupportedError("not supported"); }
    Task<> DisposeAsync() override { throw NotSupportedError("not supported"); }
    Task<> WaitForDisconnect() override { throw NotSupportedError("not supported"); }

private:
    // Nothing is entered as pending and the reader is dropped, so no later message can end or fail
    // this request.
    Task<> Send(MethodId method, ByteView argument, ReplyReader) override {
        _client.ThrowIfEnded();
        _client._call.RequestStream->Write(Envelope::WithoutMessageId(method, argument));
        return {};
    }

    IMacthingPlayClient& _client;
};

std::shared_ptr<IMacthingPlayClient> IMacthingPlayClient::Connect(CallInvoker& invoker,
                                                                  const CallOptions& options,
                                                                  Receiver& receiver, GrpcLogger& logger) {
    // The thread starts only once a shared pointer owns the client, since `weak_from_this` would
    // be empty before. It gets a weak pointer so that it does not keep the client alive.
    const std::shared_ptr<IMacthingPlayClient> client(
        new IMacthingPlayClient(invoker.AsyncDuplexStreamingCall(kMethod, options), receiver, logger));
    client->_receiveLoop = std::thread(&IMacthingPlayClient::ReceiveLoop, client.get(),
                                       std::ref(Inbox::OfMainThread()), client->weak_from_this());
    return client;
}

IMacthingPlayClient::IMacthingPlayClient(DuplexCall call, Receiver& receiver, GrpcLogger& logger)
    : _call(std::move(call)),
      _receiver(receiver),
      _logger(logger),
      _fireAndForget(std::make_unique<FireAndForgetClient>(*this)) {}

// The join keeps the raw pointer in the receiving thread valid. Steps still in the inbox then find
// their weak pointer expired.
IMacthingPlayClient::~IMacthingPlayClient() {
    StopCall();
}

bool IMacthingPlayClient::IsAnyReplyDue() {
    return Services::State<DueReplies>().token.use_count() > 1;
}

Task<> IMacthingPlayClient::DisposeAsync() {
    if (_end) return {};
    // Code that waits on a failed request may let go of the last other reference to the client.
    const auto keptAlive = shared_from_this();
    // This precedes `StopCall`, because the cancelled thread still posts a `Break`, which is then
    // dropped instead of logged as an error.
    _end = StatusOf(ErrorCode::Cancelled, "the connection was closed");
    StopCall();
    FailPending();
    return {};
}

Task<> IMacthingPlayClient::WaitForDisconnect() {
    return _end ? Task<>() : _disconnectWaits.emplace_back().GetTask();
}

void IMacthingPlayClient::ThrowIfEnded() const {
    if (_end) throw RpcException(*_end);
}

Task<> IMacthingPlayClient::Send(MethodId method, ByteView argument, ReplyReader readReply) {
    ThrowIfEnded();
    // Copies of the source share one state, so completing the copy in the map ends the task
    // returned here.
    const CompletionSource<> completion;
    _pending.emplace(++_messageId, PendingRequest{method, std::move(readReply), completion,
                                                  Services::State<DueReplies>().token});
    _call.RequestStream->Write(Envelope::WithMessageId(_messageId, method, argument));
    return completion.GetTask();
}

void IMacthingPlayClient::ReceiveLoop(Inbox& inbox, const std::weak_ptr<IMacthingPlayClient>& self) {
    const auto post = [&](auto step, auto value) {
        inbox.Post([self, step, value = std::move(value)] {
            // The first check covers a destroyed client, the second one that ended after the
            // message was posted.
            if (const auto client = self.lock(); client && !client->_end) (*client.*step)(value);
        });
    };
    try {
        while (_call.ResponseStream->MoveNext()) {
            auto message = Envelope::Read(_call.ResponseStream->Current());
            if (const auto* broadcast = std::get_if<Envelope::Broadcast>(&message))
                post(&IMacthingPlayClient::Tell, Read(*broadcast));
            if (auto* reply = std::get_if<Envelope::Reply>(&message))
                post(&IMacthingPlayClient::EndRequest<Envelope::Reply>, std::move(*reply));
            if (auto* refusal = std::get_if<Envelope::ErrorReply>(&message))
                post(&IMacthingPlayClient::EndRequest<Envelope::ErrorReply>, std::move(*refusal));
        }
        post(&IMacthingPlayClient::Break, AsFailure(_call.GetStatus()));
    } catch (const std::exception& error) {
        post(&IMacthingPlayClient::Break, Unreadable(error));
    }
}

template <class Reply>
void IMacthingPlayClient::EndRequest(const Reply& reply) {
    const auto request = _pending.find(reply.messageId);
    // A reply whose number is not pending is ignored.
    if (request == _pending.end()) return;
    std::optional<RpcException> failure;
    try {
        // The request stays in the map while its reply is read, so that `Break` fails it with the
        // others if the reply is unreadable.
        failure = request->second.Read(reply);
    } catch (const FormatError& error) {
        return Break(Unreadable(error));
    }
    // The entry and its token are gone before the completion, so code that resumes may send anew,
    // and `IsAnyReplyDue` no longer counts this request.
    const CompletionSource<> completion = _pending.extract(request).mapped().completion;
    if (failure) {
        completion.Fail(std::make_exception_ptr(*failure));
    } else {
        completion.Complete();
    }
}

std::optional<RpcException> IMacthingPlayClient::PendingRequest::Read(const Envelope::Reply& reply) const {
    // A mismatch fails this request alone; the call continues.
    if (reply.method != method)
        return RpcException(StatusOf(ErrorCode::Internal, "the hub answered another method"));
    readReply(reply.value);
    return std::nullopt;
}

std::optional<RpcException> IMacthingPlayClient::PendingRequest::Read(
    const Envelope::ErrorReply& reply) const {
    return RpcException(reply.status, ValueBlock::Unpack<std::string>(reply.message));
}

void IMacthingPlayClient::Break(const RpcStatus& status) {
    // Set first, since `FailPending` reads it and resumed code must find the client ended.
    _end = status;
    StopCall();
    _logger.Error(RpcException(status), fmt::format("The call to the hub has ended: {}", status.Detail));
    FailPending();
}

void IMacthingPlayClient::StopCall() {
    // Cancelling comes before the join, which would otherwise wait for the hub's next message. The
    // thread is not joinable when the destructor follows an earlier stop.
    _call.Dispose();
    if (_receiveLoop.joinable()) _receiveLoop.join();
}

void IMacthingPlayClient::FailPending() {
    // The map is emptied before the loop, so resumed code cannot disturb the iteration. Requests
    // fail in the order they were sent, and those who wait for the disconnect follow, without an
    // error.
    for (const auto& [messageId, request] : std::exchange(_pending, {}))
        request.completion.Fail(std::make_exception_ptr(RpcException(*_end)));
    for (const CompletionSource<>& wait : std::exchange(_disconnectWaits, {})) wait.Complete();
}

}  // namespace MatchingPlay
