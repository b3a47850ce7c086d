#pragma once

#include "core/util/SerializableGuid.h"
#include "net/Response.h"
#include "ui/popup/NowLoadingPopup.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"

namespace Zentile {

/// Whether the server has granted a request and has also sent what was asked for. A success without its
/// session, room or reward is of no use, and counts as a failure.
template <class T>
bool IsGranted(const Net::Response<T>& reply) {
    if (!reply.IsSuccess() || !reply.HasData) return false;
    if constexpr (std::same_as<T, SerializableGuid>) return reply.Contents.IsValid();
    if constexpr (requires { *reply.Contents; }) return static_cast<bool>(reply.Contents);
    return true;
}

/// The two popups that every way into a play needs: one while the server is asked, and one for its refusals.
struct EntryPopups {
    Engine::Ref<NowLoadingPopup> loading;
    Engine::Ref<MessagePopup> error;

    /// Closes the loading popup, and shows the message until the player closes it.
    Engine::Task<> Fail(std::string message) const;

    /// Returns true when the reply `IsGranted`. Otherwise it shows the server's text with `Fail` and returns
    /// false. When the server could not be reached it shows `noResponse` instead, if that is given.
    template <class T>
    Engine::Task<bool> Accept(const Net::Response<T>& reply,
                              const std::shared_ptr<const SimpleMessage>& noResponse = nullptr) const {
        if (IsGranted(reply)) return Engine::Done(true);
        const bool isUnreached = reply.Result == Net::StatusCode::ConnectFailureWebException;
        return FalseAfter(Fail(isUnreached && noResponse ? TextOf(noResponse) : reply.Message));
    }

private:
    static Engine::Task<bool> FalseAfter(Engine::Task<> failure);
};

}  // namespace Zentile
