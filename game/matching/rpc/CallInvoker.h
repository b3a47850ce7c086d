#pragma once

#include <functional>
#include <memory>

#include "engine/base/Bytes.h"
#include "matching/rpc/RpcException.h"

namespace MatchingPlay {

class StreamWriter {
public:
    virtual ~StreamWriter() = default;

    /// Queues a message without waiting. One that cannot be sent ends the call, which its reader notices.
    virtual void Write(Engine::Bytes message) = 0;
};

class ClientStreamWriter : public StreamWriter {
public:
    /// As `Write`, for a message that takes work to make: a writer with a thread of its own makes it there.
    virtual void WriteMade(std::function<Engine::Bytes()> make) { Write(make()); }
    /// Tells the server, after the queued messages, that no more will come.
    virtual void Complete() = 0;
};

/// The incoming messages of a call. One thread reads them and must keep doing so, since reading also carries
/// the queued messages out.
class StreamReader {
public:
    virtual ~StreamReader() = default;

    /// Blocks until the next message has come. Returns false once the call has ended.
    virtual bool MoveNext() = 0;
    virtual Engine::Bytes Current() const = 0;
};

/// A call on which both sides send messages as they please.
struct DuplexCall {
    std::shared_ptr<ClientStreamWriter> RequestStream;
    std::shared_ptr<StreamReader> ResponseStream;
    /// Tells how the call ended. Only the reading thread may ask, after `MoveNext` has returned false.
    std::function<RpcStatus()> GetStatus;
    /// Cancels the call, from any thread; a blocked `MoveNext` returns at once.
    std::function<void()> Dispose;
};

struct CallOptions {
    struct Header {
        std::string Key;
        std::string Value;
    };

    std::vector<Header> Headers;
};

/// What starts calls: a channel, or an interceptor in front of one.
class CallInvoker {
public:
    virtual ~CallInvoker() = default;

    /// Starts a call. `method` is "/Service/Method". Throws `ArgumentError` for a header that is not
    /// printable ASCII.
    virtual DuplexCall AsyncDuplexStreamingCall(std::string_view method, const CallOptions& options) = 0;
};

}  // namespace MatchingPlay
