/*
 * Carries out HTTP requests on one background thread with libcurl and lets callers watch the
 * outcome in shared state. Start wraps a request in an Exchange and queues it; the thread moves it
 * into curl's multi handle, where callbacks fill in the response, and Finish sets `done` as its
 * last step. Send is a coroutine on top that looks at that state once per frame. The lock covers
 * the queue of arrivals, while the active exchanges belong to the thread alone. An Exchange that
 * is dropped early still finishes, as aborted, so its caller does not wait forever.
 */
#include "engine/net/HttpClient.h"

#include <curl/curl.h>
#include <fmt/core.h>

#include <cmath>
#include <map>
#include <mutex>
#include <thread>

#include "engine/base/Files.h"
#include "engine/base/Owned.h"
#include "engine/base/Strings.h"
#include "engine/lifetime/Services.h"
#include "engine/setup/Configuration.h"
#include "engine/task/Waits.h"

namespace Engine {
namespace {

using Stage = HttpFailure::Stage;
using Cause = HttpFailure::Cause;

// A refusal by the certificate rule arrives as a failed peer verification. A reply over the size
// limit and an aborted exchange come out as Other.
Cause CauseOf(CURLcode code) {
    switch (code) {
        case CURLE_UNSUPPORTED_PROTOCOL:
        case CURLE_URL_MALFORMAT: return Cause::Address;
        case CURLE_COULDNT_RESOLVE_HOST:
        case CURLE_COULDNT_RESOLVE_PROXY: return Cause::NameResolution;
        case CURLE_COULDNT_CONNECT: return Cause::Refused;
        case CURLE_PEER_FAILED_VERIFICATION: return Cause::Certificate;
        case CURLE_SSL_CONNECT_ERROR: return Cause::Tls;
        case CURLE_SEND_ERROR:
        case CURLE_RECV_ERROR:
        case CURLE_GOT_NOTHING:
        case CURLE_PARTIAL_FILE: return Cause::ConnectionLost;
        case CURLE_OPERATION_TIMEDOUT: return Cause::Timeout;
        default: return Cause::Other;
    }
}

/// The library would guess a missing scheme, and its guess is plain text.
bool HasHttpScheme(std::string_view url) {
    const std::string start = ToLower(url.substr(0, 8));
    return start.starts_with("http://") || start.starts_with("https://");
}

/// One request with the library's handle for it. The library keeps its address.
class Exchange {
public:
    Exchange(HttpRequest request, std::shared_ptr<HttpTransfer::State> state, CertificateRule& certificates)
        : _request(std::move(request)), _state(std::move(state)) {
        SetUpRequest();
        SetUpTls(certificates);
        SetUpCallbacks();
    }
    Exchange(const Exchange&) = delete;

    ~Exchange() {
        if (!_state->done) Finish(CURLE_ABORTED_BY_CALLBACK);
    }

    CURL* Handle() const { return _handle.get(); }
    bool IsAbandoned() const { return _state->abandoned; }

    void Finish(CURLcode code) {
        // Headers that break off are no reply, though the library lets them pass.
        if (code == CURLE_OK && _stage != Stage::Read) code = CURLE_GOT_NOTHING;
        if (code != CURLE_OK) {
            const char* message = _errorText[0] ? _errorText : curl_easy_strerror(code);
            _state->response.failure = {StageOf(code), CauseOf(code), message};
        }
        // Set last, because whoever sees it may read the response at once.
        _state->done = true;
    }

private:
    // The library takes its values through variadic arguments, so each must already have the exact
    // type, such as long or curl_off_t for numbers.
    void Set(CURLoption option, auto value) { curl_easy_setopt(Handle(), option, value); }

    template <class Value>
    Value Info(CURLINFO kind) const {
        Value value{};
        curl_easy_getinfo(Handle(), kind, &value);
        return value;
    }

    void SetUpRequest() {
        Set(CURLOPT_URL, _request.url.c_str());
        Set(CURLOPT_PROXY, _request.proxy.c_str());
        Set(CURLOPT_NOPROXY, "");
        Set(CURLOPT_HTTP_VERSION, long{CURL_HTTP_VERSION_1_1});
        Set(CURLOPT_FORBID_REUSE, 1L);
        // Without this the library may use signals for time-outs, which does not go well with
        // several threads.
        Set(CURLOPT_NOSIGNAL, 1L);
        // Rounded up, because 0 would mean no time-out at all: 0.0004 seconds become 1 ms, not 0.
        Set(CURLOPT_TIMEOUT_MS, static_cast<long>(std::ceil(1000 * _request.timeoutSeconds)));
        Set(CURLOPT_CONNECTTIMEOUT, long{_request.silenceSeconds});
        Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        Set(CURLOPT_LOW_SPEED_TIME, long{_request.silenceSeconds});
        if (const auto& body = _request.body) {
            Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body->size()));
            // The library keeps the pointer without copying, so the body has to stay in _request.
            // The data of an empty body may be null, which would make the library ask a read
            // callback instead.
            Set(CURLOPT_POSTFIELDS, body->empty() ? "" : AsText(*body).data());
        }
        AddHeader("Connection", "close");
        AddHeader("Expect", "");
        for (const auto& [name, value] : _request.headers) AddHeader(name, value);
        Set(CURLOPT_HTTPHEADER, _headers.get());
    }

    /// A header without a value is not sent, and keeps the library from sending its own.
    void AddHeader(std::string_view name, std::string_view value) {
        std::string line = fmt::format("{}: {}", name, value);
        // A line break inside a value would begin another header.
        std::erase_if(line, [](char character) { return character == '\r' || character == '\n'; });
        _headers.reset(curl_slist_append(_headers.release(), line.c_str()));
    }

    void SetUpTls(CertificateRule& certificates) {
        // The rule has the roots; the library would read them again for each connection.
        Set(CURLOPT_CAINFO, nullptr);
        Set(CURLOPT_CAPATH, nullptr);
        // A resumed session would skip the certificate check, so none are kept.
        Set(CURLOPT_SSL_SESSIONID_CACHE, 0L);
        Set(CURLOPT_SSL_CTX_DATA, &certificates);
        Set(
            CURLOPT_SSL_CTX_FUNCTION, +[](CURL*, void* context, void* rule) {
                static_cast<CertificateRule*>(rule)->Govern(context);
                return CURLE_OK;
            });
    }

    void SetUpCallbacks() {
        Set(CURLOPT_ERRORBUFFER, _errorText);
        // A proxy's answer to CONNECT would otherwise pass for the server's reply.
        Set(CURLOPT_SUPPRESS_CONNECT_HEADERS, 1L);
        Set(CURLOPT_HEADERDATA, this);
        Set(CURLOPT_HEADERFUNCTION, Deliver<&Exchange::TakeHeaderLine>);
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_WRITEFUNCTION, Deliver<&Exchange::TakeBody>);
        Set(CURLOPT_PREREQDATA, this);
        Set(
            CURLOPT_PREREQFUNCTION, +[](void* exchange, char*, char*, int, int) {
                // The library calls this once it is connected and just before it sends, so later
                // failures no longer count as Connect.
                static_cast<Exchange*>(exchange)->_stage = Stage::Response;
                return CURL_PREREQFUNC_OK;
            });
    }

    template <bool (Exchange::*Take)(std::string_view)>
    static std::size_t Deliver(char* data, std::size_t, std::size_t size, void* exchange) {
        // Returning anything but the chunk's size makes the library abort the transfer.
        return (static_cast<Exchange*>(exchange)->*Take)({data, size}) ? size : 0;
    }

    // A status line drops the headers of an interim reply before it, and a blank line completes
    // the head only from status 200 on. After a 100 Continue the stage therefore stays at Response
    // until the final head has come. The status line is tested first, as it may hold a colon too.
    bool TakeHeaderLine(std::string_view line) {
        HttpResponse& response = _state->response;
        if (const std::size_t colon = line.find(':'); line.starts_with("HTTP/")) {
            response.headers.clear();
        } else if (colon != line.npos) {
            response.headers.emplace_back(line.substr(0, colon), Trim(line.substr(colon + 1)));
        } else if (const long status = Info<long>(CURLINFO_RESPONSE_CODE);
                   Trim(line).empty() && status >= 200) {
            _stage = Stage::Read;
            response.status = static_cast<int>(status);
            const auto declared = FindHeader(response.headers, "Content-Length");
            if (const auto length = ParseNumber<std::int64_t>(declared.value_or("")); length >= 0)
                response.declaredLength = length;
        }
        return true;
    }

    bool TakeBody(std::string_view chunk) {
        HttpResponse& response = _state->response;
        if (response.body.size() + chunk.size() > _request.maxReplySize) return false;
        const ByteView bytes = AsBytes(chunk);
        response.body.insert(response.body.end(), bytes.begin(), bytes.end());
        // An unset or zero length gives no progress, which also avoids a division by zero. 250 of
        // 1000 bytes give 0.25.
        if (response.declaredLength > 0)
            _state->progress = std::min(1.0f, float(response.body.size()) / float(*response.declaredLength));
        return true;
    }

    // Refines the stage by what was done: with 400 of 1000 body bytes sent the failure belongs to
    // Send, with all of them sent to Response. A bad address fails before connecting and counts as
    // Start.
    Stage StageOf(CURLcode code) const {
        if (_stage == Stage::Connect && CauseOf(code) == Cause::Address) return Stage::Start;
        const bool bodyIsLeft =
            _request.body && Info<curl_off_t>(CURLINFO_SIZE_UPLOAD_T) < std::ssize(*_request.body);
        return _stage == Stage::Response && bodyIsLeft ? Stage::Send : _stage;
    }

    HttpRequest _request;
    std::shared_ptr<HttpTransfer::State> _state;
    Stage _stage = Stage::Connect;
    char _errorText[CURL_ERROR_SIZE] = "";
    Owned<curl_slist, curl_slist_free_all> _headers;
    // Declared last and so freed first, because it points at the headers, the error text and the
    // body above.
    Owned<CURL, curl_easy_cleanup> _handle{curl_easy_init()};
};

struct Library {
    Library() { curl_global_init(CURL_GLOBAL_DEFAULT); }
    ~Library() { curl_global_cleanup(); }
};

}  // namespace

class HttpClient::TransferThread {
public:
    ~TransferThread() {
        // The stop alone would not end a sleep in curl_multi_poll, and destroying _thread waits
        // for the loop to return.
        _thread.request_stop();
        Wake();
    }

    void Add(std::unique_ptr<Exchange> exchange) {
        const std::scoped_lock lock(_arrivalsMutex);
        _arrivals.push_back(std::move(exchange));
        // Counted under the lock, so that CountUnfinished cannot overwrite it with a sum that
        // lacks this exchange.
        ++unfinished;
        Wake();
    }

    // May be called from other threads. A call made while the thread is awake cuts its next sleep
    // short, so no wake is lost.
    void Wake() { curl_multi_wakeup(_multi.get()); }

    std::atomic<int> connectionLimit = 8;
    std::atomic<std::size_t> unfinished = 0;

private:
    void Run(const std::stop_token& stop) {
        // The library shortens the sleep to its next time-out, and all else that matters wakes it.
        constexpr int kLongestSleepMs = 60'000;
        while (!stop.stop_requested()) {
            StartArrivals();
            DropIf([](const Exchange& exchange) { return exchange.IsAbandoned(); });
            int running = 0;
            curl_multi_perform(_multi.get(), &running);
            FinishEnded();
            CountUnfinished();
            curl_multi_poll(_multi.get(), nullptr, 0, kLongestSleepMs, nullptr);
        }
        DropIf([](const Exchange&) { return true; });
    }

    void StartArrivals() {
        const std::scoped_lock lock(_arrivalsMutex);
        curl_multi_setopt(_multi.get(), CURLMOPT_MAX_HOST_CONNECTIONS, long{connectionLimit});
        for (std::unique_ptr<Exchange>& exchange : std::exchange(_arrivals, {})) {
            CURL* handle = exchange->Handle();
            // An exchange that is not accepted stays in the temporary list, and its destructor
            // finishes it.
            if (curl_multi_add_handle(_multi.get(), handle) == CURLM_OK)
                _active[handle] = std::move(exchange);
        }
    }

    void FinishEnded() {
        int left = 0;
        while (const CURLMsg* message = curl_multi_info_read(_multi.get(), &left)) {
            // Copied out first, since removing the handle makes the message invalid.
            const CURLcode outcome = message->data.result;
            const auto ended = _active.extract(message->easy_handle);
            curl_multi_remove_handle(_multi.get(), ended.key());
            ended.mapped()->Finish(outcome);
        }
    }

    void CountUnfinished() {
        const std::scoped_lock lock(_arrivalsMutex);
        unfinished = _arrivals.size() + _active.size();
    }

    void DropIf(bool (*isUnwanted)(const Exchange&)) {
        std::erase_if(_active, [&](const auto& entry) {
            if (!isUnwanted(*entry.second)) return false;
            // The handle must leave the multi handle before the erasure frees it.
            curl_multi_remove_handle(_multi.get(), entry.first);
            return true;
        });
    }

    Library _library;
    Owned<CURLM, curl_multi_cleanup> _multi{curl_multi_init()};
    std::mutex _arrivalsMutex;
    std::vector<std::unique_ptr<Exchange>> _arrivals;
    std::map<CURL*, std::unique_ptr<Exchange>> _active;
    // Declared last, so that it starts when the other members exist and is joined before they go.
    std::jthread _thread{[this](const std::stop_token& stop) { Run(stop); }};
};

HttpClient& HttpClient::Instance() {
    if (HttpClient* client = Services::Find<HttpClient>()) return *client;
    auto client = std::make_shared<HttpClient>();
    if (const auto roots = Configuration::Current().Path("tls.roots"); !roots.empty())
        client->Certificates().AddRoots(AsText(*Files::Read(roots))).OrThrow();
    return Services::Provide<HttpClient>(std::move(client));
}

HttpClient::HttpClient() : _thread(std::make_shared<TransferThread>()) {}
HttpClient::~HttpClient() = default;

HttpTransfer HttpClient::Start(HttpRequest request) {
    auto state = std::make_shared<HttpTransfer::State>();
    if (HasHttpScheme(request.url)) {
        _thread->Add(std::make_unique<Exchange>(std::move(request), state, _certificates));
    } else {
        state->response.failure = {Stage::Start, Cause::Address, "not an http or https address"};
        state->done = true;
    }
    // The transfer holds the thread weakly, so it may outlive the client without keeping the
    // thread alive.
    return HttpTransfer(state, [thread = std::weak_ptr(_thread)] {
        if (const auto living = thread.lock()) living->Wake();
    });
}

Task<HttpResponse> HttpClient::Send(HttpRequest request, ProgressSink progress, CancelToken token) {
    ThrowIfCancelled(token);
    HttpTransfer transfer = Start(std::move(request));
    for (float reported = 0; !transfer.IsDone();) {
        const float share = transfer.Progress();
        // Reported shares only rise, and 1 is held back, since a full body is not yet a success.
        // Shares of 0.3, 0.3, 0.6 and 1 report 0.3 and 0.6; the 1 follows below if the reply is
        // OK.
        if (progress && share > reported && share < 1) progress(reported = share);
        co_await NextFrame(token);
    }
    if (progress && transfer.Response().IsOk()) progress(1);
    co_return std::move(transfer.Response());
}

bool HttpClient::IsBusy() const {
    return _thread->unfinished > 0;
}

int HttpClient::ConnectionLimit() const {
    return _thread->connectionLimit;
}

void HttpClient::SetConnectionLimit(int connections) {
    // The library would take 0 as no limit.
    if (connections < 1) throw OutOfRangeError("the connection limit is at least 1");
    _thread->connectionLimit = connections;
}

}  // namespace Engine
