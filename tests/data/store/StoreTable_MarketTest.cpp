/*
 * Adds market rows by hand, runs the step that follows loading, then asks for ids and prices by
 * platform and country.
 */
#include "data/store/StoreTable_Market.h"

#include <gtest/gtest.h>

#include "data/store/StoreExeTable.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

TEST(StoreTable_Market, FindsWhatAPlatformAsksForAnEntry) {
    StoreTable_Market table;
    for (const char* line :
         {"1,Android,,Pack,pack,1100", "2,Android,kr,Pack,pack.kr,1300", "3,Exe,,Pack,pack,900",
          "4,Android,kr,Pack,,1400", "5,Standalone,,Other,other,7"}) {
        CSVLine source(line);
        auto row = std::make_unique<StoreData_Market>();
        ASSERT_TRUE(row->Set(source.reader)) << line;
        EXPECT_EQ(csvOf(*row), line);
        roundTrip(*row);
        table.Add(std::move(row));
    }
    // A second pass over the same rows must leave the answers below unchanged.
    for (int loads = 0; loads < 2; ++loads) table.OnPostLoadData(false);

    const StoreMarketDataUnit& pack = *table.findById("Pack");
    EXPECT_EQ(pack.getMarketItemId(Platform::Android, ""), "pack");
    EXPECT_EQ(pack.getMarketPrice(Platform::Android, "kr"), 1400); // the later of two rows
    EXPECT_EQ(pack.getMarketPrice(Platform::Exe, ""), 900);
    // A platform with no row for the entry gives an absent id and a price of 0 instead of failing.
    EXPECT_TRUE(pack.getMarketItemId(Platform::iOS, "").absent());
    EXPECT_EQ(pack.getMarketPrice(Platform::iOS, ""), 0);
    EXPECT_EQ(table.findByMarketId("pack")->id, 1); // the earlier of two
    // Row 4 has an empty market id, and an empty search must not lead to it.
    EXPECT_EQ(table.findByMarketId(""), nullptr);
    EXPECT_TRUE(table.isIap("Other"));
    EXPECT_FALSE(table.isIap("Potion"));
    EXPECT_EQ(StoreMarketDataUnit::ConvertToMarketType(Platform::Standalone, "x"), "standlone_x");
}

TEST(StoreTable_Market, ANoteWithoutAnIdIsNoRow) {
    // Both texts begin with an empty id cell. Set reports false for them whether or not the next
    // cell holds something.
    for (const char* const text : {",a note", ",,"}) {
        CSVLine market(text), exe(text);
        EXPECT_FALSE(StoreData_Market().Set(market.reader)) << text;
        EXPECT_FALSE(StoreExeData().Set(exe.reader)) << text;
    }
}

} // namespace
} // namespace game
