#pragma once

#include <array>
#include <memory>
#include <optional>

#include "engine/sound/output/SoundBlock.h"
#include "engine/sound/pcm/Resampler.h"
#include "tonwel/TonwelPlugin.h"

namespace TonwelPlugin {

template <class T>
using PerDeviceChannel = std::array<T, kTonwelMostDeviceChannels>;

/// One unbroken stretch of playing, from a start or a seek on. It is all that the audio thread writes to.
struct Run {
    Engine::Cue start;
    /// The moment at which the run begins to die away.
    Engine::Cue stop;
    /// Whether the run fades in, because it began inside the waveform, where a sudden start would click.
    bool swells = false;
    /// Where the last block left each gain. Audio thread only.
    PerDeviceChannel<std::optional<float>> gains;
};

struct Fade {
    std::shared_ptr<Engine::Cue> start;
    double seconds = 0;
    bool rewinds = false;
};

/// What feeds one device channel.
struct Route {
    std::optional<int> source;
    float volume = 1;
};

/// What a channel plays. Sound and position are both worked out from this and the stream time alone, so they
/// cannot drift apart.
struct Playback {
    /// Adds the sound to a block. Only the audio thread calls it, and only while there is a run.
    void Mix(const Engine::SoundBlock& block) const;
    /// Takes the place of `Mix` once the channel has left the run, which dies away over a ramp.
    void MixDying(const Engine::SoundBlock& block) const;
    /// Whether `MixDying` has nothing to add after the stream time `mixed`.
    bool HasDiedAway(double mixed) const;
    /// Seconds into the waveform at a stream time, counting on through loops.
    double PositionAt(double streamTime) const;

    /// The samples, which are never missing: no waveform is an empty one.
    std::shared_ptr<const Engine::Pcm> pcm = std::make_shared<Engine::Pcm>();
    Engine::PlayRange range;
    /// Seconds into the waveform at the start of the run; the position itself while there is none.
    double origin = 0;
    /// The stretch that is being played; null while the channel is paused.
    std::shared_ptr<Run> run;
    std::optional<Fade> fade;
    float volume = 1;
    PerDeviceChannel<Route> routes;

private:
    void Mix(const Engine::SoundBlock& block, float level) const;
};

}  // namespace TonwelPlugin
