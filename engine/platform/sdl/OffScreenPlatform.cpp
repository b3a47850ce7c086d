#include "engine/platform/sdl/OffScreenPlatform.h"

namespace Engine {

OffScreenPlatform::OffScreenPlatform(const Clock& clock, Vector2 size) : SdlPlatform(clock, size) {
    // Nobody may be there to take the quit event that SDL would make of an interrupt.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
}

Renderer& OffScreenPlatform::GetRenderer() {
    if (!_display) OpenDisplay();
    return _display->renderer;
}

void OffScreenPlatform::Inject(PlatformEvent event) {
    if (const auto* resize = event.As<ResizeEvent>()) {
        _translator.screenSize = resize->screenSize;
        if (_display) _display->renderer.KeepScreenInMemory(ScreenSize());
    }
    SdlPlatform::Inject(std::move(event));
}

void OffScreenPlatform::OpenDisplay() {
    [[maybe_unused]] const Sdl::DriverStart start;
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    if (!_video.emplace(SDL_INIT_VIDEO)) throw Error(Sdl::LastFailure("No off-screen drawing").message);
    _display.emplace("", SDL_Point{1, 1}, SDL_WINDOW_HIDDEN);
    _display->renderer.KeepScreenInMemory(ScreenSize());
    // That window only carries the renderer; what happens to it is nobody's business.
    SDL_EventState(SDL_WINDOWEVENT, SDL_IGNORE);
}

}  // namespace Engine
