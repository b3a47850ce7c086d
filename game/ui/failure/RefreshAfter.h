#pragma once

#include "core/util/TaskExtend.h"
#include "net/api/Reply.h"
#include "records/RefreshLater.h"
#include "ui/failure/FailureOf.h"

namespace Zentile {

/// Waits for a command, and refreshes what it may have changed before the player is told of the outcome, so
/// that the screen agrees with the service.
///
///     const auto reply = co_await RefreshAfter(Present::ReceivePresent(ids),
///                                              {PresentRecords::Reset, PlayerProperty::Reset});
///
/// This also holds for a command that failed. The service may have carried it out, and only its reply was
/// lost; or it refused because the game shows what is no longer so, such as an old price or a pack that the
/// player owns. What cannot be refreshed now is refreshed later, except where the player must not go on
/// without it after a success: `tell` then says so after each try, and ends when there may be another.
template <class T>
GameRequest::Reply<T> RefreshAfter(GameRequest::Reply<T> command, std::vector<CacheReset> caches,
                                   std::function<Engine::Task<>()> tell = {}) {
    const auto failure = co_await FailureOf(command);
    if (!failure && command.Result().IsAccepted() && tell) {
        // Should the player's scene end between two tries, what is left is refreshed later.
        const Engine::Subscription rest([&caches] { RefreshNowOrLater(caches); });
        while (!caches.empty()) {
            co_await TaskExtend::PromiseSucceessful(caches.front(), tell);
            caches.erase(caches.begin());
        }
    } else {
        co_await RefreshNowOrLater(std::move(caches));
    }
    co_return command.Result();
}

}  // namespace Zentile
