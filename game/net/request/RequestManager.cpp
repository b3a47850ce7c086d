/*
 * Takes each request from its queue through sending and decoding to its answer. `Update` starts at
 * most one send and one decoding per call, and the two overlap because each has its own task.
 * `Send` either fails the request or queues the reply's text; `Decode` later parses it, applies
 * the shared keys, feeds the caches and answers the caller.
 */
#include "net/request/RequestManager.h"

#include "core/util/Parser.h"
#include "engine/task/Waits.h"
#include "net/request/RequestCoroutine.h"
#include "net/request/ResponseCache.h"
#include "net/request/ServerTime.h"

using namespace Engine;
using Zentile::Parser;

namespace Net {
namespace {

RequestParameter Pop(std::deque<RequestParameter>& queue) {
    RequestParameter first = std::move(queue.front());
    queue.pop_front();
    return first;
}

std::optional<JsonObject> ObjectOf(std::string_view text) {
    std::optional<Json> json = Json::Parse(text);
    // Valid JSON that is no object, such as `[200]`, gives none just as broken text does.
    if (!json || !json->As<JsonObject>()) return std::nullopt;
    return std::move(*json->As<JsonObject>());
}

std::string TextUnder(const JsonObject& reply, std::string_view key) {
    const Json* value = reply.Find(key);
    return value ? TextOf(*value) : std::string();
}

/// Ignoring a code that cannot be read would pass a refusal off as a success.
void RequireIntegerOrAbsent(Parser reply, std::string_view key) {
    if (reply.Contains(key) && !reply.Find<std::int64_t>(key))
        throw FormatError(fmt::format("{} is no integer", key));
}

}  // namespace

void RequestManager::PushRequest(RequestParameter request) {
    if (request.GivesWay) return _patientQueue.push_back(std::move(request));
    _requestQueue.push_back(std::move(request));
    // A fresh source takes the place of the cancelled one, so the next request that gives way
    // starts with a live token.
    std::exchange(_lineIsNeeded, {}).Cancel();
}

void RequestManager::Update() {
    if (!_responseQueue.empty() && !_decoding.IsPending()) _decoding = Decode(Pop(_responseQueue));
    if (_sending.IsPending()) return;
    std::deque<RequestParameter>& next = _requestQueue.empty() ? _patientQueue : _requestQueue;
    if (!next.empty()) _sending = Send(Pop(next));
}

Task<> RequestManager::Send(RequestParameter request) {
    NetEnvironmentConnection connection = NetEnvironment::Instance().Connection;
    // A second attempt would hold the line after the token had been cancelled.
    if (request.GivesWay) connection.NetworkRetry = 1;
    const RequestCoroutine runner(request.Url, request.Parameter, std::move(connection));
    RequestCoroutine::Outcome outcome =
        co_await runner.Request(request.GivesWay ? _lineIsNeeded.Token() : CancelToken());
    auto* failure = std::get_if<RequestFailure>(&outcome);
    // This is set before `Fail`, because the caller resumes inside that call and may ask
    // `IsLineGone` at once.
    _isLineGone = failure && (failure->code == StatusCode::ConnectFailureWebException ||
                              failure->code == StatusCode::ClientTimeout);
    if (failure) co_return request.Fail(std::move(*failure));

    request.ResponseText = std::get<std::string>(std::move(outcome));
    _responseQueue.push_back(std::move(request));
}

Task<> RequestManager::Decode(RequestParameter request) {
    // Deciphering and decoding a large reply should not fall into one frame.
    co_await NextFrame();
    request.Response = ObjectOf(request.ResponseText);
    // A reply that is no object counts as handled, and `Done` then answers it with
    // `NotImplemented`.
    const Result<> handled = request.Response ? ResponseHandling(request) : Result<>();
    _onReply.Emit();
    if (handled) {
        request.Done();
    } else {
        request.Fail(RequestStatus::Fail(StatusCode::ParseCacheError, handled.Why().message));
    }
}

Result<> RequestManager::ResponseHandling(RequestParameter& request) try {
    const Parser reply = *request.Response;
    // Both keys are checked before anything is applied, so a malformed code leaves the clock and
    // the caches untouched.
    RequireIntegerOrAbsent(reply, "resultCode");
    RequireIntegerOrAbsent(reply, "timestamp");
    if (reply.Contains("timestamp")) ServerTime::Update(reply.Long("timestamp"));

    request.UserError = TextUnder(*request.Response, "errorMessage");
    if (const std::string debug = TextUnder(*request.Response, "debugMessage"); !debug.empty())
        Log::Warning("{}: request failed. \n server error {}", request.CommandName(), debug);

    // A "result" that is no object is passed over and does not fail the request.
    if (const auto* result = reply.Find<JsonObject>("result")) {
        OnParseResult(*result);
        OnLateParseResult(*result);
    }
    return {};
} catch (const std::exception& error) {
    return Failure{error.what()};
}

void RequestManager::OnParseResult(const JsonObject& result) {
    // When one cache throws, those after it do not see the reply, and `LateParse` is not called on
    // any.
    for (IResponseCache* cache : _responseCacheList) cache->Parse(result);
}

void RequestManager::OnLateParseResult(const JsonObject&) {
    for (IResponseCache* cache : _responseCacheList) cache->LateParse();
}

}  // namespace Net
