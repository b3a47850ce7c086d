/*
 * Mixes the current voice, and those that are dying away, into the device's blocks. `Play` and
 * `Stop` replace the voice through the handover, and the audio thread reads it in `Mix`. A
 * replaced voice fades out in the dying list, and is dropped at a later replacement once it is
 * silent.
 */
#include "scenes/musicplayer/background/TrackOutput.h"

#include <algorithm>
#include <cmath>
#include <thread>

#include "engine/sound/output/Ramp.h"
#include "engine/sound/pcm/Resampler.h"

namespace Zentile::Background {

using namespace Engine;

TrackOutput::TrackOutput(SoundOutput& output, Doorbell& ended) : _output(output), _ended(ended) {
    _output.Add(*this);
}

TrackOutput::~TrackOutput() {
    Stop();
    const auto isHeard = [this](const std::shared_ptr<Voice>& dying) { return !IsSilent(*dying); };
    // A device takes its next block within some 20 ms. One that has stalled is not waited for.
    for (int attempt = 0; attempt < 100 && std::ranges::any_of(_voices.Latest().dying, isHeard); ++attempt)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    // Must come before the members end, since `Mix` uses them.
    _output.Remove(*this);
}

void TrackOutput::Play(std::shared_ptr<const Pcm> track, double fromSeconds) {
    auto voice = std::make_shared<Voice>();
    // On a whole frame the samples pass unchanged.
    voice->fromSeconds = std::round(fromSeconds * track->rate) / track->rate;
    voice->track = std::move(track);
    Replace(std::move(voice));
}

void TrackOutput::Stop() {
    if (HasTrack()) Replace(nullptr);
}

bool TrackOutput::IsSilent(const Voice& dying) const {
    // A voice without a start time was replaced before it was ever mixed, and `Mix` passes over it
    // once it is dying.
    return !dying.start.Time() || dying.hasEnded || Ramp::IsOver(dying.stop, _output.MixedSeconds());
}

void TrackOutput::Replace(std::shared_ptr<Voice> voice) {
    _voices.Edit([&](Voices& voices) {
        std::erase_if(voices.dying, [this](const std::shared_ptr<Voice>& dying) { return IsSilent(*dying); });
        if (voices.playing) voices.dying.push_back(voices.playing);
        voices.playing = std::move(voice);
    });
}

double TrackOutput::SecondsAt(double streamTime) const {
    const Voice& voice = *_voices.Latest().playing;
    // Before the first block there is no start time, so nothing has elapsed. From second 0.2,
    // begun at stream time 5.0, the time 5.1 gives 0.3.
    const double elapsed = std::max(0.0, streamTime - voice.start.Time().value_or(streamTime));
    return std::min(voice.fromSeconds + elapsed, voice.track->Seconds());
}

void TrackOutput::Mix(const SoundBlock& block) noexcept {
    _voices.Read([&](const Voices& voices) {
        if (Voice* voice = voices.playing.get()) {
            // A start within the track swells from silence, since it would click. A start at 0 has
            // its full level at once.
            if (voice->fromSeconds > 0 && !voice->gain) voice->gain = 0;
            Mix(block, *voice, voice->fromSeconds > 0 ? Ramp::Up(block, voice->start) : 1);
        }
        for (const std::shared_ptr<Voice>& voice : voices.dying) {
            if (voice->start.Time()) Mix(block, *voice, Ramp::Down(block, voice->stop));
        }
    });
}

void TrackOutput::Mix(const SoundBlock& block, Voice& voice, float level) noexcept {
    const Pcm& track = *voice.track;
    const double frame = (voice.fromSeconds + block.start - voice.start.Take(block)) * track.rate;
    if (frame >= static_cast<double>(track.Frames())) {
        // Later blocks come here again until the voice is replaced; the exchange lets only the
        // first one ring.
        if (!voice.hasEnded.exchange(true)) _ended.Ring();
        return;
    }
    const float gain = level * volume;
    // The gain moves from its last value to the new one within the block, so a changed volume
    // makes no jump.
    const float gainBefore = std::exchange(voice.gain, gain).value_or(gain);
    if (gain == 0 && gainBefore == 0) return;

    SoundBlock::Track room;
    const auto samples = std::span(room).first(block.Frames());
    for (int channel = 0; channel < block.format.channels; ++channel) {
        // A mono track goes to every channel, as any channel % 1 is 0.
        Resample(track, channel % track.channels, PlayRange::Once(track), frame, block.format.rate, samples);
        block.Add(channel, samples, gainBefore, gain);
    }
}

}  // namespace Zentile::Background
