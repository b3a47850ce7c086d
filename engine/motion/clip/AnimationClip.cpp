/*
 * Reads one curve for each entry of `animate` and finds the time at which the last of them ends.
 */
#include "engine/motion/clip/AnimationClip.h"

#include <algorithm>

namespace Engine {

std::optional<AnimationClip> AnimationClip::Read(Fields& fields) {
    const auto animate = fields.Find("animate");
    if (!animate) return std::nullopt;
    Ease usualEase = Ease::Linear;
    // Read before the curves, which use it for keys without an ease.
    fields.Optional("ease", usualEase);

    AnimationClip clip;
    for (const Node& entry : animate->node.Entries()) {
        clip.channels.push_back({entry.Key(), Curve::Read(animate->Inner(entry), usualEase), entry.Where()});
    }
    return clip;
}

float AnimationClip::End() const {
    // A clip without channels ends at 0.
    float end = 0;
    for (const Channel& channel : channels) end = std::max(end, channel.curve.End());
    return end;
}

}  // namespace Engine
