#include "engine/base/Utf8.h"
#include "engine/platform/Keyboard.h"
#include "engine/platform/sdl/OffScreenPlatform.h"
#include "engine/platform/sdl/TimeMarks.h"
#include "engine/platform/sdl/WindowPlatform.h"

namespace Engine {
namespace {

bool IsRealDisplay(std::string_view driver) {
    return driver != "offscreen" && driver != "dummy" && driver != "evdev";
}

/// Whether SDL's video part has started on a display that can hold a window.
bool HasRealDisplay(const Sdl::Subsystem& video) {
    return video && IsRealDisplay(SDL_GetCurrentVideoDriver());
}

/// The video drivers to try, separated by commas. Wayland's library prints an error when it is tried where
/// there is no session.
std::string DriversWorthTrying() {
    const bool hasSession = SDL_getenv("XDG_RUNTIME_DIR") || SDL_getenv("WAYLAND_DISPLAY");
    std::string names;
    for (int i = 0; i < SDL_GetNumVideoDrivers(); ++i) {
        const std::string name = SDL_GetVideoDriver(i);
        if (IsRealDisplay(name) && (hasSession || name != "wayland")) names += name + ',';
    }
    return names;
}

void SetWindowHints() {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, DriversWorthTrying().c_str());
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "Portrait");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    // It is the compositor that keeps our unsynchronised frames from tearing.
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
}

}  // namespace

Keyboard::GridLabels Keyboard::LabelsWithoutPlatform() {
    [[maybe_unused]] const Sdl::DriverStart start;
    SetWindowHints();
    const Sdl::Subsystem video(SDL_INIT_VIDEO);
    return Keyboard().Labels();
}

bool HasDisplay() {
    [[maybe_unused]] const Sdl::DriverStart start;
    SetWindowHints();
    return HasRealDisplay(Sdl::Subsystem(SDL_INIT_VIDEO));
}

std::unique_ptr<Platform> OpenPlatform(const Clock& clock, const PlatformSettings& settings) {
    if (settings.screen == PlatformSettings::Screen::Automatic) {
        [[maybe_unused]] const Sdl::DriverStart start;
        SetWindowHints();
        // So the desktop lists the game where it tells who sounds and who keeps the screen awake. D-Bus would
        // end a game whose name is broken UTF-8.
        SDL_SetHint(SDL_HINT_APP_NAME, Utf8::Encode(Utf8::Decode(settings.title)).c_str());
        if (const Sdl::Subsystem video(SDL_INIT_VIDEO); HasRealDisplay(video)) {
            TimeMarks::Begin();
            return std::make_unique<WindowPlatform>(clock, settings);
        }
    }
    return std::make_unique<OffScreenPlatform>(clock, settings.size);
}

}  // namespace Engine
