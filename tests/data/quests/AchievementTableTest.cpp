/*
 * Loads achievement rows from CSV and checks their steps, their saved forms and the lookup by task
 * type and requirement. The fixture writes the rows to a file of the registry and loads the table
 * from there. Rows that cannot be told apart or have a wrong requirement are reported in the error
 * log during loading, so a log capture has to exist before load is called.
 */
#include "data/quests/AchievementTable.h"

#include <gmock/gmock.h>

#include "core/generic/Exception.h"
#include "data/framework/Data.h"
#include "data/items/GradeType.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class AchievementTableTest : public testing::Test {
protected:
    // Puts the header line in front, so that a test passes data lines alone.
    const AchievementTable& load(const std::string& rows) {
        registry.write("AchievementTable.csv", "id\n" + rows);
        Data::loadTable<AchievementTable>();
        return Data::LoadedTable<AchievementTable>();
    }
    // Turns a missing row into 0, which no loaded row can have as its id, since a line with id 0
    // is dropped.
    static int32_t idOf(const AchievementData* row) { return row ? row->id : 0; }

    // Must stand before loader, whose initializer calls it: members are initialized in the order
    // of their declaration.
    TestRegistry registry;
    Data::CsvSyncLoader<AchievementTable>& loader =
        registry.add<Data::CsvSyncLoader<AchievementTable>>("AchievementTable");
};

TEST_F(AchievementTableTest, ARowHasAnyNumberOfSteps) {
    // Steps are pairs of a reward and a number. Row 2 ends at the number 0 and row 3 at the empty
    // reward, so both keep one step although a full pair follows.
    const AchievementTable& table = load(
        "1,a/b,Achievement,Guild,UseGold,,r1,10,r2,50,r3,90\n"
        "2,,DailyMission,None,PlayTimeTotal,,r1,10,r2,0,r3,90\n"
        "3,,Achievement,,PlayTimeTotal,,r1,10,,50,r3,90\n"
        "0,,Achievement,,UseGold,,r1,10\n"
        "4,,Achievement,,UseTopaz\n");
    EXPECT_THAT(table.getIds(), ElementsAre(1, 2, 3, 4));
    const auto first = roundTrip(*table.Get(1));
    EXPECT_EQ(first->category, AchievementCategory::Guild);
    // Steps outside the range are clamped: -1 gives the first number, 10, and 5 gives the last,
    // 90.
    for (const auto& [step, number] : {std::pair(-1, 10), {1, 50}, {2, 90}, {5, 90}}) {
        EXPECT_EQ(first->getReqNum(step), number) << step;
    }
    EXPECT_EQ(first->getStepReward(5), "r3");
    EXPECT_EQ(table.Get(2)->getStepCount(), 1);
    EXPECT_EQ(table.Get(3)->getStepCount(), 1);
    // A row without steps answers with 0 and an empty text instead of failing.
    EXPECT_EQ(table.Get(4)->getReqNum(0), 0);
    EXPECT_EQ(table.Get(4)->getStepReward(0), "");
    // Both rows count PlayTimeTotal, but the daily mission answers true and the achievement false.
    EXPECT_TRUE(table.Get(2)->isUpdateReq());
    EXPECT_FALSE(table.Get(3)->isUpdateReq());

    // Writes the loaded rows under the name they were read from and loads them again; equal bytes
    // compare whole rows instead of single fields.
    loader.saveRawData(table, "AchievementTable");
    Data::loadTable<AchievementTable>();
    EXPECT_EQ(loader.saveBinary(*Data::GetTable(typeid(AchievementTable))), loader.saveBinary(table));
}

TEST_F(AchievementTableTest, RowsAreFoundByWhatTheyCount) {
    const LogCapture log(Logger::levelError);
    // Rows 1 and 3 clash on KillMonster, 4 and 5 on grade S, 8 and 9 on Ogre. Row 2 shares its
    // task type with row 1 but is a daily mission, and the two kinds are kept apart, so it causes
    // no message.
    const AchievementTable& table = load(
        "1,,Achievement,,KillMonster\n2,,DailyMission,,KillMonster\n"
        "3,,Achievement,,KillMonster\n"
        "4,,Achievement,,Mine,S\n5,,Achievement,,Mine,S\n"
        "6,,Achievement,,Mine,Gold\n7,,Achievement,,FishGetGrade\n"
        "8,,DailyMission,,BossDungeon,Ogre\n9,,DailyMission,,BossDungeon,Ogre\n"
        "10,,DailyMission,,BossDungeon,Wolf\n");
    EXPECT_THAT(
        log.lines(),
        ElementsAre(
            "AchievementTaskSubUnit_Single : There are two or more Achievement by taskType KillMonster",
            "AchievementTaskSubUnit_Mine : There are two or more Achievement by taskReq S",
            "AchievementTaskSubUnit_Mine : taskReq error Gold",
            "AchievementTaskSubUnit_FishGetGrade : taskReq error ",
            "AchievementTaskSubUnit_Bossdungeon : There are two or more DailyMission by taskReq Ogre"));
    // Rows that were reported stay in the lists: achievements 1, 3, 4, 5, 6 and 7, daily missions
    // 2, 8, 9 and 10.
    EXPECT_EQ(table.getAchievementList().size(), 6u) << "whether found or not";
    EXPECT_EQ(table.getDailyMission().size(), 4u);

    using enum AchievementTaskType;
    const LogCapture quiet(Logger::levelError);
    // Where two rows clash the first one is kept, so 1 is found and not 3, and below 4 and not 5,
    // 8 and not 9.
    EXPECT_EQ(idOf(table.GetAchievementByType(KillMonster)), 1);
    EXPECT_EQ(idOf(table.GetDailyMissionByType(KillMonster)), 2);
    EXPECT_EQ(idOf(table.GetAchievementByType(Mine, GradeType::S)), 4);
    EXPECT_EQ(idOf(table.GetAchievementByType(Mine, "S")), 4);
    EXPECT_EQ(idOf(table.GetAchievementByType(Mine, static_cast<int32_t>(GradeType::S))), 4);
    EXPECT_EQ(idOf(table.GetAchievementByType(Mine, GradeType::A)), 0);
    // The type of the requirement counts as well as its text: a race called S is not the grade S.
    EXPECT_EQ(idOf(table.GetAchievementByType(Mine, RaceType("S"))), 0);
    EXPECT_EQ(idOf(table.GetDailyMissionByType(BossDungeon, RaceType("Wolf"))), 10);
    EXPECT_EQ(idOf(table.GetDailyMissionByType(BossDungeon, "Ogre")), 8);
    EXPECT_EQ(idOf(table.GetAchievementByType(BossDungeon, "Ogre")), 0);
    // A text that is no grade throws in a lookup, while in a row it was only logged.
    EXPECT_THROW(table.GetAchievementByType(Mine, "Gold"), ArgumentException);
    EXPECT_THAT(quiet.lines(), IsEmpty());

    const LogCapture wrong(Logger::levelError);
    // A lookup in a form that the task type does not take gives null and a log line, unlike the
    // plain misses above: Mine needs a requirement and KillMonster takes none.
    EXPECT_EQ(table.GetAchievementByType(Mine), nullptr);
    EXPECT_EQ(table.GetDailyMissionByType(KillMonster, "Wolf"), nullptr);
    EXPECT_THAT(wrong.lines(), ElementsAre("AchievementTaskSubUnit_Mine getData Error ",
                                           "AchievementTaskSubUnit_Single getData<T> Error : 2"));
}

} // namespace
} // namespace game
