#pragma once

#include "audio/playback/DeviceConfigure.h"
#include "engine/base/Log.h"
#include "engine/stream/Stream.h"

namespace Tonwel {

/// The system's output interface.
enum class AudioService {
    Unknown = 0,
    OpenSL = 10001,
    AAudio = 10002,
    AudioUnit = 20001,
    DirectSound = 30000,
    WASAPI = 30001,
};

/// The front of the native audio library: it starts it, opens its device again when that may have been taken
/// away, and brings its news to the main thread.
class TonwelEngine {
public:
    static constexpr int MaxDeviceChannelCount = 32;

    /// Starts the library. Called once, in the earliest phase of start-up, so that the engine hears of the
    /// focus before any channel does. The configuration comes from the resource "TonwelConfigure"; without
    /// one it is 48000 Hz in stereo.
    static void Initialize();
    /// Shuts the library down. It runs by itself when the application quits.
    static void Clear();

    /// Initialises the library again; channels play on. A failure is only logged: the result is 0, or -1 when
    /// there is no configuration.
    static int Reset(const DeviceConfigure* configure, bool forced);
    /// Initialises the library again with the current configuration.
    static int Reset(bool forced);

    /// The sampling rate in Hz and the channel count that the library uses, which may differ from what was
    /// asked for.
    static std::int64_t SamplingRate();
    static std::int64_t ChannelCount();
    static AudioService Service();
    static OutputDeviceRole GetOutputChannelRole(int devceChannel);

    /// Where the audio engine logs: at first `Engine::Log`, and nowhere when the sink is empty. The sink is
    /// called on the library's thread too.
    static Engine::Log::Sink Logger();
    static void SetLogger(Engine::Log::Sink logger);

    /// Emits once a frame, before any input or update: the moment at which channels take their time.
    static Engine::Stream<> UpdateTime();
    /// Tells of a change of the output device, after the frame's updates: true when one is present, false
    /// when it was lost.
    static Engine::Stream<bool> OnChangeAudioDevice();

    /// The library's callbacks. Any thread may call them.
    static void OnInterrupted();
    static void OnChangeRoute(std::int32_t status);
};

}  // namespace Tonwel
