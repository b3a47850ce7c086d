#pragma once

namespace Zentile {

/// A level with an amount of experience: where a player stands, what a level needs, or what a play added.
struct LevelProperty {
    int Level = 0;
    int Experience = 0;

    bool operator==(const LevelProperty&) const = default;
};

}  // namespace Zentile
