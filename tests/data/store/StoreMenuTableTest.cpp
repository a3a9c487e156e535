/*
 * Checks how shop menus are sorted into kinds, and how a special offer is read from CSV and kept
 * through the binary form. The menu test asks three questions of each value and reports its number
 * on failure. The offer test reads one good row in full and three that must be refused.
 */
#include "data/store/StoreMenuTable.h"

#include <gtest/gtest.h>

#include "data/store/SpecialOfferPopupTable.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

TEST(StoreMenuCategoryUtil, TellsShopsByTheirNumbers) {
    using enum StoreMenuCategory;
    struct Case {
        StoreMenuCategory menu;
        bool collector, npc, acquireable;
    };
    // Both ends of the collector range belong to it. CollectorShop_eventnpc_5 counts as an NPC
    // shop despite its name, and the two window summons are none of the three.
    for (const Case& c :
         {Case{Guild, false, false, true}, Case{NpcShop1, false, true, false},
          Case{CollectorShop_eventnpc_5, false, true, false}, Case{NpcShop99, false, true, false},
          Case{CrystalShop, false, false, true}, Case{CollectorShopBegin, true, false, false},
          Case{CollectorShopEnd, true, false, false}, Case{LegendSummon, false, false, true},
          Case{PetWindowSummon, false, false, false}, Case{VehicleWindowSummon, false, false, false}}) {
        const int32_t number = static_cast<int32_t>(c.menu);
        EXPECT_EQ(StoreMenuCategoryUtil::IsCollectorShop(c.menu), c.collector) << number;
        EXPECT_EQ(StoreMenuCategoryUtil::IsNpcShop(c.menu), c.npc) << number;
        EXPECT_EQ(StoreMenuCategoryUtil::IsAcquireableGlobal(c.menu), c.acquireable) << number;
    }
}

TEST(SpecialOfferPopupTable, AnOfferNeedsAnOccasion) {
    CSVLine line("Back,Welcome,Return,,2024-05-07,,30,offers/Back,Pack,Package");
    SpecialOfferPopupData offer;
    ASSERT_TRUE(offer.Set(line.reader));
    const auto copy = roundTrip(offer);
    EXPECT_EQ(copy->offerType, SpecialOfferPopupData::SpecialOfferPopupType::Return);
    EXPECT_TRUE(copy->periodStart.absent());
    // The end was given as a bare date, so it reaches to the last second of that day.
    EXPECT_EQ(copy->periodEnd->dateTime.text("yyyy-MM-dd HH:mm:ss"), "2024-05-07 23:59:59");
    EXPECT_EQ(copy->returnCheckDay, 30);
    EXPECT_EQ(copy->targetMenu, StoreMenuCategory::Package);
    // The first row has an id but no occasion, the second an occasion but no id, and the third
    // just a note.
    for (const char* none : {"Back,Welcome", ",Welcome,Return", ",,a note"}) {
        CSVLine other(none);
        EXPECT_FALSE(SpecialOfferPopupData().Set(other.reader)) << none;
    }
}

} // namespace
} // namespace game
