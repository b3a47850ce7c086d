#pragma once

#include "core/scene/ContextMutex.h"
#include "core/scene/TransitionCommand.h"
#include "engine/controls/Button.h"
#include "ui/mode/ActivityModeHolder.h"
#include "ui/popup/message/MessageDialogue.h"
#include "ui/popup/message/MessagePopup.h"

namespace Zentile {

/// What the flows of both home scenes do alike: buttons that lead to other scenes, the back key that asks
/// before it quits, and the answer to the server's exceptions.
class HomeFlowBase : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

protected:
    /// What becomes of a tap while the scene is locked.
    enum class WhileLocked { Ignored, Waits };

    int StartOrder() const override { return Engine::kFlowStartOrder; }

    /// The command is asked for when the player leaves.
    void Link(const Engine::Ref<Engine::Button>& button, WhileLocked whileLocked,
              std::function<TransitionCommand()> destination);
    void Link(const Engine::Ref<Engine::Button>& button, WhileLocked whileLocked,
              TransitionCommand destination);
    void WireBackKey();
    /// Starts the menu music and shows the scene's mode.
    void Present();

    /// Waits for `work`, and answers a `NetworkResponseException` with its message and a reboot.
    Engine::Task<> Guard(Engine::Task<> work);

    Engine::Ref<ContextMutex> _mutex;
    Engine::Ref<MessagePopup> _errorMessagePopup;

private:
    Engine::Task<> AskToQuit();

    Engine::Ref<ActivityModeHolder> _modeHolder;
    Engine::Ref<MessageDialogue> _exitConfirmDialogue;
    Engine::Ref<FocusHierarchyContext> _focusHierarchy;
};

}  // namespace Zentile
