/*
 * Loads reward rows that are spread over several CSV lines and writes them out again. A line with
 * an id starts a row, and the lines with an empty id below it add one item each.
 */
#include "data/quests/QuestScrollRewardTable.h"

#include <gtest/gtest.h>

#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(QuestScrollRewardTable, ARowHasALineForEachItem) {
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvMultiLineLoader<QuestScrollRewardTable>>("QuestScrollRewardTable");
    registry.write("QuestScrollRewardTable.csv", "id,prob,min,max\nHunt\n,0.5,2,3\n,0.1\n");
    const auto table = loader.loadFromRawFiles();
    const auto row = roundTrip(*dynamic_cast<const QuestScrollRewardTable&>(*table).Get("Hunt"));
    ASSERT_EQ(row->items.size(), 2u);
    EXPECT_EQ(row->items[0].max, 3);
    // The second item leaves out min and max; they are read as 0 and written as 0 below.
    EXPECT_EQ(row->items[1].min, 0);
    loader.saveRawData(*table, "Written");
    EXPECT_EQ(registry.read("Written.csv"), "\nHunt\n,0.5,2,3\n,0.1,0,0\n");
    EXPECT_EQ(roundTrip(QuestScrollProb{3, 0.5f})->prob, 0.5f);
}

} // namespace
} // namespace game
