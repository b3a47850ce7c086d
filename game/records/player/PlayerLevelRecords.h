#pragma once

#include "core/model/player/LevelProperty.h"
#include "records/RecordCache.h"

namespace Zentile {

/// The experience that each level spans, mirrored on the device.
class PlayerLevelRecords final : public SingletonMonoBehaviour<PlayerLevelRecords> {
public:
    /// The experience that a level spans; 0 for a level outside the table, which begins at 1.
    static int Get(int level);

    /// Where a player would stand with that much more experience. The result screen passes a loss, to find
    /// where the player stood before a play; a loss of more than there is ends at level 0 with the rest below
    /// zero.
    static LevelProperty Predict(LevelProperty status, int experience);

    static Engine::Task<bool> Reset();

private:
    void Start() override;

    std::vector<int> _spans;
};

}  // namespace Zentile
