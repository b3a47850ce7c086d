/*
 * Offers a `Channel` to callers as plain functions on a handle. Queries go through `Ask` and
 * orders through `Tell`; both catch up with the stream first, so that the channel answers from a
 * fresh look. A null handle gives a zero value or `kTonwelInvalidArgument`, and arguments are
 * checked here because the channel does not check them. Positions come in as frames at the
 * stream's rate and fades as milliseconds.
 */
#include <cmath>
#include <functional>

#include "tonwel/Channel.h"
#include "tonwel/Library.h"
#include "tonwel/TonwelPlugin.h"
#include "tonwel/WaveformObject.h"

using namespace TonwelPlugin;

// Being a `Channel` itself, the handle's object can be passed to the members without a cast.
struct TonwelChannelObject : Channel {
    using Channel::Channel;
};

namespace {

template <class Question>
auto Ask(TonwelChannelHandle channel, Question question) -> std::invoke_result_t<Question, Channel&> {
    // The empty braces give the zero of whatever the question returns: 0, false or an empty
    // optional.
    if (!channel) return {};
    channel->CatchUp();
    return std::invoke(question, *channel);
}

template <class Order>
int32_t Tell(TonwelChannelHandle channel, Order order) {
    if (!channel) return kTonwelInvalidArgument;
    channel->CatchUp();
    // What the order returns is dropped; the result tells only whether the order was accepted.
    std::invoke(order, *channel);
    return kTonwelOk;
}

/// Gives `order` a position in seconds. One beyond `kFarthest` is refused, since its frames could no longer
/// be counted exactly.
template <class Order>
int32_t TellPosition(TonwelChannelHandle channel, Order order, int64_t frames) {
    // A double counts whole numbers exactly up to 2^53, so 2^42 leaves eleven bits for the
    // rounding on the way to seconds and back.
    constexpr int64_t kFarthest = int64_t{1} << 42;
    if (frames < -kFarthest || frames > kFarthest) return kTonwelInvalidArgument;
    // The rate is read inside the order, after `Tell` has caught up, so it is the current one. At
    // 48000 Hz, 24000 frames become 0.5 s.
    return Tell(channel,
                [&](Channel& it) { std::invoke(order, it, static_cast<double>(frames) / it.Rate()); });
}

bool IsDeviceChannel(int32_t index) {
    return index >= 0 && index < kTonwelMostDeviceChannels;
}

}  // namespace

TonwelChannelHandle TonwelCreateChannel() {
    const auto library = Library::Current();
    // Without a current library there is no mixer to play through, so the caller gets null.
    // Otherwise the channel shares ownership of the mixer.
    return library ? new TonwelChannelObject(library->GetMixer()) : nullptr;
}

void TonwelChannelDispose(TonwelChannelHandle channel) {
    // The destructor stops the channel; a null handle is ignored.
    delete channel;
}

int64_t TonwelChannelGetCurrentPosition(TonwelChannelHandle channel) {
    // This is in milliseconds, unlike the positions that are passed in: 0.5 s gives 500.
    return std::llround(Ask(channel, &Channel::Position) * 1000);
}

int32_t TonwelChannelPlay(TonwelChannelHandle channel) {
    return Tell(channel, &Channel::Play);
}

int32_t TonwelChannelPlayScheduled(TonwelChannelHandle channel, int64_t start) {
    // A negative start is accepted, down to the limit of `TellPosition`.
    return TellPosition(channel, &Channel::PlayFrom, start);
}

int32_t TonwelChannelPause(TonwelChannelHandle channel) {
    return Tell(channel, &Channel::Pause);
}

int32_t TonwelChannelStop(TonwelChannelHandle channel) {
    return Tell(channel, &Channel::Stop);
}

int32_t TonwelChannelSeek(TonwelChannelHandle channel, int64_t target) {
    return TellPosition(channel, &Channel::Seek, target);
}

int32_t TonwelChannelSetWaveform(TonwelChannelHandle channel, TonwelWaveformHandle waveform) {
    // The channel shares the samples and so keeps them for as long as it needs them. A null
    // waveform clears what was set.
    return Tell(channel, [&](Channel& it) { it.SetWaveform(waveform ? waveform->pcm : nullptr); });
}

float TonwelChannelGetVolume(TonwelChannelHandle channel) {
    return Ask(channel, &Channel::Volume);
}

int32_t TonwelChannelSetVolume(TonwelChannelHandle channel, float volume) {
    // Only infinities and NaN are refused; a negative volume or one above 1 is passed on.
    if (!std::isfinite(volume)) return kTonwelInvalidArgument;
    return Tell(channel, [&](Channel& it) { it.SetVolume(volume); });
}

float TonwelChannelGetVolumeByChannel(TonwelChannelHandle channel, int32_t deviceChannel) {
    // `RouteOf` indexes its array unchecked, so the range has to be tested first.
    if (!IsDeviceChannel(deviceChannel)) return 0;
    return Ask(channel, [&](Channel& it) { return it.RouteOf(deviceChannel).volume; });
}

int32_t TonwelChannelSetVolumeByChannel(TonwelChannelHandle channel, float volume, int32_t deviceChannel) {
    if (!std::isfinite(volume) || !IsDeviceChannel(deviceChannel)) return kTonwelInvalidArgument;
    return Tell(channel, [&](Channel& it) { it.SetVolume(deviceChannel, volume); });
}

int32_t TonwelChannelGetSamplingMode(TonwelChannelHandle channel) {
    return Ask(channel, &Channel::Mode);
}

int32_t TonwelChannelSetSamplingMode(TonwelChannelHandle channel, int32_t mode) {
    // The check relies on `kTonwelContinuous` and `kTonwelStop` being the lowest and the highest
    // mode.
    if (mode < kTonwelContinuous || mode > kTonwelStop) return kTonwelInvalidArgument;
    return Tell(channel, [&](Channel& it) { it.SetMode(static_cast<TonwelSamplingMode>(mode)); });
}

int32_t TonwelChannelIsPlaying(TonwelChannelHandle channel) {
    return Ask(channel, &Channel::IsPlaying);
}

int32_t TonwelChannelGetPhase(TonwelChannelHandle channel) {
    return Ask(channel, &Channel::Phase);
}

int32_t TonwelChannelIsSeeking(TonwelChannelHandle channel) {
    return Ask(channel, &Channel::IsSeeking);
}

int32_t TonwelChannelIsOverEnd(TonwelChannelHandle channel) {
    return Ask(channel, &Channel::IsOverEnd);
}

int64_t TonwelChannelGetOverrideEndPosition(TonwelChannelHandle channel) {
    // No override reads as 0, just like one at 0; `TonwelChannelHasOverrideEndPosition` tells them
    // apart. The end is kept in seconds, so 24000 frames set at 48000 Hz read as 22050 once the
    // rate is 44100.
    return Ask(channel, [](Channel& it) { return std::llround(it.EndOverride().value_or(0) * it.Rate()); });
}

int32_t TonwelChannelSetOverrideEndPosition(TonwelChannelHandle channel, int64_t position) {
    // `TellPosition` lets negative positions through, so they are refused here.
    if (position < 0) return kTonwelInvalidArgument;
    return TellPosition(channel, &Channel::SetEndOverride, position);
}

int32_t TonwelChannelHasOverrideEndPosition(TonwelChannelHandle channel) {
    return Ask(channel, &Channel::EndOverride).has_value();
}

int32_t TonwelChannelResetOverrideEndPosition(TonwelChannelHandle channel) {
    return Tell(channel, [](Channel& it) { it.SetEndOverride(std::nullopt); });
}

int32_t TonwelChannelPauseWithFade(TonwelChannelHandle channel, int64_t milliseconds) {
    if (milliseconds < 0) return kTonwelInvalidArgument;
    // Dividing by 1000.0 keeps fractions: 1500 gives 1.5 s. Zero is allowed and pauses at once.
    return Tell(channel, [&](Channel& it) { it.PauseWithFade(milliseconds / 1000.0); });
}

int32_t TonwelChannelStopWithFade(TonwelChannelHandle channel, int64_t milliseconds) {
    if (milliseconds < 0) return kTonwelInvalidArgument;
    return Tell(channel, [&](Channel& it) { it.StopWithFade(milliseconds / 1000.0); });
}

int32_t TonwelChannelIsRequestedFadeOut(TonwelChannelHandle channel) {
    // True from the order on, whereas `TonwelChannelIsFadingOut` waits until the fade is heard.
    return Ask(channel, &Channel::HasFade);
}

int32_t TonwelChannelIsFadingOut(TonwelChannelHandle channel) {
    return Ask(channel, &Channel::Phase) == kTonwelFadingOut;
}

int32_t TonwelChannelResetChannelProxy(TonwelChannelHandle channel) {
    // Afterwards each device channel resolves to -1 until a source is assigned to it.
    return Tell(channel, &Channel::ClearSources);
}

int32_t TonwelChannelAssignDeviceChannel(TonwelChannelHandle channel, int32_t deviceChannel,
                                         int32_t sourceChannel) {
    if (!IsDeviceChannel(deviceChannel) || sourceChannel < 0) return kTonwelInvalidArgument;
    return Tell(channel, [&](Channel& it) { it.SetSource(deviceChannel, sourceChannel); });
}

int32_t TonwelChannelResolveSourceChannel(TonwelChannelHandle channel, int32_t deviceChannel) {
    if (!channel || !IsDeviceChannel(deviceChannel)) return -1;
    // Routes change by orders alone and not with time, so there is no need to catch up. Since 0 is
    // a valid source, -1 stands for none, as it does for a bad argument.
    return channel->RouteOf(deviceChannel).source.value_or(-1);
}
