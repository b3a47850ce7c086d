#pragma once

#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// Covers the screen while a scene loads or changes its content ("Ui/Popups/Shutter.template"), and keeps the
/// back key from it. It counts its holders and withdraws when the last one lets go.
class ShutterPopup final : public PopupFrame<Engine::Unit()> {
public:
    /// Takes one hold. The task ends when every hold has been released and the shutter has withdrawn, so a
    /// holder must not await it before its own `Close`.
    Engine::Task<Engine::Unit> Open() override;
    /// Releases one hold; does nothing when there is none.
    void Close() override;
    /// Holds the shutter until the token ends, so that a task lets go on every way out.
    Engine::Subscription OpenWhileHeld();

    /// Emits when the last hold has been released and the shutter begins to withdraw.
    Engine::Stream<> OnBeginClose() const { return _onBeginClose.AsStream(); }

private:
    int _counter = 0;
    Engine::Subject<> _onBeginClose{*this};
};

}  // namespace Zentile
