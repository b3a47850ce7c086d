#include "engine/platform/sdl/EventTranslator.h"

#include <algorithm>
#include <utility>

#include "engine/platform/sdl/KeyGrid.h"

namespace Engine {
namespace {

using Translation = EventTranslator::Translation;

std::optional<KeyEvent::Key> KeyOf(const SDL_Keysym& key) {
    using enum KeyEvent::Key;
    if (key.mod & (KMOD_CTRL | KMOD_GUI)) {
        switch (key.sym) {
            case SDLK_a: return SelectAll;
            case SDLK_c: return Copy;
            case SDLK_x: return Cut;
            case SDLK_v: return Paste;
            case SDLK_y: return Redo;
            case SDLK_z: return key.mod & KMOD_SHIFT ? Redo : Undo;
        }
    }
    switch (key.sym) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK: return Back;
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return Enter;
        case SDLK_BACKSPACE: return Backspace;
        case SDLK_DELETE: return Delete;
        case SDLK_LEFT: return Left;
        case SDLK_RIGHT: return Right;
        case SDLK_UP: return Up;
        case SDLK_DOWN: return Down;
        case SDLK_HOME: return Home;
        case SDLK_END: return End;
        default: return std::nullopt;
    }
}

Translation GridKeyOf(const SDL_KeyboardEvent& event) {
    const auto key = std::ranges::find(kKeyGrid, event.keysym.scancode);
    if (key == std::end(kKeyGrid) || event.repeat) return std::nullopt;
    const bool isDown = event.state == SDL_PRESSED;
    // With one of these a key is a shortcut. Its release still counts, for a finger that lay there before.
    if (isDown && event.keysym.mod & (KMOD_CTRL | KMOD_ALT | KMOD_GUI)) return std::nullopt;
    const int index = static_cast<int>(key - kKeyGrid);
    return GridKeyEvent{index / 4, index % 4, isDown};
}

/// A removed device is named by its id when it was open, else by 0.
Translation Audio(const SDL_AudioDeviceEvent& event) {
    if (event.iscapture) return std::nullopt;
    if (event.type == SDL_AUDIODEVICEADDED) return AudioDeviceEvent::Added;
    return event.which != 0 ? AudioDeviceEvent::Lost : AudioDeviceEvent::Removed;
}

}  // namespace

Translation EventTranslator::Translate(const SDL_Event& event) {
    using enum FingerEvent::Phase;
    const bool followsKey = std::exchange(_lastType, event.type) == SDL_KEYDOWN;
    switch (event.type) {
        case SDL_FINGERDOWN: return Finger(Down, event.tfinger);
        case SDL_FINGERMOTION: return Finger(Move, event.tfinger);
        case SDL_FINGERUP: return Finger(Up, event.tfinger);
        case SDL_MOUSEBUTTONDOWN: return Button(Down, event.button);
        case SDL_MOUSEBUTTONUP: return Button(Up, event.button);
        case SDL_MOUSEMOTION: return Motion(event.motion);
        case SDL_MOUSEWHEEL: return WheelEvent{_mouse, {event.wheel.preciseX, event.wheel.preciseY}};
        case SDL_KEYDOWN: return Key(event.key);
        case SDL_KEYUP: return GridKeyOf(event.key);
        case SDL_TEXTINPUT: return Typed(event.text.text, followsKey);
        case SDL_TEXTEDITING: return Composed(event.edit.text);
        case SDL_TEXTEDITING_EXT: return ComposedAtLength(event.editExt);
        case SDL_WINDOWEVENT: return Window(event.window);
        case SDL_APP_WILLENTERBACKGROUND: return LifeEvent::Hidden;
        case SDL_APP_DIDENTERFOREGROUND: return LifeEvent::Shown;
        case SDL_APP_LOWMEMORY: return LifeEvent::LowMemory;
        case SDL_APP_TERMINATING:
        case SDL_QUIT: return LifeEvent::Quit;
        case SDL_AUDIODEVICEADDED:
        case SDL_AUDIODEVICEREMOVED: return Audio(event.adevice);
        default: return std::nullopt;
    }
}

FingerEvent EventTranslator::Mouse(FingerEvent::Phase phase, int x, int y) {
    _mouse = OnScreen((x + 0.5f) / windowSize.x, (y + 0.5f) / windowSize.y);
    return {phase, FingerEvent::kMouse, _mouse};
}

Translation EventTranslator::Finger(FingerEvent::Phase phase, const SDL_TouchFingerEvent& event) const {
    // A laptop's touch pad reports fingers too, but not where on the screen they are.
    if (SDL_GetTouchDeviceType(event.touchId) != SDL_TOUCH_DEVICE_DIRECT) return std::nullopt;
    return FingerEvent{phase, event.fingerId, OnScreen(event.x, event.y)};
}

Translation EventTranslator::Button(FingerEvent::Phase phase, const SDL_MouseButtonEvent& event) {
    if (event.button != SDL_BUTTON_LEFT) return std::nullopt;
    return Mouse(phase, event.x, event.y);
}

Translation EventTranslator::Motion(const SDL_MouseMotionEvent& event) {
    const FingerEvent moved = Mouse(FingerEvent::Phase::Move, event.x, event.y);
    return event.state & SDL_BUTTON_LMASK ? Translation(moved) : std::nullopt;
}

/// While kana are unfinished the keys belong to the input method: Escape cancels them and no more.
Translation EventTranslator::Key(const SDL_KeyboardEvent& event) const {
    const auto key = KeyOf(event.keysym);
    if (!key) return GridKeyOf(event);
    if (!_composition.empty() || (event.repeat && key == KeyEvent::Key::Back)) return std::nullopt;
    return KeyEvent{*key, (event.keysym.mod & KMOD_SHIFT) != 0};
}

void EventTranslator::EndComposition() {
    // The next field may end before the input method has typed anything.
    if (!_composition.empty()) _leftover = std::exchange(_composition, {});
}

/// Some input methods, such as mozc under IBus, type the unfinished kana when the field ends. SDL passes that
/// on only once the next field has begun, in pieces of some thirty bytes. It comes before any new
/// composition; but text that stands right behind its key is the player's.
Translation EventTranslator::Typed(std::string text, bool isFromKey) {
    if (!isFromKey && _leftover.starts_with(text)) {
        _leftover.erase(0, text.size());
        return std::nullopt;
    }
    _composition.clear();
    return TextEvent{std::move(text)};
}

CompositionEvent EventTranslator::Composed(std::string text) {
    if (!text.empty()) _leftover.clear();
    _composition = text;
    return {std::move(text)};
}

CompositionEvent EventTranslator::ComposedAtLength(const SDL_TextEditingExtEvent& event) {
    const Owned<char, SDL_free> text(event.text);
    return Composed(text ? text.get() : "");
}

Translation EventTranslator::Window(const SDL_WindowEvent& event) const {
    switch (event.event) {
        case SDL_WINDOWEVENT_FOCUS_LOST: return LifeEvent::FocusLost;
        case SDL_WINDOWEVENT_FOCUS_GAINED: return LifeEvent::FocusGained;
        case SDL_WINDOWEVENT_MINIMIZED: return LifeEvent::Hidden;
        case SDL_WINDOWEVENT_MAXIMIZED:
        case SDL_WINDOWEVENT_RESTORED: return LifeEvent::Shown;
        case SDL_WINDOWEVENT_EXPOSED: return LifeEvent::Uncovered;
        case SDL_WINDOWEVENT_SIZE_CHANGED: return ResizeEvent{screenSize};
        default: return std::nullopt;
    }
}

}  // namespace Engine
