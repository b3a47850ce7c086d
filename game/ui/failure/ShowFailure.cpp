/*
 * Waits on the popup until a failure message is closed, with a reboot or a sorting of errors put
 * around that one step. What `ShowUnexpected` rethrows can be answered by `RebootOnServerError`.
 */
#include "ui/failure/ShowFailure.h"

#include "core/scene/SystemContext.h"
#include "engine/content/Resources.h"
#include "net/NetworkResponseException.h"
#include "ui/failure/MessageFor.h"

namespace Zentile {

using namespace Engine;

Task<> ShowFailure(Ref<MessagePopup> errorPopup, std::string message) {
    if (message.empty()) message = TextOf(Resources::Get<SimpleMessage>("Messages/NoAnswer.asset"));
    co_await errorPopup->Open(std::move(message));
}

Task<> ShowThenReboot(Ref<MessagePopup> errorPopup, std::string message) {
    co_await ShowFailure(errorPopup, std::move(message));
    co_await SystemContext::Reboot();
}

Task<> ShowUnexpected(Ref<MessagePopup> errorPopup, std::string message, Task<> work) {
    const std::optional<TaskFailure> failure = co_await FailureOf(std::move(work));
    // A cancelled task counts as a failure too, so it has to be sorted out before a message is
    // shown.
    if (!failure || failure->Is<Cancelled>()) co_return;
    if (failure->Is<Net::NetworkResponseException>()) std::rethrow_exception(failure->Thrown);
    co_await ShowFailure(errorPopup, MessageFor(*failure, std::move(message)));
}

}  // namespace Zentile
