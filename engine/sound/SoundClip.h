#pragma once

#include <future>
#include <memory>

#include "engine/content/Asset.h"
#include "engine/sound/pcm/Pcm.h"

namespace Engine {

/// An ".ogg" file. A short one is decoded when it is loaded. A jingle or a piece of music would hold up the
/// frame, so it is decoded on a thread of its own from then on.
class SoundClip final : public Asset {
public:
    using Decoding = std::shared_future<std::shared_ptr<const Pcm>>;

    explicit SoundClip(Pcm pcm);
    explicit SoundClip(Decoding decoding) : _decoding(std::move(decoding)) {}

    /// The decoded sound, which is never null but has no samples once the clip is released. A source that is
    /// playing it plays to the end. Waits for a decoding that is still under way, and throws `ContentError`
    /// if that has failed.
    const std::shared_ptr<const Pcm>& Sound() const { return _decoding.get(); }

private:
    void Released() override;

    Decoding _decoding;
};

}  // namespace Engine
