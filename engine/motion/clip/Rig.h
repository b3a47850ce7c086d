#pragma once

#include "engine/motion/clip/AnimationClip.h"
#include "engine/motion/clip/Property.h"

namespace Engine {

/// A set of clips tied to the properties of living objects. It shows one clip at a time, and what it shows
/// depends on that clip and time alone: a property that only other clips drive has the value it had before
/// they did.
///
/// Writing a property may run anybody's code, so whoever calls it keeps it alive meanwhile.
class Rig {
public:
    /// The clips must outlive it. Throws `ContentError` when a path or a value does not suit what is below
    /// `base`.
    Rig(Object& base, std::span<const AnimationClip* const> clips);

    /// Writes only what may differ from the last call.
    void Show(std::size_t clip, float time);
    /// Puts every property back.
    void Release();

private:
    struct Link {
        const Curve* curve;
        std::size_t property;
    };
    struct Shown {
        std::size_t clip;
        float time;
        bool operator==(const Shown&) const = default;
    };

    void ReleaseAllBut(std::span<const Link> kept);

    std::vector<Property> _properties;
    /// For each clip, its curves and the properties that they drive.
    std::vector<std::vector<Link>> _links;
    std::optional<Shown> _shown;
};

}  // namespace Engine
