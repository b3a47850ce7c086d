#pragma once

#include "net/api/Reply.h"
#include "ui/failure/FailureOf.h"

namespace Zentile {

/// The refresh of one cache of the records.
using CacheReset = Engine::Task<bool> (*)();

/// Refreshes each cache until that succeeds. `tell` ends when the player may try again; without it, each is
/// tried once.
Engine::Task<> RefreshAfterPayment(std::vector<CacheReset> caches, std::function<Engine::Task<>()> tell);
/// Refreshes each cache once, up to the first that cannot be refreshed.
Engine::Task<> RefreshAfterDoubt(std::vector<CacheReset> caches);

/// Waits for a command that pays for something, and refreshes what it may have changed before the player is
/// told of the outcome, so that the screen agrees with the service.
///
///     const auto reply = co_await SettlePayment(Billing::BuyzBlockPack(pack, price),
///                                               {PlayerProperty::Reset, PurchasedPackRecords::Reset}, tell);
///
/// This also holds for a command that failed. The service may have carried it out, and only its reply was
/// lost; or it refused because the game shows what is no longer so, such as an old price or a pack that the
/// player owns.
template <class T>
GameRequest::Reply<T> SettlePayment(GameRequest::Reply<T> payment, std::vector<CacheReset> caches,
                                    std::function<Engine::Task<>()> tell = {}) {
    const auto failure = co_await FailureOf(payment);
    const bool isPaid = !failure && payment.Result().IsAccepted();
    co_await (isPaid ? RefreshAfterPayment(std::move(caches), std::move(tell))
                     : RefreshAfterDoubt(std::move(caches)));
    co_return payment.Result();
}

}  // namespace Zentile
