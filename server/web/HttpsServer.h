#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <thread>

namespace httplib {
class SSLServer;
}

namespace Server {

struct WebRequest {
    bool isPost = false;
    /// The request's path, decoded and without the query.
    std::string_view path;
    /// The fields of the query and of a posted form.
    std::map<std::string, std::string> fields;
    std::string_view body;
};

/// A reply. It is sent with its length and without an encoding, unless it is a page.
struct WebReply {
    static constexpr const char* kPage = "text/html; charset=utf-8";

    int status = 200;
    std::string contentType = "application/octet-stream";
    std::string body;
};

/// HTTPS on the loopback address.
class HttpsServer {
public:
    using Handler = std::function<WebReply(const WebRequest&)>;

    /// Takes the port, or any for 0; throws `Engine::Error` when it cannot. Connections wait until `Start`.
    HttpsServer(const std::filesystem::path& certificate, const std::filesystem::path& key, int port);
    /// Waits for the requests that are being answered.
    ~HttpsServer();

    int Port() const { return _port; }

    /// `handler` is called on many threads at once.
    void Start(Handler handler);

private:
    std::unique_ptr<httplib::SSLServer> _server;
    int _port;
    std::jthread _listener;
};

}  // namespace Server
