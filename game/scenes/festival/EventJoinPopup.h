#pragma once

#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// Asks whether the player wants to enter the festival.
class EventJoinPopup final : public PopupFrame<bool()> {
public:
    /// Ends with true when the popup has closed, whatever the player said.
    Engine::Task<bool> Open() override;
    void Close() override;

    /// Emits true when the player accepts, before the popup closes.
    Engine::Stream<bool> OnAccept() const { return _onAccept.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    bool Answer() const override { return true; }
    void SetUsable(bool usable);

    Engine::Ref<Engine::Button> _accept;
    Engine::Ref<Engine::Button> _close;
    Engine::Subject<bool> _onAccept{*this};
};

}  // namespace Zentile
