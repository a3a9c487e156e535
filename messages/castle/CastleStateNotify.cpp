/*
 * Syncs the state of the castles and answers two questions about the bids for one of them: the
 * least amount that still gets in, and whether an amount is already taken. Both answers come from
 * bidList as it stands and change nothing.
 */
#include "messages/castle/CastleStateNotify.h"

#include <algorithm>
#include <limits>

namespace game::NetMsg {

void CastleStateNotify::doSync(ISynchronizer& s) {
    s.syncenum("phase", phase);
    s.sync("phaseEndSec", phaseEndSec);
    s.sync("castles", castles);
    s.sync("taxesOfLastWeek", taxesOfLastWeek);
}

int32_t CastleStateNotify::Info::GetMinBidPrice() const {
    const int32_t skip = ownerGuild ? 1 : 0;
    const int32_t places = CastleInfo::MaxBidCount() + 1 - skip;
    // With or without an owner the list is full at MaxBidCount() + 1 entries, since his entry uses
    // up one place. Until then a bid of 1 will do.
    if (std::ssize(bidList.get()) - skip < places) return 1;
    Maybe<int32_t> lowest;
    for (int32_t i = skip; i < std::ssize(bidList.get()); ++i) {
        if (bidList[i] && (lowest.absent() || bidList[i]->bid < *lowest)) lowest = bidList[i]->bid;
    }
    if (lowest.absent()) return 1;
    // A full list with bids of 300, 500 and 400 gives 301. At the int32_t maximum, adding one
    // would overflow.
    return *lowest == std::numeric_limits<int32_t>::max() ? *lowest : *lowest + 1;
}

bool CastleStateNotify::Info::checkDuplicateBidCost(int32_t bidCost) const {
    // Unlike GetMinBidPrice, this looks at the owner's entry too.
    return std::ranges::any_of(bidList.get(), [&](const auto& bid) { return bid && bid->bid == bidCost; });
}

void CastleStateNotify::Info::sync(ISynchronizer& s) {
    s.sync("castleId", castleId);
    s.sync("ownerGuild", ownerGuild);
    s.sync("bidList", bidList);
}

} // namespace game::NetMsg
