#include <SDL.h>

#include "engine/device/Input.h"
#include "tests/screen/TestWindow.h"

namespace game {
namespace {

void push(uint32_t type, SDL_Keycode key) {
    SDL_Event event{};
    event.type = type;
    event.key.keysym.sym = key;
    SDL_PushEvent(&event);
}

TEST(WindowKeys, DigitsAreOnBothPartsOfTheKeyboard) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    const std::pair<SDL_Keycode, Key> cases[] = {{SDLK_0, Key::digit0},    {SDLK_9, Key::digit9},
                                                 {SDLK_KP_0, Key::digit0}, {SDLK_KP_1, Key::digit1},
                                                 {SDLK_KP_9, Key::digit9}, {SDLK_KP_ENTER, Key::enter}};
    for (const auto& [code, key] : cases) {
        push(SDL_KEYDOWN, code);
        window.show(2);
        EXPECT_TRUE(Input::isHeld(key)) << SDL_GetKeyName(code);
        push(SDL_KEYUP, code);
        window.show(2);
        EXPECT_FALSE(Input::isHeld(key)) << SDL_GetKeyName(code);
    }
}

} // namespace
} // namespace game
