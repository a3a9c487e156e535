/*
 * Opens two balloons, one for a second and one with a duration of 0, which stays until its object
 * is made inactive. Each is held by a Ref, which turns false once the balloon is gone.
 */
#include "client/ui/toasts/MessageBalloon.h"

#include <gtest/gtest.h>

#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(MessageBalloon, GoesWithItsTimeOrWhenItIsHidden) {
    TestEngine engine;
    const auto make = [&](float duration) {
        auto* balloon = Templates::make<MessageBalloon>("MessageBalloon", engine.canvas());
        balloon->ShowWindow("Hello", duration);
        return Ref(balloon);
    };
    const auto timed = make(1), lasting = make(0);
    // One long step must not use up the second: half a second later the timed balloon is still
    // there.
    FrameLoop::step(5); // in which a window was loaded
    engine.frames(15);
    EXPECT_TRUE(timed);
    engine.frames(15);
    EXPECT_FALSE(timed);
    ASSERT_TRUE(lasting);
    EXPECT_EQ(lasting->labelText->text, "Hello");
    lasting->object()->setActive(false);
    engine.frames(1);
    EXPECT_FALSE(lasting);
}

} // namespace
} // namespace game
