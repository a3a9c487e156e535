/*
 * Checks how field guide entries are grouped by type, week and target, how reward names become
 * types, and whether an entry survives being stored. The grouping test loads from CSV and the
 * reward test builds its entry in memory, but both depend on OnPostLoadData to work out what the
 * cells alone don't give.
 */
#include "data/collections/FieldGuideTable.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using enum FieldGuideType;

TEST(FieldGuideTable, FindsItsEntriesByWeekAndTarget) {
    loadItemTypes("Ring,1");
    TestRegistry registry;
    registry.add<Data::CsvLoader<FieldGuideTable>>("FieldGuideTable");
    // A blank type means Hunt. Row 3 is switched off and row 4 is a week's special reward, so
    // neither is in the normal lists.
    registry.write("FieldGuideTable.csv",
                   "id\n"
                   "1,1,,,,,Wolf,5,Boar,1,,,Wolf,9\n"
                   "2,2,,,,,Wolf,5\n"
                   "3,1,TRUE,,,,Wolf,5\n"
                   "4,1,,,TRUE,2,Wolf,5\n"
                   "5,1,,Acquisition,,,Ring,5\n");
    Data::loadTable<FieldGuideTable>();
    auto& table = dynamic_cast<FieldGuideTable&>(*Data::GetTable("FieldGuideTable"));
    // The lists must be built anew on every call; adding to the old ones would list each entry
    // twice.
    table.OnPostLoadData(false); // after a patch
    EXPECT_THAT(table.get(Hunt), ElementsAre(table.Get(1), table.Get(2)));
    EXPECT_THAT(table.getByWeek(Hunt, 1), ElementsAre(table.Get(1)));
    EXPECT_THAT(table.getByWeek(MaxCount, 1), IsEmpty());
    EXPECT_EQ(table.getSpecialReward(Hunt, 1), table.Get(4));
    EXPECT_EQ(table.getSpecialReward(Hunt, 2), nullptr);
    // Each pair is an entry's id and the target's place in it. Empty cells take no place, so the
    // second Wolf of entry 1 is at 2 although it was written fourth. Special and disabled entries
    // are left out.
    EXPECT_THAT(*table.GetPositionIndices(Hunt, "Wolf"), ElementsAre(Pair(1, 0), Pair(1, 2), Pair(2, 0)));
    EXPECT_THAT(*table.GetPositionIndices(Acquisition, "Ring"), ElementsAre(Pair(5, 0)));
    EXPECT_EQ(table.GetPositionIndices(Acquisition, "Wolf"), nullptr);
    EXPECT_EQ(table.Get(5)->thumbnails[0].itemType, ItemType{1});
    // A disabled row is missing from the groups but can still be found by its id.
    EXPECT_NE(table.Get(3), nullptr);
}

TEST(FieldGuideTable, KnowsItsRewards) {
    const LogCapture log(Logger::levelError);
    loadItemTypes("Ring,1");
    FieldGuideTable table;
    FieldGuideData& entry = addRow(table, 1);
    entry.type = Acquisition;
    entry.thumbnails = {{.tid = "Rinq"}};
    // Names match whatever their case, so "gold" and "ring" are found. The last two name something
    // of the wrong kind: an item given as points and points given as an item.
    for (const auto& [isPoint, kind] :
         {std::pair(true, "gold"), {false, "ring"}, {true, "Ring"}, {false, "Exp"}}) {
        FieldGuideReward& reward = entry.rewards.emplace_back();
        reward.isPointType = isPoint;
        reward.kind = kind;
    }
    table.OnPostLoadData(true);
    EXPECT_EQ(entry.rewards[0].GetPointType(), RewardType::Gold);
    // Asking a reward for the kind it isn't gives None, so callers can try both.
    EXPECT_EQ(entry.rewards[0].GetItemType(), ItemType::None);
    EXPECT_EQ(entry.rewards[1].GetPointType(), RewardType::None);
    EXPECT_EQ(entry.rewards[1].GetItemType(), ItemType{1});
    EXPECT_EQ(entry.rewards[2].GetPointType(), RewardType::None) << "there are no such points";
    EXPECT_THAT(log.lines(),
                testing::IsSupersetOf({"Ring is Not Exist Point RewardType!!!! FieldGuideTable Error!",
                                       "Exp is Not Exist Item type!!!! FieldGuideTable Error!",
                                       "Rinq is Not Exist ItemType!!!! FieldGuideTable Error!"}));
}

TEST(FieldGuideData, ReadsAndWritesItsCells) {
    // The targets have room for five pairs, and the empty ones must be kept so that the rewards,
    // three cells each, begin in the right column.
    const auto entry = csvRoundTrip<FieldGuideData>(
        "1,2,FALSE,Acquisition,TRUE,3,Ring,5,Axe,1,,,,,,,TRUE,Gold,100,FALSE,Ring,1");
    EXPECT_EQ(entry->rewards.size(), 2);
    // Comparing the written lines covers all the cells at once after the trip through the binary
    // form.
    EXPECT_EQ(csvOf(*roundTrip(*entry)), csvOf(*entry));
}

} // namespace
} // namespace game
