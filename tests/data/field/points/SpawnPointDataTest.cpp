/*
 * Checks when a spawn point brings its monster back and what it hands to the new one. The fixture
 * ties a boss point to one table row through spawnInfoId, so a test changes the row and sees the
 * point answer differently. Times come from a fixed clock, either as fixed hours of the day or as
 * a delay from now. The last tests cover a point whose row is not found and the spawn description
 * built from a point.
 */
#include "data/field/points/SpawnPointData.h"

#include <gmock/gmock.h>

#include "data/field/points/SpawnData.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

constexpr int32_t hour = 3600;

class SpawnPoint : public testing::Test {
protected:
    SpawnPoint() {
        point.spawnInfoId = "Meadow.Wolf";
        row.race = RaceType("Wolf");
    }

    // Members are built in the order they are declared, and the initializer of row needs a
    // finished registry, so this one has to stay first.
    TestRegistry registry;
    SpawnInfoData& row = addRow(registry.addTable<SpawnInfoTable>(), "Meadow.Wolf");
    FieldBossPointData point;
};

TEST_F(SpawnPoint, SpawnsAtTheNextOfItsTimesOfTheDay) {
    const TestClock clock(TestClock::local(2026, 5, 1), "KST-9");
    // The day of the servers begins elsewhere.
    TimeUtil::Init(TimeUtil::GetTickProvider(), DateTimeKind::Utc, TestClock::utc(2017, 1, 4));
    // The later time stands first on purpose: the point has to look for the soonest, not take the
    // first.
    row.spawnTimeInSecOfDay = {12 * hour, 1 * hour}; // written for a place where it is earlier

    const auto at = [](int32_t day, int32_t hour) { return TestClock::local(2026, 5, day, hour); };
    // At 12 sharp an ordinary point may still spawn at that very moment, while a boss waits for
    // the next time, 1 o'clock on the following day. After 12 both move on to that day.
    const struct {
        int32_t now;
        DateTimeOffset next, nextOfBoss;
    } cases[] = {{0, at(1, 1), at(1, 1)},
                 {2, at(1, 12), at(1, 12)},
                 {12, at(1, 12), at(2, 1)},
                 {13, at(2, 1), at(2, 1)}};
    for (const auto& c : cases) {
        EXPECT_EQ(point.GetSpawnTime(at(1, c.now).toUtc()), c.next) << c.now;
        EXPECT_EQ(point.getNextSpawnTime(at(1, c.now).toUtc(), true), c.nextOfBoss) << c.now;
    }
}

TEST_F(SpawnPoint, SpawnsAfterADelayUnlessThatIsNone) {
    const TestClock clock(TestClock::utc(2026, 5, 1));
    const DateTimeOffset now = TimeUtil::Now();
    point.keepTime = 100;
    // Equal limits take the chance out of the delay. Only for a boss is keepTime added: 30 + 100 =
    // 130 seconds.
    row.respawndelayMin = row.respawndelayMax = 30;
    EXPECT_EQ(point.GetSpawnTime(now), now + TimeUtil::SecondsToTicks(30));
    EXPECT_EQ(point.getNextSpawnTime(now, false), now + TimeUtil::SecondsToTicks(30));
    EXPECT_EQ(point.getNextSpawnTime(now, true), now + TimeUtil::SecondsToTicks(130));

    // A minimum of 0 stops just the return of a monster, a negative one stops its first appearance
    // as well.
    const struct {
        float min;
        bool respawns, spawns;
    } cases[] = {{1, true, true}, {0, false, true}, {-1, false, false}};
    for (const auto& c : cases) {
        row.respawndelayMin = c.min;
        EXPECT_EQ(point.respawnDisabled(), !c.respawns) << c.min;
        EXPECT_EQ(point.spawnDisabled(), !c.spawns) << c.min;
    }
    // The loop leaves the minimum at -1, and a point that is disabled answers with a date one year
    // ahead instead of a special value.
    EXPECT_EQ(point.getNextSpawnTime(now, false), TestClock::utc(2027, 5, 1));
    // A fixed time of day outweighs the negative delay, which is still set.
    row.spawnTimeInSecOfDay = {hour};
    EXPECT_FALSE(point.spawnDisabled());
}

TEST_F(SpawnPoint, WithoutItsRowIsLoggedAndNeverSpawnsABoss) {
    const TestClock clock(TestClock::utc(2026, 5, 1));
    const LogCapture log(Logger::levelError);
    EXPECT_EQ(point.race(), RaceType("Wolf"));
    point.spawnInfoId = "Ghost";
    point.monsterUid = 7;
    // Without a row the spawnInfoId itself serves as the race, and the lookup leaves one line in
    // the log.
    EXPECT_EQ(point.race(), RaceType("Ghost"));
    EXPECT_THAT(log.lines(), testing::ElementsAre(
                                 testing::HasSubstr("spawnInfoData: null, monsterUid:7, spawnInfoId:Ghost")));
    EXPECT_EQ(point.getNextSpawnTime(TimeUtil::Now(), true), TestClock::utc(2027, 5, 1));
    EXPECT_FALSE(point.spawnDisabled());
    EXPECT_EQ(SpawnData(point).sightRange(), 0);
}

TEST_F(SpawnPoint, DescribesANewMonster) {
    row.sightRange = 8;
    point.pos = Vec3{1, 2, 3};
    point.pathPoints = {{4, 5, 6}};
    point.boss = true;
    SpawnData spawn(point);
    EXPECT_EQ(spawn.spawnInfoData, &row);
    EXPECT_EQ(spawn.sightRange(), 8);
    EXPECT_EQ(spawn.pos, point.pos);
    EXPECT_EQ(spawn.pathPoints, point.pathPoints);
    EXPECT_TRUE(spawn.boss);
    EXPECT_EQ(spawn.hpRate, 1);
    // Setting another id looks the row up again, so the pointer must not be kept across this call.
    spawn.SetSpawnInfoId("Ghost");
    EXPECT_EQ(spawn.spawnInfoData, nullptr);
}

} // namespace
} // namespace game
