#pragma once

#include "core/util/SerializableGuid.h"
#include "engine/task/Task.h"
#include "net/api/Video.h"

namespace Zentile {

/// Asks which adverts the server offers, and after a play also whether one for its rewards. A server that
/// does not tell, or that cannot be understood, offers none. Only a `NetworkResponseException` fails the
/// task.
Engine::Task<GameRequest::Video::AdvertiseServiceStatus> AdvertOffers(
    SerializableGuid play = SerializableGuid::Default());

}  // namespace Zentile
