#pragma once

#include "core/scene/ContextMutex.h"
#include "core/scene/TransitionCommand.h"
#include "engine/controls/Button.h"
#include "ui/mode/ActivityModeHolder.h"
#include "ui/popup/message/MessageDialogue.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"

namespace Zentile {

/// What the flows of both home scenes do alike: buttons that lead to other scenes, the back key that asks
/// before it quits, and the answer to an exception.
class HomeFlowBase : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

protected:
    /// What becomes of a tap while the scene is locked.
    enum class WhileLocked { Ignored, Waits };

    int StartOrder() const override { return Engine::kFlowStartOrder; }

    /// Makes the button lead to another scene. `destination` is called only when the player leaves.
    void Link(const Engine::Ref<Engine::Button>& button, WhileLocked whileLocked,
              std::function<TransitionCommand()> destination);
    void Link(const Engine::Ref<Engine::Button>& button, WhileLocked whileLocked,
              TransitionCommand destination);
    void WireBackKey();
    /// Whether nothing is under way and no popup is open.
    bool IsAtRest() const;
    /// Starts the menu music and shows the scene's mode.
    void Present();

    /// Waits for `work`, and answers its failure with a message and a reboot: the server's own message for a
    /// `NetworkResponseException`, else a general one. Work that was cancelled has not failed.
    Engine::Task<> RebootOnFailure(Engine::Task<> work);

    Engine::Ref<ContextMutex> _mutex;
    Engine::Ref<MessagePopup> _errorMessagePopup;

private:
    Engine::Task<> AskToQuit();

    Engine::Ref<ActivityModeHolder> _modeHolder;
    Engine::Ref<MessageDialogue> _exitConfirmDialogue;
    Engine::Ref<FocusHierarchyContext> _focusHierarchy;
    std::shared_ptr<SimpleMessage> _unexpectedErrorMessage;
};

}  // namespace Zentile
