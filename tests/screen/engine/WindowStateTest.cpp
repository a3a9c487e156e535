/*
 * Changes the window from outside, as a player or the system would, and checks what the engine
 * makes of it: its size, whether it draws, whether the game pauses. Changes go through SDL's own
 * functions or its event queue, and their effect is read from the engine's static state and
 * events. The battery test calls its function directly and needs no window.
 */
#include <SDL.h>
#include <gmock/gmock.h>

#include "core/generic/EventLink.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/screen/WindowEvents.h"
#include "tests/screen/TestWindow.h"

namespace game {
namespace {

std::pair<int, int> sizeNow() {
    return {Screen::width(), Screen::height()};
}

TEST(WindowState, FitsTheDisplayAndOpensAgainAsItWas) {
    TestEngine engine;
    // Set before the window opens. The width is cut to the 1280 of the display, and the height of
    // 300 fits and stays.
    Screen::resize(5000, 300);
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    EXPECT_EQ(sizeNow(), std::pair(1280, 300));

    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 800, 450);
    Window::close();
    // A different size in between: the window must open with the 800 by 450 it had when it was
    // closed, not with this.
    Screen::resize(1280, 720);
    Window::open("test");
    EXPECT_EQ(sizeNow(), std::pair(800, 450));
}

TEST(WindowState, DrawsNothingWhileNobodySeesIt) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    SceneObject::create("eye")->add<Camera>();
    int drawn = 0;
    // The event is static while the counter is a local. The link is declared after it and so is
    // destroyed first.
    const EventLink hearing(Camera::beforeDrawing, [&](Camera&) { ++drawn; });
    window.show(2);
    EXPECT_EQ(drawn, 2);
    SDL_HideWindow(SDL_GL_GetCurrentWindow());
    window.show(3);
    // Three more frames have passed, but the camera was not asked to draw in a hidden window.
    EXPECT_EQ(drawn, 2);
}

// Who hunts by himself goes on. Only phones stop the program, and tell it.
TEST(WindowState, GoesOnWhileItIsMinimised) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    std::vector<bool> pauses;
    const EventLink hearing(Application::paused, [&](bool paused) { pauses.push_back(paused); });
    const auto hear = [&](uint32_t type, SDL_WindowEventID change = SDL_WINDOWEVENT_NONE) {
        SDL_Event event{};
        event.type = type;
        // Only SDL_WINDOWEVENT has such a change. For the other types it stays
        // SDL_WINDOWEVENT_NONE.
        event.window.event = static_cast<uint8_t>(change);
        SDL_PushEvent(&event);
        window.show(2);
    };
    hear(SDL_WINDOWEVENT, SDL_WINDOWEVENT_MINIMIZED);
    hear(SDL_WINDOWEVENT, SDL_WINDOWEVENT_RESTORED);
    // Minimising and restoring are not reported as a pause. The two events for background and
    // foreground are, as true and then false.
    EXPECT_THAT(pauses, testing::IsEmpty());
    hear(SDL_APP_DIDENTERBACKGROUND);
    hear(SDL_APP_DIDENTERFOREGROUND);
    EXPECT_THAT(pauses, testing::ElementsAre(true, false));
}

TEST(WindowState, TellsHowFullTheBatteryIs) {
    // The percentage becomes a part of 1: 15 gives 0.15. Without a battery SDL says -1, which must
    // become a full one and not a negative level.
    const std::tuple<SDL_PowerState, int, float, BatteryStatus> cases[] = {
        {SDL_POWERSTATE_ON_BATTERY, 15, 0.15f, BatteryStatus::Discharging},
        {SDL_POWERSTATE_CHARGING, 80, 0.8f, BatteryStatus::Charging},
        {SDL_POWERSTATE_NO_BATTERY, -1, 1, BatteryStatus::Full}};
    for (const auto& [state, percent, level, status] : cases) {
        tellBattery(state, percent);
        EXPECT_FLOAT_EQ(Device::batteryLevel, level);
        EXPECT_EQ(Device::batteryStatus, status);
    }
}

} // namespace
} // namespace game
