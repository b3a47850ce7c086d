#pragma once

#include "core/model/Accessibility.h"
#include "core/scene/ContextMutex.h"
#include "ui/popup/PopupFrame.h"
#include "ui/popup/message/MessageDialogue.h"

namespace Zentile {

enum class RestartPopupResponse { Continue = 0, Retry = 1, Exit = 2 };

/// The pause menu of a play ("Ui/Popups/Restart.template"). The back key continues. Leaving is asked about
/// first, and only while the scene is unlocked: do not hold its lock while this popup is open.
class RestartPopup final : public PopupFrame<RestartPopupResponse(MusicPlayCategory)> {
public:
    /// Opens the menu for a play of that category. Only a play in the `Unlimited` category may be retried.
    Engine::Task<RestartPopupResponse> Open(MusicPlayCategory playMode) override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Task<> ConfirmExit();

    Engine::Ref<Engine::Button> _continueButton;
    Engine::Ref<Engine::Button> _retryButton;
    Engine::Ref<Engine::Button> _exitButton;
    Engine::Ref<MessageDialogue> _confirmPopup;
    Engine::Ref<ContextMutex> _mutex;
};

}  // namespace Zentile
