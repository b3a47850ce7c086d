#include "tonwel/Playback.h"

#include <algorithm>
#include <cmath>
#include <utility>

using namespace Engine;

namespace TonwelPlugin {
namespace {

float LevelAtEndOf(const SoundBlock& block, const Fade& fade) {
    const double end = block.start + static_cast<double>(block.Frames()) / block.format.rate;
    return static_cast<float>(std::max(0.0, 1 - (end - fade.start->Take(block)) / fade.seconds));
}

}  // namespace

void Playback::Mix(const SoundBlock& block) const {
    const double frame = std::round(origin * pcm->rate) + (block.start - run->start.Take(block)) * pcm->rate;
    const float level = fade ? volume * LevelAtEndOf(block, *fade) : volume;

    SoundBlock::Track room;
    const auto track = std::span(room).first(block.Frames());
    for (int channel = 0; channel < block.format.channels; ++channel) {
        const Route& route = routes[channel];
        const float gain = level * route.volume;
        const float gainBefore = std::exchange(run->gains[channel], gain).value_or(gain);
        if (!route.source || (gain == 0 && gainBefore == 0)) continue;
        Resample(*pcm, *route.source % pcm->channels, range, frame, block.format.rate, track);
        block.Add(channel, track, gainBefore, gain);
    }
}

double Playback::PositionAt(double streamTime) const {
    const auto started = run ? run->start.Time() : std::nullopt;
    return started ? origin + std::max(0.0, streamTime - *started) : origin;
}

}  // namespace TonwelPlugin
