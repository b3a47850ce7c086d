#pragma once

#include "engine/platform/PlatformEvent.h"
#include "engine/stream/Subject.h"

namespace Engine {

/// What a component implements to get the keyboard while its object is selected and on top.
class KeyboardHandler {
public:
    virtual ~KeyboardHandler() = default;

    virtual void Typed(std::string_view) {}
    /// The kana that are not finished yet; empty when there are none any more.
    virtual void Composed(std::string_view) {}
    /// Returning true uses the key up: nobody else hears of it.
    virtual bool KeyPressed(const KeyEvent& key) = 0;
};

struct KeyPress : KeyEvent {
    /// `Time::Real` at which the platform saw it.
    double time = 0;
};

struct GridKey : GridKeyEvent {
    double time = 0;
};

/// The keyboard and the back key. What a scene subscribes to is silent while another scene lies over it.
class Keys {
public:
    /// One value in each frame in which Escape or the device's back key went down, after the updates. What
    /// subscribes in that frame does not get it: the press was meant for the scene before.
    static Stream<> OnBack();
    /// Every press that the selected object did not use up, in the input step.
    static Stream<KeyPress> OnPress();
    /// The sixteen keys that stand in for fingers, going down and up, in the input step.
    static Stream<GridKey> OnGridKey();

    /// Hands out a key or text event, and ignores the other kinds. `Input` calls this.
    void Take(const PlatformEvent& event);

private:
    void Press(const KeyPress& press);

    Subject<KeyPress> _presses;
    Subject<GridKey> _gridKeys;
    std::optional<std::int64_t> _lastBackFrame;
};

}  // namespace Engine
