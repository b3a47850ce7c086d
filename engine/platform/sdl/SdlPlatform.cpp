#include "engine/platform/sdl/SdlPlatform.h"

#include <algorithm>
#include <utility>

#include "engine/platform/sdl/SdlAudioDevice.h"
#include "engine/platform/sdl/TimeMarks.h"
#include "engine/time/Clock.h"

namespace Engine {
namespace {

/// A clock advanced in many steps falls short of their sum by less than this.
constexpr double kClockRounding = 1e-7;

/// SDL plays through a desktop's sound server, or else through ALSA, which has none.
bool HasSoundServer() {
    const char* driver = SDL_GetCurrentAudioDriver();
    return driver && driver != std::string_view("alsa");
}

}  // namespace

SdlPlatform::SdlPlatform(const Clock& clock, Vector2 screenSize) : _clock(clock) {
    _translator.screenSize = screenSize;
}

std::vector<PlatformEvent> SdlPlatform::TakeEvents() {
    Pump();
    _lastTaken = _clock.RealSeconds();
    const auto due = _injected.upper_bound(_lastTaken + kClockRounding);
    for (auto entry = _injected.begin(); entry != due; ++entry) _events.push_back(std::move(entry->second));
    _injected.erase(_injected.begin(), due);
    return std::exchange(_events, {});
}

void SdlPlatform::Inject(PlatformEvent event) {
    _injected.emplace(event.time, std::move(event));
}

Result<std::unique_ptr<AudioDevice>> SdlPlatform::OpenAudio(AudioDeviceFormat wanted, AudioDevicePull pull) {
    // PipeWire may not answer for half a minute when it is asked in the very moment in which it starts again.
    if (_hasJustLostDevice.exchange(false) && HasSoundServer()) {
        _mayBeCutOff = true;
        return Failure{"the sound server has gone"};
    }
    if (!_audio || !*_audio || _mayBeCutOff) {
        if (!_audio.emplace(SDL_INIT_AUDIO)) return Sdl::LastFailure("No sound system");
        // While the server of this sound system is away, another system would take the loudspeaker.
        SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, SDL_GetCurrentAudioDriver(), SDL_HINT_OVERRIDE);
        // The devices that were there all along are announced as if just plugged in.
        SDL_FlushEvent(SDL_AUDIODEVICEADDED);
    }
    auto device = std::make_unique<SdlAudioDevice>(std::move(pull));
    const bool isOpen = device->Open(wanted);
    // ALSA has no connection to renew, and to end it would hold up a frame for 0.1 s.
    _mayBeCutOff = !isOpen && HasSoundServer();
    if (!isOpen) return Sdl::LastFailure("No sound output");
    return std::unique_ptr<AudioDevice>(std::move(device));
}

/// What the window system dates keeps that time, and changes no other stamp: a desktop that watches for
/// gestures passes a touch on some frames late, behind younger events.
void SdlPlatform::Pump() {
    if (!SDL_WasInit(SDL_INIT_EVENTS)) return;
    if (IsDisplayLost()) {
        // SDL might look for its last events for ever.
        _events.push_back({_clock.RealSeconds(), LifeEvent::DisplayLost});
        return;
    }
    std::optional<double> mark;
    PlatformEvent* finger = nullptr;
    for (SDL_Event event; SDL_PollEvent(&event);) {
        if (const auto theirs = TimeMarks::TimeIn(event)) {
            const double time = _windowSystemClock.ToOurs(*theirs, _clock.RealSeconds());
            if (finger) {
                finger->time = time;
            } else {
                mark = time;
            }
        }
        finger = nullptr;
        if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) OnResized();
        if (auto detail = _translator.Translate(event)) {
            const auto* audio = std::get_if<AudioDeviceEvent>(&*detail);
            if (audio && *audio == AudioDeviceEvent::Lost) _hasJustLostDevice = true;
            const double time = mark && TimeMarks::IsDatedByMark(event) ? *mark : Stamp(QueuedAt(event));
            _events.push_back({time, std::move(*detail)});
            if (TimeMarks::IsDatedByNextMark(event)) finger = &_events.back();
        }
    }
}

/// Where another thread queues the events, as on phones, they may have lain there while a frame was being
/// made. SDL counts whole milliseconds, so an age of one proves no wait at all.
double SdlPlatform::QueuedAt(const SDL_Event& event) const {
    const Uint32 age = SDL_GetTicks() - event.common.timestamp;
    return _clock.RealSeconds() - (age > 1 ? age / 1000.0 : 0);
}

/// The stamp of an event that nobody dates, in order with the others. Each is the latest time at which its
/// event can have happened, so what is learnt of one holds for all before it; but none goes back behind those
/// that were handed out.
double SdlPlatform::Stamp(double time) {
    time = std::max(time, _lastTaken);
    for (PlatformEvent& earlier : _events) earlier.time = std::min(earlier.time, time);
    return time;
}

}  // namespace Engine
