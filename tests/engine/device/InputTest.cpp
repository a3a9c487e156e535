/*
 * Feeds key presses, touches, wheel turns and text into the input and reads back what each frame
 * shows of them. Events are gathered as they arrive and become visible with the next frame, so the
 * tests alternate between sending events and running frames. When several events of one key fall
 * into the same frame, the later ones wait for following frames, so that no press is lost.
 */
#include "engine/device/Input.h"

#include <gtest/gtest.h>

#include "tests/support/TestEngine.h"

namespace game {
namespace {

// "+" when the key went down in this frame, "-" when it came up, "*" while it is held.
std::string look(Key key) {
    return std::string(Input::wentDown(key) ? "+" : "") + (Input::isHeld(key) ? "*" : "") +
           (Input::cameUp(key) ? "-" : "");
}

TEST(Input, ShowsEachPressHoweverShort) {
    TestEngine engine;
    Input::press(Key::w);
    // Nothing is seen of the press before a frame has begun.
    EXPECT_EQ(look(Key::w), "");
    engine.frames(1);
    EXPECT_EQ(look(Key::w), "+*");
    engine.frames(1);
    EXPECT_EQ(look(Key::w), "*");

    for (int i = 0; i < 2; ++i) { // two taps within one frame
        Input::press(Key::escape);
        Input::release(Key::escape);
    }
    Input::release(Key::w);
    std::string seen;
    // Each tap takes two frames, one for going down and one for coming up. Two taps fill four
    // frames and the fifth is empty, which gives the two spaces at the end.
    for (int i = 0; i < 5; ++i) {
        engine.frames(1);
        seen += look(Key::escape) + " ";
    }
    EXPECT_EQ(seen, "+* - +* -  ");
    EXPECT_EQ(look(Key::w), "");
}

TEST(Input, ShowsAPressWithTheKeysThatWereHeldThen) {
    TestEngine engine;
    Input::press(Key::leftControl); // all of it within one frame
    Input::press(Key::c);
    Input::release(Key::leftControl);
    Input::release(Key::c);
    engine.frames(1);
    // The release of control has to wait as well: if it were shown at once, C would go down
    // without it and the shortcut would be missed.
    EXPECT_EQ(look(Key::c) + look(Key::leftControl), "+*+*");
    engine.frames(1);
    EXPECT_EQ(look(Key::c) + look(Key::leftControl), "--");
}

TEST(Input, FirstFingerIsThePointer) {
    TestEngine engine;
    Input::touch(7, {100, 50});
    Input::touch(7, {400, 50}); // a quick one: the press is seen where it was
    Input::touch(8, {5, 5});
    engine.frames(1);
    EXPECT_EQ(look(Key::pointer), "+*");
    // The first position belongs to the press, and the second is held back for the next frame. The
    // move is then 400 - 100 = 300.
    EXPECT_EQ(Input::pointer(), Vector2(100, 50));
    EXPECT_EQ(Input::pointerMove(), Vector2());
    engine.frames(1);
    EXPECT_EQ(Input::pointer(), Vector2(400, 50));
    EXPECT_EQ(Input::pointerMove(), Vector2(300, 0));
    EXPECT_EQ(Input::touches().size(), 2u);

    Input::lift(7);
    Input::touch(8, {6, 6});
    engine.frames(1);
    EXPECT_EQ(look(Key::pointer), "-");
    // The pointer stays where the first finger left it. The other finger remains a touch and does
    // not take over as the pointer.
    EXPECT_EQ(Input::pointer(), Vector2(400, 50));
    ASSERT_EQ(Input::touches().size(), 1u);
    EXPECT_EQ(Input::touches()[0].position, Vector2(6, 6));
}

TEST(Input, WheelAndTextAreOfOneFrame) {
    TestEngine engine;
    Input::turnWheel(1);
    // Turns within a frame add up, 1 + 2 = 3, and pieces of text are joined in order.
    Input::turnWheel(2);
    Input::type("sch");
    Input::type("ön");
    Input::press(Key::leftShift);
    engine.frames(1);
    EXPECT_EQ(Input::wheel(), 3);
    EXPECT_EQ(Input::text(), "schön");
    // Keys still held come up as if released, so the next frame shows "-" for shift.
    Input::releaseAll();
    engine.frames(1);
    EXPECT_EQ(Input::wheel(), 0);
    EXPECT_EQ(Input::text(), "");
    EXPECT_EQ(look(Key::leftShift), "-");
}

} // namespace
} // namespace game
