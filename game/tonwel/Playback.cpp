/*
 * Turns a playback and the stream time into samples. `Mix` finds the frame from the run's start,
 * and the level from volume, fade and ramps; it then resamples each routed source channel and adds
 * it with a gain that glides on from the last block's. `PositionAt` counts from the same start and
 * origin.
 */
#include "tonwel/Playback.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/sound/output/Ramp.h"

using namespace Engine;

namespace TonwelPlugin {
namespace {

float LevelAtEndOf(const SoundBlock& block, const Fade& fade) {
    // The level falls in a straight line: a block that ends 0.5 s into a 2 s fade ends at 1 - 0.5
    // / 2 = 0.75. Past the end it stays at 0.
    return static_cast<float>(std::max(0.0, 1 - (block.End() - fade.start->Take(block)) / fade.seconds));
}

}  // namespace

void Playback::Mix(const SoundBlock& block) const {
    Mix(block, volume);
}

void Playback::MixDying(const SoundBlock& block) const {
    if (!HasDiedAway(block.start)) Mix(block, volume * Ramp::Down(block, run->stop));
}

bool Playback::HasDiedAway(double mixed) const {
    return !run->start.Time() || Ramp::IsOver(run->stop, mixed);
}

void Playback::Mix(const SoundBlock& block, float level) const {
    const double elapsed = block.start - run->start.Take(block);
    // With an origin of 0.5 s at 44100 Hz, a block 0.1 s into the run begins at frame 22050 + 4410
    // = 26460.
    const double frame = std::round(origin * pcm->rate) + elapsed * pcm->rate;
    if (fade) level *= LevelAtEndOf(block, *fade);
    if (run->swells) level *= Ramp::Up(block, run->start);
    if (block.samples.empty()) {
        // Unheard time passes, and leaves no gain to glide from.
        run->gains = {};
        return;
    }

    SoundBlock::Track room;
    const auto track = std::span(room).first(block.Frames());
    for (int channel = 0; channel < block.format.channels; ++channel) {
        const Route& route = routes[channel];
        const float gain = level * route.volume;
        // The exchange comes before the skip below, so a silent channel still notes its 0 and
        // later glides up from it. Without a former gain, only the first block of a swelling run
        // begins at 0.
        const float gainBefore =
            std::exchange(run->gains[channel], gain).value_or(run->swells && elapsed == 0 ? 0 : gain);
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
