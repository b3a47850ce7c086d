/*
 * Lists a file under "blank/" for each scene that is not marked real, and answers any read under
 * that prefix with the same one-object scene. Once reservations are watched, a wrapper around the
 * provided `BundleReserver` lets blank scenes go without a bundle. It mounts this store again
 * after each real reservation.
 */
#include "startup/testing/StandInScenes.h"

#include "assets/AssetLoader.h"
#include "core/scene/SceneDeployments.h"
#include "engine/base/Strings.h"
#include "engine/lifetime/Services.h"

namespace Zentile::Testing {

using namespace Engine;

class StandInScenes::Reserver final : public BundleReserver {
public:
    Reserver(StandInScenes& scenes, BundleReserver& real) : _scenes(scenes), _real(real) {}

    Task<Subscription> Reserve(Baskel::BundlePath path) override {
        // A real scene whose bundle is absent still goes to the real reserver, which then deals
        // with the absence.
        if (!_scenes.IsBundleOfRealScene(path.path) && !Baskel::AssetLoader::Exists(path))
            co_return Subscription([] {});
        Subscription bundles = co_await _real.Reserve(path);
        // The store that was mounted last is searched first.
        _scenes.Mount();
        co_return bundles;
    }

private:
    StandInScenes& _scenes;
    BundleReserver& _real;
};

void StandInScenes::SetReal(ActivityScene scene, bool isReal) {
    _real.erase(scene);
    if (isReal) _real.insert(scene);
}

void StandInScenes::WatchReservations() {
    // The inner `Get` runs before `Provide`, so the wrapper holds a reference to the service that
    // it replaces.
    Services::Provide<BundleReserver>(std::make_shared<Reserver>(*this, Services::Get<BundleReserver>()));
}

std::vector<std::string> StandInScenes::Names() const {
    std::vector<std::string> names;
    for (const auto& scene : StringValuesOf(ActivityScene{})) {
        if (!_real.contains(scene.value)) names.push_back("blank/" + ToLower(scene.name) + ".scene");
    }
    return names;
}

std::optional<Bytes> StandInScenes::Read(const std::string& name) const {
    if (!name.starts_with("blank/")) return std::nullopt;
    return ToBytes("- name: Blank\n");
}

bool StandInScenes::IsBundleOfRealScene(std::string_view bundle) const {
    return std::ranges::any_of(_real, [&](ActivityScene scene) { return BundleNameOf(scene) == bundle; });
}

}  // namespace Zentile::Testing
