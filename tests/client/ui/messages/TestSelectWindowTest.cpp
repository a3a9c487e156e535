/*
 * Opens a list of named values in a running client, clicks an option and checks the value that
 * comes back. Show returns a handle that counts as running until the window closes, so the tests
 * read it after a few frames.
 */
#include "client/ui/messages/TestSelectWindow.h"

#include "engine/device/Screen.h"
#include "engine/ui/ScrollView.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

using Window = TestSelectWindow;

TEST(TestSelectWindow, GivesTheValueAsItWasLastDrawn) {
    TestClient client;
    int32_t chosen = -1, calls = 0;
    // Makes the next value from the last one, starting at 0. After five frames it must have come
    // to at least 4, and the click hands over that value, not the first.
    const auto next = [](const int32_t& value) { return value + 1; };
    const Running window =
        Window::Show<int32_t>("", {{"still", 7}, {"counts", 0, next}}, [&](const int32_t& value) {
            chosen = value;
            ++calls;
        });
    client.frames(5);
    client.click(Scenes::find<Window>()->panel().root()->find("counts"));
    client.frames(3);
    EXPECT_FALSE(window);
    EXPECT_EQ(calls, 1);
    EXPECT_GE(chosen, 4);
}

TEST(TestSelectWindow, ClosesAtOnceWhereThereIsNothingToChoose) {
    TestClient client;
    // Without options the callback must not be called, and the handle ends by itself.
    const Running window = Window::Show<int32_t>("", {}, [](const int32_t&) { FAIL(); });
    client.frames(2);
    EXPECT_FALSE(window);
    EXPECT_FALSE(Scenes::find<Window>());
}

// Screens that are large or upright too.
TEST(TestSelectWindow, LeadsToItsLastOption) {
    TestClient client;
    for (const auto& [width, height] : {std::pair(2560, 1440), {1080, 2400}, {1280, 720}}) {
        Screen::resize(width, height);
        const Running window = Window::Show<int32_t>(
            "now", {{"1", 1}, {"2", 2}, {"3", 3}, {"4", 4}, {"5", 5}, {"6", 6}, {"last", 7}},
            [](const int32_t&) {});
        client.frames(3);
        SceneObject* const panel = Scenes::find<Window>()->panel().root();
        // Scrolls to the lower end, since the click only works where the last option is in view.
        panel->getInTree<ScrollView>()->setNormalizedPosition({0, 0});
        client.frames(3);
        client.click(panel->find("last"));
        client.frames(3);
        EXPECT_FALSE(window) << width;
    }
    // The size is shared by the whole program, so later tests need it put back.
    Screen::resize(1280, 720);
}

} // namespace
} // namespace game
