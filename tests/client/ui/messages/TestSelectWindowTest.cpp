#include "client/ui/messages/TestSelectWindow.h"

#include "tests/support/TestClient.h"

namespace game {
namespace {

using Window = TestSelectWindow;

TEST(TestSelectWindow, GivesTheValueAsItWasLastDrawn) {
    TestClient client;
    int32_t chosen = -1, calls = 0;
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
    const Running window = Window::Show<int32_t>("", {}, [](const int32_t&) { FAIL(); });
    client.frames(2);
    EXPECT_FALSE(window);
    EXPECT_FALSE(Scenes::find<Window>());
}

} // namespace
} // namespace game
