#pragma once

#include "net/Response.h"
#include "ui/failure/FailureOf.h"
#include "ui/popup/message/SimpleMessage.h"

namespace Zentile {

/// What the player is told of a refused command: the server's own words, or `unreached` when the reply has
/// the code of a request that never reached the server.
template <class T>
std::string MessageFor(const Net::Response<T>& reply, const std::shared_ptr<const SimpleMessage>& unreached,
                       Net::StatusCode unreachedCode = Net::StatusCode::ConnectFailureWebException) {
    return reply.Result == unreachedCode ? TextOf(unreached) : reply.Message;
}

/// What the player is told of an error that was thrown: the server's own words for a
/// `NetworkResponseException`, or else `general`. The text of any other error is not meant for players, and
/// goes to the log.
std::string MessageFor(const TaskFailure& failure, std::string general);

}  // namespace Zentile
