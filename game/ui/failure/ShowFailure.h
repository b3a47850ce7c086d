#pragma once

#include "engine/task/Task.h"
#include "ui/popup/message/MessagePopup.h"

namespace Zentile {

/// Shows the message until the player closes it. A request that got no answer has no message; a general one
/// stands in for it, where `MessagePopup::Open` would show whatever the popup said last.
Engine::Task<> ShowFailure(Engine::Ref<MessagePopup> errorPopup, std::string message);

/// Shows the message as `ShowFailure` does, and reboots when the player has closed it.
Engine::Task<> ShowThenReboot(Engine::Ref<MessagePopup> errorPopup, std::string message);

/// Waits for `work`, and shows `message` as `ShowFailure` does when that fails in a way that nobody foresaw,
/// such as a reply that cannot be read. A `NetworkResponseException` passes on, and a cancellation ends it
/// silently.
Engine::Task<> ShowUnexpected(Engine::Ref<MessagePopup> errorPopup, std::string message, Engine::Task<> work);

}  // namespace Zentile
