/*
 * Tests the camera that follows the hero in battle: its place for a given zoom, the zoom by wheel
 * and fingers, room for side windows, shakes, the view of a victor, close-ups and a notice about
 * slow frames. Most tests use a bare camera with a round-numbered view and a hero at the origin,
 * so places can be worked out by hand. They change one thing, let frames run and compare the
 * position. Some effects need the following stopped first through endUpdate, or it would move the
 * camera as well.
 */
#include "client/battle/presentation/camera/BattleCamera.h"

#include "battle/monsters/Monster.h"
#include "client/app/modules/ModuleManager.h"
#include "client/app/options/OptionManager.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/view/Combatant.h"
#include "engine/device/Folders.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Button.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class BattleCameraTest : public testing::Test {
protected:
    TestEngine engine;
    BattleCamera* camera = nullptr;
    Combatant* hero = nullptr;

    BattleCameraTest() {
        SceneObject* eye = SceneObject::create("eye");
        eye->add<Camera>();
        camera = eye->add<BattleCamera>();
        // Puts the view below in force. Zoom rate 0 stands for the zoomed pair, 5 away and 4 high,
        // and rate 1 for the far pair, 25 away and 20 high.
        camera->overideDefaultViewConfig = true;
        camera->defaultViewConfig = {.targetheight = 1,
                                     .heightZoomed = 4,
                                     .height = 20,
                                     .distZoomed = 5,
                                     .dist2 = 25,
                                     .interpolationSpeed = 3};
        BattleCamera::SetInstance(camera);
        hero = addFighter(77);
        camera->SetMainTarget(hero);
        camera->startUpdate(true);
    }
    // The ground height is static and would otherwise reach the next test.
    ~BattleCameraTest() override { StayOnGround::groundHeight = 0; }

    static Combatant* addFighter(uint64_t uid) {
        auto* fighter = SceneObject::create("fighter")->add<Combatant>();
        fighter->uid = uid;
        return fighter;
    }
    Vector3 placeAfter(int frames) {
        engine.frames(frames);
        return camera->object()->position();
    }
};

// Others shoot at him from there.
TEST(BattleCamera, ShowsWhoStandsBesideTheHeroOnAnyScreen) {
    TestEngine engine;
    Folders::program = sampleDataDir().parent_path();
    auto* const camera = Templates::make<BattleCamera>("Misc/BattleCamera", nullptr);
    auto* const hero = SceneObject::create("hero")->add<Combatant>();
    camera->SetMainTarget(hero);
    camera->startUpdate(true);
    // Goes from wide to upright and back, so a view fitted to one shape must be fitted anew. The
    // upright screen is asked to show 4 units beside the hero instead of 6.
    for (const auto& [width, height, seen] :
         {std::tuple{1280, 720, 6.0f}, {720, 1280, 4.0f}, {1280, 720, 6.0f}}) {
        Screen::resize(width, height);
        engine.frames(100);
        const Vector3 beside = camera->cam()->toScreen({seen, 0.9f, 0});
        EXPECT_TRUE(beside.x > 0 && beside.x < static_cast<float>(width)) << width << ": " << beside.x;
    }
}

TEST_F(BattleCameraTest, StandsAsNearAsThePlayerWants) {
    camera->zoomRate = 0;
    EXPECT_EQ(placeAfter(1), Vector3(5, 4, 0));
    camera->zoomRate = 1;
    EXPECT_EQ(placeAfter(1), Vector3(25, 20, 0));
    // The camera looks at a point 1 above the ground, so the height that counts is 20 - 1 = 19
    // over a distance of 25.
    EXPECT_NEAR(camera->tanTheta(), 19.0 / 25, 1e-5);
    EXPECT_NEAR(camera->distanceFromTarget(), std::hypot(19.0, 25.0), 1e-4);

    StayOnGround::groundHeight = 2;
    // The height comes from the ground and not from the hero: x is 10 + 25 = 35, but y is 20 + 2 =
    // 22 although he is at 9.
    hero->object()->setPosition({10, 9, 0}); // a leap does not lift it
    EXPECT_EQ(placeAfter(1), Vector3(35, 22, 0));
    // The offset of 5 is not added as it stands: the height becomes 4 + 2 + 1 = 7.
    camera->vehicleLinkOffset = 5;
    camera->zoomRate = 0;
    EXPECT_EQ(placeAfter(1), Vector3(15, 7, 0)) << "a metre higher on a horse";

    camera->setUpdatePosition(false);
    hero->object()->setPosition({});
    EXPECT_EQ(placeAfter(1), Vector3(15, 7, 0));
}

TEST_F(BattleCameraTest, RemembersTheZoomOfEachCharacter) {
    camera->zoomSpeedRate = 0.002f;
    camera->zoomMouseScrollWheelSpeed = 100;
    camera->zoomRate = 0.9f;
    // The wheel moves the rate by turns times wheel speed times zoom speed: 2 * 100 * 0.002 = 0.4,
    // which takes 0.9 to 0.5. The turn back by 1 adds 0.2 and gives 0.7.
    Input::turnWheel(2);
    engine.frames(1);
    EXPECT_NEAR(camera->zoomRate, 0.5, 1e-5);
    engine.frames(30);
    Input::turnWheel(-1); // it waits anew
    engine.frames(45);
    // Setting a target loads the zoom saved for its uid, if there is one. By now 76 frames have
    // passed since the first turn but 45 since the second. Twenty more are enough to save 0.7, so
    // the wait must have begun again with the second turn.
    camera->SetMainTarget(hero);
    EXPECT_NEAR(camera->zoomRate, 0.7, 1e-5) << "nothing is saved yet";
    engine.frames(20);
    // Set directly, this rate is not saved for the hero. The new fighter has no zoom of its own
    // and keeps 0.1, while the hero gets his 0.7 back.
    camera->zoomRate = 0.1f;
    camera->SetMainTarget(addFighter(78));
    EXPECT_NEAR(camera->zoomRate, 0.1, 1e-5);
    camera->SetMainTarget(hero);
    EXPECT_NEAR(camera->zoomRate, 0.7, 1e-5);

    Input::touch(1, {100, 100});
    Input::touch(2, {200, 100});
    engine.frames(2);
    // The fingers go from 100 to 200 apart, and the 100 gained times 0.002 takes 0.2 off the rate.
    Input::touch(2, {300, 100}); // apart: nearer
    engine.frames(2);
    EXPECT_NEAR(camera->zoomRate, 0.5, 1e-5);
    Input::lift(2);
    engine.frames(2);
    camera->zoomRate = 1;
    camera->SetMainTarget(hero);
    EXPECT_NEAR(camera->zoomRate, 0.5, 1e-5) << "saved when a finger is lifted";
    Input::lift(1);
}

TEST_F(BattleCameraTest, LeavesButtonsAndListsTheirFingersAndTheWheel) {
    const Button& button = SceneObject::create("button", engine.canvas())->need<Button>();
    const Vector2 place = Rect::of(*button.object()).center();
    camera->zoomRate = 0.5f;
    Input::movePointer(place);
    Input::turnWheel(2);
    engine.frames(1);
    EXPECT_EQ(camera->zoomRate, 0.5f);
    Input::touch(1, {100, 100}); // one thumb runs
    // The second finger rests on the button, so the growing distance between the two must not
    // count as a pinch.
    Input::touch(2, place);
    engine.frames(2);
    Input::touch(1, {200, 100});
    engine.frames(2);
    EXPECT_EQ(camera->zoomRate, 0.5f);
    Input::lift(2);
    Input::lift(1);
    engine.frames(1);
}

TEST_F(BattleCameraTest, BlendsTheShorterWayRound) {
    std::optional<ViewConfig> last;
    // With nothing to blend from, the first call fills the empty value with 350.
    ViewConfig{.angle = 350}.Interpolate(last, 1);
    // From 350 the shorter way to 10 is 20 degrees forward, to 370, and half of that gives 360.
    // The angle is not brought back below 360, so a later blend goes on from there.
    ViewConfig{.angle = 10, .interpolationSpeed = 1}.Interpolate(last, 0.5f);
    EXPECT_EQ(last->angle, 360);
    // Speed times time is 18 here, but the blend must stop at its goal: 90 lies a quarter turn
    // ahead of 360, at 450.
    ViewConfig{.targetheight = 3, .angle = 90, .interpolationSpeed = 2}.Interpolate(last, 9);
    EXPECT_EQ(last->targetheight, 3);
    EXPECT_EQ(last->angle, 450);
}

TEST_F(BattleCameraTest, MakesRoomForWindowsAtTheSide) {
    camera->zoomRate = 0;
    engine.frames(1);
    Component& bag = *SceneObject::create("bag")->add<Component>();
    Component& store = *SceneObject::create("store")->add<Component>();
    BattleCamera::SetSideMode(bag, true);
    BattleCamera::SetSideMode(store, true);
    BattleCamera::SetSideMode(store, false); // the other one is still there
    const Vector3 aside = placeAfter(10);
    // Half the height that is visible at the distance of the target. Dividing by 360 instead of
    // 180 turns the full field of view into half of it, in radians.
    const float half =
        std::tan(camera->cam()->fieldOfView * 3.14159265f / 360) * Vector3::Distance({5, 4, 0}, {0, 1, 0});
    const float wide = static_cast<float>(Screen::width()) / static_cast<float>(Screen::height());
    // On a wide screen the camera moves aside by a quarter of the visible half width; on an
    // upright one, below, it moves down by a quarter of the half height.
    EXPECT_NEAR(Vector3::Distance(aside, {5, 4, 0}), half * wide / 4, 1e-3);
    Screen::resize(720, 1280);
    const Vector3 below = placeAfter(1);
    EXPECT_NEAR(Vector3::Distance(below, {5, 4, 0}), half / 4, 1e-3);
    EXPECT_LT(below.y, 4) << "the bag lies at the bottom of a phone that is held upright";
    Screen::resize(1280, 720);
    // The window is hidden without a call to SetSideMode, and the room it took must be given back
    // all the same.
    bag.object()->setActive(false);
    EXPECT_EQ(placeAfter(10), Vector3(5, 4, 0));
}

TEST_F(BattleCameraTest, TremblesWhenItsHeroIsStruckUnlessThatIsOff) {
    engine.frames(1);
    const Vector3 still = camera->object()->position();
    const std::vector<CameraShakeData> blow{{0.1f, 0.5f, 0.5f}};
    // The blow begins after 0.1 seconds. Two frames are 0.07 seconds, so nothing moves yet; at ten
    // frames, 0.33 seconds, it shows, and after 22, 0.73 seconds, the camera is back at its exact
    // place.
    camera->shake(blow);
    EXPECT_EQ(placeAfter(2), still) << "not yet";
    engine.frames(8);
    const Vector3 shaken = camera->object()->position();
    EXPECT_NE(shaken, still);
    EXPECT_EQ(shaken.x, still.x);
    EXPECT_EQ(placeAfter(12), still);

    camera->cameraEnable(false); // the battery is saved
    // A shake that is asked for while the camera is off has to be dropped, not made up for when it
    // is on again.
    camera->shake(std::vector<CameraShakeData>{{0, 0.5f, 60}});
    engine.frames(9);
    camera->cameraEnable(true);
    EXPECT_EQ(placeAfter(2), still) << "nobody was there to see it";

    SceneObject::create("modules")->add<Component>()->start(ModuleManager::AddModule<OptionManager>());
    OptionManager::options.cameraShake.set(0);
    camera->shake(blow);
    EXPECT_EQ(placeAfter(9), still);
    // The options are static, so the shake is turned on again for whatever runs next.
    OptionManager::options.cameraShake.set(1);
}

TEST_F(BattleCameraTest, SweepsAroundAVictor) {
    SceneObject* victor = SceneObject::create("victor");
    victor->setPosition({0, 0, 50});
    camera->zoomRate = 0;
    camera->setVictoryTarget(victor);
    EXPECT_EQ(camera->zoomRate, 1);
    EXPECT_NEAR(Vector3::Distance(placeAfter(1), {0, 0, 50}), std::hypot(5.0, 1.0), 1e-3);
    engine.frames(70);
    // The point looked at ends up 1.8 from the victor along z, the way he faces before he is
    // turned.
    EXPECT_EQ(camera->targetPos(), Vector3(0, 0, 51.8f));
    const Vector3 before = camera->object()->position() - camera->targetPos();
    // When he turns by 90 degrees about y, the camera's offset has to turn with him, which carries
    // its old x to -z.
    victor->setRotation(Quaternion::Euler(0, 90, 0));
    const Vector3 after = placeAfter(30) - camera->targetPos();
    EXPECT_NEAR(after.z, -before.x, 0.01f) << "it sees him from the same side";
    camera->setVictoryTarget(nullptr);
    // The height is back after one frame, whereas the distance along x takes up to 90 frames.
    EXPECT_EQ(placeAfter(1).y, 20);
    EXPECT_NEAR(placeAfter(90).x, 25, 1e-2) << "it turns back slowly";
}

TEST_F(BattleCameraTest, ARayGoesThroughTheScreenWhereverTheCameraDraws) {
    engine.frames(1);
    const Ray onScreen = BattleCamera::ScreenPointRenderTargetToRay({100, 100});
    // The point (100, 100) lies outside this 64 by 64 picture. The ray must still be reckoned by
    // the size of the screen, and the camera must keep its target afterwards.
    const Texture mirror(Picture(64, 64));
    camera->cam()->target = const_cast<Texture*>(&mirror);
    EXPECT_EQ(BattleCamera::ScreenPointRenderTargetToRay({100, 100}).direction(), onScreen.direction());
    EXPECT_EQ(camera->cam()->target, &mirror);
}

TEST_F(BattleCameraTest, ACloseUpDarkensTheSceneUntilTheLastOneEnds) {
    camera->endUpdate(false);
    camera->darken = SceneObject::create("darken");
    camera->focusedCamera = SceneObject::create("close")->add<Camera>();
    camera->object()->setPosition({0, 0, 20});
    // Dark means both that the dark sheet is on and that the hero has left layer 0.
    const auto isDark = [&] { return camera->darken->activeSelf() && hero->object()->layer != 0; };
    camera->SetFocus(hero);
    engine.frames(30);
    EXPECT_EQ(camera->focusedTarget(), hero);
    EXPECT_NEAR(camera->object()->position().z, camera->FocusViewConfig.zoomInDist, 0.01f);
    // Starts a second close-up 30 frames after the first. At the next check they are 80 and 50
    // frames old, and 30 frames later the second is 80 as well, so the end of the first must not
    // light the scene early.
    camera->SetFocus(hero);
    engine.frames(50);
    EXPECT_TRUE(isDark()) << "the first one has ended";
    engine.frames(30);
    EXPECT_FALSE(isDark());
    EXPECT_FALSE(camera->focusedTarget());

    camera->SetFocus(hero);
    engine.frames(10);
    EXPECT_TRUE(isDark());
    camera->setVictoryTarget(hero->object());
    EXPECT_FALSE(isDark()) << "also when it is broken off";
}

TEST_F(BattleCameraTest, GoesRoundAPlaceAndComesBack) {
    camera->endUpdate(false);
    const Vector3 from = camera->object()->position();
    camera->start(camera->DoCameraRotEffect({5, 0, 5}, {}));
    // The effect sets off at once, 10 from its centre along z and at height 4.
    EXPECT_LT(Vector3::Distance(camera->object()->position(), {5, 4, 15}), 0.001f);
    engine.frames(30 + 15); // a quarter of the way
    // The expected place is 45 degrees round a circle of radius 10, drawn towards the starting
    // point by the square of a quarter, 1/16. The comparison of x takes absolute distances from
    // the centre, so either direction round will do.
    const Vector3 round =
        Vector3::Lerp({5 + 10 * std::sqrt(0.5f), 4, 5 + 10 * std::sqrt(0.5f)}, from, 1 / 16.0f);
    const Vector3 there = camera->object()->position();
    EXPECT_NEAR(std::abs(there.x - 5), std::abs(round.x - 5), 1.5f);
    EXPECT_NEAR(there.z, round.z, 1.5f);
    engine.frames(50);
    EXPECT_EQ(camera->object()->position(), from);
}

TEST_F(BattleCameraTest, TellsOfASlowDeviceOnceInAWhile) {
    const LogCapture log;
    // Returns the number of notices since the test began, not the new ones, so an unchanged number
    // means silence.
    const auto noticesAfter = [&](float seconds, float frame) {
        for (float passed = 0; passed < seconds; passed += frame) FrameLoop::step(frame);
        return std::ranges::count_if(log.lines(), [](const std::string& line) {
            return line.find("Event Low FPS ave") != std::string::npos;
        });
    };
    EXPECT_EQ(noticesAfter(60, 0.09f), 0);
    // Frames of 0.12 seconds are too slow, those of 0.09 are not. Nine slow seconds bring no
    // notice, and the quick second after them breaks the run, so the eleven that follow must earn
    // it alone.
    EXPECT_EQ(noticesAfter(9, 0.12f), 0);
    EXPECT_EQ(noticesAfter(1, 0.05f), 0);
    EXPECT_EQ(noticesAfter(11, 0.12f), 1);
    EXPECT_EQ(noticesAfter(60, 0.12f), 1);
    // Together with the slow minute before, this brings the time since the first notice to about
    // 1800 seconds. A new one then needs a fresh slow stretch: 5 seconds are too few, 15 are
    // enough.
    noticesAfter(1738, 0.05f);
    EXPECT_EQ(noticesAfter(5, 0.12f), 1) << "what was slow half an hour ago is over";
    EXPECT_EQ(noticesAfter(10, 0.12f), 2);
}

} // namespace
} // namespace game
