/*
 * Sorts a failure by the type that was thrown, derived types such as `Refused` included, and logs
 * only those without words from the server.
 */
#include "ui/failure/MessageFor.h"

#include "engine/base/Log.h"
#include "net/NetworkResponseException.h"

namespace Zentile {

std::string MessageFor(const TaskFailure& failure, std::string general) {
    if (failure.Is<Net::NetworkResponseException>()) return failure.Message;
    Engine::Log::Warning("An operation failed: {}", failure.Message);
    return general;
}

}  // namespace Zentile
