/*
 * Sorts the outcome of a task: success and cancellation end quietly, a network error is thrown on,
 * and anything else is logged and shown.
 */
#include "ui/ShowUnexpected.h"

#include "engine/base/Log.h"
#include "net/NetworkResponseException.h"
#include "ui/FailureOf.h"
#include "ui/Guarded.h"

namespace Zentile {

using namespace Engine;

Task<> ShowUnexpected(Ref<MessagePopup> errorPopup, std::string message, Task<> work) {
    const std::optional<TaskFailure> failure = co_await FailureOf(std::move(work));
    if (!failure || failure->Is<Cancelled>()) co_return;
    // Rethrows the original exception, so that an enclosing RebootOnServerError can still
    // recognise its type.
    if (failure->Is<Net::NetworkResponseException>()) std::rethrow_exception(failure->Thrown);
    Log::Warning("An operation failed: {}", failure->Message);
    co_await ShowFailure(errorPopup, std::move(message));
}

}  // namespace Zentile
