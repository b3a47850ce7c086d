#pragma once

#include <stdint.h>

/// The song-audio library: channels that play decoded waveforms and tell, to the millisecond, what is being
/// heard. It knows nothing of the game, and these 49 C functions are all that it exports.
///
/// - A status is 0 for success. A yes-or-no answer is non-zero for yes. A failed create call gives null.
/// - A null handle is refused, or answered with 0.
/// - A buffer passed in is needed only during the call.
/// - Positions go in as frames at `GetTonwelSamplingRate`, and may be negative: silence before the waveform.
/// - Any thread may call the engine and waveform functions; a channel belongs to one thread at a time.

#ifdef __cplusplus
extern "C" {
#endif

typedef struct TonwelChannelObject* TonwelChannelHandle;
typedef struct TonwelWaveformObject* TonwelWaveformHandle;

enum {
    kTonwelOk = 0,
    kTonwelInvalidArgument = -1,
    /// There is no output device. The library works all the same: its channels keep time, unheard.
    kTonwelNoDevice = -2,
    kTonwelNotInitialized = -3,
};

enum { kTonwelMostDeviceChannels = 32 };

enum TonwelPhase {
    kTonwelPausing = 0,
    /// The channel is started, but the first sound has not reached the ear; the position waits for it.
    kTonwelPreparingPlay = 1,
    kTonwelPlaying = 2,
    /// The position stands, and the last sound is on its way out of the device.
    kTonwelPreparingPausing = 3,
    kTonwelFadingOut = 11,
};

/// What a channel does at the end of its waveform.
enum TonwelSamplingMode {
    /// The channel falls silent, and its position runs on.
    kTonwelContinuous = 0,
    /// The channel goes round the waveform's loop, or round all of the waveform.
    kTonwelLoop = 1,
    /// The channel pauses at the end.
    kTonwelStop = 2,
};

// Engine

/// Starts the library, or opens the device anew; channels, waveforms and positions are kept. Unless `forced`,
/// a device that works in this format is left alone. The device is always shared, whatever `shareMode` (0 or
/// 1) asks. The callbacks may call this.
int32_t InitializeTonwel(int32_t samplingRate, int32_t deviceChannelCount, int32_t shareMode, int32_t forced);
/// Ends the library. Channels fall silent and stand still for good; they and the waveforms must still be
/// disposed.
int32_t FinalizeTonwel(void);
/// The output's sampling rate in Hz, and its channel count. Both are 0 while the library is not started.
int32_t GetTonwelSamplingRate(void);
int32_t GetTonwelChannelCount(void);
/// The system's output interface. 0, "unknown": the platform layer does not tell which one it uses.
int32_t GetTonwelService(void);
/// Sets what is called when the device was taken away and must be opened anew. This callback and the next may
/// come on any thread.
int32_t SetTonwelInterruptedCallback(void (*callback)(void));
/// Sets what is called when the device changes. The status is 1 when a device is present, 0 when it was lost.
int32_t SetTonwelChangedAudioDeviceCallback(void (*callback)(int32_t status));

// Channels

/// Makes a channel; null while the library is not started.
TonwelChannelHandle TonwelCreateChannel(void);
void TonwelChannelDispose(TonwelChannelHandle channel);
/// The position that is at the ear now, to the nearest millisecond. Only a seek, a stop or a loop takes it
/// back.
int64_t TonwelChannelGetCurrentPosition(TonwelChannelHandle channel);
/// Goes on from the present position, and calls off a fade. Without a waveform only the position runs.
int32_t TonwelChannelPlay(TonwelChannelHandle channel);
int32_t TonwelChannelPlayScheduled(TonwelChannelHandle channel, int64_t start);
/// Pauses the channel. The position stands at once, at what was last heard.
int32_t TonwelChannelPause(TonwelChannelHandle channel);
/// Pauses at position 0.
int32_t TonwelChannelStop(TonwelChannelHandle channel);
/// Moves to `target`. A paused channel is there at once; a playing one is seeking until the new sound is
/// heard.
int32_t TonwelChannelSeek(TonwelChannelHandle channel, int64_t target);
/// Sets what the channel plays, and stops it. The channel keeps the samples for as long as it needs them.
/// Null is no waveform.
int32_t TonwelChannelSetWaveform(TonwelChannelHandle channel, TonwelWaveformHandle waveform);
/// Volumes are factors, 1 at first. That of the whole and that of a device channel multiply.
float TonwelChannelGetVolume(TonwelChannelHandle channel);
int32_t TonwelChannelSetVolume(TonwelChannelHandle channel, float volume);
float TonwelChannelGetVolumeByChannel(TonwelChannelHandle channel, int32_t deviceChannel);
int32_t TonwelChannelSetVolumeByChannel(TonwelChannelHandle channel, float volume, int32_t deviceChannel);
int32_t TonwelChannelGetSamplingMode(TonwelChannelHandle channel);
int32_t TonwelChannelSetSamplingMode(TonwelChannelHandle channel, int32_t mode);
/// A channel is playing from the play call until it is paused, by a call or by itself.
int32_t TonwelChannelIsPlaying(TonwelChannelHandle channel);
int32_t TonwelChannelGetPhase(TonwelChannelHandle channel);
int32_t TonwelChannelIsSeeking(TonwelChannelHandle channel);
/// Whether the position is at or after the waveform's end.
int32_t TonwelChannelIsOverEnd(TonwelChannelHandle channel);
/// An end, not negative, that takes the place of the waveform's own and of its loop's.
int64_t TonwelChannelGetOverrideEndPosition(TonwelChannelHandle channel);
int32_t TonwelChannelSetOverrideEndPosition(TonwelChannelHandle channel, int64_t position);
int32_t TonwelChannelHasOverrideEndPosition(TonwelChannelHandle channel);
int32_t TonwelChannelResetOverrideEndPosition(TonwelChannelHandle channel);
int32_t TonwelChannelPauseWithFade(TonwelChannelHandle channel, int64_t milliseconds);
int32_t TonwelChannelStopWithFade(TonwelChannelHandle channel, int64_t milliseconds);
/// A fade is requested from the call that asks for it until its end; the channel is fading out once the fade
/// can be heard.
int32_t TonwelChannelIsRequestedFadeOut(TonwelChannelHandle channel);
int32_t TonwelChannelIsFadingOut(TonwelChannelHandle channel);
/// Leaves every device channel without a source. On a new channel each has the source channel of its own
/// number.
int32_t TonwelChannelResetChannelProxy(TonwelChannelHandle channel);
/// Feeds a device channel from a source channel. One beyond the waveform's last counts round again, so a mono
/// waveform feeds them all.
int32_t TonwelChannelAssignDeviceChannel(TonwelChannelHandle channel, int32_t deviceChannel,
                                         int32_t sourceChannel);
/// The source channel that feeds a device channel; -1 for none.
int32_t TonwelChannelResolveSourceChannel(TonwelChannelHandle channel, int32_t deviceChannel);

// Waveforms; they need no started library

/// Decodes an Ogg Vorbis file. Up to 16 bytes of padding may follow its last page.
TonwelWaveformHandle TonwelCreateWaveformFromVorbis(const void* file, int64_t size);
TonwelWaveformHandle TonwelCreateWaveformFromAiff(const void* file, int64_t size);
/// `count` is that of the interleaved samples of all channels; an unfinished last frame is dropped.
TonwelWaveformHandle TonwelCreateWaveformFromPcm(int64_t samplingRate, int64_t channelCount,
                                                 const float* samples, int64_t count);
void TonwelWaveformDispose(TonwelWaveformHandle waveform);
/// The waveform's samples as interleaved 32-bit floats, and their size in bytes.
const void* TonwelWaveformGetData(TonwelWaveformHandle waveform);
int64_t TonwelWaveformGetSize(TonwelWaveformHandle waveform);
int64_t TonwelWaveformGetSamplingRate(TonwelWaveformHandle waveform);
int64_t TonwelWaveformGetChannelCount(TonwelWaveformHandle waveform);
/// Loop positions are frames at the waveform's own rate.
int32_t TonwelWaveformHasLoopBeginPosition(TonwelWaveformHandle waveform);
int64_t TonwelWaveformGetLoopBeginPosition(TonwelWaveformHandle waveform);
int32_t TonwelWaveformHasLoopEndPosition(TonwelWaveformHandle waveform);
int64_t TonwelWaveformGetLoopEndPosition(TonwelWaveformHandle waveform);

#ifdef __cplusplus
}
#endif
