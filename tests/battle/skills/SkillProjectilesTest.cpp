/*
 * Follows projectiles from the moment a SkillManager makes them to the hit or drop that ends them.
 * The first tests check where they are aimed: shots() creates those of one timing and turns their
 * target points and angles into short text. The later ones check their life through recorded
 * events, first by run and timing, then on a client that rebuilds them from bytes. Projectiles
 * stay in their manager between calls, so the order of steps within these tests matters.
 */
#include <algorithm>

#include "battle/projectiles/ProjSyncData.h"
#include "tests/battle/skills/KnownSkillBattle.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class SkillProjectilesTest : public KnownSkillBattle {
protected:
    SkillProjectilesTest() {
        firedata.projectileName = "Arrow";
        firedata.timings = std::vector{0.0f, 0.5f, 1.0f};
        // The wolf faces +x while the bear lies towards +z, so a direction taken from the facing
        // can be told from one taken from the target.
        wolf.setPos({1, 0, 0});
        wolf.setRot(90);
        bear.setPos({1, 0, 8});
    }

    // What one timing shoots at, with the angles.
    std::vector<std::string> shots(const SkillTarget& target, int32_t timingNum = 0) {
        std::vector<std::string> list;
        for (const auto& arrow : wolf.skillMgr->createProjectile(skill, firedata, target, 1, timingNum)) {
            const Vector3 at = arrow->target().getPos(battle.world);
            // Adding 0.0f turns a rounded -0 into 0, so the text never depends on the sign of
            // zero.
            const auto rounded = [](float value) { return std::round(value * 100) / 100 + 0.0f; };
            list.push_back(format("{0};{1} {2}", rounded(at.x), rounded(at.z), arrow->fireAngle()));
        }
        return list;
    }
    std::vector<std::string> shots(int32_t timingNum = 0) { return shots(SkillTarget(bear), timingNum); }
};

TEST_F(SkillProjectilesTest, AimAtTheTargetAlongAnglesOrAtFixedPlaces) {
    EXPECT_THAT(shots(), ElementsAre("1;8 0"));
    firedata.fireToMulti = true;
    EXPECT_THAT(shots(), ElementsAre("1;8 0")) << "a single target";

    firedata.angles = std::vector{-90.0f, 0.0f, 90.0f};
    // With angles the arrows go to points 1 m from the wolf at (1, 0). Angle 0 points towards the
    // bear and gives (1, 1); 90 turns that to (2, 0).
    EXPECT_THAT(shots(), ElementsAre("0;0 -90", "1;1 0", "2;0 90"));
    EXPECT_THAT(shots(SkillTarget(wolf.getPos())), ElementsAre("1;1 -90", "2;0 0", "1;-1 90"))
        << "along its facing";
    // The single offset serves all three angles and is turned by the facing, no longer towards the
    // bear: 2 ahead of x = 1 gives (3, 0).
    firedata.fireOffset = {{0, 0, 2}};
    EXPECT_THAT(shots(), ElementsAre("1;2 -90", "3;0 0", "1;-2 90"));

    // Fixed places replace both the angles and the offset, with one arrow for each place. Facing
    // +x, 1 ahead is (2, 0) and 1 to the right is (1, -1).
    row->rangePivotPosList = {{0, 0, 1}, {1, 0, 0}};
    EXPECT_THAT(shots(), ElementsAre("2;0 0", "1;-1 0"));
}

TEST_F(SkillProjectilesTest, ATimingWithoutAnAngleShootsStraight) {
    // Here angles are matched to timings by index: timing 0 has 90, timing 2 has none and uses 0.
    // Once the timings are emptied, the one angle serves timing 2 as well.
    firedata.angles = std::vector{90.0f};
    firedata.fireOffset = std::vector<Vec3>();
    EXPECT_THAT(shots(0), ElementsAre("2;0 90"));
    EXPECT_THAT(shots(2), ElementsAre("1;1 0"));
    firedata.timings = std::vector<float>();
    EXPECT_THAT(shots(2), ElementsAre("2;0 90"));
}

TEST_F(SkillProjectilesTest, WhatTheTablesLackIsNotShot) {
    firedata.projectileName = "Comet";
    EXPECT_THAT(shots(), IsEmpty());
    // A row attached to the fire data counts only when its name matches projectileName.
    firedata.projectileData = std::make_shared<ProjectileData>(data);
    EXPECT_THAT(shots(), IsEmpty()) << "a row of another name";
    firedata.projectileName = "Arrow";
    EXPECT_THAT(shots(), ElementsAre("1;8 0"));
}

TEST_F(SkillProjectilesTest, AreFiredByRunAndTimingAndEndWhenTheyHit) {
    SkillManager& skills = *wolf.skillMgr;
    // Timing 1 gets two projectiles: findProjectile returns the first of them, while
    // fireProjectile fires both.
    for (const int32_t timing : {0, 1, 1}) {
        skills.createProjectile(skill, firedata, SkillTarget(bear), 5, timing);
    }
    skills.createProjectile(skill, firedata, SkillTarget::None, 5, 2);
    EXPECT_EQ(skills.findProjectile(7, 5, 1), skills.getProjectiles()[1].get());
    EXPECT_EQ(skills.findProjectile(7, 4, 1), nullptr);
    EXPECT_TRUE(battle.world.isAlive(*skills.getProjectiles()[1]));

    const auto fire = [&](int32_t run, int32_t timing) {
        heard->events.clear();
        skills.fireProjectile(skill, firedata, SkillTarget(bear), run, timing);
        return heard->events;
    };
    EXPECT_THAT(fire(4, 1), IsEmpty());
    EXPECT_THAT(fire(5, 1), ElementsAre("fired 1", "fired 1"));
    EXPECT_THAT(fire(5, 2), ElementsAre("dropped 2")) << "without a target it would stay for ever";
    heard->events.clear();
    skills.destroyProjectilesUnfired(skill, 4);
    EXPECT_THAT(heard->events, IsEmpty());
    skills.destroyProjectilesUnfired(skill, 5);
    // Only timing 0 was still waiting. The two that were fired stay, and need the updates below to
    // land.
    EXPECT_THAT(heard->events, ElementsAre("dropped 0"));
    heard->events.clear();
    for (int32_t i = 0; i < 9; ++i) skills.update(0.125f, 0);
    EXPECT_THAT(heard->events, ElementsAre("hits 1,8", "ended 1", "hits 1,8", "ended 1"));
    EXPECT_THAT(skills.getProjectiles(), IsEmpty());
}

TEST_F(SkillProjectilesTest, ComeFromTheServer) {
    known->projectile->fireToMulti = true;
    Monster& unit = archer();
    Monster& prey = enemyAt({0, 0, 8});
    // Gives the bytes of an arrow that has already flown for 0.5 s, which is the moveT the client
    // must show after reading them.
    const auto sent = [&](Monster& target) {
        const auto arrow = shoot(SkillTarget(target));
        fly(*arrow, 0.5f);
        auto syncData = std::make_shared<ProjSyncData>();
        syncData->buf = arrow->Write();
        return syncData;
    };
    List<std::shared_ptr<ProjSyncData>> notice = {sent(bear), sent(prey), std::make_shared<ProjSyncData>()};
    battle.world.removeEntity(prey.getUid());

    battle.world.isServer = false;
    const LogCapture log;
    SkillManager& skills = *unit.skillMgr;
    skills.createProjectiles(8, 0, notice);
    EXPECT_THAT(skills.getProjectiles(), IsEmpty()) << "it has no such skill";
    skills.createProjectiles(7, 0, notice);
    // Of the three records only the bear's becomes a projectile: the prey has left the world and
    // the last record holds no bytes. Only one line is logged in all, so neither the missing skill
    // nor the missing prey is reported.
    ASSERT_EQ(skills.getProjectiles().size(), 1u);
    EXPECT_EQ(skills.getProjectiles()[0]->moveT(), 0.5f);
    EXPECT_EQ(log.lines().size(), 1u) << "of the damaged one";

    // The two calls differ in their last number: 2 matches no projectile and leaves the arrow
    // flying, 1 ends it.
    skills.executeProjectileByServer(7, 0, 2);
    EXPECT_FALSE(skills.getProjectiles()[0]->isDone());
    unit.executeProjectileByServer(7, 0, 1);
    EXPECT_TRUE(skills.getProjectiles()[0]->isDone());
}

// The server has fired them, whatever the client's own run has come to.
TEST_F(SkillProjectilesTest, FromTheServerFlyAlsoWhenTheirRunIsOver) {
    known->projectile->fireToMulti = true;
    known->projectile->timings = std::vector{0.5f};
    known->postActionDelay = 2;
    Monster& unit = archer();
    SkillManager& skills = *unit.skillMgr;
    battle.world.isServer = false;
    const auto arrive = [&] {
        const auto arrow = make();
        // The arrow belongs to run 5, also in the case where run 6 has begun before it arrives.
        arrow->init(SkillTarget(bear), 5, 0, 0);
        auto syncData = std::make_shared<ProjSyncData>();
        syncData->buf = arrow->Write();
        skills.createProjectiles(7, 0, std::vector{syncData});
    };
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"stopped before", [&] { unit.forcedStopSkillAll(), arrive(); }},
        {"stopped after", [&] { arrive(), unit.forcedStopSkillAll(); }},
        {"the next use", [&] { skills.activate(*unit.findSkill(7), SkillTarget(bear), 6), arrive(); }}};
    for (const auto& [what, happens] : cases) {
        skills.activate(*unit.findSkill(7), SkillTarget(bear), 5);
        heard->events.clear();
        happens();
        // No update has run since the activation, so the arrow was fired without waiting for its
        // timing of 0.5 s.
        EXPECT_THAT(heard->events, ElementsAre("fired 0")) << what;
        for (int32_t i = 0; i < 20; ++i) skills.update(0.125f, 0);
        EXPECT_THAT(skills.getProjectiles(), IsEmpty()) << what;
    }
}

} // namespace
} // namespace game
