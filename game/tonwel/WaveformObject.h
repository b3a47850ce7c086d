#pragma once

#include <memory>

#include "engine/sound/pcm/Pcm.h"

/// What a waveform handle points to. Channels share the samples, so disposing it never pulls them from under
/// the mixer.
struct TonwelWaveformObject {
    std::shared_ptr<const Engine::Pcm> pcm;
};
