#pragma once

#include <array>
#include <map>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/base/EnumNames.h"
#include "engine/sound/output/SoundOutput.h"
#include "engine/sound/pcm/Pcm.h"

namespace Engine {

enum class SoundBus { BGM, SE };
std::span<const EnumName<SoundBus>> NamesOf(SoundBus);

/// Mixes the sounds of the interface into the output, through two buses with a level each. A service; main
/// thread only.
class SoundMixer final : private SoundProducer {
public:
    /// A bus at this level or below is silent.
    static constexpr float kSilentDecibels = -80;

    explicit SoundMixer(SoundOutput& output);
    ~SoundMixer();

    /// The level of the bus "BGM" or "SE", 0 at first. None for any other name.
    std::optional<float> Decibels(std::string_view bus) const;
    /// Sets the level of a bus. False when there is no such bus.
    bool SetDecibels(std::string_view bus, float decibels);

    /// How a sound is played.
    struct Manner {
        /// Without a bus, the sound has no level but its own volume.
        std::optional<SoundBus> bus = SoundBus::SE;
        float volume = 1;
        bool loop = false;
    };
    /// Whatever address stands for one sound at a time, usually that of a `SoundSource`.
    using Player = const void*;

    /// Starts `pcm` from its beginning, in place of what `player` played.
    void Play(Player player, std::shared_ptr<const Pcm> pcm, Manner manner);
    void SetVolume(Player player, float volume);
    /// The sound counts as ended at once, and dies away over a `Ramp`.
    void Stop(Player player);
    /// True until the last sample of the player's sound has been heard.
    bool IsPlaying(Player player) const;

    /// Lets go of the sounds that have died away. Called in every frame.
    void Update();

private:
    /// All that the audio thread writes to.
    struct Progress {
        Cue start;
        Cue stop;
        std::optional<float> gain;
    };
    struct Voice {
        std::shared_ptr<const Pcm> pcm;
        Manner manner;
        std::shared_ptr<Progress> progress;
    };
    struct Voices {
        void Stop(Player player);

        std::map<Player, Voice> playing;
        std::vector<Voice> dying;
    };

    void Mix(const SoundBlock& block) noexcept override;
    void Mix(const SoundBlock& block, const Voice& voice, float level) const;
    float GainOf(const Manner& manner) const;

    SoundOutput& _output;
    std::array<std::atomic<float>, 2> _decibels{};
    Handover<Voices> _voices;
};

}  // namespace Engine
