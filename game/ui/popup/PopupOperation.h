#pragma once

#include "ui/popup/Popup.h"

namespace Zentile::PopupOperation {

/// Waits for the stream's next value, provided that it comes while the popup is open: fails with `Cancelled`
/// when the popup is not open or begins to close first. Without a stream it gives a default T at once;
/// without a popup it just waits.
template <class T>
Engine::Task<T> WaitWhileAppeared(std::optional<Engine::Stream<T>> observable, Engine::Ref<Popup> popup) {
    if (!observable) co_return T{};
    if (popup && !popup->IsVisible()) throw Engine::Cancelled();

    const Engine::CancelSource source;
    const Engine::Subscription closing = popup->OnClosed().Subscribe([source] { source.Cancel(); });
    co_return co_await observable->First(source.Token());
}

template <class T>
Engine::Task<T> WaitWhileAppeared(Engine::Stream<T> observable, Engine::Ref<Popup> popup) {
    return WaitWhileAppeared(std::optional(std::move(observable)), std::move(popup));
}

}  // namespace Zentile::PopupOperation
