#pragma once

#include "core/scene/TransitionCommand.h"
#include "engine/stream/Stream.h"

namespace Zentile {

struct SceneChange {
    ActivityScene previous{};
    ActivityScene next{};

    bool operator==(const SceneChange&) const = default;
};

struct ForwardOptions {
    /// Keeps the current scene loaded but hidden, so that `Back()` finds it as it was left.
    bool backup = false;
    /// Enters the scene in the other `ActivityMode`.
    bool changeMode = false;
};

/// The stack of scenes: the one way in which they are entered and left.
///
/// One change is made at a time: another that is asked for meanwhile does nothing and gives false, and a
/// reboot waits for its turn. A change outlives the scene that asked for it. One that fails has raised its
/// begin event but raises no end event; the caller answers with `Reboot`.
class SystemContext {
public:
    /// At start-up, once the first scene has loaded: puts that scene on the stack.
    static void Initialize();

    /// What the current scene was entered with, or has remembered since. The reference is good until the next
    /// transition.
    static const TransitionCommand& CurrentCommand();
    /// Has `Back()` enter the current scene with this command from now on. A scene calls it at each choice of
    /// the player's, so that who comes back finds what he left, and not what first led there. The song
    /// selection has a memory of its own for that, and leaves an empty command. A scene that is being left,
    /// or that another one covers, can change nothing any more.
    static void Remember(TransitionCommand choice);
    static ActivityMode CurrentMode();

    static Engine::Stream<SceneChange> OnBeginLoadScene();
    /// Emits after the new scene has woken, before it starts.
    static Engine::Stream<SceneChange> OnEndLoadScene();

    /// Whether `scene` lies directly under the current one and is still loaded.
    static bool CheckLastCached(ActivityScene scene);

    /// Loads the scene's bundle ahead of time. False when it has none, or it did not load.
    static Engine::Task<bool> Reserve(ActivityScene scene);

    static Engine::Task<bool> Forward(TransitionCommand command, ForwardOptions options = {});
    static Engine::Task<bool> Forward(ActivityScene scene, ForwardOptions options = {});

    /// Loads a scene in place of the current one. No bundle is released for it.
    static Engine::Task<bool> Reload(TransitionCommand command);
    static Engine::Task<bool> Reload();

    /// Returns to the scene below, with the command that it remembered last or else was entered with. False
    /// at the bottom of the stack.
    static Engine::Task<bool> Back();
    /// Enters a scene in place of the current one and the one below. Its events name that lower one as
    /// previous.
    static Engine::Task<bool> Back(TransitionCommand command);

    /// Empties the stack and enters `Entry`: the recovery from whatever a scene cannot handle. A call during
    /// a reboot joins it, since several requests may have met one failure and waited for one message.
    static Engine::Task<> Reboot();
    static Engine::Task<> Exit();

    /// Forgets every scene below the current one.
    static void Clear();
};

}  // namespace Zentile
