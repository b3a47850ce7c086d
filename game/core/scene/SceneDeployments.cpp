/*
 * Keeps scene bundles loaded by holding their tokens in a map, each stamped with the transition
 * count at its last reservation. `Reserve` adds or refreshes an entry; `CountTransition` drops the
 * stale ones and then advances the count.
 */
#include "core/scene/SceneDeployments.h"

#include "core/util/CommonAttribute.h"
#include "core/util/Debug.h"
#include "engine/lifetime/Services.h"
#include "engine/object/Scenes.h"
#include "engine/time/Time.h"

namespace Zentile {

using namespace Engine;

Task<bool> SceneDeployments::Reserve(ActivityScene scene) {
    co_await InProcessHome();
    // A second request for the same scene waits here and, once the first has loaded, finds its
    // entry instead of loading the bundle again.
    const Subscription slot = co_await _reserveSceneSemaphore.Acquire();
    const std::optional<std::string> bundleName = BundleNameOf(scene);
    if (!bundleName) co_return false;

    if (const auto cached = _cachedSceneAssets.find(scene); cached != _cachedSceneAssets.end()) {
        cached->second.Order = _currentOrder;
        co_return true;
    }

    const double begun = Time::Real();
    Subscription bundles = co_await Services::Get<BundleReserver>().Reserve(
        {*bundleName, Baskel::BundlePathCategory::BundleName});
    if (!bundles) co_return false;
    _cachedSceneAssets.emplace(scene, DeployedSceneBundle{_currentOrder, std::move(bundles)});
    Debug::Log("[SystemContext] consume {0} ms for pre-loading scene ({1})", 1000 * (Time::Real() - begun),
               *bundleName);
    co_return true;
}

void SceneDeployments::CountTransition() {
    std::erase_if(_cachedSceneAssets, [this](const auto& cached) {
        const auto& [scene, deployed] = cached;
        const bool isLoaded = Scenes::Find(*CommonAttribute::GetStringValue(scene)) != nullptr;
        // A bundle stamped 5 stays when the count is 5 or 6 and goes at 7, unless its scene is
        // loaded.
        return !isLoaded && _currentOrder - deployed.Order >= kSceneLifeCycle;
    });
    ++_currentOrder;
}

}  // namespace Zentile
