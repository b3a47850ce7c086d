#pragma once

#include <string>

#include "engine/task/Task.h"
#include "ui/popup/message/MessagePopup.h"

namespace Zentile {

/// Waits for `work`, and shows `message` until the player closes it when that fails in a way that nobody
/// foresaw, such as a reply that cannot be read. A `NetworkResponseException` passes on, and a cancellation
/// ends it silently.
Engine::Task<> ShowUnexpected(Engine::Ref<MessagePopup> errorPopup, std::string message, Engine::Task<> work);

}  // namespace Zentile
