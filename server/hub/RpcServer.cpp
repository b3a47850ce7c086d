/*
 * Serves one gRPC method over TLS on a local port and turns the library's completion events into
 * calls of a listener. One thread takes finished operations from the queue, informs the listener,
 * and then starts the stream's next operation under the mutex. Send and End take the same mutex,
 * so they may come from other threads or from within the listener. An accepted stream keeps a read
 * pending until one fails, has one write at a time, and is erased when nothing of it is under way.
 */
#include "server/hub/RpcServer.h"

#include <fmt/core.h>
#include <grpcpp/generic/async_generic_service.h>
#include <grpcpp/grpcpp.h>

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/base/Files.h"

using namespace Engine;

namespace Server {
namespace {

constexpr int kTickMilliseconds = 20;
/// A peer that has left this many messages unread is not listening.
constexpr std::size_t kLongestQueue = 4096;

enum class Step { Accept, Read, Write, Finish };

struct Stream;

/// What the completion queue hands back.
struct Operation {
    // The operation's address is the tag that the library holds, so neither it nor its stream may
    // move while it is under way. The map of streams keeps its elements in place.
    Stream& stream;
    Step step;
    bool isUnderWay = false;

    Operation* Begin() {
        isUnderWay = true;
        return this;
    }
};

/// The server's side of one call. It lives until no operation of it is under way.
struct Stream {
    CallId id = 0;
    grpc::GenericServerContext context;
    // Takes the address of the context, which therefore has to be declared before it.
    grpc::GenericServerAsyncReaderWriter native{&context};
    grpc::ByteBuffer incoming;
    std::deque<Bytes> outgoing;
    /// Set once the call is ending.
    std::optional<grpc::Status> status;
    bool wasFinished = false;
    Operation accept{*this, Step::Accept};
    Operation read{*this, Step::Read};
    Operation write{*this, Step::Write};
    Operation finish{*this, Step::Finish};

    // The accept is left out, since nothing else starts before it completes. If it fails, the
    // stream is idle and goes.
    bool IsIdle() const { return !read.isUnderWay && !write.isUnderWay && !finish.isUnderWay; }

    void EndWith(grpc::Status ending) {
        // The first status stands. Messages already queued still go out before it.
        if (!status) status = std::move(ending);
        WriteNext();
    }

    /// The library takes one write at a time, and the status last.
    void WriteNext() {
        if (write.isUnderWay || wasFinished) return;
        if (!outgoing.empty()) {
            // The slice copies the bytes, so the message can be popped before the write is done.
            const grpc::Slice slice(outgoing.front().data(), outgoing.front().size());
            outgoing.pop_front();
            native.Write(grpc::ByteBuffer(&slice, 1), write.Begin());
        } else if (status) {
            wasFinished = true;
            native.Finish(*status, finish.Begin());
        }
    }
};

std::multimap<std::string, std::string> HeadersOf(const grpc::ServerContext& context) {
    std::multimap<std::string, std::string> headers;
    for (const auto& [key, value] : context.client_metadata())
        headers.emplace(std::string(key.begin(), key.end()), std::string(value.begin(), value.end()));
    return headers;
}

gpr_timespec After(int milliseconds) {
    // The monotonic clock keeps ticks and deadlines clear of changes to the system's time.
    return gpr_time_add(gpr_now(GPR_CLOCK_MONOTONIC), gpr_time_from_millis(milliseconds, GPR_TIMESPAN));
}

/// Left to itself the library shuts down with the last server, and waits for its threads to end.
void KeepLibraryRunning() {
    static std::once_flag once;
    std::call_once(once, grpc_init);
}

}  // namespace

class RpcServer::Running {
public:
    Running(std::string method, const Identity& identity, std::size_t largestMessage, Listener& listener)
        : _method(std::move(method)), _listener(listener) {
        // The thread starts last: if listening throws, there is none to join.
        Listen(identity, largestMessage);
        AwaitCall();
        _thread = std::thread([this] { Serve(); });
    }

    ~Running() {
        // Without a deadline it would wait for the open calls.
        _server->Shutdown(After(0));
        std::unique_lock lock(_mutex);
        _onStreamGone.wait(lock, [this] { return _streams.empty(); });
        lock.unlock();
        _queue->Shutdown();
        _thread.join();
        _server.reset();
    }

    int Port() const { return _port; }

    void Send(CallId call, Bytes message) {
        const std::scoped_lock lock(_mutex);
        const auto found = _streams.find(call);
        // A call may have ended just before, so a message for an unknown or ending one is dropped
        // silently.
        if (found == _streams.end() || found->second.status) return;
        Stream& stream = found->second;
        // Cancelling makes the pending read fail, and the stream then ends in the usual way.
        if (stream.outgoing.size() == kLongestQueue) return stream.context.TryCancel();
        stream.outgoing.push_back(std::move(message));
        stream.WriteNext();
    }

    void End(CallId call, grpc::Status status) {
        const std::scoped_lock lock(_mutex);
        if (const auto found = _streams.find(call); found != _streams.end())
            found->second.EndWith(std::move(status));
    }

private:
    void Listen(const Identity& identity, std::size_t largestMessage) {
        grpc::SslServerCredentialsOptions tls;
        tls.pem_key_cert_pairs.push_back({identity.key, identity.certificateChain});
        grpc::ServerBuilder builder;
        // Port 0 lets the system choose a free one, which is stored in `_port` when the server
        // starts.
        builder.AddListeningPort("127.0.0.1:0", grpc::SslServerCredentials(tls), &_port);
        builder.SetMaxReceiveMessageSize(static_cast<int>(largestMessage));
        // Else a second server could silently share the port.
        builder.AddChannelArgument(GRPC_ARG_ALLOW_REUSEPORT, 0);
        // Else the game's pings would end an idle call within a minute.
        builder.AddChannelArgument(GRPC_ARG_HTTP2_MIN_RECV_PING_INTERVAL_WITHOUT_DATA_MS, 5000);
        builder.AddChannelArgument(GRPC_ARG_KEEPALIVE_PERMIT_WITHOUT_CALLS, 1);
        builder.RegisterAsyncGenericService(&_service);
        _queue = builder.AddCompletionQueue();
        _server = builder.BuildAndStart();
        if (!_server) throw Error("the hub cannot listen with that certificate and key");
    }

    void Serve() {
        void* tag = nullptr;
        bool isOk = false;
        for (gpr_timespec tick = After(kTickMilliseconds);;) {
            const auto outcome = _queue->AsyncNext(&tag, &isOk, tick);
            if (outcome == grpc::CompletionQueue::SHUTDOWN) return;
            if (outcome == grpc::CompletionQueue::GOT_EVENT) Complete(*static_cast<Operation*>(tag), isOk);
            // Checked after events too, so that a busy queue cannot hold the ticks back. The next
            // tick counts from now, and missed ones are not made up for.
            if (gpr_time_cmp(After(0), tick) < 0) continue;
            tick = After(kTickMilliseconds);
            _listener.Tick();
        }
    }

    void AwaitCall() {
        const std::scoped_lock lock(_mutex);
        // Ids start at 1 and are not reused, so a late `Send` cannot reach another call.
        Stream& stream = _streams[++_lastId];
        stream.id = _lastId;
        _service.RequestCall(&stream.context, &stream.native, _queue.get(), _queue.get(),
                             stream.accept.Begin());
    }

    void Complete(Operation& operation, bool isOk) {
        // The listener may send, so it is called without the lock.
        if (operation.step == Step::Accept && isOk) Open(operation.stream);
        if (operation.step == Step::Read) {
            if (isOk) {
                Deliver(operation.stream);
            } else {
                // This is reported for a call with a refused method as well, so the listener may
                // hear the end of a call that was never opened to it.
                _listener.Ended(operation.stream.id);
            }
        }

        const std::scoped_lock lock(_mutex);
        Stream& stream = operation.stream;
        // Cleared before `Continue`, which may start the same operation again.
        operation.isUnderWay = false;
        Continue(stream, operation.step, isOk);
        if (!stream.IsIdle()) return;
        // The id is copied, since the original lies in the element that is being erased.
        _streams.erase(CallId(stream.id));
        _onStreamGone.notify_all();
    }

    void Open(const Stream& stream) {
        // The next call is awaited first, so that another client can be accepted whatever becomes
        // of this one.
        AwaitCall();
        if (stream.context.method() != _method)
            return End(stream.id, {grpc::UNIMPLEMENTED, "no such method"});
        _listener.Opened(stream.id, HeadersOf(stream.context));
    }

    void Deliver(const Stream& stream) {
        // Messages are ignored once the call is ending. The lock lasts only for this statement, so
        // the listener is called without it.
        if (const std::scoped_lock lock(_mutex); stream.status) return;
        grpc::Slice slice;
        const bool hasBytes = stream.incoming.DumpToSingleSlice(&slice).ok();
        // The bytes belong to the local slice, so the listener may use the view only during this
        // call.
        _listener.Received(stream.id, hasBytes ? ByteView(slice.begin(), slice.size()) : ByteView());
    }

    /// A call is read until a read fails, which is how every end is noticed.
    static void Continue(Stream& stream, Step step, bool isOk) {
        if (step == Step::Write) {
            // After a failed write the queued messages cannot arrive; dropping them lets the
            // status come next.
            if (!isOk) stream.outgoing.clear();
            stream.WriteNext();
        } else if (step != Step::Finish && isOk) {
            stream.native.Read(&stream.incoming, stream.read.Begin());
        } else if (step == Step::Read) {
            // A failed read also means that the client has finished sending. The call then ends
            // with OK unless it already has a status.
            stream.EndWith(grpc::Status::OK);
        }
    }

    const std::string _method;
    Listener& _listener;
    int _port = 0;
    grpc::AsyncGenericService _service;
    std::unique_ptr<grpc::ServerCompletionQueue> _queue;
    std::unique_ptr<grpc::Server> _server;

    std::mutex _mutex;
    std::map<CallId, Stream> _streams;
    CallId _lastId = 0;
    std::condition_variable _onStreamGone;
    std::thread _thread;
};

RpcServer::Identity RpcServer::Identity::Configured(const Configuration& configuration) {
    const auto text = [&](std::string_view setting) {
        const std::filesystem::path file = configuration.Path(setting);
        return file.empty() ? std::string() : std::string(AsText(*Files::Read(file)));
    };
    // The server's own certificate has to lead the chain, with the intermediate behind it.
    return {text("tls.serverCertificate") + text("tls.intermediate"), text("tls.serverKey")};
}

RpcServer::RpcServer(std::string method, const Identity& identity, std::size_t largestMessage,
                     Listener& listener) {
    KeepLibraryRunning();
    _running = std::make_unique<Running>(std::move(method), identity, largestMessage, listener);
}

// Defined here because destroying the pointer needs the complete type `Running`.
RpcServer::~RpcServer() = default;

std::string RpcServer::Address() const {
    return fmt::format("localhost:{}", _running->Port());
}

void RpcServer::Send(CallId call, Bytes message) {
    _running->Send(call, std::move(message));
}

void RpcServer::End(CallId call, int status, std::string_view detail) {
    _running->End(call, {static_cast<grpc::StatusCode>(status), std::string(detail)});
}

}  // namespace Server
