#pragma once

#include "engine/base/Errors.h"
#include "net/api/Reply.h"

namespace Zentile {

/// A step of the title has failed, and the title must begin again. `what()` is the text for the player; it is
/// empty when the server gave none.
struct StartFailure : Engine::Error {
    using Error::Error;
};

/// Awaits a command that the title cannot go on without, and gives its data. A reply without data, even a
/// successful one, is thrown as a `StartFailure`.
template <class T>
Engine::Task<T> Insist(GameRequest::Reply<T> command) {
    const Net::Response<T> response = co_await command;
    if (!response.HasData) throw StartFailure(response.Message);
    co_return response.Contents;
}

/// As `Insist`, for a command of which only the result code counts.
template <class T>
Engine::Task<> InsistOnSuccess(GameRequest::Reply<T> command) {
    const Net::Response<T> response = co_await command;
    if (!response.IsSuccess()) throw StartFailure(response.Message);
}

}  // namespace Zentile
