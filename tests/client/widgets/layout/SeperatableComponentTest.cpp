/*
 * Follows an element that SeperatableComponent takes from its owner and hangs under another layer.
 * The fixture builds an inactive owner with one element, and the tests then call SetParent(),
 * show, move, hide or destroy the owner and look at the parent, corner and active state of the
 * element. One test sets traceHierachy and syncPos, the other leaves both as they are, and this
 * decides when the element moves over and what it shares with its owner.
 */
#include "client/widgets/layout/SeperatableComponent.h"

#include <gtest/gtest.h>

#include "tests/support/TestEngine.h"

namespace game {
namespace {

class Seperatable : public testing::Test {
protected:
    // Makes the owner with an element of 40 x 20 in its upper left corner.
    Seperatable() {
        owner->add<SeperatableComponent>();
        Rect::of(*owner).place("left 100 top 100 width 200 height 100");
        Rect::of(*element).place("left 0 top 0 width 40 height 20");
        lifter().seperatables = {element};
    }
    SeperatableComponent& lifter() const { return *owner->get<SeperatableComponent>(); }
    Vector2 corner() const { return Rect::of(*element).min(); }
    void move(float x) { Rect::of(*owner).anchoredPosition.x += x; }

    // Members are made from the top down: layer and owner need the canvas of the engine, and
    // element needs owner. The owner starts inactive so that a test can set the flags before it is
    // shown.
    TestEngine engine;
    SceneObject* layer = SceneObject::create("layer", engine.canvas());
    SceneObject* owner = new SceneObject("owner", engine.canvas(), false);
    Ref<SceneObject> element = SceneObject::create("element", owner);
};

TEST_F(Seperatable, StaysOverItsPlace) {
    lifter().traceHierachy = lifter().syncPos = true;
    lifter().SetParent(layer);
    EXPECT_EQ(element->parent(), owner) << "until it is shown";
    const Vector2 before = corner();
    owner->setActive(true);
    EXPECT_EQ(element->parent(), layer);
    EXPECT_EQ(corner(), before);
    move(50);
    engine.frames(1);
    EXPECT_EQ(corner(), before + Vector2(50, 0));
    EXPECT_EQ(Rect::of(*element).size(), Vector2(40, 20));

    // Without syncPos the element stays at +50 while its owner goes on to +100. Hiding and showing
    // the owner makes it catch up.
    lifter().syncPos = false;
    engine.frames(1);
    move(50);
    engine.frames(1);
    EXPECT_EQ(corner(), before + Vector2(50, 0)) << "only when it is shown again";
    owner->setActive(false);
    EXPECT_FALSE(element->activeSelf());
    owner->setActive(true);
    engine.frames(1);
    EXPECT_EQ(corner(), before + Vector2(100, 0));

    lifter().release();
    EXPECT_EQ(element->parent(), owner);
    EXPECT_EQ(corner(), before + Vector2(100, 0));
}

TEST_F(Seperatable, GoesWithItsOwner) {
    // Here the flags are not set, so the element changes its parent at once and stays visible when
    // the owner is hidden.
    lifter().SetParent(layer);
    EXPECT_EQ(element->parent(), layer) << "without being shown";
    EXPECT_TRUE(lifter().getPivot(*element));
    owner->setActive(true);
    owner->setActive(false);
    EXPECT_TRUE(element->activeSelf());
    owner->destroyNow();
    engine.frames(1);
    // The Ref turns empty once the element is destroyed, although it hung under the layer and not
    // under its owner.
    EXPECT_FALSE(element);
}

} // namespace
} // namespace game
