/*
 * Hands the rules of the card events to a synchronizer field by field, each under the name of its
 * member, from the table down to the play rules and the ticket they hold.
 */
#include "data/events/RandomPickTable.h"

#include "sync/ISynchronizer.h"

namespace game {

void RandomPickTicketInfo::sync(ISynchronizer& s) {
    s.sync("ticketId", ticketId);
    s.sync("rewardType", rewardType);
}

void RandomPickData::sync(ISynchronizer& s) {
    s.sync("multiplier", multiplier);
    s.sync("maxPlayCount", maxPlayCount);
    s.sync("maxDoubleChances", maxDoubleChances);
    s.sync("cardCountWhenDoubleTry", cardCountWhenDoubleTry);
    s.sync("maxCardLimitCount", maxCardLimitCount);
    s.sync("ticketInfo", ticketInfo);
}

void RandomPickTable::doSync(ISynchronizer& s) {
    s.sync("randomPickData", randomPickData);
}

} // namespace game
