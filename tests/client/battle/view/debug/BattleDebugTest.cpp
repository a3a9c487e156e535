/*
 * Checks the drawing aids of a battle view: shapes drawn through one shared renderer, a tile that
 * switches between two objects, and a marker that takes over a monster's position. The first test
 * draws five shapes in a row and then picks them from the renderer's list by place, so their order
 * matters. The second plays a field and waits until marker and monster meet.
 */
#include "client/battle/view/Combatant.h"
#include "client/battle/view/debug/BattleDebugRenderer.h"
#include "client/battle/view/debug/DebugTile.h"
#include "client/battle/view/debug/SyncTestor.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(BattleDebug, ShapesAreThereForThreeSeconds) {
    TestEngine engine;
    BattleDebugRenderer& renderer = BattleDebugRenderer::instance();
    EXPECT_EQ(&renderer, &BattleDebugRenderer::instance());
    const std::tuple<float, bool, float, float> boxes[] = {
        {60, true, -20, 40}, {60, false, -30, 30}, {30, true, -15, 15}};
    for (const auto& [width, isLong, left, right] : boxes) {
        // A long box of 60 reaches from -20 to 40, a third behind its origin. The same width
        // without the flag is centred, and so is a width of 30 with it.
        renderer.DrawBox(0, 0, width, 10, 0, isLong);
        const auto& points = renderer.primitives().back()->object()->get<Line>()->points;
        EXPECT_EQ(points.front(), Vector3(left, 0.1f, -5)) << width;
        EXPECT_EQ(points.at(2), Vector3(right, 0.1f, 5)) << width;
        EXPECT_EQ(points.back(), points.front());
    }
    renderer.DrawCircle(3, 4, 2);
    const auto& ring = renderer.primitives().back()->object()->get<Line>()->points;
    EXPECT_EQ(ring.size(), 21u);
    for (const Vector3& each : ring) EXPECT_NEAR(Vector3::Distance(each, {3, 0.1f, 4}), 2, 1e-4f);
    renderer.DrawLine({}, {1, 0, 0});
    const auto all = renderer.primitives();
    // Three boxes and the circle come before the line, which makes it the fifth shape, and ids
    // rise by one with each.
    EXPECT_EQ(all[4]->id, all[0]->id + 4);
    renderer.Remove(all[4]->id);
    engine.frames(88);
    // The line went by its id, the other four still stand after 88 frames and are gone after 93.
    EXPECT_EQ(renderer.primitives().size(), 4u);
    engine.frames(5);
    EXPECT_TRUE(renderer.primitives().empty());

    auto& tile = *SceneObject::create("tile")->add<DebugTile>();
    tile.red = SceneObject::create("red");
    tile.green = SceneObject::create("green");
    tile.SetCollision(0);
    EXPECT_TRUE(tile.red->activeSelf() && !tile.green->activeSelf());
    tile.SetCollision(-1);
    EXPECT_TRUE(!tile.red->activeSelf() && tile.green->activeSelf());
}

TEST(SyncTestor, StandsWhereTheServerHasAMonster) {
    PlayedField play("WolfMeadow");
    play.keepPeace();
    const Combatant& wolf = *play.nearest("Wolf");
    auto* const mark = SceneObject::create("mark")->add<SyncTestor>();
    mark->monsterUid = wolf.getUid();
    const auto isThere = [&] {
        return Vector3::Distance(mark->object()->position(), wolf.monster()->getPos()) < 0.1f;
    };
    // The mark must start elsewhere, or the wait below would prove nothing.
    EXPECT_FALSE(isThere());
    EXPECT_TRUE(play.client.until(isThere, 5));
}

} // namespace
} // namespace game
