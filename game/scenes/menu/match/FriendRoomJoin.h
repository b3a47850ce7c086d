#pragma once

#include "core/model/FumenSpecification.h"
#include "core/model/player/FriendSpecification.h"
#include "core/scene/ContextMutex.h"
#include "core/text/ErrorTable.h"
#include "shared/stamina/StaminaRecovery.h"
#include "ui/popup/Popup.h"

namespace Zentile {

/// What the way into a friend's room needs of its scene.
struct FriendRoomJoin {
    Engine::Ref<ContextMutex> mutex;
    /// The popup in which the chart was confirmed. To close it is to think better of joining.
    Engine::Ref<Popup> chooser;
    StaminaRecovery recovery;
    std::shared_ptr<const ErrorTable> matchingErrorTable;
};

/// Takes the player into the room in which `host` waits, to play `chart`, under the scene's lock. Whatever
/// fails is shown, and leaves the player where they were. So does a shortage of stamina, after an offer to
/// recover.
Engine::Task<> JoinRoomOf(FriendRoomJoin join, Record<FriendSpecification> host,
                          Record<FumenSpecification> chart);

}  // namespace Zentile
