/*
 * Answers the platform's questions about a window from one SDL display: window and renderer both
 * come from `_display`, and the base class learns through the private overrides of a resize or a
 * lost display.
 */
#pragma once

#include "engine/platform/sdl/LostDisplay.h"
#include "engine/platform/sdl/SdlDisplay.h"
#include "engine/platform/sdl/SdlPlatform.h"

namespace Engine {

/// The platform with a window. SDL's video part must have been started, and is kept so.
class WindowPlatform final : public SdlPlatform {
public:
    WindowPlatform(const Clock& clock, const PlatformSettings& settings);

    bool HasWindow() const override { return true; }
    Renderer& GetRenderer() override { return _display.renderer; }
    double RefreshPeriod() const override;
    void WaitUntil(double realSeconds) override;

    void StartTextInput(Box field) override;
    void StopTextInput() override;
    std::string Clipboard() const override;
    void SetClipboard(std::string_view text) override;
    void SetNeverSleep(bool neverSleep) override;
    void CallForAttention() override;

private:
    SDL_Window* Window() const { return _display.window.get(); }
    void MoveAside() const;
    void OnResized() override;
    bool IsDisplayLost() const override { return LostDisplay::HasEnded(Window()); }

    // Declared before `_display`, so it is destroyed after it: the window and its renderer are
    // gone before this object gives up its hold on SDL's video part.
    Sdl::Subsystem _video{SDL_INIT_VIDEO};
    SdlDisplay _display;
};

}  // namespace Engine
