#include "records/team/items/ItemSchema.h"

#include <gtest/gtest.h>

#include "core/json/JsonSerialize.h"
#include "data/items/ItemTable.h"
#include "data/store/ExchangeForcedTradableTable.h"
#include "records/base/RowCondition.h"
#include "records/team/items/ItemDestroyedSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/items/WarehouseItemSchema.h"
#include "sync/SynchronizerMem.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

// A worn ring of type 7 with whatever an item can have.
ItemSchema wornRing() {
    ItemSchema ring(3, 5);
    ring.type = 7;
    ring.SetFlag(ItemFlag::Locked);
    ring.strengthen = 4;
    ring.option2 = 30;
    ring.equipedSlot = static_cast<int32_t>(ItemSlotType::Acc_Ring);
    ring.periodEndTime = 100;
    ring.durabilityDamaged = 2;
    return ring;
}

TEST(ItemSchema, TheFlagsOfItsTypeAreItsOwnToo) {
    TestRegistry registry;
    const auto addType = [&, &items = registry.addTable<ItemTable>()](int32_t id, int32_t flag) {
        auto row = std::make_unique<ItemData>();
        row->id = ItemType{id};
        row->flag = flag;
        items.Add(std::move(row));
    };
    addType(7, static_cast<int32_t>(ItemFlag::NoSell) | static_cast<int32_t>(ItemFlag::NoTrade));
    addType(8, static_cast<int32_t>(ItemFlag::NoTrade));
    auto tradable = std::make_unique<ExchangeForcedTradableData>();
    tradable->id = ItemType{8};
    registry.addTable<ExchangeForcedTradableTable>().Add(std::move(tradable));

    ItemSchema item;
    item.type = 7;
    EXPECT_TRUE(item.noSell() && item.noTrade());
    EXPECT_FALSE(item.GetFlag(ItemFlag::NoSell, true) || item.noInherit() || item.broken());
    item.SetFlag(ItemFlag::Broken);
    EXPECT_TRUE(item.broken());
    item.UnsetFlag(ItemFlag::Broken);
    EXPECT_FALSE(item.broken());

    ItemSchema other;
    other.type = 8;
    item.CopyFrom(other);
    EXPECT_EQ(item.data()->id, ItemType{8});
    EXPECT_FALSE(item.noTrade()) << "its type may be traded all the same";

    item = ItemSchema();
    EXPECT_FALSE(item.data() || item.noSell() || item.noInherit());
}

TEST(ItemSchema, OptionsFillTheFirstEmptySlot) {
    ItemSchema item;
    item.setOption(0, 10);
    item.setOption(1, 11);
    item.setOption(3, 13);
    item.setOption(4, 14);
    EXPECT_EQ(item.getCurOptionCount(), 3);
    EXPECT_EQ(item.addOption(12), 2);
    EXPECT_EQ(item.addOption(15), -1);
    EXPECT_EQ(item.GetOption(2), 12);
    EXPECT_EQ(item.GetOption(4) + item.GetOption(-1), 0);

    item.removeOption(1, 5);
    EXPECT_EQ(item.option1, 11);
    item.removeOption(1, 11);
    EXPECT_EQ(item.option1, 0);
    item.clearAllOptions();
    EXPECT_FALSE(item.hasOption());
}

TEST(ItemSchema, AChangeMakesItsRatingStale) {
    const std::vector<uint8_t> bytes = SynchronizerMem::Save(ItemSchema());
    const std::function<void(ItemSchema&)> changes[] = {
        [](ItemSchema& item) { item.CopyFrom(ItemSchema()); },
        [](ItemSchema& item) { item.CopyExceptTypeFrom(ItemSchema()); },
        [](ItemSchema& item) { item.addOption(1); },
        [](ItemSchema& item) { item.removeOption(1, 6); },
        [](ItemSchema& item) { item.clearAllOptions(); },
        [&](ItemSchema& item) {
            SynchronizerMem s(bytes);
            item.sync(s);
        }};
    for (const auto& change : changes) {
        ItemSchema item;
        float rating = 0;
        EXPECT_FALSE(item.GetCachedRating(20, rating));
        item.SetCachedRating(20, 1.5f);
        SynchronizerMem::Save(item);
        EXPECT_TRUE(item.GetCachedRating(20, rating));
        EXPECT_EQ(rating, 1.5f);
        EXPECT_FALSE(item.GetCachedRating(21, rating));
        change(item);
        EXPECT_FALSE(item.GetCachedRating(20, rating)) << &change - changes;
    }
}

TEST(ItemSchema, MovesBetweenTheTablesOfAServer) {
    const ItemSchema ring = wornRing();

    const WarehouseItemSchema stored(9, ring);
    EXPECT_EQ(stored.Id, 3u);
    EXPECT_EQ(stored.teamId, 0u);
    EXPECT_EQ(stored.char_id, 9u);
    EXPECT_EQ(stored.strengthen, 4);

    ItemDestroyedSchema destroyed;
    destroyed.CopyFrom(ring);
    EXPECT_EQ(destroyed.Id, 3u);
    EXPECT_EQ(destroyed.teamId, 5u);
    const auto live = destroyed.ToItemSchema();
    EXPECT_EQ(live->Id + live->teamId, 0u);
    live->Id = 3;
    live->teamId = 5;
    EXPECT_EQ(SynchronizerMem::Save(*live), SynchronizerMem::Save(ring));

    EXPECT_EQ(ItemDestroyedSchema::BuildWhereDestroyed(5, 100, 2),
              (RowCondition{"teamId = ? AND destroyedTime > ? AND searchClass = ?",
                            {uint64_t{5}, uint32_t{100}, 2}}));
    EXPECT_EQ(ItemSchema::BuildEquiped(5),
              (RowCondition{"teamId = ? AND equipedSlot > ?", {uint64_t{5}, 0}}));
}

TEST(ItemSchema, OnlyAnItemWithoutAnythingAddedIsPlain) {
    ItemSchema plain(3, 5);
    plain.type = 7;
    EXPECT_TRUE(plain.IsSimpleTypeOf(7));
    EXPECT_FALSE(plain.IsSimpleTypeOf(8));
    EXPECT_FALSE(wornRing().IsSimpleTypeOf(7));
    EXPECT_FALSE(ItemSchema::createTmp(7)->IsSimpleTypeOf(7));
    plain.SetFixed(true);
    EXPECT_FALSE(plain.IsSimpleTypeOf(7));
}

TEST(ItemSchema, JsonHasItsFieldsByTheirNames) {
    const auto item = JsonSerialize::deserializeFromJson<ItemSchema>(
        R"({"Id":3,"type":7,"option2":30,"optionSlotGrade":2,"expiredTick":1,"periodEndTime":100})");
    ASSERT_TRUE(item);
    EXPECT_EQ(item->Id, 3u);
    EXPECT_EQ(item->GetOption(2), 30);
    EXPECT_EQ(item->getOptionSlotCount(), 3);
    EXPECT_TRUE(item->isFixed() && IPeriodItemUtil::hasPeriod(*item));
}

TEST(IBelongItem, WaitsUntilItExpiresOrBelongsToTheCharacter) {
    MaterialSchema stack(5, -5, 20);
    IBelongItem& item = stack;
    EXPECT_EQ(static_cast<int64_t>(item.ID()), -5);
    item.SetFixed(true);
    EXPECT_TRUE(item.isFixed() && !item.HasExpiration());
    item.expiredTick = 2;
    EXPECT_TRUE(!item.isFixed() && item.HasExpiration());
    item.setBelong();
    EXPECT_EQ(item.ExpirationTime(), 0u);
}

TEST(IPeriodItem, TheLastSecondStillCounts) {
    const DateTimeOffset now = TestClock::utc(2024, 3, 15);
    const TestClock clock(now);
    const uint32_t usec = TimeUtil::ToUSec(now);
    ItemSchema item;
    for (const auto& [end, over] :
         {std::pair(0u, false), {usec - 1, true}, {usec, false}, {usec + 1, false}}) {
        item.periodEndTime = end;
        EXPECT_EQ(IPeriodItemUtil::hasPeriod(item), end != 0);
        EXPECT_EQ(IPeriodItemUtil::isEndPeriod(item), over) << end;
    }
}

} // namespace
} // namespace game
