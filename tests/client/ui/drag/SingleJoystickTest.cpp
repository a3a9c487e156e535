/*
 * Plays touches on the joystick in both of its modes: with the pad fixed at its home, and with the
 * pad coming to the finger. Stick builds a field of 600 by 600 around the pad and runs a frame
 * after each touch or lift, so that the joystick notices it. Taps and movements are added to story
 * as words, so comparing the text checks their number and order at once.
 */
#include "client/ui/drag/SingleJoystick.h"

#include <map>

#include "engine/ui/Button.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

// The pad is 200 wide, its centre at (200, 200).
class Stick {
public:
    TestEngine engine;
    SingleJoystick* stick;
    std::string story;

    explicit Stick(bool fixed) {
        // The mode is static, so it is set before the joystick is made, and the destructor sets it
        // to true again for other tests.
        SingleJoystick::joystickStaysInFixedPosition = fixed;
        Templates::addFile("Ui/Stick", R"(
stick: SingleJoystick, Image
  box left 0 bottom 0 width 600 height 600
  totalArea:
    box left 0 right 0 top 0 bottom 0
  fixedRect:
    box left 100 bottom 100 width 200 height 200
  bgImage:
    box left 100 bottom 100 width 200 height 200
    joystickKnobImage:
      box width 50 height 50
)");
        stick = Templates::make("Ui/Stick", engine.canvas())->get<SingleJoystick>();
        stick->onTabCallback = [this] { story += "tap "; };
        stick->onMovingTapEvent = [this] { story += "moved "; };
        engine.frames(1);
    }
    ~Stick() { SingleJoystick::joystickStaysInFixedPosition = true; }

    void touch(int64_t finger, Vector2 place) {
        Input::touch(finger, place);
        engine.frames(1);
    }
    void lift(int64_t finger) {
        Input::lift(finger);
        engine.frames(1);
    }
    bool shown() const { return stick->bgImage->object()->active(); }
    Vector2 knob() const { return Rect::of(*stick->joystickKnobImage->object()).anchoredPosition; }
};

TEST(SingleJoystick, FollowsOneFingerFromItsHome) {
    Stick pad(true);
    EXPECT_FALSE(pad.shown());
    // 99 to the right of the centre, with a radius of 100, gives a length of 0.99.
    pad.touch(1, {299, 200});
    EXPECT_TRUE(pad.shown());
    EXPECT_NEAR(pad.stick->inputVector().magnitude(), 1, 0.02f);
    pad.touch(1, {260, 120});
    // The finger is 60 to the right and 80 below the centre, each divided by the radius of 100.
    // GetInputDirection puts the same y into z.
    EXPECT_EQ(pad.stick->inputVector(), Vector3(0.6f, -0.8f, 0));
    EXPECT_EQ(pad.stick->GetInputDirection(), Vector3(0.6f, 0, -0.8f));
    // The knob goes half as far as the finger: 60 becomes 30 and 80 becomes 40.
    EXPECT_EQ(pad.knob(), Vector2(30, -40));
    // 380 above the centre is far outside the pad, but the length of the vector ends at 1.
    pad.touch(1, {200, 580});
    EXPECT_EQ(pad.stick->inputVector(), Vector3(0, 1, 0));
    pad.lift(1);
    EXPECT_EQ(pad.stick->inputVector(), Vector3::zero);
    EXPECT_EQ(pad.knob(), Vector2::zero);
    EXPECT_FALSE(pad.shown());

    pad.touch(1, {500, 500}); // away from its home
    pad.lift(1);
    EXPECT_EQ(pad.story, "moved tap ");
}

TEST(SingleJoystick, ComesToTheFinger) {
    Stick pad(false);
    // The centre of the pad moves to the first touch, so there is no input and nothing to show
    // yet. The next touch is 60 higher and gives 0.6.
    pad.touch(1, {400, 300});
    EXPECT_FALSE(pad.shown());
    pad.touch(1, {400, 360});
    EXPECT_EQ(pad.stick->inputVector(), Vector3(0, 0.6f, 0));
    pad.lift(1);
    pad.touch(1, {500, 500});
    pad.lift(1);
    EXPECT_EQ(pad.story, "moved tap ");
    pad.stick->reset();
    EXPECT_EQ(Rect::of(*pad.stick->bgImage->object()).center(), Vector2(200, 200));
}

// It neither moved the hero nor chose whom the player had tapped.
TEST(SingleJoystick, ATapMayTrembleOnAnyScreen) {
    for (const float scale : {1.0f, 1.5f}) {
        Stick pad(false);
        pad.engine.canvas()->setLocalScale({scale, scale, 1});
        // The limit of a tap lies between these two and is measured in the canvas's units. At a
        // scale of 1.5 the finger moves 21 on the screen for a tap and 27 for a movement.
        for (const float way : {14.0f, 18.0f}) {
            pad.touch(1, {400, 300});
            pad.touch(1, Vector2(400, 300 + way * scale));
            pad.lift(1);
        }
        EXPECT_EQ(pad.story, "tap moved ") << scale;
    }
}

TEST(SingleJoystick, StandsStillAfterASecondFinger) {
    for (const char* const place : {"the stick", "the field", "a button"}) {
        Stick pad(true);
        const Button& skill = SceneObject::create("a button", pad.engine.canvas())->need<Button>();
        // Built within the loop, because the button belongs to the scene of this round.
        const std::map<std::string, Vector2> places = {{"the stick", {450, 450}},
                                                       {"the field", {900, 300}},
                                                       {"a button", Rect::of(*skill.object()).center()}};
        pad.touch(1, {260, 200});
        // Wherever the second finger lands, the stick stops, and the first finger cannot start it
        // again by moving on.
        pad.touch(2, places.at(place));
        pad.touch(1, {260, 260});
        EXPECT_EQ(pad.stick->inputVector(), Vector3::zero) << place;
        pad.lift(2);
        pad.lift(1);
        // The movement is from before the second finger. Lifting the two adds no tap.
        EXPECT_EQ(pad.story, "moved ") << place;
    }
}

TEST(SingleJoystick, StopsWhenItIsCancelledOrHidden) {
    Stick pad(true);
    pad.touch(1, {260, 200});
    pad.stick->Cancel();
    EXPECT_EQ(pad.stick->inputVector(), Vector3::zero);
    // The finger is still down after Cancel, and lifting it must add nothing to the story.
    pad.lift(1);
    EXPECT_EQ(pad.story, "moved ");

    pad.touch(1, {260, 200});
    pad.stick->object()->setActive(false);
    EXPECT_EQ(pad.stick->GetInputDirection(), Vector3::zero);
    // The finger is lifted while the stick is hidden, so the stick must already have let go of it
    // when it was switched off.
    pad.lift(1);
    pad.stick->object()->setActive(true);
    EXPECT_FALSE(pad.shown()) << "nobody holds it any more";
}

} // namespace
} // namespace game
