#pragma once

#include "engine/base/Errors.h"
#include "net/api/Reply.h"

namespace Zentile {

/// A step of the title has failed, and the title must begin again. `what()` is the text for the player; it is
/// empty when the server gave none.
struct StartFailure : Engine::Error {
    using Error::Error;
};

/// Awaits a command whose data the title cannot go on without, and gives them. Any other reply is thrown as a
/// `StartFailure`.
template <class T>
Engine::Task<T> DataOrThrow(GameRequest::Reply<T> command) {
    const Net::Response<T> response = co_await command;
    if (!response.IsSuccess()) throw StartFailure(response.Message);
    co_return response.Contents;
}

/// As `DataOrThrow`, for a command of which only the effect counts.
template <class T>
Engine::Task<> AcceptedOrThrow(GameRequest::Reply<T> command) {
    const Net::Response<T> response = co_await command;
    if (!response.IsAccepted()) throw StartFailure(response.Message);
}

}  // namespace Zentile
