/*
 * Checks the lookups of three small tables once their text has gone through a registered loader.
 * Each test registers the loader first, then writes the raw file under the same name, then loads,
 * and reads the table back through Data. The dating test also keeps the loader, to send the loaded
 * table through its binary form.
 */
#include "data/social/NationTable.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "data/loading/JsonLoader.h"
#include "data/social/DatingTable.h"
#include "data/social/FatigueTable.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;

TEST(NationTable, ANationBelongsToALocaleAndToServers) {
    TestRegistry registry;
    registry.add<Data::CsvSyncLoader<NationTable>>("NationTable");
    // Server 2 is listed by French and finds it. Server 5 is not, so eu falls to German, which
    // lists no servers. The None row is also of eu, but it is neither the answer there nor part of
    // GetNations.
    registry.write(
        "NationTable.csv",
        "id,img,imgR,locale,servers\nFrench,flags/fr,,eu,1;2\nNone,,,eu\nGerman,,,eu\nThai,,,asia\n");
    Data::loadTable<NationTable>();
    const NationTable& table = *Data::GetTable<NationTable>();
    EXPECT_THAT(table.GetNations(), ElementsAre(Nationality::French, Nationality::German, Nationality::Thai));
    EXPECT_EQ(table.Get(Nationality::French)->icon.path(), "flags/fr.png");
    EXPECT_EQ(table.FindNationality("eu", 2), Nationality::French);
    EXPECT_EQ(table.FindNationality("eu", 5), Nationality::German);
    EXPECT_EQ(table.FindNationality("asia", 5), Nationality::Thai);
    EXPECT_EQ(table.FindNationality("africa", 5), Nationality::None);
}

TEST(FatigueTable, ItsEndsServeAllFurtherLevels) {
    TestRegistry registry;
    registry.add<Data::CsvSyncLoader<FatigueTable>>("FatigueTable");
    // The rows are out of order on purpose. Level 1 lies below 3 and takes that row's 4, not the 9
    // of level 0; level 9 lies beyond 5 and takes its 2. Level 4 is a gap between the ends and
    // gets nothing, as does any level in an empty table.
    registry.write("FatigueTable.csv", "level,battle,peace\n0,9\n5,1,2\n3,4,5\n");
    Data::loadTable<FatigueTable>();
    const FatigueTable& table = *Data::GetTable<FatigueTable>();
    EXPECT_EQ(table.GetFatigueData(1)->fatigueIncInBattlePerSec, 4);
    EXPECT_EQ(table.GetFatigueData(9)->fatigueDecInPeacePerSec, 2);
    EXPECT_EQ(table.GetFatigueData(4), nullptr);
    EXPECT_EQ(FatigueTable().GetFatigueData(1), nullptr);
}

TEST(DatingTable, KeepsItsDefaultsWhereTheTextSaysNothing) {
    TestRegistry registry;
    auto& loader = registry.add<Data::JsonLoader<DatingTable>>("DatingTable");
    registry.write("DatingTable.txt", R"({"duration": 60, "recommendationCooltime": 5})");
    Data::loadTable<DatingTable>();
    const DatingTable& table = *Data::GetTable<DatingTable>();
    EXPECT_EQ(table.duration, 60);
    EXPECT_EQ(table.recommendationCooltime, 5);
    ASSERT_EQ(table.datingBuffs.size(), 2u);
    EXPECT_THAT(table.datingBuffs[1].units.get(),
                ElementsAre(SkillBuffUnit{MonsterAbilityType::AttackSpeed, Amount::Point(3)}));

    // After the binary trip recommendationCooltime is not the 5 read from the text, while duration
    // keeps its 60.
    const auto loaded = loader.loadBinary(loader.saveBinary(table));
    const auto& packed = dynamic_cast<const DatingTable&>(*loaded);
    EXPECT_EQ(packed.duration, 60);
    EXPECT_EQ(packed.recommendationCooltime, 1800) << "does not travel";
    EXPECT_EQ(packed.datingBuffs[0].stateType, MonsterStateType::DropBoxMoveSpeed);
}

} // namespace
} // namespace game
