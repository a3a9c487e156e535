/*
 * Checks the curves that turn a total of exp into a level and back. A curve lists what each level
 * takes, with columns for grades, and the lookups read an empty curve id as default. One fixture
 * serves the lookups, the gains, the pack and faulty sources; the other moves a team between
 * curves by the old and the new conversion.
 */
#include "data/characters/levels/LevelTable.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "records/team/TeamTable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::ElementsAre;

constexpr GradeType none = GradeType::None;

// Three levels that take 100, 200 and 300, and for things of grade B ten times as much.
class LevelTables : public testing::Test {
protected:
    LevelTables() {
        registry.add<Data::CsvMultiLineLoader<LevelTable>>("LevelTable");
        // A 0 in the first cell starts no curve of its own, and the row marked # leaves no trace:
        // level 2 of job holds 8, not 9.
        registry.write("LevelTable.csv",
                       "id,level,C,B\n"
                       "default\n,1,100,1000\n,2,200,2000\n,3,300,3000\n"
                       "job\n0,1,7\n#,2,9\n,2,8,,9\n");
        Data::loadTable<LevelTable>();
    }

    static const LevelTable& levels() { return *Data::GetTable<LevelTable>(); }

    TestRegistry registry;
};

TEST_F(LevelTables, ATotalGivesTheLevelAndWhatIsDoneOfIt) {
    struct Case {
        int64_t total;
        GradeType grade;
        int32_t level;
        float rate;
        int64_t current, shown, required;
    };
    // A level begins once its total is reached, so 100 is level 2. In column B, 1500 is 1000 for
    // level 1 and 500 of 2000, a rate of 0.25. Past 600 the current exp grows on, but the shown
    // one stops at 300. Grade S has no column, so nothing is required and 5 is already the highest
    // level.
    for (const Case& c :
         {Case{0, none, 1, 0, 0, 0, 100}, Case{99, none, 1, 0.99f, 99, 99, 100},
          Case{100, none, 2, 0, 0, 0, 200}, Case{150, none, 2, 0.25f, 50, 50, 200},
          Case{300, none, 3, 0, 0, 0, 300}, Case{600, none, 3, 1, 300, 300, 300},
          Case{700, none, 3, 1, 400, 300, 300}, Case{150, GradeType::C, 2, 0.25f, 50, 50, 200},
          Case{1500, GradeType::B, 2, 0.25f, 500, 500, 2000}, Case{5, GradeType::S, 3, 1, 5, 0, 0}}) {
        EXPECT_EQ(levels().GetLevel("", c.total, c.grade), c.level) << c.total;
        EXPECT_EQ(levels().GetExpRate("default", c.total, c.grade), c.rate) << c.total;
        EXPECT_EQ(levels().GetCurExp("", c.total, c.grade), c.current) << c.total;
        int64_t shown = 0, required = 0;
        levels().calcCurExp("", c.total, c.grade, shown, required);
        EXPECT_EQ(shown, c.shown) << c.total;
        EXPECT_EQ(required, c.required) << c.total;
    }
}

TEST_F(LevelTables, ALevelGivesTheTotalThatLeadsThere) {
    EXPECT_EQ(levels().GetTotalExp("default", 0, none), 0);
    // The level itself is included, 100 + 200, and a level above the highest counts as the
    // highest.
    EXPECT_EQ(levels().GetTotalExp("default", 2, none), 300);
    EXPECT_EQ(levels().GetTotalExp("default", 9, none), 600);
    // With a rate, only that part of the level itself is added: 100 + 0.5 * 200 = 200. Level 9 is
    // cut to 3, so column B gives 1000 + 2000 + 0.5 * 3000 = 4500.
    EXPECT_EQ(levels().GetTotalExp("", 2, 0.5f, none), 200);
    EXPECT_EQ(levels().GetTotalExp("", 9, 0.5f, GradeType::B), 4500);
    EXPECT_EQ(levels().GetReqExp("default", 0, none), 100);
    EXPECT_EQ(levels().GetReqExp("default", 9, none), 300);
}

TEST_F(LevelTables, ALevelInfoFollowsACurve) {
    LevelInfo info;
    levels().SetLevel("default", info, 0, none);
    EXPECT_EQ(info.level, 1);
    EXPECT_EQ(info.exp, 0);
    levels().SetLevel("default", info, 2, none);
    EXPECT_EQ(info.exp, 300);
    info.SetExp(150, "");
    EXPECT_EQ(info.level, 2);
    EXPECT_EQ(info.exp, 150);
}

TEST_F(LevelTables, AGainEndsAtTheBeginningOfTheHighestLevel) {
    struct Case {
        int32_t level;
        int64_t exp, gain;
        int32_t newLevel;
        int64_t newExp, gained;
    };
    // In the third case 150 + 1000 is cut to 300, where level 3 begins, yet gainExp reports the
    // full 1000. Whoever is already at the highest level gains 0.
    for (const Case& c : {Case{1, 0, 99, 1, 99, 99}, Case{1, 50, 50, 2, 100, 50},
                          Case{2, 150, 1000, 3, 300, 1000}, Case{3, 300, 50, 3, 300, 0}}) {
        const GainExpInfo info = levels().applyGainExp("default", 3, c.level, c.exp, c.gain, none);
        EXPECT_EQ(info.prevLevel, c.level);
        EXPECT_EQ(info.newLevel, c.newLevel) << c.gain;
        EXPECT_EQ(info.newExp, c.newExp) << c.gain;
        EXPECT_EQ(info.gainExp, c.gained) << c.gain;
        EXPECT_EQ(info.isLevelUp, c.newLevel > c.level) << c.gain;
        EXPECT_EQ(info.expRate, 1);
    }
}

// The old curves of characters take 100 and 200, the second one ten times as much.
class CurveChanges : public testing::Test {
protected:
    CurveChanges() {
        registry.add<Data::CsvMultiLineLoader<LevelTable>>("LevelTable");
        registry.write("LevelTable.csv",
                       "id\nmonster\n,1,100\n,2,200\nmonsterV2\n,1,1000\n,2,2000\n"
                       "near\n,1,101\n,2,200\n");
        Data::loadTable<LevelTable>();
        team.exp = 150;
        team.level = 7;
    }

    TestRegistry registry;
    TeamTable team;
};

TEST_F(CurveChanges, TheOldWayKeepsTheProgressOfACharacter) {
    const LevelTable& levels = *Data::GetTable<LevelTable>();
    EXPECT_FALSE(levels.CheckAndConvertExpOld(team, "monster"));
    // Half of 100 being done in level 2, that is 50 of 200, would give 101 + 50 = 151 here. A
    // change by 1 is not applied to exp, but the team still moves to the new curve.
    EXPECT_TRUE(levels.CheckAndConvertExpOld(team, "near")) << "which differs by 1";
    EXPECT_EQ(team.exp, 150);
    EXPECT_EQ(team.expTableId, "near");
    // An empty expTableId counts as monster, so the next conversion starts from the old curve
    // again.
    team.expTableId = {};
    EXPECT_TRUE(levels.CheckAndConvertExpOld(team, "monsterV2"));
    // A quarter of level 2 is done, so the new total is 1000 + 0.25 * 2000.
    EXPECT_EQ(team.exp, 1500);
    EXPECT_EQ(team.level, 7) << "is not its business";
}

TEST_F(CurveChanges, TheNewWayTakesTheOldOneBack) {
    const LevelTable& levels = *Data::GetTable<LevelTable>();
    int64_t gained = 9;
    EXPECT_FALSE(levels.CheckAndConvertExpNew(team, "monster", 1, gained));
    // The output is cleared even when nothing is converted.
    EXPECT_EQ(gained, 0);
    EXPECT_TRUE(levels.CheckAndConvertExpNew(team, "monsterV2", 1, gained));
    // The total is left alone and only the level follows the new curve, where 150 is less than the
    // 1000 that level 1 takes.
    EXPECT_EQ(team.exp, 150);
    EXPECT_EQ(team.level, 1);

    team.exp = 1500 + 30; // 150 before the change, and a gain since
    EXPECT_TRUE(levels.CheckAndConvertExpNew(team, "monster", 150, gained));
    // The old way turns 150 into 1500, so of the 1530 only 30 is a gain. It is added to the 150
    // from before, and 180 is level 2 on monster.
    EXPECT_EQ(gained, 30);
    EXPECT_EQ(team.exp, 180);
    EXPECT_EQ(team.level, 2);
}

TEST_F(LevelTables, ThePackHoldsTheSameCurves) {
    const Data::ILoader& loader = *Data::GetLoader<LevelTable>();
    const auto loaded = loader.loadBinary(loader.saveBinary(levels()));
    const auto& packed = dynamic_cast<const LevelTable&>(*loaded);
    EXPECT_THAT(packed.getIds(), ElementsAre("default", "job"));
    EXPECT_EQ(packed.GetTotalExp("default", 3, GradeType::B), 6000);
    EXPECT_THAT(packed.Get("job")->expLines[1].exps, ElementsAre(8)) << "an empty cell ends the line";
    EXPECT_EQ(csvOf(*packed.Get("default")), "default\n,1,100,1000\n,2,200,2000\n,3,300,3000");
}

TEST_F(LevelTables, ACurveThatIsNotThereIsAnError) {
    EXPECT_THROW(levels().GetLevel("fish", 0, none), ArgumentException);
    EXPECT_THROW(levels().GetMaxLevel("fish"), ArgumentException);
}

TEST_F(LevelTables, ALevelWithoutAPlaceEndsTheReading) {
    for (const std::string level : {"0", "-1", "30001"}) {
        // The bad row stands between good ones: level 1 of pet is kept, while the rest of pet and
        // the whole of job are not read.
        registry.write("LevelTable.csv", "id,level,C\npet\n,1,5\n," + level + ",6\n,2,7\njob\n,1,7\n");
        const LogCapture log;
        Data::loadTable<LevelTable>();
        EXPECT_FALSE(log.lines().empty()) << level;
        const auto& table = dynamic_cast<const LevelTable&>(*Data::GetTable(typeid(LevelTable)));
        EXPECT_THAT(table.getIds(), ElementsAre("pet"));
        EXPECT_EQ(table.GetMaxLevel("pet"), 1) << level;
    }
}

} // namespace
} // namespace game
