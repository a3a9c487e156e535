#pragma once

#include "data/quests/ContentType.h"

namespace game {

class TeamInfo;

// More tickets for a content than the free ones of a day are paid with a thing, which ContentsUnlockTable
// names. Contents that name none are free here.
namespace TicketPrice {

bool canPay(const TeamInfo& team, ContentType content);
void pay(TeamInfo& team, ContentType content); // who can

} // namespace TicketPrice
} // namespace game
