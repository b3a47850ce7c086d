/*
 * Turns a failed request into the code, log text and player's text of a `RequestFailure`. `Fail`
 * settles the code first and builds the text from that code, so the two agree.
 */
#include "net/transport/RequestStatus.h"

#include <fmt/core.h>

#include "net/UserImplementsClass.h"

namespace Net::RequestStatus {
namespace {

// Code 626 with a lost connection gives "626_3", a 503 reply gives "503_7_503", and a failure
// without an exception gives the bare code, such as "627".
std::string Tag(StatusCode code, const std::optional<WebException>& exception) {
    const std::string tag = std::to_string(static_cast<int>(code));
    if (!exception) return tag;
    const int status = static_cast<int>(exception->status);
    if (exception->status != WebStatus::ProtocolError) return fmt::format("{}_{}", tag, status);
    return exception->httpStatus ? fmt::format("{}_{}_{}", tag, status, *exception->httpStatus) : tag;
}

bool NeverConnected(const std::optional<WebException>& exception) {
    return exception && (exception->status == WebStatus::NameResolutionFailure ||
                         exception->status == WebStatus::ConnectFailure);
}

}  // namespace

std::string GetStatusMessage(StatusCode code, const std::optional<WebException>& exception) {
    // A timeout before any connection existed is worded as a connection error, although the tag
    // still carries the timeout's code.
    const bool timedOut = code == StatusCode::ClientTimeout && !NeverConnected(exception);
    const Word word = timedOut ? Word::MessageConnectionTimeout : Word::MessageConnectionError;
    return fmt::format("【{}】\n{}", Tag(code, exception), UserImplementsClass::Instance().GetWord(word));
}

StatusCode GetStatusCode(StatusCode defaultCode, const std::optional<WebException>& exception) {
    // Only a `ProtocolError` that carries a status replaces the default code.
    const bool answered = exception && exception->status == WebStatus::ProtocolError && exception->httpStatus;
    return answered ? static_cast<StatusCode>(*exception->httpStatus) : defaultCode;
}

RequestFailure Fail(StatusCode defaultCode, std::string error, const std::optional<WebException>& exception) {
    const StatusCode code = GetStatusCode(defaultCode, exception);
    return {code, std::move(error), GetStatusMessage(code, exception)};
}

}  // namespace Net::RequestStatus
