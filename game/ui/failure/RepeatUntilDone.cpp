/*
 * Builds an endless retry from a request and a popup, which is awaited between tries.
 */
#include "ui/failure/RepeatUntilDone.h"

#include "ui/failure/ShowFailure.h"

namespace Zentile {

using namespace Engine;

Task<> RepeatUntilDone(Ref<MessagePopup> errorPopup, std::shared_ptr<const SimpleMessage> message,
                       std::function<Task<bool>()> request, CancelToken cancellation) {
    // The popup and the message are captured by copy, because the returned task still needs them
    // after this function has ended.
    return TaskExtend::PromiseSucceessful(
        std::move(request), [=] { return ShowFailure(errorPopup, TextOf(message)); },
        std::move(cancellation));
}

}  // namespace Zentile
