/*
 * Tests projectiles that act on a place or on several targets over time: rains, volleys, lasting
 * areas, mines, bombs and sweeps. A test picks a kind, changes the numbers of its data through the
 * returned reference, shoots, and lets the projectile fly in steps of an eighth of a second. The
 * result is a list of texts, each a time followed by what happened, which is compared as a whole
 * or by its times alone. Enemies placed in one test stay for its later shots, so the order of the
 * steps within a test matters.
 */
#include "battle/projectiles/BombProjectiles.h"
#include "battle/projectiles/LastingProjectiles.h"
#include "battle/projectiles/SalvoProjectiles.h"
#include "battle/projectiles/SweepProjectile.h"
#include "core/time/GameTime.h"
#include "tests/battle/projectiles/ProjectileBattle.h"

namespace game {
namespace {

using namespace ProjectileKinds;
using testing::ElementsAre;
using testing::IsEmpty;

class AreaProjectilesTest : public ProjectileBattle {
protected:
    // Enough for all the enemies that a test places, so that radius, angle and time decide who is
    // hit and not the limit on targets.
    AreaProjectilesTest() { row->maxNumTargets = 20; }

    // When something happened, in the order of the events.
    static std::vector<std::string> timesOf(const std::vector<std::string>& course, std::string_view event) {
        std::vector<std::string> times;
        for (const std::string& step : course) {
            // A step reads like "0.5 spawnmissile 0,8": what stands before the first space is the
            // time.
            if (step.find(event) != std::string::npos) times.push_back(step.substr(0, step.find(' ')));
        }
        return times;
    }
};

TEST_F(AreaProjectilesTest, ArrowsFallOneAfterTheOther) {
    auto& rain = kind<ArrowRain>();
    // Four arrows in 2 seconds fall 0.5 s apart, and each one hits 0.25 s after it appeared.
    rain.arrowNum = 4;
    rain.duration = 2;
    rain.arrowDmgDelay = 0.25f;
    rain.radius = 2;
    const auto course = fly(*shoot());
    EXPECT_THAT(timesOf(course, "spawnarrow"), ElementsAre("0.5", "1", "1.5", "2"));
    EXPECT_THAT(timesOf(course, "hits"), ElementsAre("0.75", "1.25", "1.75", "2.25"));

    // Without a duration all arrows are due at 0 and appear in the first step, at 0.125. Their
    // delay counts from when they were due, which gives hits at 0.25 and not at 0.375.
    rain.duration = 0;
    const auto atOnce = fly(*shoot());
    EXPECT_THAT(timesOf(atOnce, "spawnarrow"), ElementsAre("0.125", "0.125", "0.125", "0.125"));
    EXPECT_THAT(timesOf(atOnce, "hits"), ElementsAre("0.25", "0.25", "0.25", "0.25"));
}

TEST_F(AreaProjectilesTest, ArrowsFallAtTheSamePlacesEverywhere) {
    kind<ArrowRain>().duration = 0;
    const auto places = [&](float x) {
        const auto rain = shoot(SkillTarget(Vector3(x, 0, 0)));
        // Drops what was told while shooting. The step of zero seconds then brings out all ten
        // arrows, as the duration is 0.
        heard->events.clear();
        rain->advance(0);
        return heard->events;
    };
    const auto first = places(0);
    EXPECT_EQ(first.size(), 10u);
    EXPECT_NE(first[0], first[1]);
    EXPECT_EQ(places(0), first);
    EXPECT_NE(places(1), first);
}

TEST_F(AreaProjectilesTest, ARainWithoutPlacesEndsAllTheSame) {
    auto& rain = kind<ArrowRain>();
    // The bytes are written while the rain has no arrows, then read while the data asks for four.
    // The reader must cope with fewer places than arrows and still come to its end.
    rain.arrowNum = 0;
    const auto sent = shoot();
    rain.arrowNum = 4;
    const auto read = make();
    ASSERT_TRUE(read->Read(sent->Write()));
    EXPECT_THAT(fly(*read), IsEmpty());
    EXPECT_TRUE(read->isDone());
    EXPECT_EQ(GameTime::ticksToSec(read->elapsedTicks()), 4);
}

TEST_F(AreaProjectilesTest, EachMissileHasItsOwnTarget) {
    auto& volley = kind<MultiMissile>();
    // Three missiles in 1.5 seconds start 0.5 s apart and need 0.25 s each. The bear is the one
    // enemy here, so all three go to it.
    volley.count = 3;
    volley.duration = 1.5f;
    volley.arrowDelay = 0.25f;
    EXPECT_THAT(fly(*shoot()), ElementsAre("0.5 spawnmissile 0,8", "0.75 hits 0,8", "1 spawnmissile 0,8",
                                           "1.25 hits 0,8", "1.5 spawnmissile 0,8", "1.75 hits 0,8"));
    volley.duration = 0;
    EXPECT_THAT(timesOf(fly(*shoot()), "hits"), ElementsAre("0.25", "0.25", "0.25"));
    // The target leaves after the shot but before the first missile starts: nothing is spawned,
    // yet the volley must end.
    const auto late = shoot();
    battle.world.removeEntity(bear.getUid());
    EXPECT_THAT(fly(*late), IsEmpty());
    EXPECT_TRUE(late->isDone());
}

TEST_F(AreaProjectilesTest, AnAreaHurtsOnceInEachInterval) {
    data._speed = 0;
    auto& dot = kind<ProjectileKinds::Dot>();
    dot.range = 1;
    enemyAt({3, 0, 8});
    EXPECT_THAT(fly(*shoot()), ElementsAre("0.5 hits 0,8", "1 hits 0,8", "1.5 hits 0,8", "2 hits 0,8"));

    const auto late = shoot();
    // Stops short of the first hit at 0.5. The long step then runs from 0.375 to 1.375 and passes
    // both 0.5 and 1, but yields one hit.
    fly(*late, 0.375f);
    late->advance(1);
    EXPECT_THAT(heard->events, ElementsAre("hits 0,8")) << "one for a frame, however long";

    // For friends the area finds the shooter itself, which therefore has to stand in it; the bear
    // at the same place is an enemy and is left out.
    row->applyType = MonsterSkillApplyType::Friend;
    wolf.setPos({0, 0, 8});
    EXPECT_THAT(timesOf(fly(*shoot()), "hits"), ElementsAre("0.5", "1", "1.5", "2"));
    row->applyType = MonsterSkillApplyType::Enemy;
    dot.interval = 0;
    EXPECT_THAT(fly(*shoot()), IsEmpty());
}

TEST_F(AreaProjectilesTest, ABoxLiesAlongTheShot) {
    data._speed = 0;
    auto& box = kind<DotSquare>();
    box.duration = 0.5f;
    // Two metres wide and eight long: the enemy 3.5 m further along the shot is inside, the one 3
    // m to the side is not.
    box.width = 2;
    box.height = 8;
    enemyAt({0, 0, 11.5f});
    enemyAt({3, 0, 8});
    EXPECT_THAT(fly(*shoot()), ElementsAre("0.5 hits 0,8", "0.5 hits 0,11.5"));
}

TEST_F(AreaProjectilesTest, AMineWaitsForEnemies) {
    bear.setPos({0, 0, 20});
    auto& mine = kind<Mine>();
    mine.check_radius = 3;
    mine.explosion_radius = 5;
    mine.delay = 0.5f;
    mine.duration = 2;
    const SkillTarget place(Vector3(0, 0, 8));
    const auto untouched = shoot(place);
    EXPECT_THAT(fly(*untouched), IsEmpty());
    EXPECT_EQ(GameTime::ticksToSec(untouched->elapsedTicks()), 2.875f) << "its flight, then 2 seconds";

    enemyAt({0, 0, 12});
    EXPECT_THAT(fly(*shoot(place)), IsEmpty());
    // At 12 an enemy is 4 m from the mine, outside the 3 m that set it off. This one is 2 m away
    // and triggers it, and the explosion of 5 m then takes both, but not the bear at 20.
    enemyAt({0, 0, 10});
    EXPECT_THAT(fly(*shoot(place)), ElementsAre("1.5 hits 0,12", "1.5 hits 0,10"));
}

TEST_F(AreaProjectilesTest, ATimeBombGoesOffWhereItLies) {
    auto& bomb = kind<TimeBomb>();
    // The bomb stops 4 m along the way, where nobody is near, and hits the ground. With 0 it goes
    // on to the target: 4 m more at 8 m/s, so 0.5 s later.
    bomb.dist = 4;
    EXPECT_THAT(fly(*shoot()), ElementsAre("1.375 hits ground 0,4"));
    bomb.dist = 0;
    EXPECT_THAT(fly(*shoot()), ElementsAre("1.875 hits 0,8"));
    bomb.radius = 3;
    enemyAt({0, 0, 6});
    EXPECT_THAT(fly(*shoot()), ElementsAre("1.875 hits 0,8", "1.875 hits 0,6"));
}

TEST_F(AreaProjectilesTest, ASweepGoesFromLeftToRight) {
    enemyAt({-4, 0, 5});
    enemyAt({4, 0, 5});
    // As far from the wolf as the enemy at 4,5, but about 51 degrees to the side instead of 39, so
    // the angle alone keeps it out. The next one stands straight ahead and is too far.
    enemyAt({5, 0, 4});
    enemyAt({0, 0, 11});
    auto& sweep = kind<Tarintus_Skill1>();
    EXPECT_THAT(fly(*shoot()), ElementsAre("0.125 hits -4,5", "0.625 hits 0,8", "1 hits 4,5"));
    sweep.duration = 0;
    EXPECT_THAT(timesOf(fly(*shoot()), "hits"), ElementsAre("0.125", "0.125", "0.125"));
    // A sweep without an angle has nothing to pass over and ends in its first step, even one of
    // zero seconds.
    sweep.angle = 0;
    const auto narrow = shoot();
    narrow->advance(0);
    EXPECT_TRUE(narrow->isDone());
}

TEST_F(AreaProjectilesTest, AStormOnlyLasts) {
    kind<GhostStorm>().duration = 2;
    const auto storm = shoot();
    EXPECT_THAT(fly(*storm), IsEmpty());
    EXPECT_EQ(GameTime::ticksToSec(storm->elapsedTicks()), 2);
    EXPECT_EQ(storm->getPos(), wolf.getPos());
}

} // namespace
} // namespace game
