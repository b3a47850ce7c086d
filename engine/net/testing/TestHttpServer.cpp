/*
 * Runs a cpp-httplib server on the loopback interface whose answers a test decides. The
 * constructor binds a port and starts the listening thread; the library's workers then take a
 * request through `Decide`, which records it and asks the handler, and on to `Send`, which streams
 * the body through `WriteFrom`. A valve shared by test and reply can stall a worker before the
 * headers and between stretches of the body. One mutex guards what tests and workers share, and
 * workers release it before such a wait.
 */
#include "engine/net/testing/TestHttpServer.h"

#include <fmt/core.h>
#include <httplib.h>

#include <limits>
#include <thread>

#include "engine/base/Files.h"
#include "engine/testing/TemporaryFolder.h"

namespace Engine::Testing {
namespace {

constexpr const char* kLoopback = "127.0.0.1";

std::unique_ptr<httplib::Server> MakeServer(const std::optional<TestCertificate>& identity) {
    if (!identity) return std::make_unique<httplib::Server>();
    const TemporaryFolder folder;
    const std::filesystem::path file = folder / "identity.pem";
    // `SSLServer` reads its files while it is constructed, so one temporary file with certificate
    // and key together is enough.
    Files::Write(file, AsBytes(identity->certificate + identity->key)).OrThrow();
    return std::make_unique<httplib::SSLServer>(file.c_str(), file.c_str());
}

// Returns 0, which is no connected socket's port, when the descriptor is no socket, lacks that end
// or is not IPv4. `HangUp` relies on this as it tries descriptors blindly.
int PortOf(int socket, decltype(::getsockname) getEnd) {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    const bool known = getEnd(socket, reinterpret_cast<sockaddr*>(&address), &size) == 0;
    return known && address.sin_family == AF_INET ? ntohs(address.sin_port) : 0;
}

/// The library does not tell a handler its socket, so it is found by its two ports.
void HangUp(int serverPort, int clientPort) {
    for (int socket = 0; socket < FD_SETSIZE; ++socket) {
        // A client in the same process has these ports the other way round, so its own socket does
        // not match. The descriptor is shut down but not closed, since the library still owns it.
        if (PortOf(socket, ::getsockname) == serverPort && PortOf(socket, ::getpeername) == clientPort)
            ::shutdown(socket, SHUT_RDWR);
    }
}

/// Writes the next stretch of the body. False closes the connection.
bool WriteFrom(std::size_t offset, const Reply& reply, httplib::DataSink& sink) {
    // With 10 bytes, a cut at 4 and `Let(3)`, the first call writes 3 bytes, the next waits until
    // a fourth is allowed, and the one at offset 4 returns false. A cut at or past the body's end
    // leaves the reply whole, as completion is tested first.
    std::size_t end = std::min(reply.body.size(), reply.cutAt.value_or(reply.body.size()));
    if (offset == reply.body.size()) {
        sink.done();
        return true;
    }
    if (offset == end) return false;
    if (reply.valve) end = std::min(end, reply.valve->WaitFor(offset + 1));
    return sink.write(AsText(reply.body).data() + offset, end - offset);
}

void Send(const std::shared_ptr<const Reply>& reply, httplib::Response& response) {
    response.status = reply->status;
    for (const auto& [name, value] : reply->headers) response.set_header(name, value);
    // The library calls this after the handler has returned, so the closure shares ownership of
    // the reply.
    const auto write = [reply](std::size_t offset, httplib::DataSink& sink) {
        return WriteFrom(offset, *reply, sink);
    };
    if (!reply->declaresLength) {
        response.set_content_provider(reply->contentType, write);
    } else if (reply->body.empty()) {
        // An empty body leaves nothing to stream, so `cutAt` has no effect here.
        response.set_content("", reply->contentType);
    } else {
        response.set_content_provider(reply->body.size(), reply->contentType,
                                      [write](std::size_t offset, std::size_t, httplib::DataSink& sink) {
                                          return write(offset, sink);
                                      });
    }
}

}  // namespace

void Valve::Let(std::size_t bytes) {
    const std::scoped_lock lock(_mutex);
    _allowed = _allowed.value_or(0) + bytes;
    _changed.notify_all();
}

void Valve::Open() {
    // The 32-bit maximum leaves room in a 64-bit sum for bytes already allowed and for opening
    // twice.
    Let(std::numeric_limits<std::uint32_t>::max());
}

std::size_t Valve::WaitFor(std::size_t bytes) {
    std::unique_lock lock(_mutex);
    // An empty optional compares less than any number, so `WaitFor(0)` blocks until the first
    // `Let`, and even `Let(0)` releases it.
    _changed.wait(lock, [&] { return _allowed >= bytes; });
    return *_allowed;
}

// The library's callbacks capture `this`, so the object must stay at one address; `TestHttpServer`
// holds it by pointer.
struct TestHttpServer::Running {
    Running(Handler first, const std::optional<TestCertificate>& identity)
        : scheme(identity ? "https" : "http"), server(MakeServer(identity)), handler(std::move(first)) {
        const auto answer = [this](const auto& request, auto& response) { Answer(request, response); };
        server->Get(".*", answer).Post(".*", answer).set_tcp_nodelay(true);
        // Stalled replies each keep a thread.
        server->new_task_queue = [] { return new httplib::ThreadPool(32); };
        Listen();
    }

    ~Running() {
        {
            // Setting the flag and opening the valves under one lock leaves no gap in which a late
            // request could register a valve that nobody opens, which would keep its worker from
            // ending.
            const std::scoped_lock lock(mutex);
            isEnding = true;
            for (const auto& valve : valves) valve->Open();
        }
        server->stop();
    }

    void Listen() {
        int listener = -1;
        // The callback may refer to a local because the library calls it while binding, within
        // this function.
        server->set_socket_options([&listener](int socket) { listener = socket; });
        port = server->bind_to_any_port(kLoopback);
        if (port < 0) throw Error("the test server cannot listen");
        // The library's queue of five drops part of a burst of connections for a second.
        ::listen(listener, SOMAXCONN);
        // Waiting below until the loop runs ensures that the destructor's `stop` finds a running
        // server.
        thread = std::jthread([this] { server->listen_after_bind(); });
        while (!server->is_running()) std::this_thread::yield();
    }

    std::shared_ptr<const Reply> Decide(const httplib::Request& request) {
        // The handler runs under this lock, so it must not call `Answer` or `Requests` of its own
        // server: the mutex is not recursive.
        const std::scoped_lock lock(mutex);
        requests.push_back({request.method, request.path,
                            HttpHeaders(request.headers.begin(), request.headers.end()),
                            ToBytes(request.body)});
        auto reply =
            std::make_shared<const Reply>(isEnding ? Reply{.hangsUp = true} : handler(requests.back()));
        if (reply->valve) valves.push_back(reply->valve);
        return reply;
    }

    void Answer(const httplib::Request& request, httplib::Response& response) {
        const std::shared_ptr<const Reply> reply = Decide(request);
        // The mutex is free again here, so a stalled reply blocks neither other requests nor the
        // test. A hang-up waits for the valve too.
        if (reply->valve) reply->valve->WaitFor(0);
        if (reply->hangsUp) return HangUp(port, request.remote_port);
        Send(reply, response);
    }

    const char* scheme;
    int port = 0;
    std::unique_ptr<httplib::Server> server;

    // Guards the four fields below, up to `isEnding`. `port` needs no lock, as it is set before
    // the thread starts.
    std::mutex mutex;
    Handler handler;
    std::vector<ReceivedRequest> requests;
    std::vector<std::shared_ptr<Valve>> valves;
    bool isEnding = false;

    // Declared last so that it is destroyed, and thereby joined, before the members its workers
    // use.
    std::jthread thread;
};

TestHttpServer::TestHttpServer(Handler handler, const std::optional<TestCertificate>& identity)
    : _running(std::make_unique<Running>(std::move(handler), identity)) {}

TestHttpServer::~TestHttpServer() = default;

TestHttpServer::Handler TestHttpServer::Serving(std::filesystem::path folder) {
    return [folder = std::move(folder)](const ReceivedRequest& request) -> Reply {
        // The leading slash must go, since joining an absolute path would replace the folder:
        // "/a/b.txt" reads "a/b.txt" inside it.
        const std::string_view inside = std::string_view(request.path).substr(1);
        if (!Files::StaysInside(inside)) return {.status = 404};
        Result<Bytes> content = Files::Read(folder / inside);
        return content ? Reply{.body = *std::move(content)} : Reply{.status = 404};
    };
}

void TestHttpServer::Answer(Handler handler) {
    // Requests already decided keep their replies; the new handler serves those decided
    // afterwards.
    const std::scoped_lock lock(_running->mutex);
    _running->handler = std::move(handler);
}

std::string TestHttpServer::Url(std::string_view path) const {
    return fmt::format("{}://{}:{}{}", _running->scheme, kLoopback, _running->port, path);
}

std::vector<ReceivedRequest> TestHttpServer::Requests() const {
    const std::scoped_lock lock(_running->mutex);
    // Copied under the lock, since workers may append while the test looks at the result.
    return _running->requests;
}

}  // namespace Engine::Testing
