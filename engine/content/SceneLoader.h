#pragma once

#include <string>

#include "engine/object/Scene.h"
#include "engine/task/Task.h"

namespace Engine {

enum class LoadMode {
    Single,    ///< The new scene ends every loaded one.
    Additive,  ///< The new scene lies on top of the loaded ones.
};

/// Loads the scene called Name from the file "Name.scene" in any folder of a loaded bundle or of the
/// resources. Loads and unloads happen at the start of the next update step, in the order in which they were
/// asked for.
class SceneLoader {
public:
    /// The task ends when the new objects have woken, before they start. Fails with `FileLoadError` or
    /// `ContentError`, and then the loaded scenes stay as they were.
    static Task<> Load(std::string name, LoadMode mode = LoadMode::Single);
    /// Does nothing when no such scene is loaded.
    static Task<> Unload(std::string name);

    /// As `Load`, at once: only for use outside the frame.
    static Scene& LoadNow(std::string name, LoadMode mode = LoadMode::Single);

    /// Carries out the loads and unloads that were asked for. The frame calls this.
    static void RunPending();
};

}  // namespace Engine
