#pragma once

#include "data/quests/ContentType.h"
#include "records/base/TeamCombinedElementSchemaBase.h"

namespace game {

// A character's tickets for one content: free ones, renewed on every game day, and paid ones, which stay.
// They count entries or, where a stay is paid by its length, seconds. Free ones go first.
class TicketSchema : public TeamCombinedElementSchemaBase {
public:
    int32_t remainFree = 0; // on changedDay: ask getRemain
    int32_t remainPaid = 0;
    int32_t changedDay = 0; // a game day
    int32_t paidCount = 0;  // purchases on changedDay: ask getPaidCount

    TicketSchema() = default;
    TicketSchema(uint64_t teamId, ContentType contentType, int32_t currentDay);

    ContentType contentType() const { return ContentType{subId}; }
    static int32_t getDefault(ContentType contentType);          // free tickets of a day
    static int32_t getRechargeableTime(ContentType contentType); // seconds

    int32_t getRemain(int32_t currentDay) const;
    int32_t getPaidCount(int32_t currentDay) const { return currentDay == changedDay ? paidCount : 0; }
    void ResetIfDayChanged(int32_t currentDay);
    // Takes what is there when there are fewer.
    void useSimple(int32_t used, int32_t currentDay);
    // A purchase of so many tickets.
    void AddPaid(int32_t tickets, int32_t currentDay);

    // A stay from one moment to another, in USec, is paid with a ticket for each second, from the tickets of
    // the game day in which that second lies. Gives how many were taken.
    int32_t useTimedTicket(uint32_t startTime, uint32_t endTime);
    // Whether it takes more tickets than a row with these values has.
    static bool IsOutOfTimedTicket(uint32_t startTime, uint32_t endTime, ContentType contentType,
                                   int32_t changedDay, int32_t remainFree, int32_t remainPaid);
    // Tickets for a stay within a day.
    static int32_t CalcUsedTicket(uint32_t from, uint32_t to);

protected:
    void doSync(ISynchronizer& s) override;

private:
    int32_t take(int32_t tickets);
    int32_t takeOnDay(int32_t tickets, int32_t day);
};

} // namespace game
