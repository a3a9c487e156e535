/*
 * Tests what projectiles of all kinds have in common: how they aim, start, move, end and are
 * written to bytes and read back. Most tests follow one shot from the wolf to the bear, 8 m at 8
 * m/s, and look at its position half-way and at the end. The later ones go through the table of
 * creators, so a kind added there is covered without a new test.
 */
#include "battle/projectiles/Projectile.h"

#include "battle/projectiles/RelativePos.h"
#include "core/math/PlaneGeometry.h"
#include "core/time/GameTime.h"
#include "tests/battle/projectiles/ProjectileBattle.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

using namespace ProjectileKinds;
using testing::ElementsAre;

class ProjectileTest : public ProjectileBattle {};

TEST_F(ProjectileTest, HitsWhereItsTargetIsWhenItArrives) {
    const auto arrow = shoot();
    EXPECT_EQ(arrow->getDuration(), 1);
    EXPECT_TRUE(fly(*arrow, 0.5f).empty());
    EXPECT_EQ(arrow->getPos(), Vector3(0, 0, 4));
    // Half-way, the bear steps aside. The arrow still arrives on time, half a second later on the
    // fresh clock of fly, but at the new place.
    bear.setPos({4, 0, 8});
    EXPECT_THAT(fly(*arrow), ElementsAre("0.5 hits 4,8"));
    EXPECT_EQ(arrow->getPos(), Vector3(4, 0, 8));

    // Now the aim is fixed when shooting, at 4,8 where the bear stands. It walks off before the
    // arrow moves, which ends at the old place all the same.
    data.targetRelative = false;
    const auto dodged = shoot();
    bear.setPos({0, 0, 8});
    fly(*dodged);
    EXPECT_EQ(dodged->getPos(), Vector3(4, 0, 8));
}

TEST_F(ProjectileTest, StaysUnfiredWithoutATarget) {
    // Fire has no effect without a target: time passes, but the arrow does not move and tells
    // nothing.
    const auto arrow = shoot(SkillTarget::None);
    EXPECT_TRUE(fly(*arrow, 2).empty());
    EXPECT_FALSE(arrow->fired());
    EXPECT_EQ(arrow->moveT(), 0);
}

TEST_F(ProjectileTest, KeepsItsDistanceToTheGroundAndTakesTheShooterAlong) {
    data.onGround = true;
    data._groundDistance = 0.5f;
    data.dash = true;
    // The start is 3 m up, yet the height half-way is 0.5: on the ground, the distance to it
    // replaces the height of the start.
    firedata.fireOffset = {{0, 3, 0}};
    const auto dash = shoot();
    fly(*dash, 0.5f);
    EXPECT_EQ(dash->getPos(), Vector3(0, 0.5f, 4));
    EXPECT_EQ(wolf.getPos(), Vector3(0, 0.5f, 4));
}

TEST_F(ProjectileTest, EndsFarFromItsShooterOnTheServer) {
    const struct {
        BattleType type;
        bool server;
        float time;
    } cases[] = {
        {BattleType::Field, true, 2}, {BattleType::Field, false, 4}, {BattleType::ExpDungeon, true, 4}};
    // At 32 m the full flight takes 4 s. On the server in the field it stops after 2 s, which is
    // 16 m; a client or another type of battle lets it finish.
    bear.setPos({0, 0, 32});
    for (const auto& [type, isServer, time] : cases) {
        battle.world.isServer = isServer;
        battle.field.type = type;
        const auto arrow = shoot();
        fly(*arrow);
        EXPECT_EQ(GameTime::ticksToSec(arrow->elapsedTicks()), time) << isServer;
    }
}

TEST_F(ProjectileTest, LeavesFromThePointsOfTheModelInTurn) {
    firedata.firePos = {"left", "right"};
    // The two lists turn independently, each by the remainder of the timing: 3 gives 3 % 2 = 1,
    // "right", and 3 % 3 = 0, the first offset.
    firedata.fireOffset = {{-1, 0, 0}, {1, 0, 0}, {0, 2, 0}};
    const std::pair<const char*, Vector3> expected[] = {
        {"left", {-1, 0, 0}}, {"right", {1, 0, 0}}, {"left", {0, 2, 0}}, {"right", {-1, 0, 0}}};
    for (int32_t timing = 0; timing < 4; ++timing) {
        const auto arrow = make();
        arrow->init(SkillTarget(bear), 1, timing, 0);
        EXPECT_EQ(arrow->getFirePos(), expected[timing].first);
        EXPECT_EQ(arrow->getStartPosition(), expected[timing].second);
    }
}

TEST_F(ProjectileTest, KnowsWhatAStepPassesBy) {
    // A step from z 0 to 4 with 1 m to each side. The first point lies exactly on the edge and 5 m
    // up: the edge counts as inside and height does not matter.
    const Vector3 ahead = Vector3::forward;
    const struct {
        Vector3 check;
        bool passed;
    } points[] = {{{1, 5, 2}, true}, {{1.1f, 0, 2}, false}, {{0, 0, 5}, false}, {{0, 0, -1}, false}};
    for (const auto& [check, passed] : points) {
        EXPECT_EQ(Projectile::between({0, 0, 0}, {0, 0, 4}, check, ahead, 1), passed) << check.z;
    }
    const std::pair<float, bool> angles[] = {{-31, false}, {-29.9f, true}, {29.9f, true}, {30.1f, false}};
    for (const auto& [angle, inside] : angles) {
        // The angle is measured around the point 2,0,2 and not the origin, which is why the target
        // is built from there.
        const Vector3 target = Vector3(2, 0, 2) + MathHelper::RotateVector(ahead, angle);
        EXPECT_EQ(Projectile::betweenAngle(30, -30, ahead, {2, 0, 2}, target), inside) << angle;
    }
}

TEST_F(ProjectileTest, OutlivesTheSkillThatFiredIt) {
    auto own = std::make_shared<Skill>(wolf, row);
    const auto arrow = ProjectileTable::create(data, wolf, *own, firedata);
    // The skill is gone even before init and Fire, so the projectile must not rely on the object
    // it was made with.
    own = nullptr;
    arrow->init(SkillTarget(bear), 1, 0, 0);
    arrow->Fire();
    EXPECT_THAT(fly(*arrow), ElementsAre("1 hits 0,8"));
}

// Every kind half-way through its life.
TEST_F(ProjectileTest, TravelsOnItsWay) {
    row->maxNumTargets = 5;
    enemyAt({1, 0, 7});
    enemyAt({2, 0, 7});
    for (const auto& [name, creator] : ProjectileTable::creators) {
        become(name);
        const auto original = shoot();
        // Half a second leaves many kinds between their start and their end, where their own
        // fields hold more than the initial values.
        fly(*original, 0.5f);
        const std::vector<uint8_t> bytes = original->Write();
        const auto copy = make();
        EXPECT_TRUE(copy->Read(bytes)) << name;
        // Writing the copy again compares the whole state at once, also fields without a getter.
        EXPECT_EQ(copy->Write(), bytes) << name;
        EXPECT_EQ(copy->isDone(), original->isDone()) << name;

        // Lives for one round, so lines of an earlier kind do not count. Bytes cut in half must be
        // refused with a single line in the log.
        const LogCapture log;
        EXPECT_FALSE(make()->Read(std::span(bytes).first(bytes.size() / 2))) << name;
        EXPECT_EQ(log.lines().size(), 1u) << name;
    }
}

TEST_F(ProjectileTest, TheServersWordEndsSomeKinds) {
    // Three kinds stop as soon as the server reports the hit; the others run on. Two of the three
    // also ask for that message to be sent.
    const std::set<std::string> ended{"Normal", "Mine", "TimeBomb"}, announced{"Mine", "TimeBomb"};
    for (const auto& [name, creator] : ProjectileTable::creators) {
        become(name);
        const auto projectile = shoot();
        projectile->executedByServer();
        EXPECT_EQ(projectile->isDone(), ended.contains(name)) << name;
        EXPECT_EQ(projectile->shouldSendProjectileExecuted(), announced.contains(name)) << name;
    }
}

} // namespace
} // namespace game
