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

/// Makes `tell` fail as `Refused` with the third clear refusal that it gets.
template <class Tell>
auto UpToTheThirdRefusal(Tell tell) {
    constexpr int kMostRefusals = 3;
    return [tell = std::move(tell), refusals = 0](const auto& reply) mutable {
        if (IsRefusal(reply.Result) && ++refusals == kMostRefusals)
            throw Refused(reply.Result, reply.Message);
        return tell(reply);
    };
}

/// Sends a command until its reply is a success with its data, and gives that, however long the server cannot
/// be reached. `tell` gets each other reply, and ends when the player may try again. The third clear refusal
/// fails as `Refused`.
template <class Send, class Tell>
auto RepeatUntilGranted(Send send, Tell tell) {
    return TaskExtend::PromiseSucceessful(
        std::move(send), [](const auto& reply) { return reply.IsSuccess(); },
        [](const auto& reply) { return reply.Contents; }, UpToTheThirdRefusal(std::move(tell)));
}

/// Does the same for a command that is sent for its effect, and must not be sent again when only its data are
/// lacking.
template <class Send, class Tell>
auto RepeatUntilAccepted(Send send, Tell tell) {
    return TaskExtend::PromiseSucceessful(
        std::move(send), [](const auto& reply) { return reply.IsAccepted(); },
        [](const auto& reply) { return reply.Contents; }, UpToTheThirdRefusal(std::move(tell)));
}

}  // namespace Zentile
