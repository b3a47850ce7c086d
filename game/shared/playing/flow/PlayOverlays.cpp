/*
 * Brings failures to one end: AbortOnError turns a thrown error into a message and passes it to
 * Abort, which shows it and reboots. A shared flag lets one Abort through at a time. OnBack stands
 * apart and only filters key presses.
 */
#include "shared/playing/flow/PlayOverlays.h"

#include "core/scene/LockGuard.h"
#include "engine/content/Fields.h"
#include "ui/failure/FailureOf.h"
#include "ui/failure/MessageFor.h"
#include "ui/failure/ShowFailure.h"
#include "ui/focus/PhysicalInpuDispatcher.h"

namespace Zentile {

using namespace Engine;

void PlayOverlays::Describe(Fields& fields) {
    fields.Required("mutex", mutex);
    fields.Optional("focusHierarchy", focusHierarchy);
    fields.Required("messagePopup", messagePopup);
    fields.Required("errorMessagePopup", errorMessagePopup);
    fields.Required("sceneShutter", sceneShutter);
    fields.Required("loadingPopup", loadingPopup);
    fields.Required("serverNoResponseMessage", serverNoResponseMessage);
    fields.Required("internalErrorTable", internalErrorTable);
}

Task<> PlayOverlays::Abort(std::string message) const {
    // Tests and raises the flag in one step. A caller that comes second returns without waiting
    // for the message to close.
    if (std::exchange(*isAborting, true)) co_return;
    // Made only after the test above, or a second caller would lower the first one's flag. It
    // holds the flag itself instead of this struct.
    const Subscription aborting([flag = isAborting] { *flag = false; });
    co_await ShowThenReboot(errorMessagePopup, std::move(message));
}

Task<> PlayOverlays::AbortOnError(Task<> work) const {
    const std::optional<TaskFailure> failure = co_await FailureOf(std::move(work));
    if (!failure) co_return;
    const std::string message = MessageFor(*failure, internalErrorTable->DefaultError());

    // Held until Abort has finished, so whoever else wants the lock waits while the error is on
    // show.
    const MutexLock lock = co_await LockGuard::Lock(mutex);
    loadingPopup->Close();
    co_await Abort(message);
}

Stream<> PlayOverlays::OnBack(Object& flow) const {
    if (!focusHierarchy) return {};
    return PhysicalInpuDispatcher::GetBackTrigger().Filter([flow = Ref(flow), focus = focusHierarchy] {
        return flow->IsActiveInHierarchy() && focus->LeavesBackToScene();
    });
}

}  // namespace Zentile
