/*
 * Breaks a transfer off when its handle goes early, and hands out the response once done.
 */
#include "engine/net/HttpTransfer.h"

#include "engine/base/Errors.h"

namespace Engine {

HttpTransfer::~HttpTransfer() {
    // A moved-from handle has a null state, which `IsDone` must not read.
    if (!_state || IsDone()) return;
    _state->abandoned = true;
    _wakeTransferThread();
}

HttpResponse& HttpTransfer::Response() {
    if (!IsDone()) throw InvalidOperationError("the transfer is still under way");
    return _state->response;
}

}  // namespace Engine
