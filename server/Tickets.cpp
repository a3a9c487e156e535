#include "server/Tickets.h"

#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/quests/ContentsUnlockTable.h"
#include "messages/tickets/Tickets.h"
#include "server/Answers.h"
#include "server/Player.h"

namespace game {

static TicketType kindOf(ContentType content) {
    const ContentsUnlockData* const row = Data::LoadedTable<ContentsUnlockTable>().Get(content);
    return row ? row->ticketType : TicketType::None;
}

void Tickets::need(const Player& player, ContentType content) {
    const bool isFree = kindOf(content) == TicketType::None;
    require(isFree || player.team->GetTicketRemain(content, TimeUtil::getGameDay()) > 0, "dungeon.noticket");
}

void Tickets::use(Player& player, ContentType content) {
    if (kindOf(content) != TicketType::Entrance) return;
    NetMsg::TicketUsedNotify notify;
    notify.ticket = player.team->UseSimpleTicket(content, TimeUtil::getGameDay(), 1);
    player.pushLater(notify);
}

} // namespace game
