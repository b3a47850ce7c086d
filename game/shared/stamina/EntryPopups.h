#pragma once

#include "ui/failure/MessageFor.h"
#include "ui/popup/NowLoadingPopup.h"
#include "ui/popup/message/MessagePopup.h"

namespace Zentile {

/// The two popups that every way into a play needs: one while the server is asked, and one for its refusals.
struct EntryPopups {
    Engine::Ref<NowLoadingPopup> loading;
    Engine::Ref<MessagePopup> error;

    /// Closes the loading popup, and shows the message until the player closes it.
    Engine::Task<> Fail(std::string message) const;

    /// Returns true when the reply is a success. Otherwise it shows the server's text with `Fail` and returns
    /// false. When the server could not be reached it shows `noResponse` instead, if that is given.
    template <class T>
    Engine::Task<bool> Accept(const Net::Response<T>& reply,
                              const std::shared_ptr<const SimpleMessage>& noResponse = nullptr) const {
        if (reply.IsSuccess()) return Engine::Done(true);
        return FalseAfter(Fail(noResponse ? MessageFor(reply, noResponse) : reply.Message));
    }

private:
    static Engine::Task<bool> FalseAfter(Engine::Task<> failure);
};

}  // namespace Zentile
