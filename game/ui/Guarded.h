#pragma once

#include "core/scene/ContextMutex.h"
#include "ui/FailureOf.h"
#include "ui/popup/message/MessagePopup.h"

/// The usual frame of a handler that calls the server, and its pieces for handlers that differ from it.
///
///     _buy->OnClick().Subscribe(*this, [this] {
///         return RunGuarded(_mutex, _errorMessagePopup, [this] { return Buy(); });
///     });
///
///     Task<> StoreFlow::Buy() {
///         const auto reply = co_await _loadingPopup->During(Billing::BuyzBlockPack(_pack, _price));
///         if (!reply.IsSuccess()) co_await ShowFailure(_errorMessagePopup, reply.Message);
///     }
namespace Zentile {

/// Does nothing while the scene is locked. Otherwise it runs `handler` as `RebootOnServerError` does, and
/// holds the lock to the end. A handler that leaves the scene does so with `ChangeScene(nullptr, ...)`, since
/// the lock is taken already.
Engine::Task<> RunGuarded(Engine::Ref<ContextMutex> mutex, Engine::Ref<MessagePopup> errorPopup,
                          std::function<Engine::Task<>()> handler);

/// Waits for `work`, and answers a `NetworkResponseException` with `ShowThenReboot`. Other errors pass on.
Engine::Task<> RebootOnServerError(Engine::Ref<MessagePopup> errorPopup, Engine::Task<> work);

/// Shows the message as `ShowFailure` does, and reboots when the player has closed it.
Engine::Task<> ShowThenReboot(Engine::Ref<MessagePopup> errorPopup, std::string message);

/// Shows a reply's message until the player closes it. A request that got no answer has no message; a general
/// one stands in for it, where `MessagePopup::Open` would show whatever the popup said last.
Engine::Task<> ShowFailure(Engine::Ref<MessagePopup> errorPopup, std::string message);

}  // namespace Zentile
