#include "matching/rpc/Channel.h"

#include <grpcpp/generic/generic_stub.h>
#include <grpcpp/grpcpp.h>
#include <pthread.h>

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/base/Strings.h"
#include "matching/wire/ValueBlock.h"

using namespace Engine;

namespace MatchingPlay {
namespace {

/// The limit in bytes for an enciphered message: the cipher adds a length and up to a block of padding.
constexpr int kLargestFrame = ValueBlock::kLargestSize + 32;

/// One call with a completion queue of its own, which the reading thread works off. A second thread makes the
/// messages and starts the writes: the library sends on the thread that starts a write, and a frame must not
/// wait for a socket.
class NativeCall final : public ClientStreamWriter, public StreamReader {
public:
    NativeCall(std::shared_ptr<grpc::Channel> channel, std::string_view method, const CallOptions& options) {
        // The library aborts the process on a key in upper case, and on a value that is not printable.
        for (const auto& [key, value] : options.Headers) {
            if (!std::ranges::all_of(value, [](char c) { return c >= ' ' && c <= '~'; }))
                throw ArgumentError("the header '" + key + "' is not printable ASCII");
            _context.AddMetadata(ToLower(key), value);
        }
        _stream = grpc::GenericStub(std::move(channel)).PrepareCall(&_context, std::string(method), &_queue);
        _stream->StartCall(&_isWriting);
        _writer = std::jthread([this](std::stop_token stop) { WriteUntil(stop); });
    }

    ~NativeCall() override {
        // The writer is joined first, as no write may start on a queue that has been shut down.
        _writer = {};
        Cancel();
        _queue.Shutdown();
        void* tag = nullptr;
        for (bool isOk = false; _queue.Next(&tag, &isOk);) {
        }
    }

    void Write(Bytes message) override {
        Enqueue([message = std::move(message)] { return message; });
    }
    void WriteMade(std::function<Bytes()> make) override { Enqueue(std::move(make)); }
    void Complete() override { Enqueue(nullptr); }

    bool MoveNext() override {
        if (_hasEnded) return false;
        _stream->Read(&_incoming, &_incoming);
        if (Await(&_incoming)) return true;
        _hasEnded = true;
        _stream->Finish(&_status, &_status);
        Await(&_status);
        return false;
    }

    Bytes Current() const override {
        grpc::Slice slice;
        if (!_incoming.DumpToSingleSlice(&slice).ok()) return {};
        return {slice.begin(), slice.end()};
    }

    RpcStatus Status() const { return {_status.error_code(), _status.error_message()}; }
    void Cancel() { _context.TryCancel(); }

private:
    /// Serves the writes until the operation with that tag has ended; gives whether it succeeded.
    bool Await(const void* awaited) {
        void* tag = nullptr;
        bool isOk = false;
        while (_queue.Next(&tag, &isOk) && tag != awaited) {
            const std::scoped_lock lock(_mutex);
            // After a failed write the flag stays set, so that nothing more is written.
            _isWriting = !isOk;
            if (!_outgoing.empty()) _mayWrite.notify_one();
        }
        return isOk;
    }

    void Enqueue(std::function<Bytes()> make) {
        std::unique_lock lock(_mutex);
        if (std::exchange(_isComplete, _isComplete || !make)) return;
        _outgoing.push_back(std::move(make));
        // Only the first message of an idle call has to wake the writer, which costs the frame a system call.
        const bool mayWrite = !_isWriting && _outgoing.size() == 1;
        lock.unlock();
        if (mayWrite) _mayWrite.notify_one();
    }

    /// The library takes one write at a time.
    void WriteUntil(const std::stop_token& stop) {
        // Else the woken writer might take the processor from the frame that wakes it.
        const sched_param priority{};
        pthread_setschedparam(pthread_self(), SCHED_BATCH, &priority);
        std::unique_lock lock(_mutex);
        while (_mayWrite.wait(lock, stop, [this] { return !_isWriting && !_outgoing.empty(); })) {
            _isWriting = true;
            const std::function<Bytes()> make = std::move(_outgoing.front());
            _outgoing.pop_front();
            lock.unlock();
            StartWrite(make);
            lock.lock();
        }
    }

    void StartWrite(const std::function<Bytes()>& make) {
        if (!make) return _stream->WritesDone(&_isWriting);
        const Bytes message = make();
        const grpc::Slice slice(message.data(), message.size());
        _stream->Write(grpc::ByteBuffer(&slice, 1), &_isWriting);
    }

    grpc::CompletionQueue _queue;
    grpc::ClientContext _context;
    std::unique_ptr<grpc::GenericClientAsyncReaderWriter> _stream;

    grpc::ByteBuffer _incoming;
    grpc::Status _status;
    bool _hasEnded = false;

    std::mutex _mutex;
    /// Makes the messages that wait to be written, in turn. An empty function stands for the end of the
    /// requests.
    std::deque<std::function<Bytes()>> _outgoing;
    /// Whether a write is under way. The start of the call counts as its first write.
    bool _isWriting = true;
    bool _isComplete = false;
    std::condition_variable_any _mayWrite;
    std::jthread _writer;
};

grpc::ChannelArguments ArgumentsOf(std::span<const ChannelOption> options) {
    grpc::ChannelArguments arguments;
    for (const auto& [name, value] : options) arguments.SetInt(std::string(name), value);
    arguments.SetMaxReceiveMessageSize(kLargestFrame);
    // Else the variable https_proxy would divert even localhost.
    arguments.SetInt(GRPC_ARG_ENABLE_HTTP_PROXY, 0);
    // Else a new channel would sit out the pause after an earlier one's failure.
    arguments.SetInt(GRPC_ARG_USE_LOCAL_SUBCHANNEL_POOL, 1);
    // Else a read may never end when the call is cancelled just as its connection fails.
    arguments.SetInt(GRPC_ARG_ENABLE_RETRIES, 0);
    return arguments;
}

std::shared_ptr<grpc::ChannelCredentials> ToNative(const ChannelCredentials& credentials) {
    if (!credentials.IsSecure) return grpc::InsecureChannelCredentials();
    return grpc::SslCredentials({.pem_root_certs = credentials.RootCertificates.value_or("")});
}

/// Left to itself the library shuts down with the last channel, and holds the frame until its threads end.
void KeepLibraryRunning() {
    static std::once_flag once;
    std::call_once(once, grpc_init);
}

}  // namespace

struct Channel::Native {
    std::shared_ptr<grpc::Channel> channel;
};

Channel::Channel(std::string target, const ChannelCredentials& credentials,
                 std::span<const ChannelOption> options)
    : _target(std::move(target)) {
    KeepLibraryRunning();
    _native = std::make_unique<Native>(
        grpc::CreateCustomChannel(_target, ToNative(credentials), ArgumentsOf(options)));
}

Channel::~Channel() = default;

DuplexCall Channel::AsyncDuplexStreamingCall(std::string_view method, const CallOptions& options) {
    if (!_native) throw InvalidOperationError("the channel is shut down");
    const auto call = std::make_shared<NativeCall>(_native->channel, method, options);
    return {call, call, [call] { return call->Status(); }, [call] { call->Cancel(); }};
}

ChannelState Channel::State() const {
    switch (_native ? _native->channel->GetState(/*try_to_connect=*/false) : GRPC_CHANNEL_SHUTDOWN) {
        case GRPC_CHANNEL_IDLE: return ChannelState::Idle;
        case GRPC_CHANNEL_CONNECTING: return ChannelState::Connecting;
        case GRPC_CHANNEL_READY: return ChannelState::Ready;
        case GRPC_CHANNEL_TRANSIENT_FAILURE: return ChannelState::TransientFailure;
        case GRPC_CHANNEL_SHUTDOWN: break;
    }
    return ChannelState::Shutdown;
}

void Channel::Shutdown() {
    if (std::exchange(_native, nullptr) && _onShutdown) _onShutdown();
}

}  // namespace MatchingPlay
