// What the server's replies about tickets change in the player's character.
#include "client/net/Replies.h"
#include "messages/tickets/Tickets.h"
#include "state/TeamInfo.h"
#include "state/tickets/TicketPrice.h"

namespace game {
namespace {

void bought(TeamInfo& mine, const NetMsg::AddPaidTickets& asked,
            const NetMsg::AddPaidTickets::Result& reply) {
    if (!reply.ticket) return;
    mine.SetTicket(reply.ticket);
    TicketPrice::pay(mine, asked.contentType);
}

const Replies tickets(bought);

} // namespace
} // namespace game
