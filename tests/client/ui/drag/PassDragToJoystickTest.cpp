/*
 * Checks that a sign lying over the joystick passes drags on to it and keeps clicks to itself. The
 * pointer presses at the middle of both, (100, 100), and the stick's input shows whether the drag
 * got through.
 */
#include "client/ui/drag/PassDragToJoystick.h"

#include "client/hud/control/HeroControlWidget.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(PassDragToJoystick, ADragFromWhatLiesOverTheStickMovesTheHero) {
    TestEngine engine;
    Templates::addFile("Ui/Control", R"(
control: HeroControlWidget
  box left 0 bottom 0 width 200 height 200
  joystick:
    box left 0 right 0 top 0 bottom 0
    fixedRect:
      box left 0 right 0 top 0 bottom 0
    bgImage:
      box left 0 right 0 top 0 bottom 0
  sign: PassDragToJoystick, Image
    box width 40 height 40
  ...:
    active false
)");
    Templates::make("Ui/Control", engine.canvas());
    const SingleJoystick& stick = *Scenes::find<HeroControlWidget>()->joystick;
    engine.frames(1);

    Pointer::press({100, 100});
    // A press alone does not move the stick; it could still become a click.
    EXPECT_FALSE(stick.moving());
    Pointer::move({200, 100});
    EXPECT_TRUE(stick.moving());
    EXPECT_GT(stick.inputVector().x, 0.9f);
    Pointer::release();
    EXPECT_FALSE(stick.moving());
    Pointer::press({100, 100});
    Pointer::release();
    EXPECT_FALSE(stick.moving()) << "a click is the sign's own";

    Pointer::press({100, 100});
    Pointer::move({200, 100});
    // The sign disappears in the middle of a drag, which must go on and also end properly. A frame
    // is run before each check from here on.
    Scenes::find<PassDragToJoystick>()->object()->setActive(false); // he has left it behind
    Pointer::move({100, 200});
    engine.frames(1);
    EXPECT_GT(stick.inputVector().y, 0.9f);
    Pointer::release();
    engine.frames(1);
    EXPECT_FALSE(stick.moving());
}

} // namespace
} // namespace game
