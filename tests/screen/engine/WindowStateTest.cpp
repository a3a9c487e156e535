#include <SDL.h>

#include "tests/screen/TestWindow.h"

namespace game {
namespace {

std::pair<int, int> sizeNow() {
    return {Screen::width(), Screen::height()};
}

TEST(WindowState, FitsTheDisplayAndOpensAgainAsItWas) {
    TestEngine engine;
    Screen::resize(5000, 300);
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    EXPECT_EQ(sizeNow(), std::pair(1280, 300));

    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 800, 450);
    Window::close();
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
    const int handler = Camera::beforeDrawing.add([&](Camera&) { ++drawn; });
    window.show(2);
    EXPECT_EQ(drawn, 2);
    SDL_HideWindow(SDL_GL_GetCurrentWindow());
    window.show(3);
    EXPECT_EQ(drawn, 2);
    Camera::beforeDrawing.remove(handler);
}

} // namespace
} // namespace game
