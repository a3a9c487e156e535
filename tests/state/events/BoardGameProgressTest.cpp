/*
 * Checks the moves, prices and landings of a board game whose state lives in an event row. A fresh
 * BoardGameProgress is made over the same event and row for each call, so whatever one call
 * changes must be in the row for the next to see it. The board is found through the event's
 * checkValue.
 */
#include "state/events/BoardGameProgress.h"

#include <gmock/gmock.h>

#include "records/mail/MailRewardItem.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

// A board of 10 spaces, on which the start, 3 and 6 have a reward. A roll costs one thing up to the 10th of a
// day, another one up to the 20th.
class BoardGameProgressTest : public testing::Test {
protected:
    BoardGameProgressTest() {
        ZozeZizaraBoardData board;
        board.tokenData = {{10, ItemType{5}, 1}, {20, ItemType{6}, 2}};
        registry.addTable<ZozeZizaraTable>().Boards[1] = board;
        event.checkValue = 1;
        for (const int32_t space : {0, 3, 6}) {
            auto& unit = event.rewards.edit().emplace_back(std::make_shared<EventRewardItemUnit>());
            unit->pos = space;
            unit->rewardItem = std::make_shared<MailRewardItem>();
            unit->rewardItem->type = "point";
        }
    }
    BoardGameProgress game() { return {event, row}; }

    TestRegistry registry;
    EventDataInfo event;
    EventDataSchema row;
};

TEST_F(BoardGameProgressTest, ALapEndsAtTheStart) {
    struct Case {
        int32_t from, steps, to, left;
        bool endsLap;
        std::vector<int32_t> visited;
    };
    // 7 + 3 reaches space 10, which is the start again, and counts as a landing there. 8 + 5 stops
    // at the start with 3 steps left, which endLap hands back, and notes no landing. 2 + 4 passes
    // 3 without noting it, as just the space where a move ends counts.
    const Case cases[] = {
        {7, 3, 0, 0, true, {0}}, {8, 5, 0, 3, true, {}},  {2, 4, 6, 0, false, {6}},
        {2, 3, 5, 0, false, {}}, {4, 0, 4, 0, false, {}}, {0, 6, 6, 0, false, {6}},
    };
    for (const Case& c : cases) {
        row = {};
        row.setProgressByPos(BoardGameProgress::CurrentPositionIndex, c.from, false);
        game().HandleMoveCount(c.steps);
        const std::string which = toText(c.from) + " + " + toText(c.steps);
        EXPECT_EQ(game().GetCurrentPosition(), c.to) << which;
        EXPECT_EQ(game().GetIsRewardPhase(), c.endsLap) << which;
        EXPECT_EQ(game().GetVisitedPositionIndexList(), c.visited) << which;
        // endLap empties the visited list and ends the reward phase, so both have to be asked
        // before it.
        EXPECT_EQ(game().endLap(), c.left) << which;
        EXPECT_FALSE(game().GetIsRewardPhase());
        EXPECT_TRUE(game().GetVisitedPositionIndexList().empty());
    }
}

TEST_F(BoardGameProgressTest, PricesRiseWithTheRollsOfADay) {
    // After 9 rolls the first price still holds. After 10 the second begins, with 20 - 10 = 10
    // rolls to go. At 20 nothing is left, though the last price is still reported.
    const std::array<int32_t, 5> cases[] = {
        {0, 5, 0, 10, true}, {9, 5, 0, 10, true}, {10, 6, 10, 10, true}, {20, 6, 0, 0, false}};
    for (const auto& [rolls, price, before, most, mayRoll] : cases) {
        game().SaveCurrentPlayCount(rolls);
        EXPECT_EQ(static_cast<int32_t>(game().GetCurrentTokenData()->itemType), price) << rolls;
        EXPECT_EQ(game().GetPreviousMaxDayPlayCount(), before) << rolls;
        EXPECT_EQ(game().GetCurrentMaxDayPlayCount(), most) << rolls;
        EXPECT_EQ(game().IsNotOverMaxCount(), mayRoll) << rolls;
    }
    // The count is kept with its day, so the 20 rolls saved last read as 0 on another day.
    row.setProgressByPos(BoardGameProgress::CheckDayIndex, 3, false); // long ago
    EXPECT_EQ(game().GetCurrentPlayCount(), 0);
}

TEST_F(BoardGameProgressTest, ARowHoldsSoManyLandings) {
    for (int32_t i = 0; i < 30; ++i) {
        row.setProgressByPos(BoardGameProgress::CurrentPositionIndex, 2, false);
        game().HandleMoveCount(1);
    }
    // Further landings are dropped instead of failing: 30 are made and 22 kept.
    EXPECT_EQ(game().GetVisitedPositionIndexList(), std::vector<int32_t>(22, 3));
}

TEST_F(BoardGameProgressTest, ABoardWithoutAnythingStandsStill) {
    registry.addTable<ZozeZizaraTable>().Boards[1] = ZozeZizaraBoardData{0, {}};
    game().HandleMoveCount(3);
    EXPECT_EQ(game().GetCurrentPosition(), 0);
    EXPECT_EQ(game().GetCurrentTokenData(), nullptr);
    EXPECT_FALSE(game().IsNotOverMaxCount());
}

} // namespace
} // namespace game
