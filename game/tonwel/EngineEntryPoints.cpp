/*
 * Maps the library-wide C calls onto the one running `Library`. Those that use it first take a
 * shared pointer of their own, so `FinalizeTonwel` on another thread cannot destroy it under them.
 * Without a running library the getters answer 0, and the setters a status.
 */
#include "tonwel/Library.h"
#include "tonwel/TonwelPlugin.h"

using namespace Engine;
using namespace TonwelPlugin;

int32_t InitializeTonwel(int32_t samplingRate, int32_t deviceChannelCount, int32_t shareMode,
                         int32_t forced) {
    // The library starts even when the request is refused: the channels then play in the format that the
    // output has.
    const auto library = Library::Start();
    // The routes and gains are arrays of this size, and `Playback::Mix` indexes them by the
    // block's channels without a check.
    static_assert(!Pcm::Supports(48'000, kTonwelMostDeviceChannels + 1));
    if (!Pcm::Supports(samplingRate, deviceChannelCount) || shareMode < 0 || shareMode > 1) {
        return kTonwelInvalidArgument;
    }
    return library->Open({samplingRate, deviceChannelCount}, forced != 0) ? kTonwelOk : kTonwelNoDevice;
}

int32_t FinalizeTonwel() {
    if (!Library::Current()) return kTonwelNotInitialized;
    Library::End();
    return kTonwelOk;
}

int32_t GetTonwelSamplingRate() {
    const auto library = Library::Current();
    return library ? library->Format().rate : 0;
}

int32_t GetTonwelChannelCount() {
    const auto library = Library::Current();
    return library ? library->Format().channels : 0;
}

int32_t GetTonwelService() {
    return 0;
}

int32_t SetTonwelInterruptedCallback(void (*callback)()) {
    const auto library = Library::Current();
    if (!library) return kTonwelNotInitialized;
    // Null switches the callback off. A library started later has none, so it must be set again
    // after `FinalizeTonwel`.
    library->interrupted = callback;
    return kTonwelOk;
}

int32_t SetTonwelChangedAudioDeviceCallback(void (*callback)(int32_t)) {
    const auto library = Library::Current();
    if (!library) return kTonwelNotInitialized;
    library->routeChanged = callback;
    return kTonwelOk;
}
