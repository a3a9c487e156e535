/*
 * Checks the store from its sale periods to its prices: when a period is open, which entries a
 * menu or guild offers, what a broken table reports, how many units a character can afford and how
 * far exchanges are counted. The StoreTables fixture loads one small CSV through a registered
 * loader, and its tests read that table through Data or fill one of their own. Periods depend on
 * the time and the zone, so the tests that touch them fix the clock first.
 */
#include "data/store/StoreTable.h"

#include <gmock/gmock.h>

#include "data/craft/CraftTable.h"
#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "data/rewards/RewardTable.h"
#include "data/store/RebuyTable.h"
#include "records/team/items/MaterialSchema.h"
#include "state/TeamInfo.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// 2024-05-06 is a Monday.
TEST(PeriodDateTime, AWeeklyPeriodIsOpenEachWeek) {
    const TestClock clock(TestClock::utc(2024, 5, 6));
    struct Case {
        const char *start, *end;
        int32_t day, hour;
        bool open;
    };
    // The weekly cases hold for later weeks too: the 13th is the next Monday, and 18:00 itself is
    // still inside. Friday to Monday runs over the weekend, so Saturday the 11th is open and
    // Wednesday the 8th is not. With +9, 0100 and 0300 become 16:00 and 18:00 but stay on Monday,
    // so Sunday at 17:00 is closed. A bare end date covers its whole day, and an empty side sets
    // no bound.
    for (const Case& c :
         {Case{"Monday;0900", "Monday;1800", 6, 9, true}, Case{"Monday;0900", "Monday;1800", 6, 19, false},
          Case{"monday;0900;", "Monday;1800;", 13, 18, true}, Case{"Friday;2200", "Monday;0600", 11, 5, true},
          Case{"Friday;2200", "Monday;0600", 8, 5, false}, Case{"Monday;0900+9", "Monday;0800", 6, 0, true},
          // The hour alone moves to this device's clock.
          Case{"Monday;0100+9", "Monday;0300+9", 6, 17, true},
          Case{"Monday;0100+9", "Monday;0300+9", 5, 17, false}, Case{"", "2024-05-07", 7, 23, true},
          Case{"", "2024-05-07", 8, 0, false}, Case{"2024-05-07", "", 6, 23, false},
          Case{"2024-05-07", "", 7, 0, true}, Case{"", "", 6, 0, true},
          // One that ends before it starts never opens.
          Case{"2024-05-10", "2024-05-08", 6, 0, false}}) {
        EXPECT_EQ(PeriodDateTime::IsBetween(TestClock::local(2024, 5, c.day, c.hour),
                                            PeriodDateTime::Parse(c.start, false),
                                            PeriodDateTime::Parse(c.end, true)),
                  c.open)
            << c.start << " - " << c.end << " on " << c.day << " at " << c.hour;
    }
    // An unknown day name is an error rather than an open period, and a period without content has
    // no date to give.
    EXPECT_THROW(PeriodDateTime::Parse("Someday;0900", false), ArgumentException);
    EXPECT_THROW(PeriodDateTime::GetAbsDate(PeriodDateTime(), TimeUtil::Now(), true), ArgumentException);
}

// On this Sunday the clocks go back at 02:00. At 00:30 summer time still holds; a midnight
// reckoned with the winter offset would fall at 01:00 summer time, and the period would seem
// closed.
TEST(PeriodDateTime, AWeeklyPeriodStartsAtItsHourAlsoBeforeTheClocksGoBack) {
    const TestClock clock(TestClock::utc(2026, 11, 1), "PST8PDT,M3.2.0,M11.1.0");
    EXPECT_TRUE(PeriodDateTime::IsBetween(TestClock::local(2026, 11, 1, 0, 30),
                                          PeriodDateTime::Parse("Sunday;0000", false),
                                          PeriodDateTime::Parse("Thursday;0700", true)));
}

// A package, a scroll of the guild's store at level 3, one for all levels and one for castles.
class StoreTables : public testing::Test {
protected:
    StoreTables() {
        // The item names come first, because the material cell of the pack refers to Coin and Gem.
        loadItemTypes("Coin,1\nGem,2");
        registry.add<Data::CsvLoader<StoreTable>>("StoreTable");
        // Cells are found by position, as the header names just the first five. The 17 commas
        // after the menu lead to the guild level, where -1 marks the castle store and an empty
        // cell any level.
        registry.write(
            "StoreTable.csv",
            std::string("id,img,preset,effect,menu\n") + "pack,,,,Package;Sale,Item" + std::string(8, ',') +
                "Material,Coin;Gem;Coin,4,Crystal,,500,0.1,TRUE,,,2024-05-07,Account,2,Day,beta\n" +
                "level,,,,Guild" + std::string(17, ',') + "3\n" + //
                "all,,,,Guild\n" +                                //
                "castle,,,,Guild" + std::string(17, ',') + "-1\n");
        Data::loadTable<StoreTable>();
    }

    static std::vector<std::string> idsOf(const std::vector<const StoreData*>& entries) {
        std::vector<std::string> ids;
        for (const StoreData* entry : entries) ids.push_back(entry->id);
        return ids;
    }

    const TestClock clock{TestClock::utc(2024, 5, 6)};
    TestRegistry registry;
};

TEST_F(StoreTables, FindsWhatIsOnSale) {
    const StoreTable& store = *Data::GetTable<StoreTable>();
    // The last cell of the pack names beta, so asking for live finds nothing. The pack stands in
    // two menus, and Sale is the second of them.
    EXPECT_THAT(idsOf(store.findByMenuCategory(StoreMenuCategory::Sale, "beta")), ElementsAre("pack"));
    EXPECT_THAT(idsOf(store.findByMenuCategory(StoreMenuCategory::Sale, "live")), IsEmpty());
    // The entry for all levels comes with that of level 3, but not with the castle store, which
    // takes just the -1.
    EXPECT_THAT(idsOf(store.findGuildStore(3)), ElementsAre("level", "all"));
    EXPECT_THAT(idsOf(store.findGuildCastleStore()), ElementsAre("castle"));
}

TEST_F(StoreTables, AnEntryHasTwoPrices) {
    const auto copy = roundTrip(*Data::GetTable<StoreTable>()->Get("pack"));
    const StoreData& pack = *copy;
    EXPECT_EQ(pack.restrictResetType, StoreRestrictResetType::Day);
    EXPECT_EQ(pack.restrictLimit, 2);
    // Each mention in Coin;Gem;Coin costs 4, so the two Coins merge into 8. The second price is in
    // crystals and has no materials.
    EXPECT_THAT(pack.GetPrice(0).GetPaymentMaterials().get(),
                ElementsAre(StorePriceMaterialElem{ItemType{1}, 8}, StorePriceMaterialElem{ItemType{2}, 4}));
    EXPECT_EQ(pack.GetPrice(1).price, 500);
    EXPECT_TRUE(pack.GetPrice(1).GetPaymentMaterials().absent());
    EXPECT_EQ(pack.CalcMileageBack(3, 0), 0);
    // 3 units at 500 crystals cost 1500, and a rate of 0.1 gives back 150. The price in materials
    // gives nothing back.
    EXPECT_EQ(pack.CalcMileageBack(3, 1), 150);
    EXPECT_TRUE(pack.IsAbleSale() && pack.HasPeriod() && pack.showPackageResultEff());
}

TEST_F(StoreTables, NamesWhatItsEntriesLack) {
    // The craft table stays empty, so no recipe can be found, and Box is the one reward that
    // exists.
    registry.addTable<CraftTable>();
    addRow(registry.addTable<RewardTable>(), "Box");
    StoreTable store;
    const auto add = [&](const char* id, StoreCategory category, Text rewardId1, Text rewardId2 = {}) {
        StoreData& entry = addRow(store, id);
        // Each entry gets a menu, so that a missing menu is reported just for the one that clears
        // it again.
        entry.menu = std::vector{StoreMenuCategory::Package};
        entry.category = category;
        entry.rewardId1 = std::move(rewardId1);
        entry.rewardId2 = std::move(rewardId2);
        return &entry;
    };
    add("hidden", StoreCategory::Point, {})->menu = {};
    add("recipe", StoreCategory::CraftRecipe, {})->itemType = ItemType{2};
    // Valid without a reward row: expandinventory is accepted in lower case, and PremiumPass_12
    // passes as a content to open. Box is a real reward, yet wrong for both of these categories.
    add("support", StoreCategory::SystemSupport, "expandinventory");
    add("noSupport", StoreCategory::SystemSupport, "Box");
    add("event", StoreCategory::ContentOpen, "PremiumPass_12");
    add("noEvent", StoreCategory::ContentOpen, "Box");
    add("boxes", StoreCategory::Reward, "Box", "Box");
    add("noBoxes", StoreCategory::Pet, "Bag", "Sack");

    const LogCapture log;
    // True means that errors were found. They come in the order of the entries, with rewardId1
    // before rewardId2.
    EXPECT_TRUE(store.CheckTableError());
    std::vector<std::string> errors;
    // Cuts off whatever the log puts before the tag, so that just the message is compared.
    for (const std::string& line : log.lines()) errors.push_back(line.substr(line.find("[StoreTable]")));
    EXPECT_THAT(errors, ElementsAre("[StoreTable] hidden menu is empty",
                                    "[StoreTable] recipe is craftrecipe for Gem, but no craftdata",
                                    "[StoreTable] noSupport's rewardId1(SystemSupport) is invalid Box",
                                    "[StoreTable] noEvent's rewardId1(ContentOpen) is invalid Box",
                                    "[StoreTable] noBoxes's rewardId1 is invalid Bag",
                                    "[StoreTable] noBoxes's rewardId2 is invalid Sack"));
}

TEST(StorePriceInfo, TellsHowManyUnitsACharacterCanPayFor) {
    TeamInfo hero;
    hero.setPoint(RewardType::Gold, 3'000'000'000);
    hero.inventory.stackables = {std::make_shared<MaterialSchema>(1, 1, 9),
                                 std::make_shared<MaterialSchema>(1, 2, 5)};
    const ItemType coin{1}, gem{2}, pelt{3};
    struct Case {
        RewardType type;
        std::vector<ItemType> materials;
        int32_t price, units;
    };
    // 3000000000 gold pays 2 times for 1000000007; at a price of 1 or 0 the answer is held at the
    // largest int32_t. Coin is named twice at 2 each, so a unit takes 4 of the 9 Coins and 2 of
    // the 5 Gems, which makes 2 units. A material the character lacks, or an empty list of
    // materials, gives 0.
    for (const Case& c :
         {Case{RewardType::Gold, {}, 1'000'000'007, 2}, Case{RewardType::Gold, {}, 1, 2147483647},
          Case{RewardType::Gold, {}, 0, 2147483647}, Case{RewardType::Topaz, {}, 1, 0},
          Case{RewardType::Material, {coin, gem, coin}, 2, 2}, Case{RewardType::Material, {coin, pelt}, 1, 0},
          Case{RewardType::Material, {}, 1, 0}}) {
        StorePriceInfo price;
        price.paymentType = c.type;
        price.materialItemTypes = c.materials;
        price.price = c.price;
        EXPECT_EQ(price.Check(hero), c.units) << toText(c.type) << " " << c.price;
    }
}

TEST(RebuyTable, CountsTheExchangesWithoutAGap) {
    RebuyTable table;
    const auto add = [&](const char* type, int32_t count) {
        auto row = std::make_unique<RebuyData>();
        row->type = type;
        row->grade = GradeType::S;
        row->rebuyCount = count;
        table.Add(std::move(row));
    };
    // Pet lacks a row for 3, so its count ends at 2, though the row for 4 can still be found
    // directly. Item has 12 rows without a gap, but the count stops at 10.
    for (const int32_t count : {1, 2, 4}) add("Pet", count);
    for (int32_t count = 1; count <= 12; ++count) add("Item", count);
    add("vehicle", 1);
    EXPECT_EQ(table.GetMaxRebuyCount(RewardItem::Type::Pet, GradeType::S), 2);
    EXPECT_EQ(table.GetMaxRebuyCount(RewardItem::Type::Pet, GradeType::A), 0);
    EXPECT_EQ(table.GetMaxRebuyCount(RewardItem::Type::Item, GradeType::S), 10);
    EXPECT_EQ(table.GetMaxRebuyCount(RewardItem::Type::Vehicle, GradeType::S), 0) << "not the exact name";
    EXPECT_EQ(table.Find(RewardItem::Type::Pet, GradeType::S, 4)->GetId(), "Pet_S_4");
}

} // namespace
} // namespace game
