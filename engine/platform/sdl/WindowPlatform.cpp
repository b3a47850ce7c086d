#include "engine/platform/sdl/WindowPlatform.h"

#include <algorithm>
#include <chrono>
#include <thread>

#include "engine/platform/sdl/TimeMarks.h"
#include "engine/time/Clock.h"

namespace Engine {
namespace {

constexpr double kPumpSeconds = 0.001;
constexpr int kUsualRefreshRate = 60;
/// The share of the desktop's height and width that the window may take; the rest is left for its frame.
constexpr float kDesktopShare = 0.92f;
constexpr int kSmallestWindow = 240;

SDL_Point FitDesktop(Vector2 size) {
    float scale = 1;
    if (SDL_Rect desktop{}; SDL_GetDisplayUsableBounds(0, &desktop) == 0) {
        scale = std::min({scale, kDesktopShare * desktop.w / size.x, kDesktopShare * desktop.h / size.y});
    }
    return {static_cast<int>(size.x * scale), static_cast<int>(size.y * scale)};
}

}  // namespace

WindowPlatform::WindowPlatform(const Clock& clock, const PlatformSettings& settings)
    : SdlPlatform(clock, settings.size),
      _display(settings.title, FitDesktop(settings.size), SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI) {
    SDL_SetWindowMinimumSize(Window(), kSmallestWindow, kSmallestWindow);
    if (settings.opensAside) MoveAside();
    SDL_StopTextInput();
    OnResized();
    TimeMarks::Listen();
    LostDisplay::EndWithServer();
}

double WindowPlatform::RefreshPeriod() const {
    SDL_DisplayMode mode{};
    SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(Window()), &mode);
    return 1.0 / (mode.refresh_rate > 0 ? mode.refresh_rate : kUsualRefreshRate);
}

void WindowPlatform::WaitUntil(double realSeconds) {
    for (Pump(); _clock.RealSeconds() < realSeconds; Pump()) {
        const double left = realSeconds - _clock.RealSeconds();
        // Nobody can touch a minimised window, which therefore lets the processor rest.
        const bool isMinimized = SDL_GetWindowFlags(Window()) & SDL_WINDOW_MINIMIZED;
        const double nap = isMinimized ? left : std::min(kPumpSeconds, left);
        std::this_thread::sleep_for(std::chrono::duration<double>(nap));
    }
}

void WindowPlatform::StartTextInput(Box field) {
    const float unitsPerPixel = _translator.windowSize.y / ScreenSize().y;
    const SDL_Rect area =
        TopDown({field.min * unitsPerPixel, field.max * unitsPerPixel}, _translator.windowSize.y);
    SDL_SetTextInputRect(&area);
    // A second start would forget an accent that waits for its letter.
    if (!SDL_IsTextInputActive()) SDL_StartTextInput();
}

void WindowPlatform::StopTextInput() {
    SDL_StopTextInput();
    _translator.EndComposition();
}

std::string WindowPlatform::Clipboard() const {
    const Owned<char, SDL_free> text(SDL_GetClipboardText());
    return text ? text.get() : "";
}

void WindowPlatform::SetClipboard(std::string_view text) {
    SDL_SetClipboardText(std::string(text).c_str());
}

void WindowPlatform::SetNeverSleep(bool neverSleep) {
    if (neverSleep) {
        SDL_DisableScreenSaver();
    } else {
        SDL_EnableScreenSaver();
    }
}

/// Raising does not bring back a minimised window, whose entry in the task bar then asks for the player.
/// `SDL_RestoreWindow` would, but waits for ever for a window on another workspace.
void WindowPlatform::CallForAttention() {
    SDL_RaiseWindow(Window());
    SDL_FlashWindow(Window(), SDL_FLASH_UNTIL_FOCUSED);
}

/// Moves the window to the right by its own width, as far as the desktop has room.
void WindowPlatform::MoveAside() const {
    SDL_Rect desktop{}, window{};
    if (SDL_GetDisplayUsableBounds(0, &desktop) != 0) return;
    SDL_GetWindowSize(Window(), &window.w, &window.h);
    const int left = std::min((desktop.w + window.w) / 2, desktop.w - window.w);
    SDL_SetWindowPosition(Window(), desktop.x + left, SDL_WINDOWPOS_CENTERED);
}

void WindowPlatform::OnResized() {
    const auto toVector = [](SDL_Point size) { return Vector2{float(size.x), float(size.y)}; };
    SDL_Point units{};
    SDL_GetWindowSize(Window(), &units.x, &units.y);
    _translator.windowSize = toVector(units);
    _translator.screenSize = toVector(_display.renderer.TargetSize());
}

}  // namespace Engine
