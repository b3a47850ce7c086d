#pragma once

#include "net/Response.h"
#include "ui/Guarded.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"

/// How the Lab's requests tell of their failures.
namespace Zentile::LabMessages {

using Message = std::shared_ptr<const SimpleMessage>;

/// Shows the failed reply's message, or the page's `own` text when the result is `transportCode`.
template <class T>
Engine::Task<> ShowRefusal(const Engine::Ref<MessagePopup>& popup, const Net::Response<T>& reply,
                           Net::StatusCode transportCode, const Message& own) {
    return ShowFailure(popup, reply.Result == transportCode ? TextOf(own) : reply.Message);
}

/// Reloads the my list until that succeeds, and shows `failure` after each try that does not.
Engine::Task<> ReloadMyList(Engine::Ref<MessagePopup> popup, Message failure);

}  // namespace Zentile::LabMessages
