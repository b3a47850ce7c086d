/*
 * Hands the chart records' reload to a retry helper, whose failure callback copies popup and text
 * to outlast this call.
 */
#include "scenes/lab/LabMessages.h"

#include "core/util/TaskExtend.h"
#include "records/songs/FumenRecords.h"

namespace Zentile::LabMessages {

Engine::Task<> ReloadMyList(Engine::Ref<MessagePopup> popup, Message failure) {
    return TaskExtend::PromiseSucceessful(FumenRecords::Reload,
                                          [=] { return ShowFailure(popup, TextOf(failure)); });
}

}  // namespace Zentile::LabMessages
