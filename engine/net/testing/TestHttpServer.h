#pragma once

#include <condition_variable>
#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>

#include "engine/net/HttpMessage.h"
#include "engine/net/testing/TestCertificate.h"

namespace Engine::Testing {

/// Holds replies back until the test lets them pass, so that a server stalls or trickles without any sleep.
/// While it is shut not even the headers pass.
class Valve {
public:
    /// Lets the headers and `bytes` more bytes of the body pass.
    void Let(std::size_t bytes);
    void Open();

    /// For the server: waits until the valve lets at least `bytes` pass, and says how many it does.
    std::size_t WaitFor(std::size_t bytes);

private:
    std::mutex _mutex;
    std::condition_variable _changed;
    std::optional<std::size_t> _allowed;
};

struct ReceivedRequest {
    std::string method;
    std::string path;
    HttpHeaders headers;
    Bytes body;
};

struct Reply {
    int status = 200;
    Bytes body;
    std::string contentType = "application/octet-stream";
    HttpHeaders headers;
    bool declaresLength = true;
    /// The connection is closed after so many bytes of the body.
    std::optional<std::size_t> cutAt;
    /// The connection is closed in place of any reply.
    bool hangsUp = false;
    std::shared_ptr<Valve> valve;
};

/// A server on a free port of the loopback interface that answers as its test says. Its end opens all valves.
class TestHttpServer {
public:
    /// Runs on the server's threads, one call at a time.
    using Handler = std::function<Reply(const ReceivedRequest&)>;

    /// Speaks HTTPS when it is given a certificate.
    explicit TestHttpServer(Handler handler, const std::optional<TestCertificate>& identity = std::nullopt);
    ~TestHttpServer();

    /// Answers with the files of a folder, and with 404.
    static Handler Serving(std::filesystem::path folder);

    /// Replaces the handler.
    void Answer(Handler handler);

    /// "http://127.0.0.1:port" or "https://...", followed by `path`.
    std::string Url(std::string_view path = "") const;

    /// The requests so far in the order of their arrival, including those whose replies are still held back.
    std::vector<ReceivedRequest> Requests() const;

private:
    struct Running;
    std::unique_ptr<Running> _running;
};

}  // namespace Engine::Testing
