#pragma once

#include "engine/base/Log.h"
#include "net/NetworkResponseException.h"
#include "ui/FailureOf.h"

namespace Zentile {

/// What the player is told of a failure that ends a scene: the server's own words, or else `general`. The
/// text of any other error is not meant for players, and goes to the log.
inline std::string MessageFor(const TaskFailure& failure, std::string general) {
    if (failure.Is<Net::NetworkResponseException>()) return failure.Message;
    Engine::Log::Warning("The scene cannot go on: {}", failure.Message);
    return general;
}

}  // namespace Zentile
