#pragma once

#include "composer/score/Score.h"
#include "composer/sound/Stereo.h"

namespace Composer {

constexpr size_t FrameAt(int tick) {
    return static_cast<size_t>(tick) * (kSampleRate / kTicksPerSecond);
}

/// The finished sound of a score, as loud as others of its purpose. Its first frame is tick 0.
Stereo MixDown(const Score& score);

/// The song without its count-in, for those who only listen.
Stereo CutTrack(const Score& song, const Stereo& sound);

/// The excerpt that is heard while a song is being chosen.
Stereo CutPreview(const Score& song, const Stereo& sound);

}  // namespace Composer
