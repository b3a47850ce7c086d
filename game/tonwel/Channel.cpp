/*
 * Carries out a channel's orders by changing one `Playback` and handing it to the mixer. A run
 * exists while the channel plays; at rest the origin alone holds the position. Plays and seeks
 * start a run through `StartRun`, while pauses, stops and finished fades end it through `RestAt`.
 * `CatchUp` refreshes the stream times from which the position and the phase are worked out, so it
 * has to come before the other calls.
 */
#include "tonwel/Channel.h"

#include <algorithm>
#include <cmath>

using namespace Engine;

namespace TonwelPlugin {
namespace {

/// Two stream times that differ by fewer seconds than this are the same moment.
constexpr double kInstant = 1e-4;

}  // namespace

Channel::Channel(std::shared_ptr<Mixer> mixer) : _mixer(std::move(mixer)) {
    // Each device channel plays the source channel of the same number until it is routed
    // otherwise.
    for (int channel = 0; channel < kTonwelMostDeviceChannels; ++channel) {
        _playback.routes[channel].source = channel;
    }
}

Channel::~Channel() {
    Stop();
}

void Channel::CatchUp() {
    _stream = _mixer->Now();
    if (!IsPlaying()) return;

    const std::optional<Fade> fade = _playback.fade;
    const auto fadeStart = fade ? fade->start->Time() : std::nullopt;
    const bool faded = fadeStart && _stream.heard >= *fadeStart + fade->seconds;
    // The look may come late, so a finished fade is measured at its own end: one that began at 10
    // s and lasts 2 s rests where the waveform stood at 12 s, even if seen at 12.5 s.
    const double position = Wrapped(_playback.PositionAt(faded ? *fadeStart + fade->seconds : _stream.heard));
    const bool ended = _mode == kTonwelStop && position >= End();
    if (!faded && !ended) return;

    // A rewinding fade goes to 0 even if the waveform ended as well. A run that began beyond the
    // end rests where it began, not back at the end.
    RestAt(fade && fade->rewinds ? 0 : ended ? std::max(End(), _playback.origin) : position);
    // The sound is already over, so the pause needs no preparing phase. This must follow `RestAt`,
    // which sets a later time.
    _silentFrom = 0;
}

TonwelPhase Channel::Phase() const {
    if (!IsPlaying())
        return _stream.heard < _silentFrom - kInstant ? kTonwelPreparingPausing : kTonwelPausing;
    if (HasFade() && IsHeard(*_playback.fade->start)) return kTonwelFadingOut;
    return _carriesOn || IsHeard(_playback.run->start) ? kTonwelPlaying : kTonwelPreparingPlay;
}

void Channel::Play() {
    // Playing during a fade calls it off and keeps the run going.
    _playback.fade.reset();
    if (IsPlaying()) {
        Publish();
    } else {
        StartRun(_playback.origin);
    }
}

void Channel::PlayFrom(double position) {
    Seek(position);
    Play();
}

void Channel::Seek(double position) {
    if (IsPlaying()) {
        StartRun(position);
    } else {
        RestAt(position);
    }
}

void Channel::SetWaveform(std::shared_ptr<const Pcm> pcm) {
    Stop();
    // An empty waveform stands in for null, so the other members need no null check.
    _playback.pcm = pcm ? std::move(pcm) : std::make_shared<Pcm>();
    _playback.range = WantedRange();
}

void Channel::SetMode(TonwelSamplingMode mode) {
    _mode = mode;
    UpdateRange();
}

void Channel::SetEndOverride(std::optional<double> position) {
    _endOverride = position;
    UpdateRange();
}

void Channel::SetVolume(float volume) {
    _playback.volume = volume;
    Publish();
}

void Channel::SetVolume(int deviceChannel, float volume) {
    _playback.routes[deviceChannel].volume = volume;
    Publish();
}

void Channel::SetSource(int deviceChannel, int sourceChannel) {
    _playback.routes[deviceChannel].source = sourceChannel;
    Publish();
}

void Channel::ClearSources() {
    for (Route& route : _playback.routes) route.source.reset();
    Publish();
}

double Channel::Wrapped(double position) const {
    if (!_playback.range.loopBegin) return position;
    // The range counts in frames, hence the way there and back through the rate.
    return _playback.range.Wrap(position * _playback.pcm->rate) / _playback.pcm->rate;
}

bool Channel::IsHeard(const Cue& cue) const {
    const auto time = cue.Time();
    return time && _stream.heard >= *time;
}

PlayRange Channel::WantedRange() const {
    const Pcm& pcm = *_playback.pcm;
    PlayRange range = _mode == kTonwelLoop ? PlayRange::Looping(pcm) : PlayRange::Once(pcm);
    if (_endOverride) range.end = std::llround(*_endOverride * pcm.rate);
    // An end set at or before the loop's begin leaves nothing to repeat: with a begin of 1000 and
    // an end of 800 the range plays once.
    if (range.loopBegin >= range.end) range.loopBegin.reset();
    return range;
}

void Channel::StartRun(double position) {
    // Both flags ask about the old run, so they are set before it is replaced. `_carriesOn` lets
    // the phase stay at playing until the new run is heard.
    _sought = IsPlaying();
    _carriesOn = IsPlaying() && Phase() != kTonwelPreparingPlay;
    _playback.origin = position;
    _playback.run = std::make_shared<Run>();
    _playback.run->swells = position > 0;
    Publish();
}

void Channel::RestAt(double position) {
    // Only a run that is being ended sets the time; a second pause keeps the first one's.
    if (IsPlaying()) _silentFrom = _stream.mixed;
    _playback.origin = position;
    _playback.run.reset();
    _playback.fade.reset();
    Publish();
}

void Channel::FadeOut(Fade fade) {
    // With nothing playing or no time to fade, the order takes effect at once.
    if (!IsPlaying() || fade.seconds == 0) return fade.rewinds ? Stop() : Pause();
    fade.start = std::make_shared<Cue>();
    _playback.fade = std::move(fade);
    Publish();
}

// Shifts the origin by the rounds already played. In a loop from 2 s to 6 s, an unwrapped 11 s is
// heard at 3 s, so the origin moves back by 8 s and the position does not jump under the new
// range.
void Channel::UpdateRange() {
    // The rounds played so far belong to the old loop.
    _playback.origin += Position() - _playback.PositionAt(_stream.heard);
    _playback.range = WantedRange();
    Publish();
}

}  // namespace TonwelPlugin
