#pragma once

#include <memory>

#include "engine/net/CertificateRule.h"
#include "engine/net/HttpMessage.h"
#include "engine/net/HttpTransfer.h"
#include "engine/task/Cancellation.h"
#include "engine/task/ProgressSink.h"
#include "engine/task/Task.h"

namespace Engine {

/// All HTTP and HTTPS of the process, carried by one thread so that no frame waits for the network. Every
/// exchange has a connection of its own and its server's certificate is checked anew. No cookies are kept and
/// no redirect is followed. Called on the main thread.
class HttpClient {
public:
    /// The client of the running `Application`. It also trusts the roots in the file that the setting
    /// "tls.roots" names.
    static HttpClient& Instance();

    HttpClient();
    /// Transfers still under way end as failed.
    ~HttpClient();

    /// Starts an exchange and returns at once. Whatever goes wrong is told by its response.
    HttpTransfer Start(HttpRequest request);

    /// As `Start`, but as a task. Progress reaches 1 only with a whole reply of status 200. Cancelling or
    /// dropping the wait breaks the exchange off.
    Task<HttpResponse> Send(HttpRequest request, ProgressSink progress = {}, CancelToken token = {});

    /// True while any exchange is waiting or under way.
    bool IsBusy() const;

    /// How many connections to one server may be open at once; further requests wait their turn. At first 8.
    int ConnectionLimit() const;
    void SetConnectionLimit(int connections);

    CertificateRule& Certificates() { return _certificates; }

private:
    class TransferThread;

    CertificateRule _certificates;
    std::shared_ptr<TransferThread> _thread;
};

}  // namespace Engine
