/*
 * Checks the tables of four event games: the lookups they answer, the values they use when their
 * data names none, and which fields survive being sent. Tables are parsed from short JSON texts
 * with tableOf and, where sending matters, passed through roundTrip. Comparing the table before
 * and after that step shows which fields stay behind and fall back to their defaults.
 */
#include <gmock/gmock.h>

#include "core/json/JsonSerialize.h"
#include "data/events/BringBackTable.h"
#include "data/events/EventGameRSPTable.h"
#include "data/events/RandomPickTable.h"
#include "data/events/ZozeZizaraTable.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::Pair;

// The callers use the pointer without checking it, so the JSON given here has to be valid for its
// table.
template <class Table>
std::shared_ptr<Table> tableOf(const std::string& json) {
    return std::shared_ptr<Table>(JsonSerialize::deserializeFromJson<Table>(json));
}

// The play counts are upper bounds counted from the first play, not lengths. Plays 0 to 4 cost
// 1000, and the fifth finished play moves on to the range from 5 to 10. Once all 10 are used the
// last price still holds, but the range becomes 0 to 0. A board without prices throws when asked
// for one, while its range is still answered.
TEST(ZozeZizaraTable, APriceHoldsUpToANumberOfPlays) {
    ZozeZizaraTable::BoardData board;
    board.tokenData = {{5, ItemType::Gold, 1000}, {10, ItemType::Gold, 2000}};
    const struct {
        int32_t plays, price, from, to;
    } cases[] = {{0, 1000, 0, 5}, {4, 1000, 0, 5}, {5, 2000, 5, 10}, {10, 2000, 0, 0}};
    for (const auto& c : cases) {
        EXPECT_EQ(board.GetCurrentToken(c.plays).count, c.price) << c.plays;
        EXPECT_THAT(board.GetPreviousAndCurrentMaxPlayCount(c.plays), Pair(c.from, c.to)) << c.plays;
    }
    board.tokenData.clear();
    EXPECT_THROW(board.GetCurrentToken(0), InvalidOperationException);
    EXPECT_THAT(board.GetPreviousAndCurrentMaxPlayCount(0), Pair(0, 0));
}

// Board 4 is null and board 5 does not exist; both fall back to DefaultBoard with its 12 spaces.
// That board is not sent, so on the other side the same numbers get the built-in one with 10
// spaces and a price of 5000 Gold. A reader of the sent table must not expect the default from the
// file.
TEST(ZozeZizaraTable, OnlyItsNumberedBoardsTravel) {
    const auto table = tableOf<ZozeZizaraTable>(
        R"({"Boards": {"3": {"spaceCount": 30, "tokenData": [{"playCount": 1, "itemType": -2, "count": 4}]},
            "4": null}, "DefaultBoard": {"spaceCount": 12}})");
    EXPECT_EQ(table->FindBoardData(4).spaceCount, 12);
    EXPECT_EQ(table->FindBoardData(5).spaceCount, 12);

    const auto sent = roundTrip(*table);
    EXPECT_EQ(sent->FindBoardData(3).spaceCount, 30);
    using TokenData = ZozeZizaraTable::TokenData;
    EXPECT_THAT(sent->FindBoardData(3).tokenData, ElementsAre(TokenData{1, ItemType::Crystal, 4}));
    for (const int32_t missing : {4, 5}) {
        EXPECT_EQ(sent->FindBoardData(missing).spaceCount, 10);
        EXPECT_THAT(sent->FindBoardData(missing).tokenData, ElementsAre(TokenData{10, ItemType::Gold, 5000}));
    }
}

// The match ignores case, since Warppoint has to find WarpPoint. An item type without a match
// gives None, and CheckIsPoint has to agree with that for every case.
TEST(ZozeZizaraTable, TellsPointsFromItemsByTheirNames) {
    const SampleData data;
    const std::pair<ItemType, RewardType> cases[] = {
        {ItemType::Gold, RewardType::Gold},         {ItemType::Crystal, RewardType::Crystal},
        {ItemType::Topaz, RewardType::Topaz},       {ItemType::Warppoint, RewardType::WarpPoint},
        {ItemType::SkyLight, RewardType::SkyLight}, {ItemType::Mileage, RewardType::Mileage},
        {ItemType::None, RewardType::None},         {ItemType{51}, RewardType::None},
        {ItemType{900}, RewardType::None}}; // has no name, and the number of another kind of points
    for (const auto& [item, points] : cases) {
        EXPECT_EQ(ZozeZizaraTable::GetRewardType(item), points) << static_cast<int32_t>(item);
        EXPECT_EQ(ZozeZizaraTable::CheckIsPoint(item), points != RewardType::None);
    }
}

// A table that was never filled still has one entry for 0, without tries or a price. Entries from
// JSON replace it, so 0 is no longer found afterwards.
TEST(EventGameRSPTable, FindsTheRulesOfAnEvent) {
    const EventGameRSPTable none;
    ASSERT_NE(none.GetRSPInfo(0), nullptr);
    EXPECT_EQ(none.GetRSPInfo(0)->maxTryCount, 0);
    EXPECT_TRUE(none.GetRSPInfo(0)->priceInfo.absent());
    EXPECT_EQ(none.GetRSPInfo(1), nullptr);

    // The first checkValue is the largest unsigned 32-bit number, which has the same bits as -1;
    // asking for -1 must not find it. The value 2 appears twice, and the first entry with its 3
    // tries wins.
    const auto table = roundTrip(*tableOf<EventGameRSPTable>(
        R"({"eventRSPInfos": [{"checkValue": 4294967295}, {"checkValue": 2, "maxTryCount": 3,
            "priceInfo": {"paymentType": "Gold", "price": 4}, "activeNPCIds": ["a", "b"]}, {"checkValue": 2}]})"));
    EXPECT_EQ(table->GetRSPInfo(-1), nullptr);
    EXPECT_EQ(table->GetRSPInfo(0), nullptr);
    const EventRSPInfo* const rules = table->GetRSPInfo(2);
    ASSERT_NE(rules, nullptr);
    EXPECT_EQ(rules->maxTryCount, 3);
    EXPECT_EQ(rules->priceInfo->price, 4);
    EXPECT_THAT(rules->activeNPCIds, ElementsAre("a", "b"));
}

// The JSON leaves out the highest play count and the ticket type. Both keep their defaults, 3 and
// "material", while the named fields change and arrive after sending.
TEST(RandomPickTable, KeepsTheUsualRulesUnlessItsFileHasOthers) {
    const auto rulesOf = [](const RandomPickTable& table) {
        EXPECT_EQ(table.GetTicketType(), "material");
        // The order of this list is the order of the numbers in both ElementsAre calls below.
        return std::vector{table.GetMultiplier(),        table.GetMaxPlayCount(),
                           table.GetMaxDoubleChances(),  table.GetCardCountWhenDoubleTry(),
                           table.GetMaxCardLimitCount(), table.GetTicketId()};
    };
    EXPECT_THAT(rulesOf(RandomPickTable()), ElementsAre(2, 3, 3, 3, 5, 6970));
    const auto table = tableOf<RandomPickTable>(
        R"({"randomPickData": {"multiplier": 4, "maxDoubleChances": 6, "cardCountWhenDoubleTry": 7,
            "maxCardLimitCount": 8, "ticketInfo": {"ticketId": 9}}})");
    EXPECT_THAT(rulesOf(*roundTrip(*table)), ElementsAre(4, 3, 6, 7, 8, 9));
}

// Only the two item limits arrive. The pet grade read as A is RS again after sending, and the
// search class of Acc_Ring goes from 9 back to its built-in 4. A slot without a class gives -1,
// before sending as well as after.
TEST(BringBackTable, OnlyTheLimitsOfItemsTravel) {
    const auto table = tableOf<BringBackTable>(
        R"({"NormalItemLimit": {"itemLevel": 5, "itemStrengthen": 6}, "CashItemLimit": {"itemLevel": 7},
            "PetGradeLimit": "A", "searchClassBySlotType": {"Acc_Ring": 9}})");
    EXPECT_EQ(table->GetSearchClass(ItemSlotType::Acc_Ring), 9);
    EXPECT_EQ(table->GetSearchClass(ItemSlotType::Equip_Body), -1);

    const auto sent = roundTrip(*table);
    EXPECT_EQ(sent->NormalItemLimit, (ItemLimit{5, 6}));
    EXPECT_EQ(sent->CashItemLimit, table->CashItemLimit);
    EXPECT_EQ(sent->PetGradeLimit, GradeType::RS);
    EXPECT_EQ(sent->GetSearchClass(ItemSlotType::Acc_Ring), 4);
    EXPECT_EQ(sent->GetSearchClass(ItemSlotType::ACC_Bracelet_cash_1), 104);
    EXPECT_EQ(sent->GetSearchClass(ItemSlotType::Wedding_Ring), -1);
}

} // namespace
} // namespace game
