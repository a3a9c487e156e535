/*
 * Checks the cells that projectiles of each kind share: reading and writing them, their defaults,
 * and which kinds need synchronizing. Rows are read from text, mostly through rowOf, which also
 * expects the reading to succeed.
 */
#include "data/skills/projectiles/ProjectileData.h"

#include "tests/support/RecordBytes.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

ProjectileData rowOf(const std::string& line) {
    ProjectileData row;
    CSVLine source(line);
    EXPECT_TRUE(row.Set(source.reader));
    return row;
}

TEST(ProjectileData, ReadsAndWritesItsLine) {
    const std::string line = "Arrow,25,1.5,0.5,CurvedClamp,0.4,3,TRUE,0.2,TRUE,FALSE,TRUE,FALSE";
    const auto row = csvRoundTrip<ProjectileData>(line);
    EXPECT_EQ(row->_accel, 1.5f);
    EXPECT_EQ(row->movePath, (MovePath{MovePath::MoveType::CurvedClamp, 0.4f, 3}));
    EXPECT_EQ(row->_groundDistance, 0.2f);
    EXPECT_TRUE(row->onGround && row->startRelative && row->shareMove);
    EXPECT_EQ(row->effPath, EffectPath::createProjectile("Arrow"));
    EXPECT_EQ(csvOf(*roundTrip(*row)), line);
}

TEST(ProjectileData, EmptyCellsDifferFromANewRow) {
    // Reading sets each of these fields even when its cell is empty, so the defaults of the class
    // do not shine through. A row made in code starts out curved and relative to its target, a row
    // from a file does not.
    const ProjectileData fresh, row = rowOf("Arrow");
    EXPECT_EQ(row._speed, 20);
    EXPECT_EQ(row.movePath.moveType, MovePath::MoveType::Direct);
    EXPECT_FALSE(row.targetRelative);
    EXPECT_EQ(fresh.movePath.moveType, MovePath::MoveType::Curved);
    EXPECT_TRUE(fresh.targetRelative);

    CSVLine nameless(",fast");
    EXPECT_FALSE(ProjectileData().Set(nameless.reader));
}

TEST(ProjectileData, SomeKindsNeedTheServersTargets) {
    for (const char* kind : {"Chain", "ArrowRain", "MultiMissile", "Pierce"}) {
        // Thirteen commas put the kind into the 14th cell, after the shared ones.
        EXPECT_TRUE(rowOf(std::string("Arrow,,,,,,,,,,,,,") + kind).needSync()) << kind;
    }
    for (const char* kind : {"", "Laser", "Mine"}) {
        EXPECT_FALSE(rowOf(std::string("Arrow,,,,,,,,,,,,,") + kind).needSync()) << kind;
    }
}

} // namespace
} // namespace game
