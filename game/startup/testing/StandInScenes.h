#pragma once

#include <set>

#include "core/scene/ActivityScene.h"
#include "engine/content/AssetStore.h"

namespace Zentile::Testing {

/// Blank scene files that hide the real ones, whose components a test of another folder does not link.
class StandInScenes final : public Engine::AssetStore {
public:
    /// Every scene is blank at first.
    StandInScenes() { Mount(); }

    void SetReal(ActivityScene scene, bool isReal);

    /// Call this after the game's start-up. From then on a blank scene can be reserved even if it has no
    /// bundle, and stays in front of the bundle if it has one.
    void WatchReservations();

private:
    class Reserver;

    std::vector<std::string> Names() const override;
    std::optional<Engine::Bytes> Read(const std::string& name) const override;
    bool IsBundleOfRealScene(std::string_view bundle) const;

    std::set<ActivityScene> _real;
};

}  // namespace Zentile::Testing
