/*
 * Builds a battle pass as a table row plus an event pointing at it, then drives the handler with
 * saved achievement values and received rewards. The event's checkValue picks the row, so changing
 * it on the shared event switches the pass. Points follow from the values in the account, and a
 * reward is given once its points are reached and its track was not received that far. The free
 * and premium tracks keep separate marks.
 */
#include "state/events/BattlePassEventHandlerBase.h"

#include "data/events/BattlePassTable.h"
#include "data/store/StoreTable.h"
#include "records/cash/InappPurchaseMgr.h"
#include "records/cash/UserPurchaseInfo.h"
#include "records/events/EventUserInfo.h"
#include "tests/state/rewards/RewardWorld.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

// A pass whose two achievements earn 10 points at 5, and 20 more at 10. Its free track gives gold at 10,
// herbs at 20, nothing at 30 and a sword at 40.
class BattlePass : public RewardWorld {
protected:
    class Handler : public BattlePassEventHandlerBase {
        void OnEventActivated() override {}
        void OnEventDeactivated() override {}
        void OnEventInfoChanged() override {}
    };

    BattlePass() {
        BattlePassData& pass = addRow(passes, 3);
        pass.premiumStoreId = "Pass";
        pass.achievements.resize(2);
        for (auto& achievement : pass.achievements) achievement.steps = {{5, 10}, {10, 20}};
        // A reward's index is its place in this list and not its points: index 3 needs 40 points.
        // The empty entry at 30 checks that a gap adds nothing to what is handed over.
        pass.freeRewards = {{10, entry(RewardItem::Type::Gold, {}, 7, 7)},
                            {20, entry(herb, 2, 2)},
                            {30, {}},
                            {40, entry(sword, 1, 1)}};
        pass.premiumRewards = {{10, entry(ring, 1, 1)}};

        event->eventId = 1;
        event->checkValue = 3;
        handler.Init(event, 0);
    }

    void progress(int32_t first, int32_t second) {
        handler.SaveValue(knight, account, 0, first, false);
        handler.SaveValue(knight, account, 1, second, false);
    }
    std::vector<std::string> rewards(int32_t index, bool isPremium = false) const {
        return contentsOf(handler.MakeRewards(knight, account, isPremium, index).get());
    }

    BattlePassTable& passes = registry.addTable<BattlePassTable>();
    EventUserInfo account;
    std::shared_ptr<EventDataInfo> event = std::make_shared<EventDataInfo>();
    Handler handler;
};

TEST_F(BattlePass, GivesWhatThePointsReachAndWasNotReceived) {
    EXPECT_EQ(handler.GetTotalMaxPoint(), 60);
    EXPECT_FALSE(handler.IsRewardAvailable(knight, account, false, 0));
    EXPECT_EQ(handler.MakeRewards(knight, account, false, 0), nullptr);

    // The first value meets the step at 5 for 10 points, and 9 does the same for the second, as it
    // falls short of 10. That makes 20, which opens indexes 0 and 1 together.
    progress(5, 9);
    EXPECT_EQ(handler.GetTotalEarnedPoint(knight, account), 20);
    EXPECT_THAT(rewards(1), UnorderedElementsAre("Gold 7", "Herb x2"));
    EXPECT_EQ(handler.MakeRewards(knight, account, false, 3), nullptr);

    handler.ReceiveReward(knight, account, false, 1);
    EXPECT_TRUE(handler.IsRewardReceived(knight, account, false, 1));
    EXPECT_FALSE(handler.IsRewardReceived(knight, account, true, 0));
    EXPECT_EQ(handler.MakeRewards(knight, account, false, 1), nullptr);
    EXPECT_THAT(rewards(0, true), ElementsAre("Ring"));

    // Now 30 + 10 = 40 points reach index 3. Indexes 0 and 1 were received and 2 is empty, so the
    // sword comes alone.
    progress(10, 9);
    EXPECT_THAT(rewards(3), ElementsAre("Sword"));
}

TEST_F(BattlePass, AnEarlierRewardOpensNoLaterOnesAgain) {
    progress(10, 10);
    for (const bool isPremium : {false, true}) {
        // The mark of a track must keep its highest index: if receiving 0 after 3 moved it back,
        // rewards could be taken twice. The premium list has one entry, so there 3 lies past its
        // end.
        handler.ReceiveReward(knight, account, isPremium, 3);
        handler.ReceiveReward(knight, account, isPremium, 0);
        EXPECT_TRUE(handler.IsRewardReceived(knight, account, isPremium, 3));
    }
}

TEST_F(BattlePass, AnswersAnyIndexAtOnce) {
    progress(10, 10);
    EXPECT_EQ(rewards(std::numeric_limits<int32_t>::max()), rewards(3));
    EXPECT_EQ(handler.MakeRewards(knight, account, false, -1), nullptr);
}

TEST_F(BattlePass, WithoutItsRowHasNoPointsAndNoRewards) {
    event->checkValue = 4;
    progress(10, 10);
    EXPECT_EQ(handler.GetTotalMaxPoint(), 0);
    EXPECT_EQ(handler.GetTotalEarnedPoint(knight, account), 0);
    EXPECT_FALSE(handler.IsRewardAvailable(knight, account, false, 0));
    EXPECT_EQ(handler.MakeRewards(knight, account, false, 0), nullptr);

    addRow(passes, 4).achievements.resize(1); // a patch of the table brings it
    // A missing row must not be remembered, or the handler would go on answering null after the
    // table gained it.
    ASSERT_NE(handler.BattlePassData(), nullptr);
    EXPECT_EQ(handler.BattlePassData()->id, 4);
}

TEST_F(BattlePass, IsPremiumOnceTheStoreSoldIt) {
    UserPurchaseInfo purchases;
    const InappPurchaseMgr inapp;
    EXPECT_FALSE(handler.IsPremiumAvailable(knight, purchases, inapp, 100));

    StoreData& entry = addRow(registry.addTable<StoreTable>(), "Pass");
    // With a limit of one, a single sale fills the entry, and that makes the pass premium.
    // UpdateRestrict records this sale, while inapp stays empty throughout.
    entry.restrictType = StoreRestrictType::Account;
    entry.restrictLimit = 1;
    EXPECT_FALSE(handler.IsPremiumAvailable(knight, purchases, inapp, 100));
    StoreTable::UpdateRestrict(entry, 1, 100, knight, purchases, {}, {});
    EXPECT_TRUE(handler.IsPremiumAvailable(knight, purchases, inapp, 100));
}

} // namespace
} // namespace game
