/*
 * Checks that an effect appears when the hero is near the edge of a dungeon, and that an open
 * field has none.
 */
#include "client/battle/view/stage/BattleStageAreaEffect.h"

#include "battle/world/BattleWorld.h"
#include "data/field/FieldData.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

TEST(BattleStageAreaEffect, ShowsNearTheEdge) {
    TestClient client;
    FieldData field;
    field.sizex = field.sizez = 40;
    field.type = BattleType::NormalDungeon;
    const BattleWorld world(field);
    // The effect's callback reads this by reference, so each change counts from the next frame on.
    std::optional<Vector3> hero;
    BattleStageAreaEffect::Set(world, [&] { return hero; });
    BattleStageAreaEffect* const effect = BattleStageAreaEffect::instance();
    ASSERT_TRUE(effect->material());
    const auto showsAt = [&](int32_t x, int32_t y) {
        hero = world.convertToScreenPos({x, y});
        client.frames(1);
        return effect->state() && effect->material();
    };
    // On a field of 40 the effect covers five cells at a side: 0 to 4 and 35 to 39.
    EXPECT_TRUE(showsAt(4, 10));
    EXPECT_FALSE(showsAt(5, 10));
    EXPECT_TRUE(showsAt(35, 10));
    EXPECT_FALSE(showsAt(34, 34));
    EXPECT_TRUE(showsAt(20, 36));
    hero.reset();
    client.frames(1);
    EXPECT_FALSE(effect->state());

    FieldData meadow;
    meadow.type = BattleType::Field;
    const BattleWorld open(meadow);
    BattleStageAreaEffect::Set(open, [] { return std::nullopt; });
    // Set takes the former instance away, so the effect pointer above must not be used from here
    // on.
    EXPECT_FALSE(BattleStageAreaEffect::instance());
}

} // namespace
} // namespace game
