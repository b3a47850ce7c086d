/*
 * Fails each load through the main thread's inbox, after Load has returned.
 */
#include "engine/outside/AdvertNetwork.h"

#include "engine/task/Inbox.h"

namespace Engine {

void AdvertNetwork::Load(std::string_view) {
    Inbox::OfMainThread().Post([this] { _onFailed.Emit("this build has no advert network"); });
}

}  // namespace Engine
