/*
 * Checks how the manager links purchases that were taken back to the purchases that replace them,
 * and what it then lists, counts and updates. A repurchase names the original's payload in
 * voidedPayload, and the original is shown with the state of its latest repurchase that was not
 * cancelled. The fixture builds five purchases with one such chain; the tests read it, confirm the
 * repurchase, or withdraw the reason for it.
 */
#include "records/cash/InappPurchaseMgr.h"

#include <gmock/gmock.h>

#include "data/store/StoreData.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

using enum PurchaseState;
using testing::ElementsAre;

// Character 1 bought A, which was taken back. A first repurchase was cancelled, a second one is ready.
// Character 2 waits for a receipt, and another purchase of character 1 failed.
class InappPurchases : public testing::Test {
protected:
    InappPurchases() {
        // They are handed over newest first and with a null between them; init drops the null and
        // sorts by createTime.
        manager.init({make("Failed", 5, 1, 1000), make("Waiting", 4, 2, 0), make("B", 3, 1, 1, "A"), nullptr,
                      make("Cancelled", 2, 1, -1, "A"), make("A", 1, 1, 2)});
        // After sorting, index 0 is A, the oldest. Its progress 2 together with voidedType 1 makes
        // it Voided.
        manager.purchaseInfos()[0]->voidedType = 1;
    }

    static InappPurchaseMgr::Purchase make(const char* payload, uint32_t createTime, uint64_t teamId,
                                           int32_t progress, Text voidedPayload = {}) {
        auto purchase = std::make_shared<PurchaseInfoSchema>();
        purchase->payload = payload;
        purchase->storeId = "Pack";
        purchase->createTime = createTime;
        purchase->teamId = teamId;
        purchase->progress = progress;
        purchase->voidedPayload = std::move(voidedPayload);
        return purchase;
    }

    static std::vector<std::string> idsOf(const InappPurchaseMgr::Purchases& purchases) {
        std::vector<std::string> ids;
        for (const auto& purchase : purchases) ids.push_back(purchase->payload.get());
        return ids;
    }

    // The clock stands still, so completeTime can be compared exactly with the current time.
    const TestClock clock{TestClock::utc(2024, 5, 6)};
    InappPurchaseMgr manager;
    bool repurchasing = false;
};

TEST_F(InappPurchases, APurchaseStandsAsItsLastRepurchase) {
    // A itself is Voided, but B, its last repurchase, is ready, and the flag tells that the state
    // comes from a repurchase.
    EXPECT_EQ(manager.GetPurchaseState(*manager.purchaseInfos()[0], repurchasing), ReadyForConfirm);
    EXPECT_TRUE(repurchasing);
    // With true the cancelled repurchase is left out; with false both come, oldest first.
    EXPECT_THAT(idsOf(manager.GetRepurchaseInfos("A", true)), ElementsAre("B"));
    EXPECT_THAT(idsOf(manager.GetRepurchaseInfos("A", false)), ElementsAre("Cancelled", "B"));
    EXPECT_THAT(idsOf(manager.GetMainPurchaseInfos_ReceiveAble()), ElementsAre("A"));
    EXPECT_THAT(idsOf(manager.GetMainPurchaseInfos_InfoList(false)), ElementsAre("A", "Waiting", "Failed"));
    // A state that is asked for twice gives its purchases twice, so callers should name each state
    // once.
    EXPECT_THAT(idsOf(manager.GetMainPurchaseInfos({ReadyForConfirm, ReadyForConfirm})),
                ElementsAre("A", "A"));
    EXPECT_FALSE(manager.IsReceiveAble());
    EXPECT_TRUE(manager.IsRepurchasable("A"));

    // Confirming B settles A as well: it no longer counts as voided and leaves the list unless
    // true asks for it.
    const auto confirmed = manager.updatePurchase("B", ePurchaseProgress::Confirmed);
    EXPECT_EQ(confirmed->completeTime, TimeUtil::GetCurrentUSec());
    EXPECT_FALSE(manager.HasVoidedPurchase());
    EXPECT_THAT(idsOf(manager.GetMainPurchaseInfos_InfoList(false)), ElementsAre("Waiting", "Failed"));
    EXPECT_THAT(idsOf(manager.GetMainPurchaseInfos_InfoList(true)), ElementsAre("A", "Waiting", "Failed"));
}

TEST_F(InappPurchases, CountsWhatIsUnderWay) {
    // Waiting and B are under way. A team id of 0 counts them for all characters, while 2 leaves
    // just Waiting.
    EXPECT_EQ(manager.CountPurchasing("Pack", 0), 2);
    EXPECT_EQ(manager.CountPurchasing("Pack", 2), 1);
    EXPECT_EQ(manager.CountPurchasing("Other", 0), 0);
    EXPECT_EQ(manager.getNoticeCount(1), 2);
    StoreData pack;
    pack.id = "Pack";
    EXPECT_EQ(manager.FindPurchaseInfoWaitingReceipt(pack)->payload, "Waiting");
}

TEST_F(InappPurchases, AFailedUpdateChangesNothing) {
    const LogCapture log;
    // The payload A is known, so this replaces the old entry, and the new one has no voidedType.
    manager.updatePurchase(make("A", 1, 1, 2)); // the platform has not taken it back after all
    // With A no longer taken back, B has nothing to replace and may not be confirmed.
    EXPECT_EQ(manager.updatePurchase("B", ePurchaseProgress::Confirmed), nullptr);
    EXPECT_EQ(manager.updatePurchase("None", ePurchaseProgress::Canceled), nullptr);
    // Index 2 is B, after A and Cancelled; the refused update has left its state alone.
    EXPECT_EQ(manager.purchaseInfos()[2]->GetState(), ReadyForConfirm);
    EXPECT_EQ(manager.purchaseInfos().size(), 5u);
    EXPECT_THAT(log.lines(), ElementsAre(testing::HasSubstr("updatePurchase failed B Confirmed"),
                                         testing::HasSubstr("updatePurchase failed None Canceled")));
}

} // namespace
} // namespace game
