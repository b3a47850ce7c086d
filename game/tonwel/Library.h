#pragma once

#include <atomic>
#include <memory>

#include "tonwel/Mixer.h"

namespace TonwelPlugin {

/// What exists between the first `InitializeTonwel` and `FinalizeTonwel`.
class Library final : private Engine::SoundDeviceListener {
public:
    /// The running library; null while it is not started.
    static std::shared_ptr<Library> Current();
    /// Starts the library on the application's output, unless it is started.
    static std::shared_ptr<Library> Start();
    static void End();

    explicit Library(Engine::SoundOutput& output);

    /// Opens the device in that format. False when there is no device.
    bool Open(Engine::SoundFormat format, bool forced);
    Engine::SoundFormat Format() const { return _output.Format(); }
    std::shared_ptr<Mixer> GetMixer() const { return _mixer; }

    std::atomic<void (*)()> interrupted = nullptr;
    std::atomic<void (*)(std::int32_t)> routeChanged = nullptr;

private:
    void OnInterrupted() override;
    void OnRouteChanged(bool devicePresent) override;

    Engine::SoundOutput& _output;
    const std::shared_ptr<Mixer> _mixer;
};

}  // namespace TonwelPlugin
