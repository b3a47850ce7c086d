#pragma once

#include "core/util/TaskExtend.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"

namespace Zentile {

/// Repeats a request until it gives true, without limit, and shows `message` after each try that does not. It
/// ends with the caller's scene.
Engine::Task<> RepeatUntilDone(Engine::Ref<MessagePopup> errorPopup,
                               std::shared_ptr<const SimpleMessage> message,
                               std::function<Engine::Task<bool>()> request,
                               Engine::CancelToken cancellation = {});

}  // namespace Zentile
