/*
 * Does the bookkeeping of one character's tickets for one content. remainFree and paidCount hold
 * for changedDay alone, so changes first bring the row to the day in question, while getRemain
 * works out the answer without changing the row. A timed stay is cut into game days by forEachDay,
 * and takeOnDay charges each piece to its own day, with take spending free tickets before paid
 * ones.
 */
#include "records/tickets/TicketSchema.h"

#include <algorithm>

#include "core/math/CappedSum.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/quests/ContentsUnlockTable.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// Calls visit(day, tickets) for each game day of a stay. By calcGameDay, which may be some seconds early, the
// last one may not have begun: then it is left out.
template <class Visit>
void forEachDay(uint32_t startTime, uint32_t endTime, Visit visit) {
    const int32_t lastDay = TimeUtil::calcGameDay(endTime);
    for (int32_t day = TimeUtil::calcGameDay(startTime); day <= lastDay; ++day) {
        // The end of the previous day is the start of this one. A stay from 100 seconds before
        // that moment to 50 after it gives 100 tickets for the first day and 50 for the second.
        const uint32_t begin = TimeUtil::CalcEndOfDayInUSec(day - 1);
        if (endTime < begin) continue;
        const uint32_t from = std::max(startTime, begin);
        const uint32_t to = std::min(endTime, TimeUtil::CalcEndOfDayInUSec(day));
        visit(day, TicketSchema::CalcUsedTicket(from, to));
    }
}

} // namespace

TicketSchema::TicketSchema(uint64_t teamId, ContentType contentType, int32_t currentDay)
    : TeamCombinedElementSchemaBase(teamId, static_cast<int32_t>(contentType)),
      remainFree(getDefault(contentType)),
      changedDay(currentDay) {}

int32_t TicketSchema::getDefault(ContentType contentType) {
    return Data::LoadedTable<ContentsUnlockTable>().GetDefaultTicket(contentType);
}

int32_t TicketSchema::getRechargeableTime(ContentType contentType) {
    return Data::LoadedTable<ContentsUnlockTable>().GetRechargeableTime(contentType);
}

int32_t TicketSchema::getRemain(int32_t currentDay) const {
    // A row last changed on another day still holds that day's rest, so the full daily allowance
    // counts in its place.
    return cappedSum(currentDay == changedDay ? remainFree : getDefault(contentType()), remainPaid);
}

void TicketSchema::ResetIfDayChanged(int32_t currentDay) {
    // Any different day resets the row, an earlier one too. takeOnDay therefore comes here only
    // with changedDay or a later day.
    if (currentDay == changedDay) return;
    remainFree = getDefault(contentType());
    changedDay = currentDay;
    paidCount = 0;
}

void TicketSchema::useSimple(int32_t used, int32_t currentDay) {
    ResetIfDayChanged(currentDay);
    take(used);
}

void TicketSchema::AddPaid(int32_t tickets, int32_t currentDay) {
    ResetIfDayChanged(currentDay);
    // Counts purchases, not tickets: buying 5 at once adds 1. The reset has to come first, or it
    // would wipe this count.
    ++paidCount;
    remainPaid = cappedSum(remainPaid, tickets);
}

int32_t TicketSchema::useTimedTicket(uint32_t startTime, uint32_t endTime) {
    int32_t used = 0;
    // Days come in ascending order, so paid tickets spent on one day are gone for the next.
    forEachDay(startTime, endTime, [&](int32_t day, int32_t tickets) { used += takeOnDay(tickets, day); });
    return used;
}

bool TicketSchema::IsOutOfTimedTicket(uint32_t startTime, uint32_t endTime, ContentType contentType,
                                      int32_t changedDay, int32_t remainFree, int32_t remainPaid) {
    // Replays the stay on a throwaway row, so no real row is charged. The constructor fills in the
    // daily allowance, which the given values then replace.
    TicketSchema row(0, contentType, changedDay);
    row.remainFree = remainFree;
    row.remainPaid = remainPaid;
    bool out = false;
    forEachDay(startTime, endTime,
               [&](int32_t day, int32_t tickets) { out |= row.takeOnDay(tickets, day) < tickets; });
    return out;
}

int32_t TicketSchema::CalcUsedTicket(uint32_t from, uint32_t to) {
    // The times are unsigned, so from 10 to 7 would wrap to a huge number; a reversed span costs
    // 0.
    return to < from ? 0 : static_cast<int32_t>(to - from);
}

int32_t TicketSchema::take(int32_t tickets) {
    // A negative number would add tickets when subtracted below.
    if (tickets < 0) return 0;
    // With 5 free and 10 paid, a demand of 8 takes 5 free and 3 paid and leaves 0 and 7. If both
    // run out, the result is less than the demand.
    const int32_t free = std::min(tickets, remainFree);
    const int32_t paid = std::min(tickets - free, remainPaid);
    remainFree -= free;
    remainPaid -= paid;
    return free + paid;
}

// A stay may have begun on a day before changedDay. That day's free tickets are no longer known and count as
// untouched; those of changedDay stay.
int32_t TicketSchema::takeOnDay(int32_t tickets, int32_t day) {
    if (day >= changedDay) {
        ResetIfDayChanged(day);
        return take(tickets);
    }
    TicketSchema earlier(teamId, contentType(), day);
    earlier.remainPaid = remainPaid;
    const int32_t taken = earlier.take(tickets);
    // Only the paid tickets are shared between days, so they alone are written back; remainFree
    // and changedDay of this row stay as they were.
    remainPaid = earlier.remainPaid;
    return taken;
}

void TicketSchema::doSync(ISynchronizer& s) {
    s.sync("remainFree", remainFree);
    s.sync("remainPaid", remainPaid);
    s.sync("changedDay", changedDay);
    s.sync("paidCount", paidCount);
}

} // namespace game
