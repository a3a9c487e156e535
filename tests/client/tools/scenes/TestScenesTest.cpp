// What scenes for tests carry.
#include "client/tools/scenes/ImageAnimations.h"
#include "client/tools/scenes/SampleControl.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "engine/ui/TextInput.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

// The engine is declared first because the eye and its control are made inside it, and the data is
// there before gotoField looks anything up. Two frames pass in the constructor, so the control has
// begun before a test sends it input.
class SampleControlTest : public testing::Test {
protected:
    TestEngine engine;
    const SampleData data;
    SceneObject& eye = *SceneObject::create("eye");
    SampleControl& control = *eye.add<SampleControl>();

    SampleControlTest() { engine.frames(2); }
    // Down and up each get a frame of their own, so the control can see the key held before it is
    // let go.
    void press(Key key) {
        Input::press(key);
        engine.frames(1);
        Input::release(key);
        engine.frames(1);
    }
    // The way is relative to the pointer, which stays where it ends up, so a following drag starts
    // from there.
    void drag(Key button, Vector2 way) {
        Input::press(button);
        engine.frames(1);
        Input::movePointer(Input::pointer() + way);
        engine.frames(1);
        Input::release(button);
        engine.frames(1);
    }
};

TEST_F(SampleControlTest, FliesByMouseAndKeys) {
    // A tenth of a unit for each step of the pointer, against the drag: 10 and 20 become -1 in x
    // and -2 in z, and the height stays.
    drag(Key::pointer, {10, 20});
    EXPECT_EQ(eye.position(), Vector3(-1, 0, -2)) << "the ground follows the mouse";
    drag(Key::rightButton, {450, 0});
    EXPECT_NEAR(control.frontVec.x, 1, 1e-5);
    // The eye looks along x by now and stands at -1. Of four turns of the wheel only two count,
    // which brings it to -1 + 2 = 1.
    for (int i = 0; i < 4; ++i) {
        Input::turnWheel(1);
        engine.frames(1);
    }
    EXPECT_NEAR(eye.position().x, 1, 1e-5) << "no nearer than two steps";
    press(Key::c);
    EXPECT_EQ(eye.position(), Vector3(0, 0, 0));
    EXPECT_NEAR(control.frontVec.z, 1, 1e-5);
    press(Key::keypadMinus);
    EXPECT_FLOAT_EQ(control.moveRate, 0.1f);
    // The number is not simply the digit: the second key means 12.
    for (const auto& [digit, number] : {std::pair{Key::digit1, 1}, {Key::digit2, 12}, {Key::digit3, 3}}) {
        press(digit);
        EXPECT_EQ(control.nextSceneIndex, number);
    }
}

TEST_F(SampleControlTest, GoesToTheFieldThatIsTyped) {
    SceneObject* const field = control.panel().root()->getInTree<TextInput>()->object();
    engine.click(field);
    engine.frames(1);
    // Outside the text field, c would put the eye back to the origin and a digit could choose a
    // scene. The rate of 0.5 and the place (5, 5, 5) are set so that any such effect would be
    // seen.
    Input::press(Key::c);
    Input::press(Key::digit7);
    Input::type("Village");
    control.moveRate = 0.5f;
    Input::press(Key::keypadPlus);
    eye.setPosition({5, 5, 5});
    engine.frames(2);
    EXPECT_EQ(control.fieldId, "Village");
    EXPECT_EQ(eye.position(), Vector3(5, 5, 5)) << "its letters are no orders";
    EXPECT_EQ(control.nextSceneIndex, 0);
    EXPECT_EQ(control.moveRate, 0.5f);

    // An unknown field leaves the eye where it is; a known one puts it ten above the centre,
    // looking straight down.
    control.gotoField("Nowhere");
    EXPECT_EQ(eye.position(), Vector3(5, 5, 5));
    control.gotoField(control.fieldId);
    const Vector3 centre = Data::FieldTable()->Get("Village")->centerPos->ToVector3();
    EXPECT_EQ(eye.position(), centre + Vector3(0, 10, 0));
    EXPECT_NEAR(eye.forward().y, -1, 1e-5);
}

TEST(ImageAnimations, ShowOnePictureAfterTheOther) {
    TestEngine engine;
    SceneObject* const sheet = SceneObject::create("sheet");
    auto& image = sheet->need<RawImage>();
    auto& tiles = *sheet->add<UI_ImageTileAnimation>();
    tiles.playTime = 9 * 0.1f;
    tiles.loop = false;
    // Switching off and on starts the animation again with the settings just made.
    sheet->setActive(false);
    sheet->setActive(true);
    // Frame 4 is the middle of three by three pictures: 4 = 1 * 3 + 1, so column and row are both
    // 1 and the cut-out begins at a third each way. Without a loop it stops on the last, 8.
    engine.until([&] { return tiles.curFrame == 4; }, 2);
    EXPECT_NEAR(image.from.x, 1 / 3.0f, 1e-5);
    EXPECT_NEAR(image.from.y, 1 / 3.0f, 1e-5);
    EXPECT_TRUE(engine.until([&] { return !tiles.playNow; }, 2));
    EXPECT_EQ(tiles.curFrame, 8);

    const Vector2 before = image.from;
    tiles.rowCount = 0;
    sheet->setActive(false);
    sheet->setActive(true);
    engine.frames(10);
    EXPECT_FALSE(tiles.playNow);
    EXPECT_EQ(image.from, before) << "there are no pictures";
}

TEST(ImageAnimations, SwitchObjectsBackwards) {
    TestEngine engine;
    SceneObject* const owner = SceneObject::create("owner");
    // The owner sleeps until the list and the direction are set, so the animation begins with
    // both.
    owner->setActive(false);
    auto& pictures = *owner->add<UI_ImageObjectAnimation>();
    for (const char* const name : {"a", "b", "c"}) pictures.apList.push_back(SceneObject::create(name));
    pictures.apList.push_back(pictures.apList[1]); // there and back
    // The list is a, b, c, b. It begins at place 0 and then goes 3, 2, 1, 0, which reads "abcba".
    pictures.reverse = true;
    owner->setActive(true);
    std::string shown;
    for (int i = 0; i < 100; ++i) {
        for (const auto& each : pictures.apList) {
            // A picture stays for several frames, so its name is added only when it differs from
            // the last one written.
            if (each->activeSelf() && !shown.ends_with(each->name)) shown += each->name;
        }
        engine.frames(1);
    }
    EXPECT_TRUE(shown.starts_with("abcba")) << shown;
    // The list still names it at places 1 and 3, and the animation has to run on past both.
    pictures.apList[1]->destroy();
    engine.frames(100);
}

// A tester without a game waits, and a model that has gone is none.
TEST(TestComponents, DoWithoutWhatIsNotThere) {
    // Made before the engine, so that errors from its start are heard too.
    const LogCapture log{Logger::levelError};
    TestEngine engine;
    for (const char* const name : {"AutoTestor", "ModelLoadTest", "LookCamera"})
        SceneObject::create(name)->addBare(ComponentTypes::find(name)->make());
    Input::press(Key::pointer);
    engine.wait(10);
    Input::release(Key::pointer);
    engine.frames(1);
    EXPECT_TRUE(log.lines().empty());
}

} // namespace
} // namespace game
