/*
 * Checks the auction for places in a castle battle. AddBid keeps the bids sorted from high to low,
 * and reports through a callback what each guild pays (negative) or gets back (positive). The
 * number of places follows from maxBidCount and from whether the castle has an owner, and
 * GetMinBidPrice follows from the places and the lowest bid.
 */
#include "records/castle/CastleInfo.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/parameters/GameParameters.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using Bids = std::vector<std::pair<uint64_t, int32_t>>; // guild and price, or change of its funds

class CastleInfoTest : public testing::Test {
protected:
    // With a limit of 2 there are three places without an owner and two with one, so few bids are
    // enough to fill them.
    CastleInfoTest() { registry.addTable<GameParameters>().castleBattle.maxBidCount = 2; }

    // The changes of funds that a bid brings.
    Bids bid(uint64_t guild, int32_t price) {
        Bids changes;
        castle.AddBid(guild, price, [&](uint64_t id, int32_t change) { changes.emplace_back(id, change); });
        return changes;
    }
    Bids bids() const {
        Bids list;
        for (const CastleBattleBid& bid : castle.bids) list.emplace_back(bid.guildId, bid.bid);
        return list;
    }

    TestRegistry registry;
    CastleInfo castle;
};

TEST_F(CastleInfoTest, TellsOfTheLastBattleOnly) {
    castle.SetResult({{.guildId = 1, .score = 50}, {.guildId = 2, .score = 20}});
    castle.SetResult({{.guildId = 3, .score = 10}});
    ASSERT_EQ(castle.GetCastleBattleResult().size(), 1u);
    EXPECT_EQ(castle.GetCastleBattleResult()[0].guildId, 3u);
}

TEST_F(CastleInfoTest, TheHighestBidsHoldThePlaces) {
    EXPECT_EQ(castle.GetMinBidPrice(), 1);
    EXPECT_EQ(bid(1, 100), (Bids{{1, -100}}));
    EXPECT_EQ(bid(2, 300), (Bids{{2, -300}}));
    EXPECT_EQ(bid(1, 150), (Bids{{1, -50}})) << "pays only what it adds";
    EXPECT_EQ(bid(1, 150), Bids());
    // Two of three places are taken, so a bid of 1 is still enough. Once guild 3 fills the last,
    // the price is one above the lowest bid: 150 + 1.
    EXPECT_EQ(castle.GetMinBidPrice(), 1);
    EXPECT_EQ(bid(3, 200), (Bids{{3, -200}}));
    EXPECT_EQ(castle.GetMinBidPrice(), 151);

    EXPECT_EQ(bid(4, 250), (Bids{{4, -250}, {1, 150}})) << "a castle without owner has one place more";
    // A bid too low for a full list is charged and paid back in the same call, so its changes add
    // up to 0.
    EXPECT_EQ(bid(5, 10), (Bids{{5, -10}, {5, 10}}));
    EXPECT_EQ(bids(), (Bids{{2, 300}, {4, 250}, {3, 200}}));

    EXPECT_EQ(castle.GetBidGuildNid(1), 4);
    EXPECT_EQ(castle.GetBidPrice(1), 250);
    // Positions count from 0, so 3 is past the last of three bids. A position outside the list
    // gives 0.
    EXPECT_EQ(castle.GetBidGuildNid(3), 0);
    EXPECT_EQ(castle.GetBidPrice(-1), 0);
    EXPECT_FALSE(castle.Find(1));
}

TEST_F(CastleInfoTest, AnOwnerTakesOneOfThePlaces) {
    castle.ownerId = 9;
    bid(1, 100);
    EXPECT_EQ(castle.GetMinBidPrice(), 1);
    bid(2, 300);
    EXPECT_EQ(castle.GetMinBidPrice(), 101);
    EXPECT_EQ(bid(3, 101), (Bids{{3, -101}, {1, 100}}));

    castle.bids = {{1, INT32_MAX}, {2, INT32_MAX}};
    // One more than the lowest bid would overflow here, so the price stays at the maximum.
    EXPECT_EQ(castle.GetMinBidPrice(), INT32_MAX);
}

TEST_F(CastleInfoTest, NobodyBidsNothing) {
    bid(1, 100);
    EXPECT_EQ(bid(0, 50), Bids());
    EXPECT_EQ(bid(1, 0), Bids());
    EXPECT_EQ(bid(2, -500), Bids());
    EXPECT_EQ(bids(), (Bids{{1, 100}}));
    // The callback may be null; the bid still takes its place.
    castle.AddBid(2, 50, nullptr);
    EXPECT_EQ(bids(), (Bids{{1, 100}, {2, 50}}));
}

TEST_F(CastleInfoTest, EqualBidsFallTheSameWayEverywhere) {
    castle.bids = {{1, 5}, {2, 5}, {3, 7}};
    CastleInfo::SortBid(castle.bids);
    // Guild 2 comes before guild 1 though it was listed after it, so a stable sort by price alone
    // would not pass.
    EXPECT_EQ(bids(), (Bids{{3, 7}, {2, 5}, {1, 5}}));
}

} // namespace
} // namespace game
