#pragma once

#include "engine/task/Task.h"
#include "net/Response.h"

/// The commands of the game server: one namespace for each of its modules, one function for each command.
///
/// A call queues its request at once and keeps no reference to its arguments. It is never repeated beyond the
/// attempts of the request manager, and cannot be cancelled.
///
/// A refusal is a value: the response has the server's code and text, `HasData` is false, and the contents
/// are empty, null or zero unless the function says otherwise. A success that lacks its data looks the same
/// but for its code, and `IsSuccess` is false for it too. Where there may be none, such as friends or news,
/// nothing is lacking: `HasData` is true, and the contents are empty. A `NetworkResponseException` fails the
/// task, as does a date outside the years 1 to 9999 and what a function lists as "fails".
namespace Zentile::GameRequest {

template <class T = void>
using Reply = Engine::Task<Net::Response<T>>;

}  // namespace Zentile::GameRequest
