/*
 * Wraps a native channel as a component, creating it on waking and passing each call on while it
 * exists. The described fields are only starting values: Wake copies them to the channel, and from
 * then on the channel holds the settings.
 */
#include "audio/playback/TonwelChannel.h"

#include "audio/playback/TonwelWaveformSource.h"
#include "engine/content/Registration.h"

using namespace Engine;

namespace Tonwel {
namespace {

const Registration<TonwelChannel> registration;

}  // namespace

void TonwelChannel::SetWaveform(std::shared_ptr<ITonwelWaveform> waveform) {
    if (_channel) _channel->SetWaveform(std::move(waveform));
}

// The handler covers the whole body, so a refused mode does not reach the caller.
void TonwelChannel::SetMode(SamplingMode mode) try {
    if (_channel) _channel->SetMode(mode);
} catch (const ArgumentError&) {
    // The mode stays as it was.
}

void TonwelChannel::SetVolume(float volume) {
    if (_channel) _channel->SetVolume(volume);
}

void TonwelChannel::SetPanStereo(float pan) {
    if (_channel) _channel->SetPanStereo(pan);
}

float TonwelChannel::GetVolumeByChannel(int channelIndex) const {
    return _channel ? _channel->GetVolumeByChannel(channelIndex) : 0;
}

bool TonwelChannel::SetVolumeByChannel(int channelIndex, float volume) {
    // False means either that there is no channel or that the channel refused the change.
    return _channel && _channel->SetVolumeByChannel(channelIndex, volume);
}

// Only the channel is changed, not the described field. A call before Wake is therefore lost, and
// Wake applies the field's value.
void TonwelChannel::SetPauseOnApplicationPause(bool pauses) {
    if (_channel) _channel->PauseOnApplicationPause = pauses;
}

void TonwelChannel::SetPlayOnApplicationUnpause(bool plays) {
    if (_channel) _channel->PlayOnApplicationUnpause = plays;
}

void TonwelChannel::SetPauseOnChangeAudioDevice(bool pauses) {
    if (_channel) _channel->PauseOnChangeAudioDevice = pauses;
}

void TonwelChannel::Describe(Fields& fields) {
    fields.Optional("source", _source);
    fields.Optional("pauseOnApplicationPause", _pauseOnApplicationPause);
    fields.Optional("playOnApplicationUnpause", _playOnApplicationUnpause);
    fields.Optional("pauseOnChangeAudioDevice", _pauseOnChangeAudioDevice);
}

void TonwelChannel::Wake() {
    // When the constructor throws, the assignment does not take place and the pointer stays null,
    // which turns the calls below into no-ops.
    Log::Guarded("Creating an audio channel", [&] { _channel = std::make_unique<TonwelNativeChannel>(); });
    SetPauseOnApplicationPause(_pauseOnApplicationPause);
    SetPlayOnApplicationUnpause(_playOnApplicationUnpause);
    SetPauseOnChangeAudioDevice(_pauseOnChangeAudioDevice);
    // The waveform comes last, when the channel already has its pause settings.
    if (_source) SetWaveform(_source);
}

}  // namespace Tonwel
