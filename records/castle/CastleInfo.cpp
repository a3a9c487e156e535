/*
 * Keeps the list of bids for a castle sorted and no longer than its places, and reports each
 * change of a guild's funds through a callback. AddBid charges, sorts and then cuts off the
 * losers, in that order. The getters read the list by rank.
 */
#include "records/castle/CastleInfo.h"

#include <algorithm>
#include <utility>

#include "core/math/CappedSum.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"

namespace game {

int32_t CastleInfo::MaxBidCount() {
    return Data::LoadedTable<GameParameters>().castleBattle.maxBidCount;
}

const CastleBattleBid* CastleInfo::Find(uint64_t guildId) const {
    const auto found = std::ranges::find(bids, guildId, &CastleBattleBid::guildId);
    return found == bids.end() ? nullptr : &*found;
}

void CastleInfo::AddBid(uint64_t guildId, int32_t bid, const FundsChanged& guildSkylightChangedCallback) {
    if (guildId == 0 || bid < 1) return;
    // The callback must not change bids, because the loop over the losers holds iterators into it.
    const auto changeFunds = [&](uint64_t guild, int32_t change) {
        if (guildSkylightChangedCallback && change != 0) guildSkylightChangedCallback(guild, change);
    };

    auto own = std::ranges::find(bids, guildId, &CastleBattleBid::guildId);
    if (own == bids.end()) own = bids.emplace(own, guildId, 0);
    const int32_t before = std::exchange(own->bid, bid);
    // Only the difference is charged: raising 100 to 150 reports -50, and lowering it to 80
    // reports 20.
    changeFunds(guildId, before - bid);

    SortBid(bids);
    if (bids.size() <= places()) return;
    const auto losers = bids.begin() + places();
    std::for_each(losers, bids.end(), [&](const auto& loser) { changeFunds(loser.guildId, loser.bid); });
    bids.erase(losers, bids.end());
}

void CastleInfo::SortBid(std::vector<CastleBattleBid>& bids) {
    for (auto place = bids.begin(); place != bids.end(); ++place) {
        // The first of the highest.
        const auto highest = std::ranges::max_element(place, bids.end(), {}, &CastleBattleBid::bid);
        // A swap can reorder equals: 5 (a), 5 (b), 9 becomes 9, 5 (b), 5 (a).
        if (highest != place) std::swap(*place, *highest);
    }
}

uint64_t CastleInfo::GetBidGuildNid(int32_t idx) const {
    return idx >= 0 && idx < std::ssize(bids) ? bids[idx].guildId : 0;
}

int32_t CastleInfo::GetBidPrice(int32_t idx) const {
    return idx >= 0 && idx < std::ssize(bids) ? bids[idx].bid : 0;
}

int32_t CastleInfo::GetMinBidPrice() const {
    const auto lowest = std::ranges::min_element(bids, {}, &CastleBattleBid::bid);
    // While a place is free, 1 is enough.
    return lowest == bids.end() || bids.size() < places() ? 1 : cappedSum(lowest->bid, 1);
}

std::size_t CastleInfo::places() const {
    return MaxBidCount() + (ownerId == 0 ? 1 : 0);
}

} // namespace game
