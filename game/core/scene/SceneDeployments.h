#pragma once

#include <map>

#include "core/download/BundlePath.h"
#include "core/scene/ActivityScene.h"
#include "engine/task/Semaphore.h"

namespace Zentile {

/// How the scene stack reaches the asset library. Provided at start-up.
class BundleReserver {
public:
    virtual ~BundleReserver() = default;

    /// Loads the bundles with their dependencies, and keeps them until the token ends. The token is empty
    /// when none loaded.
    virtual Engine::Task<Engine::Subscription> Reserve(Baskel::BundlePath path) = 0;
};

/// The bundles of the scenes that were entered lately, kept so that going back one step finds its scene
/// loaded.
class SceneDeployments {
public:
    /// Loads the scene's bundle and keeps it. False for a scene that has no bundle or whose bundle did not
    /// load. One reservation runs at a time.
    Engine::Task<bool> Reserve(ActivityScene scene);

    /// Ends a counted transition: releases what neither it nor the one before reserved. A scene that is kept
    /// under another keeps its bundle, or it would come back without its pictures and templates.
    void CountTransition();

private:
    struct DeployedSceneBundle {
        int Order;
        Engine::Subscription Bundles;
    };

    static constexpr int kSceneLifeCycle = 2;

    std::map<ActivityScene, DeployedSceneBundle> _cachedSceneAssets;
    int _currentOrder = 0;
    Engine::Semaphore _reserveSceneSemaphore{1};
};

}  // namespace Zentile
