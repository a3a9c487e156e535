/*
 * Sends an effect through its byte form and back and compares the fields.
 */
#include "core/effects/EffectDataOld.h"

#include "tests/support/RecordBytes.h"

namespace game {
namespace {

TEST(EffectDataOld, KeepsWhetherItHasAPlace) {
    EffectDataOld effect;
    effect.eff = ResourcePath("effect/hit.prefab");
    // Made absent on purpose, which has to survive the trip. `count` and `scale` are left alone to
    // check their defaults.
    effect.pos = {};
    effect.rot = Vec3{0, 90, 0};

    const std::shared_ptr<EffectDataOld> copy = roundTrip(effect);
    EXPECT_EQ(copy->eff, effect.eff);
    EXPECT_EQ(copy->count, 1);
    EXPECT_TRUE(copy->pos.absent());
    EXPECT_EQ(copy->rot, effect.rot);
    EXPECT_EQ(copy->scale, Maybe<Vec3>(Vec3::one));
}

} // namespace
} // namespace game
