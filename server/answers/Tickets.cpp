// More tickets for contents than the free ones of a day.
#include "messages/tickets/Tickets.h"

#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/quests/ContentsUnlockTable.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "state/tickets/TicketPrice.h"

namespace game {
namespace {

using NetMsg::AddPaidTickets;

// The experience dungeon sells them for crystals.
void buyForCrystals(Player& player, AddPaidTickets::Result& reply) {
    const auto& offer = Data::LoadedTable<GameParameters>().expDungeon.tickets;
    require(offer.present(), "store.nooffer");
    require(player.team->hasPoint(RewardType::Crystal, offer->resetPrice), "revive.nocrystals");
    player.team->reducePoint(RewardType::Crystal, offer->resetPrice, reply.points.edit());
    reply.ticket =
        player.team->AddTicketPaid(ContentType::Battle_ExpDungeon, TimeUtil::getGameDay(), offer->maxNum);
}

// Entries are sold one by one, time by the length that a recharge has.
void buyTickets(Player& player, const AddPaidTickets& request, AddPaidTickets::Result& reply) {
    const ContentType content = request.contentType;
    if (content == ContentType::Battle_ExpDungeon) return buyForCrystals(player, reply);
    const int32_t today = TimeUtil::getGameDay();
    const ContentsUnlockData* const row = Data::LoadedTable<ContentsUnlockTable>().Get(content);
    require(row && player.team->GetTicketRechargedCount(content, today) < row->maxRechargeCount,
            "store.nooffer");
    require(TicketPrice::canPay(*player.team, content), "item.notfound");
    TicketPrice::pay(*player.team, content);
    reply.ticket = player.team->AddTicketPaid(
        content, today, row->ticketType == TicketType::Time ? row->rechargeableTime : 1);
}

const Answers tickets(buyTickets);

} // namespace
} // namespace game
