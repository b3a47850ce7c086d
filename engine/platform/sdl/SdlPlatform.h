#pragma once

#include <atomic>
#include <map>
#include <optional>
#include <vector>

#include "engine/platform/ForeignClock.h"
#include "engine/platform/Platform.h"
#include "engine/platform/sdl/EventTranslator.h"

namespace Engine {

/// What is the same with a window and without: the queue of events, and sound.
class SdlPlatform : public Platform {
public:
    SdlPlatform(const Clock& clock, Vector2 screenSize);

    Vector2 ScreenSize() const override { return _translator.screenSize; }
    std::vector<PlatformEvent> TakeEvents() override;
    void Inject(PlatformEvent event) override;
    Result<std::unique_ptr<AudioDevice>> OpenAudio(AudioDeviceFormat wanted, AudioDevicePull pull) override;

protected:
    /// Takes over and stamps what SDL has queued.
    void Pump();
    /// Called before the event that tells of the window's new size is translated.
    virtual void OnResized() {}
    /// Whether the desktop that the window was on has ended.
    virtual bool IsDisplayLost() const { return false; }

    const Clock& _clock;
    EventTranslator _translator;

private:
    double QueuedAt(const SDL_Event& event) const;
    double Stamp(double time);

    std::optional<Sdl::Subsystem> _audio;
    /// Whether SDL may hold on to a sound server that has gone, as it does until its sound part starts anew.
    bool _mayBeCutOff = false;
    /// True from the loss of an open device until another is asked for.
    std::atomic<bool> _hasJustLostDevice = false;
    std::vector<PlatformEvent> _events;
    /// The injected events that have not arrived yet, by their stamps.
    std::multimap<double, PlatformEvent> _injected;
    double _lastTaken = 0;
    ForeignClock _windowSystemClock;
};

}  // namespace Engine
