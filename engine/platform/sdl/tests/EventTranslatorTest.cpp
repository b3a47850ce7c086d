#include "engine/platform/sdl/EventTranslator.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

std::string MeaningOf(const SDL_KeyboardEvent& key) {
    SDL_Event event;
    event.key = key;
    const auto meaning = EventTranslator().Translate(event);
    if (!meaning) return "nothing";
    if (const auto* panel = std::get_if<GridKeyEvent>(&*meaning)) return panel->isDown ? "press" : "release";
    const KeyEvent::Key shortcut = std::get<KeyEvent>(*meaning).key;
    return shortcut == KeyEvent::Key::Undo ? "undo" : shortcut == KeyEvent::Key::Redo ? "redo" : "another";
}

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

}  // namespace
}  // namespace Engine
