#pragma once

#include <optional>

#include "engine/platform/PlatformEvent.h"
#include "engine/platform/sdl/Sdl.h"

namespace Engine {

/// Turns SDL's events into ours, whose positions are in pixels and count from the bottom.
class EventTranslator {
public:
    /// None for an event that means nothing here.
    using Translation = std::optional<PlatformEvent::Detail>;

    Translation Translate(const SDL_Event& event);
    /// The text field has ended. It has kept or dropped the unfinished kana, so the input method's typing
    /// them later is no event.
    void EndComposition();

    Vector2 screenSize;
    /// Mouse positions come in these units, which on a dense display are several pixels.
    Vector2 windowSize{1, 1};

private:
    Vector2 OnScreen(float across, float down) const { return screenSize * Vector2{across, 1 - down}; }

    FingerEvent Mouse(FingerEvent::Phase phase, int x, int y);
    Translation Finger(FingerEvent::Phase phase, const SDL_TouchFingerEvent& event) const;
    Translation Button(FingerEvent::Phase phase, const SDL_MouseButtonEvent& event);
    Translation Motion(const SDL_MouseMotionEvent& event);
    Translation Key(const SDL_KeyboardEvent& event) const;
    Translation Typed(std::string text, bool isFromKey);
    CompositionEvent Composed(std::string text);
    CompositionEvent ComposedAtLength(const SDL_TextEditingExtEvent& event);
    Translation Window(const SDL_WindowEvent& event) const;

    Vector2 _mouse;
    Uint32 _lastType = 0;
    std::string _composition;
    /// What was unfinished when the last text field ended, as far as the input method has not typed it yet.
    std::string _leftover;
};

}  // namespace Engine
