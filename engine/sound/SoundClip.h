#pragma once

#include <memory>

#include "engine/content/Asset.h"
#include "engine/sound/pcm/Pcm.h"

namespace Engine {

/// An ".ogg" file, decoded when it is loaded.
class SoundClip final : public Asset {
public:
    explicit SoundClip(Pcm pcm) : _pcm(std::make_shared<Pcm>(std::move(pcm))) {}

    /// The decoded sound, which is never null but has no samples once the clip is released. A source that is
    /// playing it plays to the end.
    const std::shared_ptr<const Pcm>& Sound() const { return _pcm; }

private:
    void Released() override { _pcm = std::make_shared<Pcm>(); }

    std::shared_ptr<const Pcm> _pcm;
};

}  // namespace Engine
