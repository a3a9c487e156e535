/*
 * Pushes SDL key and window events and checks which of the engine's keys count as held. Each key
 * is pressed, given two frames, checked and released again, so that no case leaves a key down for
 * the next. The last test presses the pointer through Input itself and lets only the loss of focus
 * come from SDL.
 */
#include <SDL.h>

#include "engine/device/Input.h"
#include "engine/ui/Button.h"
#include "tests/screen/TestWindow.h"

namespace game {
namespace {

// Without a place only the sign can decide which key is meant.
void push(uint32_t type, SDL_Keycode key, SDL_Scancode place = SDL_SCANCODE_UNKNOWN) {
    SDL_Event event{};
    event.type = type;
    event.key.keysym.sym = key;
    event.key.keysym.scancode = place;
    SDL_PushEvent(&event);
}

TEST(WindowKeys, DigitsAreOnBothPartsOfTheKeyboard) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    // The digits of the number pad lead to the same keys as those above the letters, and its enter
    // to the ordinary one.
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

// The same place has other signs on French and Russian keyboards, and the layout may change while it is held.
TEST(WindowKeys, CountByTheirPlaceWhereTheyHaveOtherSigns) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    struct Case {
        SDL_Scancode place;
        // The sign at the press and the one at the release, which differ if the layout changes in
        // between.
        SDL_Keycode sign, signLater;
        Key key;
    };
    // A sign that is a key of the engine itself decides: "a" at the place of Q counts as a.
    // Otherwise the place does: "&" at the place of 1 counts as digit1. In the second case the key
    // goes down as w and comes up with another sign.
    const Case cases[] = {{SDL_SCANCODE_W, 0x446, 0x446, Key::w},
                          {SDL_SCANCODE_W, SDLK_w, 0x446, Key::w},
                          {SDL_SCANCODE_Q, SDLK_a, SDLK_a, Key::a},
                          {SDL_SCANCODE_1, SDLK_AMPERSAND, SDLK_AMPERSAND, Key::digit1}};
    for (const Case& each : cases) {
        push(SDL_KEYDOWN, each.sign, each.place);
        window.show(2);
        EXPECT_TRUE(Input::isHeld(each.key)) << each.sign;
        // The release must find the key that the press has set, even under another sign, or it
        // would stay held.
        push(SDL_KEYUP, each.signLater, each.place);
        window.show(2);
        EXPECT_FALSE(Input::isHeld(each.key)) << each.sign;
    }
}

// Another program comes to the front while the mouse is down.
TEST(WindowKeys, ClickNothingWhenTheWindowLosesThem) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    auto& button = SceneObject::create("button", engine.canvas())->need<Button>();
    int clicks = 0;
    button.clicked.add([&] { ++clicks; });
    window.show(2);
    Input::movePointer(Rect::of(*button.object()).center());
    Input::press(Key::pointer);
    window.show(2);
    // Makes sure that the button was really pressed. Otherwise the missing click below would prove
    // nothing.
    EXPECT_TRUE(Pointer::isPressed(*button.object()));
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    SDL_PushEvent(&event);
    window.show(3);
    // The loss releases the pointer, and that release must not count as a click though the pointer
    // is still over the button.
    EXPECT_FALSE(Input::isHeld(Key::pointer));
    EXPECT_EQ(clicks, 0);
}

} // namespace
} // namespace game
