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

/// Sends a command until its reply is a success with its data, and gives that. `tell` gets each reply that is
/// not, and ends when the player may try again.
template <class Send, class Tell>
auto RepeatUntilGranted(Send send, Tell tell) {
    return TaskExtend::PromiseSucceessful(
        std::move(send), [](const auto& reply) { return reply.IsSuccess(); },
        [](const auto& reply) { return reply.Contents; }, std::move(tell));
}

}  // namespace Zentile
