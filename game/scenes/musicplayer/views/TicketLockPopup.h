#pragma once

#include "core/scene/ContextMutex.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// Tells a player without access that listening takes a ticket, and leads to the exchange. It always answers
/// false.
class TicketLockPopup final : public PopupFrame<bool()> {
public:
    Engine::Task<bool> Open() override;
    void Close() override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    void SetButtonsInteractable(bool interactable);

    Engine::Ref<Engine::Button> _exchangeButton;
    Engine::Ref<Engine::Button> _closeButton;
    Engine::Ref<ContextMutex> _mutex;
};

}  // namespace Zentile
