/*
 * Follows purchases through their progress. The manager holds them as shared pointers, so fields
 * that a test sets after add still count. A purchase may replace a voided one by carrying its
 * payload in voidedPayload; the voided one then stays the main entry and shows the state of its
 * replacement. Updates find their purchase by payload.
 */
#include "state/purse/InappPurchaseMgr.h"

#include <gmock/gmock.h>

#include "tests/support/LogCapture.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum ePurchaseProgress;

class InappPurchases : public testing::Test {
protected:
    std::shared_ptr<PurchaseInfoSchema> add(const char* payload, ePurchaseProgress progress,
                                            const char* replaced = "", uint64_t teamId = 1) {
        auto purchase = std::make_shared<PurchaseInfoSchema>();
        purchase->payload = payload;
        purchase->storeId = "gems";
        purchase->teamId = teamId;
        purchase->progress = static_cast<int32_t>(progress);
        purchase->voidedPayload = replaced;
        purchases.insertNewData(purchase);
        return purchase;
    }
    std::shared_ptr<PurchaseInfoSchema> addVoided(const char* payload) {
        auto purchase = add(payload, Confirmed);
        purchase->voidedType = static_cast<int32_t>(ePurchaseVoidedStatus::ePURCAHSE_VOIDED);
        return purchase;
    }
    static std::vector<std::string> payloads(const InappPurchaseMgr::Purchases& purchases) {
        std::vector<std::string> found;
        for (const auto& purchase : purchases) found.push_back(purchase->payload);
        return found;
    }

    InappPurchaseMgr purchases;
};

TEST_F(InappPurchases, AreSortedByTime) {
    const auto late = add("late", Confirmed), early = add("early", Confirmed);
    // 4'000'000'000 does not fit int32_t, so sorting by a difference cut to that type would put
    // this one first.
    late->createTime = 4'000'000'000;
    early->createTime = 5;
    purchases.init(InappPurchaseMgr::Purchases{late, nullptr, early});
    EXPECT_THAT(payloads(purchases.purchaseInfos), ElementsAre("early", "late"));

    // The copy has the payload of late, so it takes that place in the list instead of joining as a
    // third.
    const auto again = std::make_shared<PurchaseInfoSchema>(*late);
    purchases.updatePurchase(again);
    EXPECT_THAT(purchases.purchaseInfos, ElementsAre(early, again));
    purchases.init({});
    EXPECT_THAT(purchases.purchaseInfos, IsEmpty());
}

TEST_F(InappPurchases, AVoidedOneShowsHowItsRepurchaseGoes) {
    const TestClock clock(TestClock::utc(2021, 5, 1));
    const auto voided = addVoided("A");
    // A canceled repurchase does not count, so A still reads as voided and may be bought again.
    add("C", Canceled, "A");
    EXPECT_EQ(purchases.GetPurchaseState(*voided), (InappPurchaseMgr::State{PurchaseState::Voided, false}));
    EXPECT_TRUE(purchases.HasVoidedPurchase() && purchases.IsRepurchasable("A"));

    const auto again = add("B", WaitingForReceipt, "A");
    EXPECT_EQ(purchases.updatePurchase("B", ReadyForConfirm), again);
    EXPECT_EQ(again->purchaseTime, TimeUtil::GetCurrentUSec());
    // purchaseTime is set when the purchase becomes ready, completeTime not before it is
    // confirmed.
    EXPECT_EQ(again->completeTime, 0u);
    EXPECT_EQ(purchases.GetPurchaseState(*voided),
              (InappPurchaseMgr::State{PurchaseState::ReadyForConfirm, true}));
    // A stands here for B, as a repurchase is not a main entry of its own.
    EXPECT_THAT(payloads(purchases.GetMainPurchaseInfos_ReceiveAble()), ElementsAre("A"));
    EXPECT_FALSE(purchases.IsReceiveAble());
    EXPECT_THAT(payloads(purchases.GetRepurchaseInfos("A", true)), ElementsAre("B"));
    EXPECT_THAT(payloads(purchases.GetRepurchaseInfos("A", false)), ElementsAre("C", "B"));

    EXPECT_EQ(purchases.updatePurchase("B", Confirmed), again);
    EXPECT_EQ(again->completeTime, TimeUtil::GetCurrentUSec());
    EXPECT_EQ(voided->GetState(), PurchaseState::Confirmed);
    EXPECT_FALSE(purchases.HasVoidedPurchase());
    EXPECT_THAT(purchases.GetMainPurchaseInfos_ReceiveAble(), IsEmpty());
}

TEST_F(InappPurchases, AnUpdateOfWhatIsNotThereChangesNothing) {
    const LogCapture log;
    add("A", Confirmed);
    const auto again = add("B", ReadyForConfirm, "A"), lost = add("C", ReadyForConfirm, "unknown");
    // B names A as replaced, but A was not voided, so B cannot be confirmed. The purchase that C
    // names does not exist, and D itself is unknown. Each failure is logged and leaves the
    // progress as it was.
    EXPECT_EQ(purchases.updatePurchase("B", Confirmed), nullptr) << "A was not taken back";
    EXPECT_EQ(purchases.updatePurchase("C", Confirmed), nullptr);
    EXPECT_EQ(purchases.updatePurchase("D", Canceled), nullptr);
    EXPECT_EQ(again->GetProgress(), ReadyForConfirm);
    EXPECT_EQ(lost->GetProgress(), ReadyForConfirm);
    EXPECT_THAT(log.lines(),
                ElementsAre("updatePurchase failed B Confirmed", "updatePurchase failed C Confirmed",
                            "updatePurchase failed D Canceled"));
}

TEST_F(InappPurchases, ThoseUnderWayCountForLimitsAndNotices) {
    EXPECT_EQ(purchases.FindPurchaseInfoWaitingReceipt("gems"), nullptr);
    add("B", ReadyForConfirm, "", 2);
    const auto waiting = add("A", WaitingForReceipt);
    EXPECT_EQ(purchases.FindPurchaseInfoWaitingReceipt("gems"), waiting);
    add("C", Error);
    add("D", Canceled);
    add("E", Confirmed);
    addVoided("F");
    // Team 0 stands for any team: A and B are under way, C to F are not. For team 1 the B of team
    // 2 drops out.
    EXPECT_EQ(purchases.CountPurchasing("gems", 0), 2);
    EXPECT_EQ(purchases.CountPurchasing("gems", 1), 1);
    EXPECT_EQ(purchases.CountPurchasing("gold", 0), 0);
    EXPECT_EQ(purchases.getNoticeCount(1), 2);
    EXPECT_TRUE(purchases.IsReceiveAble());
    // The flag adds what is finished, E and F. The canceled D is left out either way.
    EXPECT_THAT(payloads(purchases.GetMainPurchaseInfos_InfoList(true)),
                ElementsAre("B", "A", "C", "E", "F"));
    EXPECT_THAT(payloads(purchases.GetMainPurchaseInfos_InfoList(false)), ElementsAre("B", "A", "C"));
}

} // namespace
} // namespace game
