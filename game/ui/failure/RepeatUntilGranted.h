#pragma once

#include "core/util/TaskExtend.h"
#include "net/NetworkResponseException.h"
#include "net/Response.h"
#include "ui/failure/IsRefusal.h"

namespace Zentile {

/// The failure of a command that the server will never carry out. Like any `NetworkResponseException` it ends
/// the scene with the server's words, unless a flow has a better way on.
struct Refused : Net::NetworkResponseException {
    using NetworkResponseException::NetworkResponseException;
};

/// Makes `tell` fail as `Refused` with the tenth clear refusal that it gets. What was refused a few times may
/// still be granted.
template <class Tell>
auto UpToTheTenthRefusal(Tell tell) {
    constexpr int kMostRefusals = 10;
    return [tell = std::move(tell), refusals = 0](const auto& reply) mutable {
        if (IsRefusal(reply.Result) && ++refusals == kMostRefusals)
            throw Refused(reply.Result, reply.Message);
        return tell(reply);
    };
}

/// Sends a command until its reply is a success with its data, and gives that, however long the server cannot
/// be reached. `tell` shows the player each other reply, and ends when there may be another try. The tenth
/// clear refusal fails as `Refused`.
template <class Send, class Tell>
auto RepeatUntilGranted(Send send, Tell tell) {
    return TaskExtend::PromiseSucceessful(
        std::move(send), [](const auto& reply) { return reply.IsSuccess(); },
        [](const auto& reply) { return reply.Contents; }, UpToTheTenthRefusal(std::move(tell)));
}

/// Does the same for a command that is sent for its effect, and must not be sent again when only its data are
/// lacking.
template <class Send, class Tell>
auto RepeatUntilAccepted(Send send, Tell tell) {
    return TaskExtend::PromiseSucceessful(
        std::move(send), [](const auto& reply) { return reply.IsAccepted(); },
        [](const auto& reply) { return reply.Contents; }, UpToTheTenthRefusal(std::move(tell)));
}

}  // namespace Zentile
