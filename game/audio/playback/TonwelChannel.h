#pragma once

#include "audio/playback/TonwelNativeChannel.h"
#include "engine/object/Component.h"

namespace Tonwel {

class TonwelWaveformSource;

/// A channel of the audio engine as a component; `TonwelNativeChannel` explains the members. Before it wakes,
/// when the engine gave it no channel and once it is destroyed, getters give false, 0, `Pausing` or none, and
/// setters do nothing.
class TonwelChannel final : public Engine::Component {
public:
    bool Play() { return _channel && _channel->Play(); }
    bool Pause() { return _channel && _channel->Pause(); }
    bool Stop() { return _channel && _channel->Stop(); }
    bool PauseWithFade(std::int64_t fadeDuration) {
        return _channel && _channel->PauseWithFade(fadeDuration);
    }
    bool StopWithFade(std::int64_t fadeDuration) { return _channel && _channel->StopWithFade(fadeDuration); }
    bool Seek(std::int64_t position) { return _channel && _channel->Seek(position); }

    /// The playback position in milliseconds, the same for every reader in one frame: the clock of a play.
    std::int64_t FixedCurrentTime() const { return _channel ? _channel->FixedCurrentTime() : 0; }
    std::int64_t AccurateCurrentTime() const { return _channel ? _channel->AccurateCurrentTime() : 0; }

    ChannelPhase Phase() const { return _channel ? _channel->Phase() : ChannelPhase::Pausing; }
    bool IsPlaying() const { return _channel && _channel->IsPlaying(); }
    bool IsSeeking() const { return _channel && _channel->IsSeeking(); }
    bool IsOverEnd() const { return _channel && _channel->IsOverEnd(); }
    bool IsFadingOut() const { return _channel && _channel->IsFadingOut(); }
    bool IsRequestedFadeOut() const { return _channel && _channel->IsRequestedFadeOut(); }

    std::shared_ptr<ITonwelWaveform> Waveform() const { return _channel ? _channel->Waveform() : nullptr; }
    void SetWaveform(std::shared_ptr<ITonwelWaveform> waveform);
    SamplingMode Mode() const { return _channel ? _channel->Mode() : SamplingMode::Continuous; }
    /// Sets what happens at the waveform's end. A value that is no `SamplingMode` is ignored.
    void SetMode(SamplingMode mode);

    float Volume() const { return _channel ? _channel->Volume() : 0; }
    void SetVolume(float volume);
    float PanStereo() const { return _channel ? _channel->PanStereo() : 0; }
    void SetPanStereo(float pan);
    float GetVolumeByChannel(int channelIndex) const;
    bool SetVolumeByChannel(int channelIndex, float volume);

    bool PauseOnApplicationPause() const { return _channel && _channel->PauseOnApplicationPause; }
    void SetPauseOnApplicationPause(bool pauses);
    bool PlayOnApplicationUnpause() const { return _channel && _channel->PlayOnApplicationUnpause; }
    void SetPlayOnApplicationUnpause(bool plays);
    bool PauseOnChangeAudioDevice() const { return _channel && _channel->PauseOnChangeAudioDevice; }
    void SetPauseOnChangeAudioDevice(bool pauses);

    void Describe(Engine::Fields& fields) override;

private:
    void Wake() override;
    void Destroyed() override { _channel.reset(); }

    std::shared_ptr<TonwelWaveformSource> _source;
    bool _pauseOnApplicationPause = false;
    bool _playOnApplicationUnpause = false;
    bool _pauseOnChangeAudioDevice = false;
    std::unique_ptr<TonwelNativeChannel> _channel;
};

}  // namespace Tonwel
