#pragma once

#include "core/scene/ContextMutex.h"
#include "ui/failure/ShowFailure.h"

namespace Zentile {

/// The frame of a handler that calls the server:
///
///     _buy->OnClick().Subscribe(*this, [this] {
///         return RunUnderLock(_mutex, _errorMessagePopup, [this] { return Buy(); });
///     });
///
///     Task<> StoreFlow::Buy() {
///         const auto reply = co_await _loadingPopup->During(
///             RefreshAfter(Billing::BuyzBlockPack(_pack, _price), {PlayerProperty::Reset}));
///         if (!reply.IsSuccess()) co_await ShowFailure(_errorMessagePopup, reply.Message);
///     }
///
/// It does nothing while the scene is locked. Otherwise it runs `handler` as `RebootOnServerError` does, and
/// holds the lock to the end. A handler that leaves the scene does so with `ChangeScene(nullptr, ...)`, since
/// the lock is taken already.
Engine::Task<> RunUnderLock(Engine::Ref<ContextMutex> mutex, Engine::Ref<MessagePopup> errorPopup,
                            std::function<Engine::Task<>()> handler);

/// Waits for `work`, and answers a `NetworkResponseException` with `ShowThenReboot`. Other errors pass on.
/// The lock is not looked at.
Engine::Task<> RebootOnServerError(Engine::Ref<MessagePopup> errorPopup, Engine::Task<> work);

}  // namespace Zentile
