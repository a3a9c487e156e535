/*
 * Tests projectiles that travel to a target, through several or from one to the next, and checks
 * when and in which order they hit. The bear stands 8 m away and the speed is 8 m/s, so a plain
 * flight takes one second and the other times follow from distance divided by speed. Where a kind
 * has a duration of its own, that one may replace the flight time.
 */
#include "battle/projectiles/ChainProjectile.h"
#include "battle/projectiles/DirectProjectiles.h"
#include "battle/projectiles/PierceProjectile.h"
#include "core/random/MersenneTwister.h"
#include "tests/battle/projectiles/ProjectileBattle.h"

namespace game {
namespace {

using namespace ProjectileKinds;
using testing::ElementsAre;
using testing::IsEmpty;

class FlyingProjectilesTest : public ProjectileBattle {};

TEST_F(FlyingProjectilesTest, StrikeInTheirTime) {
    // Shoots with whatever the data holds at the moment of the call, so each change above a call
    // applies to it and to the later ones.
    const auto hitAfter = [&](const char* time) {
        EXPECT_THAT(fly(*shoot()), ElementsAre(time + std::string(" hits 0,8"))) << time;
    };
    hitAfter("1");
    data._speed = 0;
    hitAfter("0.125");
    data._speed = 8;
    kind<Lightning>().duration = 0.5f;
    hitAfter("0.5");
    // A negative duration means none is set and the flight time of 1 s counts again, whereas 0 for
    // the laser below means a hit in the first step.
    kind<Lightning>().duration = -1;
    hitAfter("1");
    kind<Laser>().duration = 0.25f;
    hitAfter("0.25");
    kind<Laser>().duration = 0;
    hitAfter("0.125");
    kind<ThrowMarble>();
    hitAfter("1");
}

TEST_F(FlyingProjectilesTest, CurvedMissilesDifferWithinTheirRanges) {
    // The speed lies between 8 - 4 and 8 + 4, so 8 m take from 8 / 12 to 8 / 4 = 2 seconds. The
    // fixed seed makes the fifty draws repeatable.
    kind<CurvedMissile>().speedRandomRange = 4;
    MersenneTwister::instance.Initialize(1);
    std::set<float> durations;
    for (int32_t i = 0; i < 50; ++i) {
        const auto missile = shoot();
        EXPECT_GE(missile->getDuration(), 8 / 12.0f);
        EXPECT_LE(missile->getDuration(), 2);
        EXPECT_LE(std::fabs(missile->fireAngle()), 45);
        durations.insert(missile->getDuration());
    }
    EXPECT_GT(durations.size(), 10u);
}

TEST_F(FlyingProjectilesTest, LifeIsDrainedOnceAndFliesBack) {
    kind<BloodSucking>();
    const auto blood = shoot();
    blood->advance(0);
    EXPECT_THAT(heard->events, ElementsAre("hits 0,8"));
    EXPECT_EQ(blood->getPos(), bear.getPos());
    EXPECT_THAT(fly(*blood), IsEmpty());
    EXPECT_EQ(blood->getPos(), wolf.getPos());
}

TEST_F(FlyingProjectilesTest, AChainGoesToTheNearestOneLeft) {
    row->maxNumTargets = 20;
    enemyAt({4, 0, 8});
    enemyAt({2, 0, 8});
    enemyAt({-2, 0, 8}); // as near, but later in the search
    enemyAt({0, 0, 14});
    auto& chain = kind<Chain>();
    chain.maxBounce = 1;
    EXPECT_THAT(fly(*shoot()), ElementsAre("1 hits 0,8"));
    // The first hit counts as a bounce, so 3 allows two more targets. Each is 2 m from the last,
    // 0.25 s at 8 m/s, and no target is chosen twice.
    chain.maxBounce = 3;
    EXPECT_THAT(fly(*shoot()),
                ElementsAre("1 hits 0,8", "1 fired 0", "1.25 hits 2,8", "1.25 fired 0", "1.5 hits 4,8"));
    chain.maxBounce = 9;
    // Seven entries are four hits with three new starts between them; the enemy at 14 stays out of
    // reach.
    EXPECT_EQ(fly(*shoot()).size(), 7u) << "four of them are near enough";
}

TEST_F(FlyingProjectilesTest, AChainPassesOverTheGone) {
    kind<Chain>().dmgRadius = 1;
    const uint64_t next = enemyAt({2, 0, 8}).getUid();
    enemyAt({4, 0, 8});
    enemyAt({4.5f, 0, 8});
    const auto chain = shoot();
    fly(*chain, 0.5f);
    // Leaves while the chain is still on its way to the bear, so the next target is picked at the
    // hit: 4 m away, 0.5 s later. The damage radius can strike a unit again, as the last two hits
    // show.
    battle.world.removeEntity(next);
    chain->done = true; // means nothing to it
    EXPECT_THAT(fly(*chain), ElementsAre("0.5 hits 0,8", "0.5 fired 0", "1 hits 4,8", "1 hits 4.5,8",
                                         "1 fired 0", "1.125 hits 4,8", "1.125 hits 4.5,8"));
}

TEST_F(FlyingProjectilesTest, PiercesAllOnItsLineOnce) {
    row->maxNumTargets = 20;
    enemyAt({0.5f, 0, 4});
    enemyAt({2, 0, 4});
    enemyAt({0, 0, 12});
    enemyAt({0, 0, 20});
    auto& pierce = kind<Pierce>();
    pierce.pierceDist = 16;
    EXPECT_THAT(fly(*shoot()), ElementsAre("0.5 hits 0.5,4", "1 hits 0,8", "1.5 hits 0,12"));
    pierce.maxHitCount = 2;
    EXPECT_THAT(fly(*shoot()), ElementsAre("0.5 hits 0.5,4", "1 hits 0,8"));
    // A target at the shooter's own place gives no direction, so the shot follows where the wolf
    // faces, for the full 16 m.
    const auto atItsFeet = shoot(SkillTarget(wolf.getPos()));
    EXPECT_EQ(atItsFeet->getTargetPosition(), Vector3(0, 0, 16));
}

} // namespace
} // namespace game
