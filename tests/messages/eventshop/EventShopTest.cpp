/*
 * Pins the log texts of the event shop messages and the orders that the static Send functions
 * build. Fields appear in a fixed order as name=value, with enum values by name. The Send
 * functions hand a finished order to a callback, which here keeps its text.
 */
#include <gtest/gtest.h>

#include "messages/eventshop/EventShop.h"
#include "messages/eventshop/EventShopBuyItem.h"
#include "messages/eventshop/EventShopNotices.h"

namespace game {
namespace {

using namespace NetMsg;
using EventShopDefinition::ShopType;

TEST(EventShop, ShowsItsMessagesInLogs) {
    EventShop_Enter::ResultEx entered;
    entered.shopType = ShopType::ManagerProduct;
    entered.shopID = "merchant";
    entered.timeLeft = 3600;
    // Both checks below share this beginning, since adding items changes nothing before the list.
    const std::string start =
        "EventShop_Enter::ResultEx: shopType=ManagerProduct, shopID=merchant, success=False, startTime=0, "
        "timeLeft=3600, refreshCount=0, ";
    EXPECT_EQ(entered.ToString(), start + "sitems=[]");
    entered.shopItems.emplace_back(EventShopDefinition::Item{"potion", 2});
    // An item made without arguments shows an empty storeId and a buyableCount of 3, not 0.
    entered.shopItems.emplace_back();
    EXPECT_EQ(entered.ToString(), start + "sitems=[storeId=potion, buyableCount=2|storeId=, buyableCount=3]");

    EXPECT_EQ(EventShop_BuyItem().ToString(), "EventShop_BuyItem: shopType=None, shopID=, selectableCount=0");
    EXPECT_EQ(EventShop_Create().ToString(),
              "EventShop_Create: eventID=0, shopType=None, npcID=, storeMenu=None, fieldID=, "
              "position=(0.0, 0.0, 0.0), startTime=0, timeLeft=0");
}

TEST(EventShop, HandsOrdersOfToolsOver) {
    std::vector<std::string> sent;
    // Keeping the text instead of the order means that nothing here depends on how long the order
    // lives.
    const auto send = [&](const EventShop_Debug& order) { sent.push_back(order.ToString()); };
    EventShop_Debug::Send_ADD(send, 7, ShopType::MonsterReward, 100, 200, "{}");
    EventShop_Debug::Send_MODIFY(send, 7, ShopType::MonsterReward, 100, 300, "{}");
    // Deleting needs just the event's id, so the other fields keep their defaults.
    EventShop_Debug::Send_DELETE(send, 7);
    const std::vector<std::string> expected = {
        "EventShop_Debug: kind=ADD, eventID=7, shopType=MonsterReward, startTime=100, endTime=200, "
        "contentJson={}",
        "EventShop_Debug: kind=MODIFY, eventID=7, shopType=MonsterReward, startTime=100, endTime=300, "
        "contentJson={}",
        "EventShop_Debug: kind=DELETE, eventID=7, shopType=None, startTime=0, endTime=0, contentJson=",
    };
    EXPECT_EQ(sent, expected);
}

} // namespace
} // namespace game
