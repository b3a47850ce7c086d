/*
 * Runs one command through up to `NetworkRetry` exchanges and ends with the reply's text or a
 * failure that names the URL. `Request` drives the attempts, `EndsInTime` watches one exchange
 * frame by frame, and `Read` settles one that ended without a failure.
 */
#include "net/request/RequestCoroutine.h"

#include "engine/task/Waits.h"
#include "engine/time/Time.h"
#include "net/request/Aes.h"
#include "net/transport/HttpWebRequestor.h"

using namespace Engine;

namespace Net {
namespace {

using Crypt::Aes;
using RequestStatus::Fail;

RequestFailure NoReply() {
    return Fail(StatusCode::ResponseEmpty, "response empty.");
}

Result<Bytes> BodyOf(std::string_view text) {
    // An exception from reading the keys or enciphering becomes a failure here, so that `Request`
    // can answer with `EncryptError` instead of throwing.
    try {
        return Aes::Configured().Encrypt(text);
    } catch (const std::exception& error) {
        return Failure{error.what()};
    }
}

/// A reply of another content type, such as a gateway's own page, is plain text.
Result<std::string> ReplyText(HttpWebRequestor& exchange) {
    const std::string type = exchange.ResponceContentType();
    if (type.empty() || type == Aes::kContentType) return Aes::Configured().Decrypt(exchange.ResponceBytes());
    return std::string(AsText(exchange.ResponceBytes()));
}

}  // namespace

RequestCoroutine::RequestCoroutine(std::string url, const JsonObject& request,
                                   NetEnvironmentConnection connection)
    : _url(std::move(url)), _text(Json(request).ToText()), _connection(std::move(connection)) {}

Task<RequestCoroutine::Outcome> RequestCoroutine::Request(CancelToken token) const {
    // This is the outcome when `NetworkRetry` is 0 and the loop never runs.
    RequestFailure lastFailure = NoReply();
    for (int attempt = 0; attempt < _connection.NetworkRetry; ++attempt) {
        if (attempt > 0) co_await WaitRealSeconds(_connection.NetworkRetryWait);

        // Each attempt needs a body of its own, since the exchange takes it by move and every body
        // has a new vector.
        Result<Bytes> body = BodyOf(_text);
        if (!body) co_return WithUrl(Fail(StatusCode::EncryptError, body.Why().message));
        HttpWebRequestor exchange(_connection.Proxy, _url, std::string(Aes::kContentType), *std::move(body));

        if (!co_await EndsInTime(exchange, token)) {
            // A cancelled token ends up here too and counts as a time-out. It does not end the
            // loop, which is why `RequestManager::Send` sets `NetworkRetry` to 1 for the requests
            // it may cancel.
            std::move(exchange).Abandon();
            lastFailure = Fail(StatusCode::ClientTimeout, "request-Coroutine timeout. ");
        } else if (auto failure = exchange.Failure()) {
            lastFailure = std::move(*failure);
        } else {
            co_return Read(exchange);
        }
    }
    co_return WithUrl(std::move(lastFailure));
}

/// The time-out counts from the last progress, so a long reply on a slow line gets through.
Task<bool> RequestCoroutine::EndsInTime(const HttpWebRequestor& exchange, CancelToken token) const {
    const float timeout = _connection.NetworkTimeout;
    float progress = 0;
    double progressedAt = Time::Real();
    while (!exchange.IsDone()) {
        if (const float now = exchange.Progress(); now != progress) {
            progress = now;
            progressedAt = Time::Real();
        }
        // A time-out of 0 or less turns the watchdog off; the exchange then ends by itself or by
        // the token.
        if (timeout > 0 && Time::HasPassed(progressedAt + timeout, Time::Real())) co_return false;
        if (token.stop_requested()) co_return false;
        co_await NextFrame();
    }
    co_return true;
}

RequestCoroutine::Outcome RequestCoroutine::Read(HttpWebRequestor& exchange) const {
    Result<std::string> text = ReplyText(exchange);
    if (!text) return WithUrl(Fail(StatusCode::ResponseCryptFailed, text.Why().message));
    if (text->empty()) return WithUrl(NoReply());
    return *std::move(text);
}

RequestFailure RequestCoroutine::WithUrl(RequestFailure failure) const {
    failure.error += "\n" + _url;
    return failure;
}

}  // namespace Net
