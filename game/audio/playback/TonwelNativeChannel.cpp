/*
 * Drives one channel of the native library through its handle, and keeps beside it the frame's
 * time, the volume factors and whether a loss of focus paused it. The constructor subscribes to
 * the frame signal, the device news and the application's focus; those callbacks go through the
 * same `Pause` and `Play` that callers use. Master volume, pan, the waveform's volume and the
 * volumes by channel are stored apart, and `ApplyVolume` multiplies them anew for each device
 * channel. `Dispose` ends the subscriptions before the handle goes, so that no callback meets a
 * channel that is gone.
 */
#include "audio/playback/TonwelNativeChannel.h"

#include "audio/playback/TonwelEngine.h"
#include "audio/playback/TonwelWaveformSource.h"
#include "engine/app/Application.h"
#include "tonwel/TonwelPlugin.h"

using namespace Engine;

namespace Tonwel {
namespace {

// Multiplies before it divides, so that parts of a second survive: 1500 ms at 48000 Hz are
// 72000000 / 1000 = 72000 samples.
std::int64_t ToSamples(std::int64_t milliseconds) {
    return milliseconds * TonwelEngine::SamplingRate() / 1000;
}

// A rate of 0 gives 0 instead of a division by zero. The result is cut to whole milliseconds: 47
// samples at 48000 Hz give 0, 48 give 1.
std::int64_t ToMilliseconds(std::int64_t samples) {
    const std::int64_t rate = TonwelEngine::SamplingRate();
    return rate > 0 ? samples * 1000 / rate : 0;
}

// Panning only lowers the side it moves away from: 0.25 gives left 0.75 and right 1, -0.25 gives
// left 1 and right 0.75. Device channels with another role ignore the pan.
float PanFactor(OutputDeviceRole role, float pan) {
    if (role == OutputDeviceRole::Left) return pan < 0 ? 1 : 1 - pan;
    if (role == OutputDeviceRole::Right) return pan < 0 ? pan + 1 : 1;
    return 1;
}

}  // namespace

TonwelNativeChannel::TonwelNativeChannel() : _channel(TonwelCreateChannel()) {
    // Thrown before anything is subscribed, since the destructor does not run for an object whose
    // constructor throws.
    if (!_channel) throw Error("[TonwelNativeChannel] Failed to create tonwel channel.");
    TonwelEngine::UpdateTime().Subscribe(_subscriptions, [this] { UpdateTime(); });
    TonwelEngine::OnChangeAudioDevice().Subscribe(_subscriptions,
                                                  [this](bool is) { OnChangeAudioDevice(is); });
    Application::Current().OnFocus().Subscribe(_subscriptions, [this](bool has) { OnApplciationFocus(has); });
}

void TonwelNativeChannel::Dispose() {
    if (!_channel) return;
    _subscriptions.End();
    // The member is null before the library disposes the channel, so a second `Dispose` returns at
    // the check above. The held samples go last, because the library was given a bare pointer to
    // them.
    TonwelChannelDispose(std::exchange(_channel, nullptr));
    _heldData.reset();
}

bool TonwelNativeChannel::Play() {
    // The result is taken before the focus check, which may pause the channel at once; `Play`
    // still reports that the library accepted it.
    const bool plays = TonwelChannelPlay(_channel) == kTonwelOk;
    // The song may have been loading since before the player went to another window.
    if (!Application::Current().HasFocus()) OnApplciationFocus(false);
    return plays;
}

bool TonwelNativeChannel::PlayFromBeginning(std::int64_t delayTime) {
    // The delay becomes a negative start position: 2000 ms at 48000 Hz start at sample -96000.
    return TonwelChannelPlayScheduled(_channel, -ToSamples(delayTime)) == kTonwelOk;
}

bool TonwelNativeChannel::Pause() {
    // A pause that is asked for cancels the resumption on focus. The other ways to pause or stop
    // clear the mark too.
    _interruptedByApplicationFocus = false;
    return TonwelChannelPause(_channel) == kTonwelOk;
}

bool TonwelNativeChannel::Stop() {
    _interruptedByApplicationFocus = false;
    return TonwelChannelStop(_channel) == kTonwelOk;
}

bool TonwelNativeChannel::PauseWithFade(std::int64_t fadeDuration) {
    _interruptedByApplicationFocus = false;
    return TonwelChannelPauseWithFade(_channel, fadeDuration) == kTonwelOk;
}

bool TonwelNativeChannel::StopWithFade(std::int64_t fadeDuration) {
    _interruptedByApplicationFocus = false;
    return TonwelChannelStopWithFade(_channel, fadeDuration) == kTonwelOk;
}

bool TonwelNativeChannel::Seek(std::int64_t position) {
    // A refused seek leaves the frame's time as it was.
    if (TonwelChannelSeek(_channel, ToSamples(position)) != kTonwelOk) return false;
    _fixedSoundTime = position;
    return true;
}

std::int64_t TonwelNativeChannel::AccurateCurrentTime() const {
    return TonwelChannelGetCurrentPosition(_channel);
}

ChannelPhase TonwelNativeChannel::Phase() const {
    return static_cast<ChannelPhase>(TonwelChannelGetPhase(_channel));
}

bool TonwelNativeChannel::IsPlaying() const {
    return TonwelChannelIsPlaying(_channel);
}

bool TonwelNativeChannel::IsSeeking() const {
    return TonwelChannelIsSeeking(_channel);
}

bool TonwelNativeChannel::IsOverEnd() const {
    return TonwelChannelIsOverEnd(_channel);
}

bool TonwelNativeChannel::IsFadingOut() const {
    return TonwelChannelIsFadingOut(_channel);
}

bool TonwelNativeChannel::IsRequestedFadeOut() const {
    return TonwelChannelIsRequestedFadeOut(_channel);
}

void TonwelNativeChannel::SetWaveform(std::shared_ptr<ITonwelWaveform> waveform) {
    if (!_channel) return;
    // Setting the same waveform again does not stop the channel, but still takes over its present
    // layout and volume below.
    if (waveform != _waveform) {
        _waveform = std::move(waveform);
        // This share of the samples keeps them alive for the library even after the waveform's
        // owner has disposed it.
        _heldData = _waveform ? _waveform->Native() : nullptr;
        TonwelChannelSetWaveform(_channel, _heldData.get());
    }
    if (!_waveform) return;
    AssignDeviceChannels();
    ApplyVolume();
}

SamplingMode TonwelNativeChannel::Mode() const {
    return static_cast<SamplingMode>(TonwelChannelGetSamplingMode(_channel));
}

void TonwelNativeChannel::SetMode(SamplingMode mode) {
    const int value = static_cast<int>(mode);
    // The check relies on the modes being numbered without gaps from `Continuous` to `Stop`, 0 to
    // 2; a cast 3 throws.
    if (mode < SamplingMode::Continuous || mode > SamplingMode::Stop) {
        throw ArgumentError(fmt::format("[{0}] {1} is not supported", "TonwelNativeChannel", value));
    }
    TonwelChannelSetSamplingMode(_channel, value);
}

bool TonwelNativeChannel::HasOverrideEndPosition() const {
    return TonwelChannelHasOverrideEndPosition(_channel);
}

std::optional<std::int64_t> TonwelNativeChannel::OverrideEndPosition() const {
    if (!HasOverrideEndPosition()) return std::nullopt;
    return ToMilliseconds(TonwelChannelGetOverrideEndPosition(_channel));
}

void TonwelNativeChannel::SetOverrideEndPosition(std::optional<std::int64_t> position) {
    if (position) {
        TonwelChannelSetOverrideEndPosition(_channel, ToSamples(*position));
    } else {
        TonwelChannelResetOverrideEndPosition(_channel);
    }
}

void TonwelNativeChannel::SetVolume(float volume) {
    _masterVolume = volume;
    ApplyVolume();
}

void TonwelNativeChannel::SetPanStereo(float pan) {
    _panStereo = pan;
    ApplyVolume();
}

float TonwelNativeChannel::GetVolumeByChannel(int channelIndex) const {
    const auto found = _channelVolumes.find(channelIndex);
    // A channel whose volume was never set counts as 1, so it leaves the product in `ApplyVolume`
    // unchanged.
    return found == _channelVolumes.end() ? 1 : found->second;
}

bool TonwelNativeChannel::SetVolumeByChannel(int channelIndex, float volume) {
    _channelVolumes[channelIndex] = volume;
    return ApplyVolume();
}

float TonwelNativeChannel::GetMixingVolumeByChannel(int channelIndex) const {
    return TonwelChannelGetVolumeByChannel(_channel, channelIndex);
}

// The library gets only the finished product, so this must run after a change of any factor. With
// master 0.5, source 0.8, channel volume 1 and pan 0.25, the left device channel gets 0.4 * 0.75 =
// 0.3. The result tells only whether there is a channel.
bool TonwelNativeChannel::ApplyVolume() {
    if (!_channel) return false;
    for (int device = 0; device < TonwelEngine::ChannelCount(); ++device) {
        const float pan = PanFactor(TonwelEngine::GetOutputChannelRole(device), _panStereo);
        const float volume = GetVolumeByChannel(device) * (_masterVolume * _sourceVolume) * pan;
        TonwelChannelSetVolumeByChannel(_channel, volume, device);
    }
    return true;
}

void TonwelNativeChannel::UpdateTime() {
    const std::int64_t position = AccurateCurrentTime();
    // During a seek the time stays at the target that `Seek` has set.
    if (!IsSeeking()) _fixedSoundTime = position;
}

void TonwelNativeChannel::OnApplciationFocus(bool focusStatus) {
    if (focusStatus) {
        // The mark is cleared even when the channel may not resume, so a later return of focus
        // does not act on an old interruption.
        if (std::exchange(_interruptedByApplicationFocus, false) && PlayOnApplicationUnpause) Play();
    } else if (PauseOnApplicationPause && IsPlaying()) {
        Pause();
        // Set after `Pause`, which clears the mark; the other way round the channel would never
        // resume.
        _interruptedByApplicationFocus = true;
    }
}

void TonwelNativeChannel::OnChangeAudioDevice(bool status) {
    if (!status && PauseOnChangeAudioDevice) Pause();
}

void TonwelNativeChannel::AssignDeviceChannels() {
    // The relations of a source name only the device channels that are fed, so what an earlier
    // waveform assigned has to be reset first.
    TonwelChannelResetChannelProxy(_channel);
    if (const auto* source = dynamic_cast<const TonwelWaveformSource*>(_waveform.get())) {
        for (const ChannelRelation& relation : source->GetChannelRelations()) {
            TonwelChannelAssignDeviceChannel(_channel, relation.DeviceChannel, relation.SourceChannel);
        }
        _sourceVolume = source->Volume();
        return;
    }
    const int sources = static_cast<int>(_waveform->ChannelCount());
    for (int device = 0; device < TonwelEngine::ChannelCount(); ++device) {
        // Source channels are dealt out in turn: stereo on four device channels gives 0, 1, 0, 1,
        // and mono feeds them all. With no source channels, each device channel is given its own
        // number.
        TonwelChannelAssignDeviceChannel(_channel, device, sources > 0 ? device % sources : device);
    }
    // Otherwise the volume of an earlier `TonwelWaveformSource` would go on scaling this waveform.
    _sourceVolume = 1;
}

}  // namespace Tonwel
