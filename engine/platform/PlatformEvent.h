#pragma once

#include <cstdint>
#include <string>
#include <variant>

#include "engine/base/Vector2.h"

namespace Engine {

/// A finger on the screen, or the mouse while its main button is held.
struct FingerEvent {
    enum class Phase { Down, Move, Up, Cancel };
    static constexpr std::int64_t kMouse = -1;

    Phase phase = Phase::Down;
    /// Tells apart the fingers that are down together; a later contact may get the same number.
    std::int64_t finger = 0;
    /// The finger's position, in screen pixels from the bottom-left corner.
    Vector2 position;
};

struct WheelEvent {
    /// The mouse's position, in screen pixels from the bottom-left corner.
    Vector2 position;
    /// How far the wheel turned, in notches; positive is to the right and away from the user.
    Vector2 delta;
};

/// A press of one of the keys that mean something here. Held editing keys repeat; `Back` does not.
struct KeyEvent {
    /// `Back` is Escape or the device's own back key; the last six are the usual shortcuts.
    enum class Key {
        Back,
        Enter,
        Backspace,
        Delete,
        Left,
        Right,
        Up,
        Down,
        Home,
        End,
        SelectAll,
        Copy,
        Cut,
        Paste,
        Undo,
        Redo
    };

    Key key = Key::Back;
    bool shift = false;
};

/// One of the sixteen keys that lie where a US keyboard has 1234, QWER, ASDF and ZXCV, whatever is printed on
/// them. They do not repeat, and do not go down while Ctrl, Alt or Super is held.
struct GridKeyEvent {
    /// The key's row and column, both from 0 to 3, counted from the top left.
    int row = 0;
    int column = 0;
    bool isDown = true;
};

/// Finished text, in UTF-8. It replaces the unfinished composition, if there was one.
struct TextEvent {
    std::string text;
};

/// The kana that the input method is still working on, in UTF-8; empty when it has let go of them.
struct CompositionEvent {
    std::string text;
};

/// `Hidden`: minimised or sent to the background. `Uncovered`: the window has lost part of its picture.
/// `Quit`: somebody asks the game to end. `DisplayLost`: the window's desktop has ended, so nobody can be
/// asked any more.
enum class LifeEvent { FocusLost, FocusGained, Hidden, Shown, Uncovered, Quit, DisplayLost, LowMemory };

/// `Lost`: a device that was open has gone, and must be opened anew.
enum class AudioDeviceEvent { Added, Removed, Lost };

struct ResizeEvent {
    /// The screen's new size in pixels.
    Vector2 screenSize;
};

struct PlatformEvent {
    using Detail = std::variant<FingerEvent, WheelEvent, KeyEvent, GridKeyEvent, TextEvent, CompositionEvent,
                                LifeEvent, AudioDeviceEvent, ResizeEvent>;

    /// `Clock::RealSeconds` when it happened, as far as the platform can tell. That is earlier than the frame
    /// that handles it, and may be earlier than events before it.
    double time = 0;
    Detail detail;

    /// The event as that kind; null when it is of another.
    template <class Kind>
    const Kind* As() const {
        return std::get_if<Kind>(&detail);
    }
};

}  // namespace Engine
