/*
 * Checks what the translator makes of SDL's key and text events. One test gives each event to a
 * fresh translator, so that only the key and its modifiers count. The other runs whole sequences
 * through one translator, because what it remembers of an unfinished composition decides whether
 * later text is passed on.
 */
#include "engine/platform/sdl/EventTranslator.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

// The translator is new for each call, so nothing carries over from one key to the next.
// `std::get` throws if the event is neither a grid key nor a `KeyEvent`, and so fails the test.
std::string MeaningOf(const SDL_KeyboardEvent& key) {
    SDL_Event event;
    event.key = key;
    const auto meaning = EventTranslator().Translate(event);
    if (!meaning) return "nothing";
    if (const auto* panel = std::get_if<GridKeyEvent>(&*meaning)) return panel->isDown ? "press" : "release";
    const KeyEvent::Key shortcut = std::get<KeyEvent>(*meaning).key;
    return shortcut == KeyEvent::Key::Undo ? "undo" : shortcut == KeyEvent::Key::Redo ? "redo" : "another";
}

// Num Lock, Caps Lock and Shift leave Z a press of the panel. Ctrl makes it "undo", and Ctrl with
// Shift "redo". S with Ctrl, Alt or the GUI key has no meaning, but must not press a panel either.
TEST(EventTranslator, AKeyWithAModifierIsAShortcutAndPressesNoPanel) {
    const struct {
        SDL_Keycode letter;
        SDL_Scancode place;
        int modifiers;
        std::string meaning;
    } presses[] = {{SDLK_z, SDL_SCANCODE_Z, KMOD_NUM | KMOD_CAPS | KMOD_LSHIFT, "press"},
                   {SDLK_z, SDL_SCANCODE_Z, KMOD_LCTRL, "undo"},
                   {SDLK_z, SDL_SCANCODE_Z, KMOD_LCTRL | KMOD_LSHIFT, "redo"},
                   {SDLK_y, SDL_SCANCODE_Y, KMOD_RCTRL, "redo"},
                   {SDLK_s, SDL_SCANCODE_S, KMOD_LCTRL, "nothing"},
                   {SDLK_s, SDL_SCANCODE_S, KMOD_RALT, "nothing"},
                   {SDLK_s, SDL_SCANCODE_S, KMOD_LGUI, "nothing"}};
    for (const auto& [letter, place, modifiers, meaning] : presses) {
        SDL_Keysym key{place, letter, static_cast<Uint16>(modifiers), 0};
        EXPECT_EQ(MeaningOf({.type = SDL_KEYDOWN, .state = SDL_PRESSED, .keysym = key}), meaning)
            << modifiers;
        // The finger may have lain there before the modifier.
        EXPECT_NE(MeaningOf({.type = SDL_KEYUP, .state = SDL_RELEASED, .keysym = key}), "press") << modifiers;
    }
}

TEST(EventTranslator, KanaThatWereLeftInAFieldAreNotTypedIntoTheNext) {
    // The kinds are SDL's own event types, so a step's kind can go straight into `event.type`.
    // `End` is no input event; it stands for the call of `EndComposition`.
    enum Kind : Uint32 { Compose = SDL_TEXTEDITING, Type = SDL_TEXTINPUT, Press = SDL_KEYDOWN, End = 0 };
    struct Step {
        Kind kind;
        std::string text;
    };
    // In the first case "かな" is left behind, and "か" and "な" then arrive singly: both are
    // swallowed. In "the same anew" the first "あ" is swallowed, but the one composed afterwards
    // counts, so one "あ" remains. In the last case "あ" was typed before the end, so nothing is
    // left over and both arrive.
    const struct {
        std::string what;
        std::vector<Step> steps;
        std::string typed;
    } cases[] = {
        {"in pieces", {{Compose, "かな"}, {End}, {Compose, ""}, {Type, "か"}, {Type, "な"}}, ""},
        {"after a field that ended at once", {{Compose, "かな"}, {End}, {End}, {Type, "かな"}}, ""},
        {"the same anew", {{Compose, "あ"}, {End}, {Type, "あ"}, {Compose, "あ"}, {Type, "あ"}}, "あ"},
        {"an input method that forgets them", {{Compose, "あ"}, {End}, {Compose, "あ"}, {Type, "あ"}}, "あ"},
        {"a key first", {{Compose, "a"}, {End}, {Press}, {Type, "a"}, {Compose, ""}, {Type, "a"}}, "a"},
        {"finished ones", {{Compose, "あ"}, {Type, "あ"}, {End}, {Type, "あ"}}, "ああ"},
    };
    for (const auto& [what, steps, expected] : cases) {
        // One translator serves all steps of a case, and a new one starts the next case.
        EventTranslator translator;
        std::string typed;
        for (const auto& [kind, text] : steps) {
            if (kind == End) translator.EndComposition();
            SDL_Event event{.type = kind};
            text.copy(kind == Compose ? event.edit.text : event.text.text, text.size());
            const auto meaning = translator.Translate(event);
            if (meaning && kind == Type) typed += std::get<TextEvent>(*meaning).text;
        }
        EXPECT_EQ(typed, expected) << what;
    }
}

}  // namespace
}  // namespace Engine
