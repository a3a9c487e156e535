/*
 * Checks components that move things by themselves: locked rotations, pictures that run through
 * sheets or scroll, turning by hand, signs that face the camera and idle animations. Each test
 * sets up a component on a scene object, runs a number of frames and compares rotation, offset or
 * clip with where it should be by then. Where two components write to the same picture, the first
 * one is switched off before the second is looked at. Several tests switch an object off and on,
 * as the pool does, to see that it starts afresh.
 */
#include "client/app/modules/ModuleManager.h"
#include "client/battle/presentation/motion/AnimationObjectLoop.h"
#include "client/battle/presentation/motion/AutoRotation.h"
#include "client/battle/presentation/motion/BillBoardObject.h"
#include "client/battle/presentation/motion/EffectCtrl.h"
#include "client/battle/presentation/motion/LockRotate.h"
#include "client/battle/presentation/motion/ParticleSystemLayoutOrderAutomatic.h"
#include "client/battle/presentation/motion/RawImageAnimations.h"
#include "client/battle/presentation/motion/UVAnimations.h"
#include "engine/device/Input.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Particles.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class MotionTest : public testing::Test {
protected:
    TestEngine engine;
    SceneObject* const thing = SceneObject::create("thing");
};

TEST_F(MotionTest, LockedObjectsDoNotTurnWithTheirHolders) {
    SceneObject::create("modules")->add<Component>()->start(ModuleManager::AddModule<LockRotate>());
    SceneObject* const effect = SceneObject::create("effect", thing);
    LockRotate::add(effect, Quaternion::Euler(0, 45, 0));
    thing->setRotation(Quaternion::Euler(0, 90, 0));
    engine.frames(1);
    EXPECT_NEAR(effect->rotation().eulerAngles().y, 45, 0.01f);
    effect->setActive(false);
    engine.frames(1);
    effect->setActive(true);
    thing->setRotation(Quaternion::Euler(0, 180, 0));
    engine.frames(1);
    // Being switched off has ended the lock. The effect had turned by 45 - 90 = -45 against its
    // holder, and that is now kept: 180 - 45 = 135.
    EXPECT_NEAR(effect->rotation().eulerAngles().y, 135, 0.01f) << "the pool has had it meanwhile";
    // The module goes before the second half, where LockRotateElem has to hold the rotation
    // without it.
    ModuleManager::Release();

    auto* const lock = thing->add<LockRotateElem>();
    // With x and z free only y is held: from (10, 30, 0) the object goes to (10, 90, 0) and keeps
    // its tilt of 10.
    lock->lockX = lock->lockZ = false;
    lock->angles = {0, 90, 0};
    thing->setRotation(Quaternion::Euler(10, 30, 0));
    engine.frames(2);
    EXPECT_LT(Quaternion::Angle(thing->rotation(), Quaternion::Euler(10, 90, 0)), 0.1f);
}

TEST_F(MotionTest, ASheetPlaysToItsEnd) {
    Material sheet;
    auto* const renderer = thing->add<MeshRenderer>();
    renderer->materials = {&sheet};
    auto* const effect = thing->add<EffectCtrl>();
    effect->UseSpriteAnimation = true;
    effect->uvsprite_FrameSpeed = 10;
    effect->uvsprite_Loop = effect->uvsprite_LastFrameView = false;
    // Collects each new offset once. The loop also stops when the object switches itself off,
    // which it does after the last picture because neither looping nor staying on that picture is
    // wanted.
    std::vector<Vector2> shown;
    for (int i = 0; i < 20 && thing->activeSelf(); ++i) {
        engine.frames(1);
        const Vector2 at = renderer->material()->texture().offset;
        if (shown.empty() || shown.back() != at) shown.push_back(at);
    }
    // The sheet has two columns and two rows. Offsets count from below, so the upper row at 0.5
    // comes first.
    EXPECT_EQ(shown, (std::vector<Vector2>{{0, 0.5f}, {0.5f, 0.5f}, {0, 0}, {0.5f, 0}}));
    EXPECT_FALSE(thing->activeSelf());
    effect->restart(); // the pool lends it again
    engine.frames(2);
    EXPECT_TRUE(thing->activeSelf());
    EXPECT_EQ(renderer->material()->texture().offset, shown[0]);
    // The renderer's own copy is scaled to one tile, the shared sheet is left alone.
    EXPECT_EQ(sheet.texture().scale, Vector2(1, 1)) << "others show it, too";
}

TEST_F(MotionTest, APictureScrollsOrShowsItsTiles) {
    SceneObject* const element = SceneObject::create("element", engine.canvas());
    RawImage& image = element->need<RawImage>();
    auto* const scroll = element->add<RawImageScrollAnimation>();
    engine.frames(16);
    EXPECT_NEAR(image.from.x, 0.5f, 0.04f);
    // Scrolling moves both corners alike, so the width of the part shown stays 0.2.
    EXPECT_NEAR(image.to.x - image.from.x, 0.2f, 1e-5f);
    // Both animations write to the same image.
    scroll->setEnabled(false);

    auto* const tiles = element->add<RawImageTileAnimation>();
    tiles->uvTieX = 4;
    tiles->duration = 2;
    tiles->loop = false;
    tiles->Play();
    engine.frames(20);
    // Four tiles in 2 seconds take 0.5 each, so the second one is shown, at 1 / 4. After the end
    // the last one stays, at 3 / 4.
    EXPECT_EQ(image.from, Vector2(0.25f, 0));
    engine.frames(50);
    EXPECT_EQ(image.from, Vector2(0.75f, 0));
    EXPECT_FALSE(tiles->isPlaying());
    EXPECT_EQ(tiles->GetIndexFromTime(1.2f), 2);
    // 1.2 / 0.5 is 2.4, which gives tile 2. Past the end the index is 4, one behind the last tile.
    EXPECT_EQ(tiles->GetIndexFromTime(9), 4);
}

// A sheet of 4 columns and 2 rows, and a picture that runs.
TEST_F(MotionTest, SoDoThingsInTheScene) {
    auto* const renderer = thing->add<MeshRenderer>();
    Material sheet;
    renderer->materials = {&sheet};
    const auto offset = [&] { return renderer->material()->texture().offset; };
    auto* const tiles = thing->add<UVTileAnimation>();
    tiles->uvTieX = 4;
    tiles->uvTieY = 2;
    tiles->time = 2;
    engine.frames(1);
    EXPECT_EQ(offset(), Vector2(0, 0.5f));
    EXPECT_EQ(renderer->material()->texture().scale, Vector2(0.25f, 0.5f));
    engine.frames(19); // five eighths of a second
    // Five eighths of a second have led to tile 5 of 8. Its column is 5 % 4 = 1, so u is 0.25; its
    // row is 5 / 4 = 1, the lower one, so v is 0.
    EXPECT_EQ(offset(), Vector2(0.25f, 0));
    engine.frames(41);
    EXPECT_FALSE(tiles->isPlaying());
    thing->setActive(false);
    thing->setActive(true); // the pool lends it again
    engine.frames(5);
    // It has begun again from the first tile and is at the second one, still in the upper row.
    EXPECT_EQ(offset(), Vector2(0.25f, 0.5f));
    tiles->setEnabled(false);
    tiles->customLength = true;
    tiles->length = {0.1f, 0.2f, 0.3f};
    // With lengths of their own the second tile lasts from 0.1 to 0.1 + 0.2 = 0.3, and 0.25 lies
    // in it.
    EXPECT_EQ(tiles->GetIndexFromTime(0.25f), 1);

    auto* const scroll = thing->add<UVScrollAnimation>();
    engine.frames(16);
    EXPECT_NEAR(offset().x, 0.5f, 0.05f);
    engine.frames(30);
    // The offset does not wrap at 1. It is held below 1024, though, as the high speed shows.
    EXPECT_NEAR(offset().x, 1.5f, 0.05f);
    scroll->speed.x = 6000; // as after hours
    engine.frames(30);
    EXPECT_LT(offset().x, 1024);
    scroll->Stop();
    EXPECT_EQ(offset(), Vector2());
    // There is no renderer on this object, so the animation switches itself off.
    auto* const lost = SceneObject::create("nothing")->add<UVTileAnimation>();
    engine.frames(1);
    EXPECT_FALSE(lost->enabled());
}

TEST_F(MotionTest, ThingsOnShowTurnByThemselvesOrByHand) {
    auto* const turning = thing->add<AutoRotation_p>();
    engine.frames(31);
    EXPECT_NEAR(turning->rotationAngle(), 100, 4);
    Input::movePointer({300, 0});
    Input::press(Key::pointer);
    // This frame lets the component take note of where the pointer went down.
    engine.frames(1);
    const float before = turning->rotationAngle();
    Input::movePointer({250, 0});
    engine.frames(5);
    // The pointer went 50 to the left, which turns the thing by 50 the other way. While it is held
    // it does not turn by itself, or the five frames would add to that.
    EXPECT_NEAR(turning->rotationAngle(), before + 50, 0.01f);
    Input::release(Key::pointer);
    engine.frames(30);
    // From about 150 it goes on past 180 and continues from -180, so the angle is negative.
    EXPECT_LT(turning->rotationAngle(), 0) << "on from the other end";
}

TEST_F(MotionTest, FindTheirPlaceBeforeCamerasAndOnCanvases) {
    SceneObject* const eye = SceneObject::create("eye");
    eye->add<Camera>();
    eye->setPosition({0, 0, -10});
    auto* const sign = thing->add<BillBoardObject>();
    sign->linkObj = SceneObject::create("sign");
    sign->moveOffset = 3;
    engine.frames(2);
    // The sign stands 3 units from its holder towards the camera at -10.
    EXPECT_EQ(sign->linkObj->position(), Vector3(0, 0, -3));

    engine.canvas()->get<Canvas>()->sortingOrder = 5;
    // Created inactive, so that the value below is set before the component wakes. No frame
    // follows: the order is worked out on activation, as 5 + 2 = 7.
    auto* const sparks = new SceneObject("sparks", engine.canvas(), false);
    auto* const particles = sparks->add<Particles>();
    sparks->add<ParticleSystemLayoutOrderAutomatic>()->canvasByOrderInLayoutValue = 2;
    sparks->setActive(true);
    EXPECT_EQ(particles->sortingOrder, 7);
}

TEST_F(MotionTest, StandsAboutInItsOwnWays) {
    AnimationClip clip;
    clip.length = 1;
    auto* const ani = thing->add<Animation>();
    for (const char* const name : {"Idle", "Idle02", "Idle03"}) ani->add(&clip, name);
    auto* const loop = SceneObject::create("stander")->add<AnimationObjectLoop>();
    loop->objA = thing;
    loop->playAnimation(3);
    EXPECT_TRUE(ani->playing("Idle03"));
    engine.frames(1);
    // Asking again for what already plays must not keep it from going back to Idle when the clip
    // of one second is over.
    loop->playAnimation(3);
    engine.frames(35);
    EXPECT_TRUE(ani->playing("Idle"));
    // With these rates Idle02 is the one that has to come up next.
    loop->RunRate_2 = 100;
    loop->RunRate_3 = 0;
    EXPECT_TRUE(engine.until([&] { return ani->playing("Idle02"); }, 7));
}

} // namespace
} // namespace game
