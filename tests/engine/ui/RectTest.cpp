/*
 * Checks that sizes, corners and positions of nested rects are right as soon as they are read: no
 * frame runs in between. Moving, reparenting and turning must agree with the anchors in the same
 * way.
 */
#include "engine/ui/Rect.h"

#include <gtest/gtest.h>

#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(Rect, FollowsFromTheParentAtOnce) {
    TestEngine engine;
    engine.canvas()->setLocalScale({2, 2, 1}); // it still covers the screen, by 640 x 360
    SceneObject* panel = SceneObject::create("panel", engine.canvas());
    SceneObject* badge = SceneObject::create("badge", panel);
    Rect &outer = Rect::of(*panel), &inner = Rect::of(*badge);
    outer.place("left 20 right 20 top 10 height 100");
    inner.place("right 5 width 30 bottom 5 height 20");
    EXPECT_EQ(outer.size(), Vector2(600, 100));
    // Counted from the upper right corner of a 1280 x 720 screen, doubled by the scale of the
    // canvas. The lower edge of the panel is 10 + 100 below the top, the badge 5 above that.
    EXPECT_EQ(inner.min(), Vector2(1280 - 2 * (20 + 5 + 30), 720 - 2 * (10 + 100 - 5)));

    badge->setLocalPosition({0, 0, 0}); // on the panel's pivot, the middle of its upper edge
    // The badge is anchored to the lower right corner of the panel. Seen from there, the middle of
    // the upper edge is 300 to the left and 100 up.
    EXPECT_EQ(inner.anchoredPosition, Vector2(-300, 100));
    inner.anchoredPosition.x -= 7;
    EXPECT_EQ(badge->localPosition(), Vector3(-7, 0, 0));
    const Vector3 place = badge->position();
    // A new parent leaves it where it is in the world.
    badge->setParent(engine.canvas());
    EXPECT_EQ(badge->position(), place);
    EXPECT_TRUE(inner.contains(inner.center()));
    badge->setLocalRotation(Quaternion::Euler(0, 0, 90));
    // The badge hangs by its lower right corner. A quarter turn takes it from above that corner to
    // below it, so a point just above is no longer inside; an upright box around it would not
    // notice.
    EXPECT_FALSE(inner.contains(Vector2(place) + Vector2(-4, 4)));
}

} // namespace
} // namespace game
