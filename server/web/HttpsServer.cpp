#include "server/web/HttpsServer.h"

#include <fmt/core.h>
#include <httplib.h>

#include "engine/base/Errors.h"

using namespace Engine;

namespace Server {
namespace {

constexpr const char* kLoopback = "127.0.0.1";
constexpr std::size_t kThreads = 32;
constexpr std::size_t kRequestsAConnection = 10'000;
/// An idle connection holds a thread, and delays the server's end, for this many seconds.
constexpr int kIdleSeconds = 2;
constexpr std::size_t kLargestBody = 4 << 20;

int Bind(httplib::Server& server, int port) {
    int listener = -1;
    // The library's own options would let a second service share the port.
    server.set_socket_options([&listener](int socket) {
        const int on = 1;
        ::setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
        listener = socket;
    });
    const bool isBound =
        port == 0 ? (port = server.bind_to_any_port(kLoopback)) > 0 : server.bind_to_port(kLoopback, port);
    if (!isBound) throw Error("the port cannot be listened on");
    // The library's queue of five drops part of a burst of connections for a second.
    ::listen(listener, SOMAXCONN);
    return port;
}

/// The library holds to `kLargestBody` only a body that is sent as it is, with its length. One that is packed
/// or sent in pieces, like a reply of a thousand ranges, could fill the memory; the game needs none of these.
httplib::Server::HandlerResponse RefuseUnbounded(const httplib::Request& request,
                                                 httplib::Response& response) {
    const bool isBounded = (request.method == "GET" || request.has_header("Content-Length")) &&
                           !request.has_header("Content-Encoding") &&
                           !request.has_header("Transfer-Encoding") && request.ranges.empty();
    if (isBounded) return httplib::Server::HandlerResponse::Unhandled;
    response.status = 501;
    return httplib::Server::HandlerResponse::Handled;
}

void Send(WebReply reply, httplib::Response& response) {
    response.status = reply.status;
    response.set_header("Content-Type", reply.contentType);
    response.body = std::move(reply.body);
}

}  // namespace

HttpsServer::HttpsServer(const std::filesystem::path& certificate, const std::filesystem::path& key, int port)
    : _server(std::make_unique<httplib::SSLServer>(certificate.c_str(), key.c_str())) {
    if (!_server->is_valid())
        throw Error(
            fmt::format("'{}' and '{}' are no certificate and key", certificate.string(), key.string()));
    _server->new_task_queue = [] { return new httplib::ThreadPool(kThreads); };
    _server->set_tcp_nodelay(true)
        .set_keep_alive_max_count(kRequestsAConnection)
        .set_keep_alive_timeout(kIdleSeconds)
        .set_payload_max_length(kLargestBody)
        .set_pre_routing_handler(RefuseUnbounded);
    _port = Bind(*_server, port);
}

HttpsServer::~HttpsServer() {
    _server->stop();
}

void HttpsServer::Start(Handler handler) {
    const auto answer = [handler](const httplib::Request& request, httplib::Response& response) {
        Send(handler({.isPost = request.method == "POST",
                      .path = request.path,
                      .fields = {request.params.begin(), request.params.end()},
                      .body = request.body}),
             response);
    };
    _server->Get(".*", answer).Post(".*", answer);
    _listener = std::jthread([this] { _server->listen_after_bind(); });
    // Until the server runs it would not hear `stop`.
    while (!_server->is_running()) std::this_thread::yield();
}

}  // namespace Server
