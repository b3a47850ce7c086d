#pragma once

#include <string>
#include <variant>

#include "engine/data/Json.h"
#include "engine/task/Cancellation.h"
#include "engine/task/Task.h"
#include "net/transport/NetEnvironment.h"
#include "net/transport/RequestStatus.h"

namespace Net {

class HttpWebRequestor;

/// Sends one command, in as many attempts as its connection allows. An exchange that breaks off or stalls is
/// tried again; a reply that came whole is final, even when it is empty or cannot be deciphered.
class RequestCoroutine {
public:
    /// The reply's text, which is never empty, or the last attempt's failure.
    using Outcome = std::variant<std::string, RequestFailure>;

    RequestCoroutine(std::string url, const Engine::JsonObject& request, NetEnvironmentConnection connection);

    /// Makes the attempts. This object must outlive the task. An attempt is given up once the token is
    /// cancelled.
    Engine::Task<Outcome> Request(Engine::CancelToken token) const;

private:
    Engine::Task<bool> EndsInTime(const HttpWebRequestor& exchange, Engine::CancelToken token) const;
    Outcome Read(HttpWebRequestor& exchange) const;
    RequestFailure WithUrl(RequestFailure failure) const;

    std::string _url;
    std::string _text;
    NetEnvironmentConnection _connection;
};

}  // namespace Net
