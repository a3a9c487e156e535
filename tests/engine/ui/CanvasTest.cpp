/*
 * Checks how a canvas fits its reference size to the screen, and that a canvas in the world is hit
 * where the camera shows it.
 */
#include "engine/ui/Canvas.h"

#include "engine/device/Screen.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(Canvas, GrowsWithTheScreen) {
    TestEngine engine;
    SceneObject* object = SceneObject::create("canvas", nullptr);
    object->setActive(false);
    object->need<Canvas>().reference = {1280, 720};
    object->setActive(true);
    Screen::resize(2560, 1600);
    // The smaller ratio counts: 2560 / 1280 = 2 against 1600 / 720 = 2.22, so the height becomes
    // 1600 / 2 = 800. Upright, the reference is turned to 720 by 1280.
    EXPECT_FLOAT_EQ(Canvas::of(*object)->scaleFactor(), 2);
    EXPECT_EQ(Rect::of(*object).size(), Vector2(1280, 800));
    Screen::resize(1440, 2560);
    EXPECT_EQ(Rect::of(*object).size(), Vector2(720, 1280)) << "a phone is held upright";
    Screen::resize(1280, 720);
    EXPECT_EQ(Rect::of(*object).size(), Vector2(1280, 720));
}

TEST(Canvas, IsHitWhereTheCameraSeesItInTheWorld) {
    TestEngine engine;
    auto* camera = SceneObject::create("camera")->add<Camera>();
    SceneObject* object = SceneObject::create("canvas");
    auto* canvas = object->add<Canvas>();
    canvas->mode = Canvas::Mode::World;
    object->add<Image>();
    Rect::of(*object).setSize({2, 2});
    object->setPosition({3, 0, 10});
    // The canvas is 2 wide around x = 3 and ends at 4, so 3.9 hits and 4.1 misses.
    const Vector2 at = camera->toScreen({3.9f, 0.9f, 10});
    EXPECT_EQ(canvas->toScreen({3.9f, 0.9f, 10}), at);
    ASSERT_EQ(Pointer::hits(at).size(), 1U);
    EXPECT_TRUE(Pointer::hits(camera->toScreen({4.1f, 0.9f, 10})).empty());
    camera->object()->setRotation(Quaternion::Euler(0, 180, 0)); // it lies behind
    EXPECT_TRUE(Pointer::hits(at).empty());
}

} // namespace
} // namespace game
