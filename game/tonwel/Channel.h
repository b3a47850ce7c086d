#pragma once

#include <memory>
#include <optional>

#include "tonwel/Mixer.h"

namespace TonwelPlugin {

/// The transport of one channel, in seconds. All its decisions are made on the caller's thread, so none waits
/// for a device that may have stalled; the audio thread only reports when a run or a fade began.
class Channel {
public:
    explicit Channel(std::shared_ptr<Mixer> mixer);
    Channel(const Channel&) = delete;
    ~Channel();

    /// Looks at the stream, and ends a fade or a waveform that has run out since. The other members act on
    /// what the last look saw.
    void CatchUp();
    int Rate() const { return _stream.rate; }

    double Position() const { return Wrapped(_playback.PositionAt(_stream.heard)); }
    TonwelPhase Phase() const;
    bool IsPlaying() const { return _playback.run != nullptr; }
    bool IsSeeking() const { return IsPlaying() && _sought && !IsHeard(_playback.run->start); }
    bool IsOverEnd() const { return Position() >= End(); }
    bool HasFade() const { return _playback.fade.has_value(); }

    void Play();
    void PlayFrom(double position);
    void Pause() { RestAt(Position()); }
    void Stop() { RestAt(0); }
    void Seek(double position);
    void PauseWithFade(double seconds) { FadeOut({.seconds = seconds}); }
    void StopWithFade(double seconds) { FadeOut({.seconds = seconds, .rewinds = true}); }

    /// Sets the samples that are played; null means no waveform.
    void SetWaveform(std::shared_ptr<const Engine::Pcm> pcm);
    TonwelSamplingMode Mode() const { return _mode; }
    void SetMode(TonwelSamplingMode mode);
    std::optional<double> EndOverride() const { return _endOverride; }
    void SetEndOverride(std::optional<double> position);

    float Volume() const { return _playback.volume; }
    void SetVolume(float volume);
    const Route& RouteOf(int deviceChannel) const { return _playback.routes[deviceChannel]; }
    void SetVolume(int deviceChannel, float volume);
    void SetSource(int deviceChannel, int sourceChannel);
    void ClearSources();

private:
    double End() const { return static_cast<double>(_playback.range.end) / _playback.pcm->rate; }
    double Wrapped(double position) const;
    bool IsHeard(const Engine::Cue& cue) const;
    Engine::PlayRange WantedRange() const;

    void StartRun(double position);
    void RestAt(double position);
    void FadeOut(Fade fade);
    void UpdateRange();
    void Publish() { _mixer->Set(*this, _playback); }

    std::shared_ptr<Mixer> _mixer;
    Mixer::Stream _stream;
    Playback _playback;
    TonwelSamplingMode _mode = kTonwelContinuous;
    std::optional<double> _endOverride;
    /// Whether the run came from a seek.
    bool _sought = false;
    /// Whether the run followed straight on another that was heard.
    bool _carriesOn = false;
    /// The stream time at which the last sound before a pause has left the device, but for its ramp.
    double _silentFrom = 0;
};

}  // namespace TonwelPlugin
