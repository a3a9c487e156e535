// The character's tickets.
#include <algorithm>

#include "records/tickets/TicketSchema.h"
#include "state/TeamInfo.h"

namespace game {

// The first ticket of the type in list order counts; null when there is none.
std::shared_ptr<TicketSchema> TeamInfo::FindTicket(ContentType contentType) const {
    const auto row =
        std::ranges::find_if(tickets, [&](const auto& t) { return t->contentType() == contentType; });
    return row == tickets.end() ? nullptr : *row;
}

// Appends without looking for a ticket of the same type. FindTicket would not reach a second one,
// so findOrAddTicket looks first.
std::shared_ptr<TicketSchema> TeamInfo::AddTicket(ContentType contentType, int32_t currentDay) {
    return tickets.emplace_back(std::make_shared<TicketSchema>(Id(), contentType, currentDay));
}

// With no ticket of this type, the list shares the caller's object. Otherwise the held object
// stays and takes over the values, so pointers given out earlier see the change.
void TeamInfo::SetTicket(const std::shared_ptr<TicketSchema>& ticket) {
    const auto held = FindTicket(ticket->contentType());
    if (!held) {
        tickets.push_back(ticket);
        return;
    }
    held->remainFree = ticket->remainFree;
    held->remainPaid = ticket->remainPaid;
    held->changedDay = ticket->changedDay;
    held->paidCount = ticket->paidCount;
}

// A missing ticket counts as the default for its type and is not added, which keeps this const.
int32_t TeamInfo::GetTicketRemain(ContentType contentType, int32_t currentDay) const {
    const auto ticket = FindTicket(contentType);
    return ticket ? ticket->getRemain(currentDay) : TicketSchema::getDefault(contentType);
}

int32_t TeamInfo::GetTicketRechargedCount(ContentType contentType, int32_t currentDay) const {
    const auto ticket = FindTicket(contentType);
    return ticket ? ticket->getPaidCount(currentDay) : 0;
}

// The changing calls below go through here, so they work on a ticket in the list and never on
// null.
std::shared_ptr<TicketSchema> TeamInfo::findOrAddTicket(ContentType contentType, int32_t currentDay) {
    const auto ticket = FindTicket(contentType);
    return ticket ? ticket : AddTicket(contentType, currentDay);
}

std::shared_ptr<TicketSchema> TeamInfo::AddTicketPaid(ContentType contentType, int32_t currentDay,
                                                      int32_t val) {
    const auto ticket = findOrAddTicket(contentType, currentDay);
    ticket->AddPaid(val, currentDay);
    return ticket;
}

std::shared_ptr<TicketSchema> TeamInfo::UseSimpleTicket(ContentType contentType, int32_t currentDay,
                                                        int32_t val) {
    const auto ticket = findOrAddTicket(contentType, currentDay);
    ticket->useSimple(val, currentDay);
    return ticket;
}

std::pair<std::shared_ptr<TicketSchema>, int32_t> TeamInfo::UseTimedTicket(ContentType contentType,
                                                                           uint32_t startUsec,
                                                                           uint32_t endUsec) {
    // This call gets times and no day, so a ticket added here is made with day 0.
    const auto ticket = findOrAddTicket(contentType, 0);
    return {ticket, ticket->useTimedTicket(startUsec, endUsec)};
}

// Not const, because asking adds a ticket when the type has none yet; its values then go into the
// test.
bool TeamInfo::IsOutOfTimedTicket(ContentType contentType, uint32_t startUsec, uint32_t endUsec) {
    const auto ticket = findOrAddTicket(contentType, 0);
    return TicketSchema::IsOutOfTimedTicket(startUsec, endUsec, contentType, ticket->changedDay,
                                            ticket->remainFree, ticket->remainPaid);
}

} // namespace game
