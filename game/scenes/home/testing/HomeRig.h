#pragma once

#include "startup/testing/SceneRig.h"

namespace Zentile::Testing {

class HomeRig : public SceneRig {
public:
    using SceneRig::SceneRig;

    /// Opens the home scene for a player who has had today's bonuses, both tutorials and the pick-up news.
    void OpenQuietly();
    /// Has the service list that many daily missions, none of them achieved.
    void ListMissions(int count);
    void OpenMissions() { Tap("Canvas/Shortcuts/Missions"); }
};

}  // namespace Zentile::Testing
