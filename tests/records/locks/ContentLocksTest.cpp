/*
 * Checks how locks on content are kept, matched to data rows and turned into a query. A lock is a
 * kind plus an optional sub info that names one thing of that kind. The dictionary holds its
 * values by these two, ContentLockUtil finds the row that a lock names and tells how the lock
 * overrides it, and the scheme builds the key and the condition for a stored lock.
 */
#include <gtest/gtest.h>

#include "data/collections/CollectionTable.h"
#include "data/craft/CraftTable.h"
#include "data/rewards/RewardTable.h"
#include "records/base/DbTable.h"
#include "records/base/RowCondition.h"
#include "records/locks/ContentLockDictionary.h"
#include "records/locks/ContentLockUtil.h"
#include "records/locks/ContentsLockInfoScheme.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using enum ContentLockType;

ContentsLockInfoScheme lockOf(ContentLockType type, Text subInfo, int32_t lockType = 1) {
    ContentsLockInfoScheme lock;
    lock.contentLockType = type;
    lock.lockSubInfo = std::move(subInfo);
    lock.lockType = lockType;
    return lock;
}

TEST(ContentLockDictionary, KeepsAKindApartFromItsThings) {
    using enum ContentsLockInfoScheme::LockType;
    ContentLockDictionary<ContentsLockInfoScheme::LockType> locks;
    EXPECT_FALSE(locks.Contains(Store, "") || locks.Contains(Store, "gold1"));
    // Nothing is set yet, and removing has to cope with that.
    locks.Remove(Store, "gold1");

    // An absent text and an empty one both mean the kind itself: what is set here is found with ""
    // below.
    locks.Set(Store, Text(), Lock);
    locks.Set(Store, "gold1", Disable);
    EXPECT_EQ(locks.Get(Store, ""), Lock);
    EXPECT_EQ(locks.Get(Store, "gold1"), Disable);
    // The lock on the kind does not spread to its things, so a caller who needs both answers has
    // to ask for both.
    EXPECT_EQ(locks.Get(Store, "gold2"), None);
    EXPECT_EQ(locks.Get(Guild, "gold1"), None);

    // Taking the lock off the kind must leave those of its things in place.
    locks.Remove(Store, "");
    EXPECT_FALSE(locks.Contains(Store, ""));
    EXPECT_TRUE(locks.Contains(Store, "gold1"));
    locks.Remove(Store, "gold1");
    EXPECT_FALSE(locks.Contains(Store, "gold1"));

    locks.Set(Store, "", Lock);
    locks.Set(Store, "gold1", Lock);
    locks.Clear();
    EXPECT_FALSE(locks.Contains(Store, "") || locks.Contains(Store, "gold1"));
}

TEST(ContentLockUtil, FindsTheRowThatALockNames) {
    TestRegistry registry;
    // The tables are not registered yet, which gives null and not an error.
    EXPECT_EQ(ContentLockUtil::GetLockableData(lockOf(CraftData, "70")), nullptr);
    // The three rows share the id 70, so the kind of the lock has to tell them apart. The pointers
    // are held as ILockableData so that they compare with what the lookup returns.
    const ILockableData* const recipe = &addRow(registry.addTable<CraftTable>(), ItemType{70});
    const ILockableData* const reward = &addRow(registry.addTable<RewardTable>(), "70");
    const ILockableData* const collection = &addRow(registry.addTable<CollectionTable>(), 70);

    const struct {
        ContentLockType type;
        Text subInfo;
        const ILockableData* row;
    } cases[] = {{CraftData, "70", recipe},          {CraftData, "71", nullptr},
                 {CraftData, "seven", nullptr},      {CraftData, {}, nullptr},
                 {RewardData, "70", reward},         {RewardData, {}, nullptr},
                 {CollectionData, "70", collection}, {Store, "70", nullptr}};
    for (const auto& [type, subInfo, row] : cases) {
        // Text that is no number, an absent text and the kind Store give null without throwing.
        EXPECT_EQ(ContentLockUtil::GetLockableData(lockOf(type, subInfo)), row)
            << lockOf(type, subInfo).key();
    }
}

TEST(ContentLockUtil, ALockThatLocksNothingUnlocksTheRow) {
    using ContentLockUtil::GetDisableOverrideValue;
    EXPECT_EQ(GetDisableOverrideValue(true, lockOf(CraftData, "70", 2)), LockedValue::Lock);
    // Type 0 locks nothing and so overrides to Unlock, where type 2 gives Lock.
    EXPECT_EQ(GetDisableOverrideValue(true, lockOf(CraftData, "70", 0)), LockedValue::Unlock);
    // With false there is no override, in spite of the same type 2 as above.
    EXPECT_EQ(GetDisableOverrideValue(false, lockOf(CraftData, "70", 2)), LockedValue::None);
}

TEST(ContentsLockInfoScheme, IsSelectedByKindAndThing) {
    const ContentsLockInfoScheme lock = lockOf(Store, "gold1' OR 1");
    const RowCondition where = lock.QueryWhere();
    EXPECT_EQ(where.text, "contentLockType = ? AND lockSubInfo = ?");
    // The quote stays inside a bound value and does not reach the text of the condition. The kind
    // is bound by its number, while key() below uses its name.
    EXPECT_EQ(where.values, (std::vector<DbValue>{11000, "gold1' OR 1"}));
    EXPECT_EQ(lockOf(Store, "gold1").key(), "Store_gold1");
    EXPECT_EQ(lockOf(Store, {}).key(), "Store_");
}

} // namespace
} // namespace game
