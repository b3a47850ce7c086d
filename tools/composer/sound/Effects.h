#pragma once

#include "composer/sound/Stereo.h"

namespace Composer {

/// Adds to `mix` the repeats of `send`, which is as long: left and right by turns, duller each time.
void AddEcho(Stereo& mix, const Stereo& send, size_t delayFrames);

/// Adds to `mix` what a hall returns of `send`, which is as long.
void AddReverb(Stereo& mix, const Stereo& send);

/// Turns the sound down smoothly around every peak above `ceiling`. Nothing is delayed.
void Limit(Stereo& sound, float ceiling);

void FadeIn(Stereo& sound, double seconds);
void FadeOut(Stereo& sound, double seconds);

}  // namespace Composer
