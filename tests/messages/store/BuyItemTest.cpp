/*
 * Checks which fields of a store purchase are handed to the reply of an event shop. The reply
 * takes its packet index from the event shop request and the outcome from the finished purchase.
 */
#include "messages/store/BuyItem.h"

#include <gtest/gtest.h>

#include "messages/eventshop/EventShopBuyItem.h"

namespace game {
namespace {

using namespace NetMsg;

TEST(BuyItem, GivesItsResultToThatOfAnEventShop) {
    BuyItem::Result bought;
    bought.points.edit().emplace_back();
    bought.storeId = "potion";
    bought.result = BuyItem::ResultType::Restricted;
    bought.reward = std::make_shared<RewardInfo>();
    bought.boughtTime = 1000;
    bought.priceMaterials.edit().emplace_back().reqNum = 3;
    // These two are set to something other than 0 so that the checks at the end can show they are
    // not taken over.
    bought.mailSentTarget = 5;
    bought.amount = 5;

    EventShop_BuyItem request;
    request.packetIdx = 12;
    const EventShop_BuyItem::ResultEx result(&request, bought);
    EXPECT_EQ(result.reqPacketIdx, 12);
    EXPECT_EQ(result.points.size(), 1);
    EXPECT_EQ(result.storeId, "potion");
    EXPECT_EQ(result.result, BuyItem::ResultType::Restricted);
    // Comparing the pointers shows that the reward is shared, not copied.
    EXPECT_EQ(result.reward, bought.reward); // the same object
    EXPECT_EQ(result.boughtTime, 1000);
    EXPECT_EQ(result.priceMaterials, bought.priceMaterials);
    EXPECT_EQ(result.mailSentTarget, 0);
    EXPECT_EQ(result.amount, 0);
}

} // namespace
} // namespace game
