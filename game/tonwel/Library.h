#pragma once

#include <atomic>
#include <memory>

#include "tonwel/Mixer.h"

namespace TonwelPlugin {

/// What exists between the first `InitializeTonwel` and `FinalizeTonwel`.
class Library final : private Engine::SoundDeviceListener {
public:
    /// None while the library is not started.
    static std::shared_ptr<Library> Current();
    /// Starts the library on the application's output, unless it is started.
    static std::shared_ptr<Library> Start();
    static void End();

    explicit Library(Engine::SoundOutput& output);

    /// False without a device.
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
