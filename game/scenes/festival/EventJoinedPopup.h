#pragma once

#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// Tells the player that they have entered the festival.
class EventJoinedPopup final : public PopupFrame<bool()> {
public:
    /// Ends with true when the popup has closed.
    Engine::Task<bool> Open() override;
    void Close() override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    bool Answer() const override { return true; }

    Engine::Ref<Engine::Button> _close;
};

}  // namespace Zentile
