/*
 * Checks how the store counts purchases against a daily limit and how long a subscription runs.
 * The fixture holds the entry, the character, the account and the purchases under way; buy changes
 * the counts and mayBuy asks about them. A test sets restrictType before it buys, since that
 * decides which count is used.
 */
#include <gtest/gtest.h>

#include "data/store/StoreTable.h"
#include "records/cash/InappPurchaseMgr.h"
#include "records/cash/PurchaseSchema.h"
#include "records/cash/UserPurchaseInfo.h"
#include "state/TeamInfo.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

constexpr uint32_t day = 86400;

// An entry of which two may be bought each day, and one purchase of it for real money that is under way.
class StoreLimits : public testing::Test {
protected:
    StoreLimits() {
        hero.team.Id = 7;
        entry.id = "Pack";
        entry.restrictLimit = 2;
        entry.restrictResetType = StoreRestrictResetType::Day;
        const auto underWay = std::make_shared<PurchaseInfoSchema>();
        underWay->storeId = "Pack";
        underWay->teamId = 7;
        inapp.insertNewData(underWay);
    }

    // UpdateRestrict reports a changed record through the callback for its owner, so the two saved
    // values show whether the character's or the account's count was stored.
    void buy(int32_t amount, uint32_t time) {
        StoreTable::UpdateRestrict(
            entry, amount, time, hero, account, [&](const auto& changed) { savedOfHero = changed->count; },
            [&](const auto& changed) { savedOfAccount = changed->count; });
    }
    bool mayBuy(uint32_t time, bool countPurchasing = true) const {
        return StoreTable::CheckRestrict(entry, hero, account, inapp, countPurchasing, time);
    }

    // Stands before now, because members are built in this order and now has to be read from the
    // test clock.
    const TestClock clock{TestClock::utc(2024, 5, 6)};
    const uint32_t now = TimeUtil::GetCurrentUSec();
    StoreData entry;
    TeamInfo hero;
    UserPurchaseInfo account;
    InappPurchaseMgr inapp;
    int32_t savedOfHero = 0, savedOfAccount = 0;
};

TEST_F(StoreLimits, CountPurchasesByAccountOrCharacter) {
    for (const auto type : {StoreRestrictType::Account, StoreRestrictType::Character}) {
        SCOPED_TRACE(static_cast<int32_t>(type));
        entry.restrictType = type;
        EXPECT_TRUE(mayBuy(now));
        buy(1, now);
        // One bought and one under way reach the limit of 2. Without the one under way there is
        // room, and on the next day the bought one no longer counts.
        EXPECT_FALSE(mayBuy(now));
        EXPECT_TRUE(mayBuy(now, false));
        EXPECT_TRUE(mayBuy(now + day));
        EXPECT_EQ(StoreTable::GetPurchasedLastTime(entry, hero, account), now);
    }
    EXPECT_EQ(savedOfAccount, 1);
    EXPECT_EQ(savedOfHero, 1);

    // The type is still Character from the loop. The new day starts that count again at 1, and the
    // purchase of character 7 is not added, so 1 of 2 leaves room. By account the same purchase
    // does count, and 1 and 1 reach the limit.
    hero.team.Id = 8; // the purchase under way is another character's
    buy(1, now + day);
    EXPECT_TRUE(mayBuy(now + day));
    entry.restrictType = StoreRestrictType::Account;
    buy(1, now + day);
    EXPECT_FALSE(mayBuy(now + day));
}

// restrictType stays at its default here, so even 5 units against a limit of 2 leave no count and
// no time of purchase.
TEST_F(StoreLimits, AnEntryWithoutALimitIsNeverCounted) {
    buy(5, now);
    EXPECT_TRUE(mayBuy(now));
    EXPECT_EQ(savedOfAccount + savedOfHero, 0);
    EXPECT_EQ(StoreTable::GetPurchasedLastTime(entry, hero, account), 0u);
}

TEST_F(StoreLimits, ASubscriptionLastsSoManyDaysAUnit) {
    const auto subscribing = [&](uint32_t time) {
        return StoreTable::IsSubscribing(&entry, hero, account, time);
    };
    entry.restrictType = StoreRestrictType::Character;
    EXPECT_EQ(subscribing(now), std::pair(false, 0u)); // no subscription
    entry.restrictResetType = StoreRestrictResetType::SubscribeDay;
    EXPECT_EQ(subscribing(now), std::pair(false, 0u));

    // For a subscription the limit of 2 is the number of days per unit, so 3 units last 6 days.
    // The final second still belongs to it, the one after does not, and more may be bought
    // meanwhile.
    buy(3, now);
    EXPECT_TRUE(mayBuy(now));
    EXPECT_EQ(subscribing(now + 6 * day), std::pair(true, now + 6 * day));
    EXPECT_FALSE(subscribing(now + 6 * day + 1).first);
    // Without an entry there is nothing to subscribe to, which counts as subscribed, with 0 as its
    // end.
    EXPECT_EQ(StoreTable::IsSubscribing(nullptr, hero, account, now), std::pair(true, 0u));
}

} // namespace
} // namespace game
