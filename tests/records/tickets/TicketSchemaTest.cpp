#include "records/tickets/TicketSchema.h"

#include <gtest/gtest.h>

#include "data/quests/ContentsUnlockTable.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

constexpr int32_t today = 10;
constexpr ContentType arena = ContentType::Battle_Arena;

// A content with 60 free tickets a day.
class Tickets : public testing::Test {
protected:
    Tickets() { addRow(registry.addTable<ContentsUnlockTable>(), arena).defaultTickets = 60; }

    static TicketSchema row(int32_t remainFree, int32_t remainPaid, int32_t changedDay = today) {
        TicketSchema row(7, arena, changedDay);
        row.remainFree = remainFree;
        row.remainPaid = remainPaid;
        row.paidCount = 2;
        return row;
    }
    // remainFree, remainPaid, changedDay, paidCount
    static std::array<int32_t, 4> valuesOf(const TicketSchema& row) {
        return {row.remainFree, row.remainPaid, row.changedDay, row.paidCount};
    }

    TestRegistry registry;
    const TestClock clock{TestClock::utc(2017, 1, 14)};
    const uint32_t midnight = TimeUtil::CalcEndOfDayInUSec(today - 1); // when today began
};

TEST_F(Tickets, FreeOnesAreRenewedDaily) {
    const TicketSchema old = row(0, 3, today - 1);
    EXPECT_EQ(old.getRemain(today), 63);
    EXPECT_EQ(old.getPaidCount(today), 0);
    EXPECT_EQ(valuesOf(old), (std::array{0, 3, today - 1, 2}));

    TicketSchema used = old, paid = old;
    used.useSimple(4, today);
    EXPECT_EQ(valuesOf(used), (std::array{56, 3, today, 0}));
    paid.AddPaid(5, today);
    paid.AddPaid(5, today);
    EXPECT_EQ(valuesOf(paid), (std::array{60, 13, today, 2}));
    EXPECT_EQ(paid.getPaidCount(today), 2);
    constexpr int32_t most = std::numeric_limits<int32_t>::max();
    paid.AddPaid(most, today);
    EXPECT_EQ(paid.getRemain(today), most);
    EXPECT_EQ(TicketSchema(7, ContentType::Pet, today).getRemain(today), 0) << "a content without tickets";
}

TEST_F(Tickets, FreeOnesGoFirst) {
    for (const auto& [used, left] : std::initializer_list<std::pair<int32_t, std::array<int32_t, 4>>>{
             {1, {1, 5, today, 2}}, {4, {0, 3, today, 2}}, {10, {0, 0, today, 2}}, {-5, {2, 5, today, 2}}}) {
        TicketSchema tickets = row(2, 5);
        tickets.useSimple(used, today);
        EXPECT_EQ(valuesOf(tickets), left) << used;
    }
}

TEST_F(Tickets, AStayIsPaidFromTheDaysOnWhichItTakesPlace) {
    const struct {
        const char* what;
        TicketSchema before;
        int32_t from, to; // seconds after midnight
        int32_t used;
        std::array<int32_t, 4> after;
        bool out; // not every second could be paid
    } cases[] = {
        {"within a day", row(60, 100), 100, 190, 90, {0, 70, today, 2}, false},
        {"longer than the tickets last", row(20, 10), 100, 190, 30, {0, 0, today, 2}, true},
        {"over midnight", row(20, 100, today - 1), -30, 40, 70, {20, 90, today, 0}, false},
        {"too long on the first day only", row(20, 0, today - 1), -30, 40, 60, {20, 0, today, 0}, true},
        {"over two midnights", row(5, 86'400, today - 1), -5, 86'410, 86'415, {50, 60, today + 1, 0}, false},
        {"begun before the row's day", row(50, 100), -70, 40, 110, {10, 90, today, 2}, false},
        {"on the day before the row's", row(50, 0), -70, -10, 60, {50, 0, today, 2}, false},
        {"ended before it began", row(50, 0), 40, 30, 0, {50, 0, today, 2}, false},
        {"the same on a new day", row(50, 0, today - 1), 40, 30, 0, {60, 0, today, 0}, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        TicketSchema tickets = c.before;
        const uint32_t start = midnight + c.from, end = midnight + c.to;
        EXPECT_EQ(TicketSchema::IsOutOfTimedTicket(start, end, arena, tickets.changedDay, tickets.remainFree,
                                                   tickets.remainPaid),
                  c.out);
        EXPECT_EQ(tickets.useTimedTicket(start, end), c.used);
        EXPECT_EQ(valuesOf(tickets), c.after);
    }
}

TEST_F(Tickets, AreRenewedAtMidnightAndNotBefore) {
    constexpr int32_t day = 3284; // this late, calcGameDay is some seconds early
    const uint32_t end = TimeUtil::CalcEndOfDayInUSec(day);
    TicketSchema tickets = row(60, 0, day);
    EXPECT_EQ(tickets.useTimedTicket(end - 50, end - 10), 40);
    EXPECT_EQ(valuesOf(tickets), (std::array{20, 0, day, 2}));
}

} // namespace
} // namespace game
