#pragma once

#include <map>

#include "audio/playback/ITonwelWaveform.h"
#include "engine/lifetime/Lifetime.h"

struct TonwelChannelObject;

namespace Tonwel {

enum class ChannelPhase { Pausing = 0, PreparingPlay = 1, Playing = 2, PreparingPausing = 3, FadingOut = 11 };

/// At the end of the waveform the time runs on in silence, the waveform begins again, or the channel pauses.
enum class SamplingMode { Continuous, Loop, Stop };

/// One channel of the native library, with a time that stands still within a frame. All times are in
/// milliseconds. Operations tell whether the library accepted them. Main thread only.
class TonwelNativeChannel {
public:
    /// Throws an `Error` when the library gives no channel.
    TonwelNativeChannel();
    ~TonwelNativeChannel() { Dispose(); }
    /// Gives the channel back to the library. Afterwards every operation fails and every query of the library
    /// gives its neutral value.
    void Dispose();

    bool Play();
    /// Plays the waveform from its start after `delayTime` of silence, during which the time is negative.
    bool PlayFromBeginning(std::int64_t delayTime);
    bool Pause();
    /// Pauses and rewinds. `FixedCurrentTime` shows that from the next frame on.
    bool Stop();
    bool PauseWithFade(std::int64_t fadeDuration);
    bool StopWithFade(std::int64_t fadeDuration);
    /// Moves to `position`. `FixedCurrentTime` is that at once, and stays so until the new sound is heard.
    bool Seek(std::int64_t position);

    /// The position that was being heard when this frame began.
    std::int64_t FixedCurrentTime() const { return _fixedSoundTime; }
    /// The position that is being heard at the moment of the call.
    std::int64_t AccurateCurrentTime() const;

    ChannelPhase Phase() const;
    bool IsPlaying() const;
    bool IsSeeking() const;
    bool IsOverEnd() const;
    bool IsFadingOut() const;
    bool IsRequestedFadeOut() const;

    const std::shared_ptr<ITonwelWaveform>& Waveform() const { return _waveform; }
    /// Sets what is played; another waveform, or none, stops the channel. The channel plays on when the owner
    /// disposes the waveform.
    void SetWaveform(std::shared_ptr<ITonwelWaveform> waveform);

    SamplingMode Mode() const;
    /// Sets what happens at the waveform's end. Throws `ArgumentError` for a value that is no `SamplingMode`.
    void SetMode(SamplingMode mode);

    bool HasOverrideEndPosition() const;
    std::optional<std::int64_t> OverrideEndPosition() const;
    void SetOverrideEndPosition(std::optional<std::int64_t> position);

    float Volume() const { return _masterVolume; }
    void SetVolume(float volume);
    /// The balance, from -1 (left only) to 1 (right only).
    float PanStereo() const { return _panStereo; }
    void SetPanStereo(float pan);
    float GetVolumeByChannel(int channelIndex) const;
    bool SetVolumeByChannel(int channelIndex, float volume);
    /// What all volumes and the pan come to on one device channel.
    float GetMixingVolumeByChannel(int channelIndex) const;
    bool ApplyVolume();

    /// Whether the channel is silent while the focus is lost. `Play` then counts as interrupted at once.
    bool PauseOnApplicationPause = false;
    /// Whether the channel plays on when the focus returns, which it does only after a pause that the loss of
    /// focus caused, and unless it was paused or stopped since.
    bool PlayOnApplicationUnpause = false;
    /// Whether the channel pauses when the output device is lost. It stays paused when one is present again.
    bool PauseOnChangeAudioDevice = false;

private:
    void UpdateTime();
    void OnApplciationFocus(bool focusStatus);
    void OnChangeAudioDevice(bool status);
    void AssignDeviceChannels();

    TonwelChannelObject* _channel;
    std::shared_ptr<ITonwelWaveform> _waveform;
    NativeWaveform _heldData;
    std::int64_t _fixedSoundTime = 0;
    bool _interruptedByApplicationFocus = false;
    float _masterVolume = 1;
    float _sourceVolume = 1;
    float _panStereo = 0;
    std::map<int, float> _channelVolumes;
    Engine::SubscriptionGroup _subscriptions;
};

}  // namespace Tonwel
