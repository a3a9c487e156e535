/*
 * Clicks a close button in three places: under no window, deep inside a plain one and on a yes/no
 * question. The window is found from the button's place in the tree, and onClose counts only real
 * closings.
 */
#include "client/widgets/buttons/CloseWindowBtn.h"

#include <gtest/gtest.h>

#include "client/ui/messages/MessageWindow.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

TEST(CloseWindowBtn, ClosesTheWindowAboveIt) {
    TestClient client;
    int32_t closed = 0;
    const auto addTo = [&](SceneObject* parent) {
        SceneObject* const button = SceneObject::create("close", parent);
        auto* const made = button->add<CloseWindowBtn>();
        made->onClose = [&] { ++closed; };
        return made;
    };
    addTo(client.canvas())->OnClick();
    EXPECT_EQ(closed, 0) << "no window";

    auto* const window = SceneObject::create("window", client.canvas())->add<WidgetBase>();
    // The bar lies between button and window, so looking at the direct parent is not enough.
    auto* const button = addTo(SceneObject::create("bar", window->object()));
    button->OnClick();
    EXPECT_FALSE(window->isActive());
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(button->wnd, window->object());

    // Starts as Ok, so that No can only come from the callback.
    auto answer = MessageWindowResultType::Ok;
    auto* const question = MessageWindow::ShowYesNo("confirm_logout", [&](auto given) { answer = given; });
    addTo(question->object())->OnClick();
    EXPECT_EQ(answer, MessageWindowResultType::No);
}

} // namespace
} // namespace game
