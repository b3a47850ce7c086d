#pragma once

#include <atomic>
#include <memory>
#include <vector>

#include "engine/sound/output/Handover.h"
#include "engine/sound/output/SoundOutput.h"
#include "engine/sound/pcm/Pcm.h"
#include "scenes/musicplayer/background/Doorbell.h"

namespace Zentile::Background {

/// Sounds one decoded track at a time, past the mixer's buses. Any thread may call it, but only one at a
/// time.
class TrackOutput final : private Engine::SoundProducer {
public:
    /// The audio thread rings `ended` once for each track that it has played to its end.
    TrackOutput(Engine::SoundOutput& output, Doorbell& ended);
    /// Waits until what sounds has died away, since a cut would click.
    ~TrackOutput();

    /// Plays the track from that second on. What sounded before dies away.
    void Play(std::shared_ptr<const Engine::Pcm> track, double fromSeconds);
    void Stop();

    /// Whether a track is set: true from `Play` to `Stop`, also when the track has ended.
    bool HasTrack() const { return _voices.Latest().playing != nullptr; }
    bool HasEnded() const { return HasTrack() && _voices.Latest().playing->hasEnded; }
    /// The second of the track that is at the ear, and the one that was last handed to the device. Both need
    /// a track.
    double HeardSeconds() const { return SecondsAt(_output.HeardSeconds()); }
    double MixedSeconds() const { return SecondsAt(_output.MixedSeconds()); }

    /// The volume, as a factor of the amplitude.
    std::atomic<float> volume = 1;

private:
    struct Voice {
        std::shared_ptr<const Engine::Pcm> track;
        double fromSeconds = 0;
        Engine::Cue start;
        Engine::Cue stop;
        std::atomic<bool> hasEnded = false;
        /// The voice's gain at the end of the last block; only the audio thread touches it.
        std::optional<float> gain;
    };
    struct Voices {
        std::shared_ptr<Voice> playing;
        std::vector<std::shared_ptr<Voice>> dying;
    };

    bool IsSilent(const Voice& dying) const;
    void Replace(std::shared_ptr<Voice> voice);
    double SecondsAt(double streamTime) const;
    void Mix(const Engine::SoundBlock& block) noexcept override;
    void Mix(const Engine::SoundBlock& block, Voice& voice, float level) noexcept;

    Engine::SoundOutput& _output;
    Doorbell& _ended;
    Engine::Handover<Voices> _voices;
};

}  // namespace Zentile::Background
