#pragma once

#include "core/scene/ContextMutex.h"
#include "core/text/ErrorTable.h"
#include "ui/focus/FocusHierarchyContext.h"
#include "ui/popup/NowLoadingPopup.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"
#include "ui/popup/wait/ShutterPopup.h"

namespace Zentile {

/// The lock of a play scene and what lies over it, with the ways in which it tells of a failure.
struct PlayOverlays {
    void Describe(Engine::Fields& fields);

    /// Shows the error until the player closes it, and reboots. Meanwhile a further call ends at once: the
    /// first failure is the one that the player is told of.
    Engine::Task<> Abort(std::string message) const;
    /// Waits for `work`. If that throws, it takes the lock, closes the loading popup and aborts: with the
    /// server's text for a `NetworkResponseException`, else with a general one.
    Engine::Task<> AbortOnError(Engine::Task<> work) const;

    /// Emits each press of the back key while no popup has the focus. Without a focus stack it never emits.
    Engine::Stream<> OnBack(Engine::Object& flow) const;

    Engine::Ref<ContextMutex> mutex;
    Engine::Ref<FocusHierarchyContext> focusHierarchy;
    Engine::Ref<MessagePopup> messagePopup;
    Engine::Ref<MessagePopup> errorMessagePopup;
    Engine::Ref<ShutterPopup> sceneShutter;
    Engine::Ref<NowLoadingPopup> loadingPopup;
    std::shared_ptr<SimpleMessage> serverNoResponseMessage;
    std::shared_ptr<ErrorTable> internalErrorTable;
    /// Whether an `Abort` is under way. Copies of this struct share the flag.
    std::shared_ptr<bool> isAborting = std::make_shared<bool>();
    /// Whether the player waits for the play's result to be taken. Shared in the same way.
    std::shared_ptr<bool> isResultAwaited = std::make_shared<bool>();
};

}  // namespace Zentile
