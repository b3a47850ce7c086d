/*
 * Waits for the reply that opens a play session, and refreshes the player's record before
 * returning an unsuccessful one.
 */
#include "ui/OpenPlay.h"

#include "records/RefreshLater.h"
#include "records/player/PlayerProperty.h"

namespace Zentile {

GameRequest::Reply<SerializableGuid> OpenPlay(GameRequest::Reply<SerializableGuid> start) {
    const auto session = co_await start;
    if (!session.IsSuccess()) co_await RefreshNowOrLater({PlayerProperty::Reset});
    co_return session;
}

}  // namespace Zentile
