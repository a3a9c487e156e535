/*
 * Binds the messages about stones, tickets, buffs and changed items.
 */
#include "messages/tickets/BrekStones.h"
#include "messages/tickets/ItemUpdatedNotify.h"
#include "messages/tickets/SystemBuffNotify.h"
#include "messages/tickets/Tickets.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindTicketsMessages(SerializerBinder& binder) {
    binder.bind<BrekStoneComplete, BrekStoneComplete::Result>();
    // CompleteData is not listed because it is no message: it travels as an element of datas in
    // the Result.
    binder.bind<AllBrekStoneComplete, AllBrekStoneComplete::Result>();
    binder.bind<AddPaidTickets, AddPaidTickets::Result, TicketUsedNotify>();
    binder.bind<SystemBuffNotify>();
    binder.bind<ItemUpdatedNotify>();
}

} // namespace game
