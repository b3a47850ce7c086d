/*
 * Draws through a hidden window's renderer into a texture, and opens both only when the renderer
 * is first asked for. Waiting returns at once, and the clipboard is a string of its own. An
 * injected resize takes effect on the screen's size at once, before its event is handed out.
 */
#pragma once

#include "engine/platform/sdl/SdlDisplay.h"
#include "engine/platform/sdl/SdlPlatform.h"

namespace Engine {

/// The platform of tests and of machines without a display: its screen exists in memory only.
class OffScreenPlatform final : public SdlPlatform {
public:
    OffScreenPlatform(const Clock& clock, Vector2 size);

    bool HasWindow() const override { return false; }
    Renderer& GetRenderer() override;
    double RefreshPeriod() const override { return 1.0 / 60; }
    void WaitUntil(double) override {}
    void Inject(PlatformEvent event) override;

    void StartTextInput(Box) override {}
    void StopTextInput() override {}
    std::string Clipboard() const override { return _clipboard; }
    void SetClipboard(std::string_view text) override { _clipboard = text; }
    void SetNeverSleep(bool) override {}
    void CallForAttention() override {}

private:
    void OpenDisplay();

    // Declared before the display, so that the window is destroyed before the video part stops.
    std::optional<Sdl::Subsystem> _video;
    std::optional<SdlDisplay> _display;
    std::string _clipboard;
};

}  // namespace Engine
