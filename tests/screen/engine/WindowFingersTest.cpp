/*
 * Pushes SDL finger events and counts the clicks that buttons make of them. The positions come
 * from the buttons' own rectangles, and the window has to run some frames before the events are
 * taken and the clicks counted. A finger keeps its id from down to up, by which several can be
 * told apart.
 */
#include <SDL.h>

#include "engine/ui/Button.h"
#include "tests/screen/TestWindow.h"

namespace game {
namespace {

void push(uint32_t type, int64_t finger, Vector2 place) {
    SDL_Event event{};
    event.type = type;
    event.tfinger.fingerId = finger;
    // SDL wants parts of the window from 0 to 1, with y from the top, while the engine counts
    // pixels from the bottom. In a window of 1280 by 720, y = 180 becomes 1 - 0.25 = 0.75.
    event.tfinger.x = place.x / static_cast<float>(Screen::width());
    event.tfinger.y = 1 - place.y / static_cast<float>(Screen::height());
    SDL_PushEvent(&event);
}

TEST(WindowFingers, TapHoweverShortBesideAnotherThatStays) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    const auto make = [&](float x, int& clicks) {
        auto& button = SceneObject::create("button", engine.canvas())->need<Button>();
        Rect::of(*button.object()).anchoredPosition = {x, 0};
        button.clicked.add([&clicks] { ++clicks; });
        return Rect::of(*button.object()).center();
    };
    int left = 0, right = 0;
    const Vector2 first = make(-200, left), second = make(200, right);
    // This finger rests in the corner beside the buttons and is not lifted, so both taps are made
    // by a second one.
    push(SDL_FINGERDOWN, 0, {10, 10});
    window.show(2);
    // Down and up of both taps wait in the queue together. If only the state at the end of a frame
    // counted, neither would be noticed.
    for (const Vector2 place : {first, second}) { // all of it within one frame
        push(SDL_FINGERDOWN, 1, place);
        push(SDL_FINGERUP, 1, place);
    }
    window.show(6);
    EXPECT_EQ(left, 1);
    EXPECT_EQ(right, 1);
}

// Something else comes to the front while a finger is down, and that moves on.
TEST(WindowFingers, PressNothingAnewAfterTheWindowHasLostThem) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    auto& button = SceneObject::create("button", engine.canvas())->need<Button>();
    int clicks = 0;
    button.clicked.add([&] { ++clicks; });
    window.show(2);
    const Vector2 place = Rect::of(*button.object()).center();
    push(SDL_FINGERDOWN, 0, place);
    window.show(2);
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    SDL_PushEvent(&event);
    // The finger still moves on the button after the loss. Were this taken for a new press, the
    // release below would click.
    push(SDL_FINGERMOTION, 0, place + Vector2(2, 0));
    window.show(2);
    push(SDL_FINGERUP, 0, place);
    window.show(3);
    EXPECT_EQ(clicks, 0);
}

} // namespace
} // namespace game
