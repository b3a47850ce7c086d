/*
 * Answers the caller who waits on a request. `Done` completes with the server's code or fails with
 * an exception for a condition that stops the scene, while `Fail` completes with the client's own
 * code.
 */
#include "net/request/RequestParameter.h"

#include "core/util/Parser.h"
#include "net/NetworkResponseException.h"

using namespace Engine;
using Zentile::Parser;

namespace Net {
namespace {

/// The exception for a reply that names a condition under which no scene can go on; else null.
std::exception_ptr ConditionOf(Parser reply, const std::string& message) {
    // Without a "resultCode" even an "errorCode" of "MNT-101" passes as a success.
    if (!reply.Contains("resultCode")) return nullptr;
    const auto code = reply.Enum<StatusCode>("resultCode");
    // This comes first, so 401 wins over whatever "errorCode" says.
    if (code == StatusCode::Unauthorized)
        return std::make_exception_ptr(NoPermissionConnectionException(code, message));

    const std::string condition = reply.Text("errorCode");
    if (condition == "MNT-101") return std::make_exception_ptr(MaintainanceModeException(code, message));
    if (condition == "VER-101") return std::make_exception_ptr(NoSupportedVersionException(code, message));
    if (condition == "BND-101") return std::make_exception_ptr(NoSupportedAssetException(code, message));
    return nullptr;
}

}  // namespace

void RequestParameter::Done() {
    // The empty object tells this case from a request that got no reply, whose contents are none.
    if (!Response) return Completion.Complete({StatusCode::NotImplemented, "", JsonObject()});

    const Parser reply = *Response;
    if (const std::exception_ptr condition = ConditionOf(reply, UserError)) return Completion.Fail(condition);
    const StatusCode code =
        reply.Contains("resultCode") ? reply.Enum<StatusCode>("resultCode") : StatusCode::OK;
    Completion.Complete({code, std::move(UserError), std::move(Response)});
}

void RequestParameter::Fail(RequestFailure failure) {
    Log::Warning("{}: request failed. \n client error {}", CommandName(), failure.error);
    // After a `ParseCacheError` the decoded reply still goes along, but the text is the failure's
    // and not the server's.
    Completion.Complete({failure.code, std::move(failure.userError), std::move(Response)});
}

std::string RequestParameter::CommandName() const {
    return Parser(Parameter).Text("command_name");
}

}  // namespace Net
