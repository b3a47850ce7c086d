/*
 * Binds clips to properties and shows one clip at a time. The constructor turns each channel into
 * a link from a curve to an index in one shared property list. Show releases what the new clip
 * does not drive, then drives the rest.
 */
#include "engine/motion/clip/Rig.h"

#include <algorithm>
#include <map>

namespace Engine {

Rig::Rig(Object& base, std::span<const AnimationClip* const> clips) {
    std::map<std::string_view, std::size_t> known;
    for (const AnimationClip* clip : clips) {
        std::vector<Link>& links = _links.emplace_back();
        for (const auto& [path, curve, where] : clip->channels) {
            // Clips that use the same path share one Property, and so one remembered original.
            const auto [entry, isNew] = known.emplace(path, _properties.size());
            if (isNew) _properties.push_back(Property::Find(base, path, where));
            _properties[entry->second].Check(curve, where);
            links.push_back({&curve, entry->second});
        }
    }
}

void Rig::Show(std::size_t clip, float time) {
    const Shown asked{clip, time};
    // Stored before anything is written, so that a Show called from a setter is the one that
    // counts.
    const std::optional<Shown> before = std::exchange(_shown, asked);
    if (before == asked) return;

    const bool isNewClip = !before || before->clip != clip;
    if (isNewClip) ReleaseAllBut(_links[clip]);
    for (const auto [curve, property] : _links[clip]) {
        // Activating an object runs its callbacks, which may have asked for another picture.
        if (!_shown || _shown->clip != clip) return;
        // Constant curves need writing only when their clip starts. The time comes from _shown,
        // which a nested Show of the same clip may have moved.
        if (isNewClip || !curve->IsConstant()) _properties[property].Drive(curve->At(_shown->time));
    }
}

void Rig::Release() {
    _shown.reset();
    ReleaseAllBut({});
}

void Rig::ReleaseAllBut(std::span<const Link> kept) {
    // Last first, so that two properties that overlap (a colour and its alpha) unwind.
    for (std::size_t property = _properties.size(); property-- > 0;) {
        if (std::ranges::find(kept, property, &Link::property) == kept.end()) _properties[property].Release();
    }
}

}  // namespace Engine
