/*
 * Main thread and audio thread meet here in two places. The main thread changes a copy of `Voices`
 * and publishes it through the `Handover`, while `Mix` reads the published one on the audio
 * thread. What the audio thread notes about a voice lies in a shared `Progress`, so it survives
 * the copying. A stopped voice moves from `playing` to `dying`, fades there, and is removed by
 * `Update`.
 */
#include "engine/sound/SoundMixer.h"

#include <cmath>

#include "engine/sound/output/Ramp.h"
#include "engine/sound/pcm/Resampler.h"

namespace Engine {

std::span<const EnumName<SoundBus>> NamesOf(SoundBus) {
    static constexpr EnumName<SoundBus> kNames[] = {{SoundBus::BGM, "BGM"}, {SoundBus::SE, "SE"}};
    return kNames;
}

SoundMixer::SoundMixer(SoundOutput& output) : _output(output) {
    _output.Add(*this);
}

SoundMixer::~SoundMixer() {
    // Must come before the members are destroyed, since `Mix` reads them.
    _output.Remove(*this);
}

std::optional<float> SoundMixer::Decibels(std::string_view bus) const {
    const auto found = ParseEnum<SoundBus>(bus);
    if (!found) return std::nullopt;
    return _decibels[static_cast<int>(*found)].load();
}

bool SoundMixer::SetDecibels(std::string_view bus, float decibels) {
    const auto found = ParseEnum<SoundBus>(bus);
    // The levels are atomic and not part of `Voices`, so a change needs no new copy and takes
    // effect with the next block.
    if (found) _decibels[static_cast<int>(*found)] = decibels;
    return found.has_value();
}

void SoundMixer::Play(Player player, std::shared_ptr<const Pcm> pcm, Manner manner) {
    // Old and new sound change places in a single edit, so no block is mixed between the two. The
    // new `Progress` makes the sound start afresh, even if it is the same `pcm`.
    _voices.Edit([&](Voices& voices) {
        voices.Stop(player);
        voices.playing[player] = {std::move(pcm), manner, std::make_shared<Progress>()};
    });
}

void SoundMixer::SetVolume(Player player, float volume) {
    // Without this check, `playing[player]` would add a voice without any sound, which `Mix` would
    // then dereference.
    if (!_voices.Latest().playing.contains(player)) return;
    _voices.Edit([&](Voices& voices) { voices.playing[player].manner.volume = volume; });
}

void SoundMixer::Stop(Player player) {
    if (!_voices.Latest().playing.contains(player)) return;
    _voices.Edit([&](Voices& voices) { voices.Stop(player); });
}

bool SoundMixer::IsPlaying(Player player) const {
    const auto found = _voices.Latest().playing.find(player);
    if (found == _voices.Latest().playing.end()) return false;
    const Voice& voice = found->second;
    const auto started = voice.progress->start.Time();
    // A sound that the audio thread has not begun counts as playing. One of 2 s that started at 10
    // s plays until 12 s have been heard, not merely mixed.
    return voice.manner.loop || !started || _output.HeardSeconds() < *started + voice.pcm->Seconds();
}

void SoundMixer::Update() {
    const auto isSilent = [mixed = _output.MixedSeconds()](const Voice& voice) {
        // A voice that was stopped before its first block never made a sound, so it has nothing to
        // fade and can go at once.
        return !voice.progress->start.Time() || Ramp::IsOver(voice.progress->stop, mixed);
    };
    // An edit copies all voices and may wait for the audio thread, so it is skipped in frames
    // where nothing has died away.
    if (std::ranges::none_of(_voices.Latest().dying, isSilent)) return;
    _voices.Edit([&](Voices& voices) { std::erase_if(voices.dying, isSilent); });
}

void SoundMixer::Voices::Stop(Player player) {
    // For an unknown player `extract` returns an empty handle, and nothing happens.
    if (auto stopped = playing.extract(player)) dying.push_back(std::move(stopped.mapped()));
}

void SoundMixer::Mix(const SoundBlock& block) noexcept {
    _voices.Read([&](const Voices& voices) {
        for (const auto& [player, voice] : voices.playing) Mix(block, voice, 1);
        for (const Voice& voice : voices.dying) {
            // Mixing would start the sound, so one that was stopped before its first block is
            // passed over.
            if (voice.progress->start.Time()) Mix(block, voice, Ramp::Down(block, voice.progress->stop));
        }
    });
}

void SoundMixer::Mix(const SoundBlock& block, const Voice& voice, float level) const {
    const Pcm& pcm = *voice.pcm;
    const PlayRange range = voice.manner.loop ? PlayRange::Looping(pcm) : PlayRange::Once(pcm);
    // The position in the sound's own frames: half a second after its start, at a rate of 44100,
    // it is 22050.
    const double frame = (block.start - voice.progress->start.Take(block)) * pcm.rate;
    const float gain = level * GainOf(voice.manner);
    // The gain slides from that of the last block to the new one, which avoids a click. In its
    // first block a voice has no former gain and starts at the full one. The exchange comes before
    // the return below, so that silent blocks are remembered too.
    const float gainBefore = std::exchange(voice.progress->gain, gain).value_or(gain);
    const bool isOver = !range.loopBegin && frame >= range.end;
    // Both gains must be 0: a block that fades from something to 0 is still heard.
    if (isOver || (gain == 0 && gainBefore == 0)) return;

    SoundBlock::Track room;
    const auto track = std::span(room).first(block.Frames());
    for (int channel = 0; channel < block.format.channels; ++channel) {
        // A sound with fewer channels than the output repeats them: a mono sound gives its channel
        // 0 to both sides of a stereo output.
        Resample(pcm, channel % pcm.channels, range, frame, block.format.rate, track);
        block.Add(channel, track, gainBefore, gain);
    }
}

float SoundMixer::GainOf(const Manner& manner) const {
    if (!manner.bus) return manner.volume;
    const float decibels = _decibels[static_cast<int>(*manner.bus)];
    // A level of -20 is a factor of 0.1, so a volume of 0.5 becomes 0.05. At -80 and below the
    // result is exactly 0, which lets `Mix` skip the voice.
    return decibels > kSilentDecibels ? manner.volume * std::pow(10.0f, decibels / 20) : 0;
}

}  // namespace Engine
