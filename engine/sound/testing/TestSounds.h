#pragma once

#include <initializer_list>
#include <span>

#include "engine/base/Bytes.h"
#include "engine/sound/pcm/Pcm.h"

namespace Engine::Testing {

/// A sine of amplitude 0.5 that starts at 0, alike on every channel.
Pcm Tone(double seconds, double hertz = 440, int rate = 48'000, int channels = 2);

/// The same value throughout, so that a sample of the output tells the gain.
Pcm Steady(double seconds, float value = 1, int channels = 1);

/// The bytes of an Ogg Vorbis file. A comment is "NAME=value".
Bytes EncodeVorbis(const Pcm& pcm, std::initializer_list<const char*> comments = {});

/// The greatest magnitude; 0 for no samples.
float Peak(std::span<const float> samples);

}  // namespace Engine::Testing
