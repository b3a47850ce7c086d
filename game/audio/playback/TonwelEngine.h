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

    /// Once, in the earliest phase of start-up, so that it hears of the focus before any channel does. The
    /// configuration comes from the resource "TonwelConfigure"; without one it is 48000 Hz in stereo.
    static void Initialize();
    /// Runs by itself when the application quits.
    static void Clear();

    /// Initialises the library again; channels play on. A failure is only logged: the result is 0, or -1 when
    /// there is no configuration.
    static int Reset(const DeviceConfigure* configure, bool forced);
    /// With the current configuration.
    static int Reset(bool forced);

    /// What the library uses, which may differ from what was asked for.
    static std::int64_t SamplingRate();
    static std::int64_t ChannelCount();
    static AudioService Service();
    static OutputDeviceRole GetOutputChannelRole(int devceChannel);

    /// At first the engine's log; an empty one logs nothing. It is called on the library's thread too.
    static Engine::Log::Sink Logger();
    static void SetLogger(Engine::Log::Sink logger);

    /// Once a frame, before any input or update: the moment at which channels take their time.
    static Engine::Stream<> UpdateTime();
    /// After the frame's updates. True: an output device is present; false: it was lost.
    static Engine::Stream<bool> OnChangeAudioDevice();

    /// The library's callbacks. Any thread may call them.
    static void OnInterrupted();
    static void OnChangeRoute(std::int32_t status);
};

}  // namespace Tonwel
