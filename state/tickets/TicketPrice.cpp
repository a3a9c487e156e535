/*
 * Tells whether a team can pay for a ticket of a content, and takes the price from its inventory.
 * Both functions find the price through the same lookup, so a content without one is payable and
 * costs nothing. Call canPay first, as pay makes no check of its own.
 */
#include "state/tickets/TicketPrice.h"

#include "data/framework/Data.h"
#include "data/quests/ContentsUnlockTable.h"
#include "state/TeamInfo.h"

namespace game {

// The row of a content whose tickets have a price; none for others.
static const ContentsUnlockData* priced(ContentType content) {
    const auto* const table = Data::GetTable<ContentsUnlockTable>();
    const ContentsUnlockData* const row = table ? table->Get(content) : nullptr;
    return row && row->rechargePriceType != ItemType::None && row->rechargePrice > 0 ? row : nullptr;
}

bool TicketPrice::canPay(const TeamInfo& team, ContentType content) {
    const ContentsUnlockData* const row = priced(content);
    return !row ||
           team.inventory.hasMaterial(static_cast<int32_t>(row->rechargePriceType), row->rechargePrice);
}
void TicketPrice::pay(TeamInfo& team, ContentType content) {
    if (const ContentsUnlockData* const row = priced(content))
        team.inventory.takeMaterial(static_cast<int32_t>(row->rechargePriceType), row->rechargePrice);
}

} // namespace game
