#pragma once

#include <string>
#include <vector>

#include "engine/content/Fields.h"
#include "engine/motion/clip/Curve.h"

namespace Engine {

/// Curves for properties that are named by path.
struct AnimationClip {
    struct Channel {
        std::string path;
        Curve curve;
        Location where;
    };

    std::vector<Channel> channels;

    /// Reads the fields `animate` and `ease`; none without `animate`.
    static std::optional<AnimationClip> Read(Fields& fields);

    /// The time of its last key.
    float End() const;
};

}  // namespace Engine
