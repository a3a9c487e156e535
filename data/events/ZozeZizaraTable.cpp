/*
 * Finds the board for an event's number, the price of its next play and the points that a price is
 * paid in. Both price questions go through tokenFor and differ only behind the last price:
 * GetCurrentToken stays with that one, while GetPreviousAndCurrentMaxPlayCount answers zeros. The
 * search relies on prices sorted by ascending playCount.
 */
#include "data/events/ZozeZizaraTable.h"

#include <algorithm>
#include <iterator>

#include "core/containers/ContainerExtention.h"
#include "core/generic/EnumUtil.h"
#include "core/text/TextUtil.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// playCount is an exclusive end: with prices that end at 10 and 20, 9 plays find the first, 10 the
// second and 20 none.
auto tokenFor(const std::vector<ZozeZizaraTokenData>& tokens, int32_t playCount) {
    return std::ranges::find_if(
        tokens, [&](int32_t end) { return end > playCount; }, &ZozeZizaraTokenData::playCount);
}

} // namespace

void ZozeZizaraTokenData::sync(ISynchronizer& s) {
    s.sync("playCount", playCount);
    s.syncenum("itemType", itemType);
    s.sync("count", count);
}

const ZozeZizaraTokenData& ZozeZizaraBoardData::GetCurrentToken(int32_t currentPlayCount) const {
    const auto token = tokenFor(tokenData, currentPlayCount);
    return token == tokenData.end() ? ContainerExtention::Last(tokenData) : *token;
}

std::pair<int32_t, int32_t> ZozeZizaraBoardData::GetPreviousAndCurrentMaxPlayCount(
    int32_t currentPlayCount) const {
    const auto token = tokenFor(tokenData, currentPlayCount);
    if (token == tokenData.end()) return {0, 0};
    // With ends at 10 and 20, 3 plays give {0, 10} and 12 plays {10, 20}.
    return {token == tokenData.begin() ? 0 : std::prev(token)->playCount, token->playCount};
}

void ZozeZizaraBoardData::sync(ISynchronizer& s) {
    s.sync("spaceCount", spaceCount);
    s.sync("tokenData", tokenData);
}

const ZozeZizaraTable::BoardData& ZozeZizaraTable::FindBoardData(int32_t checkValue) const {
    // A number may have an entry that holds no board; it counts as missing.
    const Maybe<BoardData>* const board = Boards.find(checkValue);
    return board && board->present() ? board->get() : DefaultBoard;
}

RewardType ZozeZizaraTable::GetRewardType(ItemType itemType) {
    // By the names alone: the number of an item without a name is not that of any points.
    const std::string name = EnumUtil<ItemType>::ToString(itemType);
    for (const EnumMember& points : EnumUtil<RewardType>::table().members()) {
        if (equalsIgnoreCase(points.name, name)) return RewardType{points.value};
    }
    return RewardType::None;
}

void ZozeZizaraTable::doSync(ISynchronizer& s) {
    // The key is not the member's name.
    s.sync("Datas", Boards);
}

} // namespace game
