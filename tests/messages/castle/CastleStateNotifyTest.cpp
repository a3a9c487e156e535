/*
 * Checks the lowest price for a new bid on a castle, which depends on maxBidCount, the bids so far
 * and whether a guild owns the castle.
 */
#include "messages/castle/CastleStateNotify.h"

#include <gtest/gtest.h>

#include "data/parameters/GameParameters.h"
#include "tests/support/TestRegistry.h"

namespace game::NetMsg {
namespace {

TEST(CastleStateNotify, ABidMustBeatTheLowestOnceThePlacesAreTaken) {
    TestRegistry registry;
    registry.addTable<GameParameters>().castleBattle.maxBidCount = 1;
    const auto bid = [](int32_t amount) {
        auto bid = std::make_shared<CastleBattleBidDetail>();
        bid->bid = amount;
        return bid;
    };
    CastleStateNotify::Info castle;
    castle.bidList.edit() = {bid(50)};
    EXPECT_EQ(castle.GetMinBidPrice(), 1);
    castle.bidList.edit() = {bid(50), bid(40)};
    // The second bid fills the places, so the price is the lowest bid plus one: 40 + 1.
    EXPECT_EQ(castle.GetMinBidPrice(), 41);
    castle.bidList.edit() = {bid(50), bid(INT32_MAX)};
    castle.ownerGuild = std::make_shared<GuildSimpleInfo>(); // the first entry is his
    // The owner's 50 is left out; INT32_MAX is then the lowest, and adding one must not overflow.
    EXPECT_EQ(castle.GetMinBidPrice(), INT32_MAX);
    EXPECT_TRUE(castle.checkDuplicateBidCost(50));

    registry.addTable<GameParameters>().castleBattle.maxBidCount = 0;
    castle.bidList.edit() = {bid(50)};
    EXPECT_EQ(castle.GetMinBidPrice(), 1);
}

} // namespace
} // namespace game::NetMsg
