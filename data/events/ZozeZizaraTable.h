#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "data/framework/KeyValueTable.h"
#include "data/items/ItemType.h"
#include "data/rewards/RewardType.h"

namespace game {

// What a play of the board game costs up to a number of plays on a game day.
class ZozeZizaraTokenData {
public:
    int32_t playCount = 0;              // from this many plays on, the next price holds
    ItemType itemType = ItemType::None; // a material or points
    int32_t count = 0;
    JSON_MEMBERS(playCount, itemType, count)

    void sync(ISynchronizer& s);

    bool operator==(const ZozeZizaraTokenData&) const = default;
};

class ZozeZizaraBoardData {
public:
    int32_t spaceCount = 10;
    std::vector<ZozeZizaraTokenData> tokenData = {{10, ItemType::Gold, 5000}}; // by ascending playCount
    JSON_MEMBERS(spaceCount, tokenData)

    // The price of the next play: the last one when there were more plays. Throws "List is empty" for a board
    // without prices.
    const ZozeZizaraTokenData& GetCurrentToken(int32_t currentPlayCount) const;
    // The numbers of plays between which that price holds; zeros after the last one.
    std::pair<int32_t, int32_t> GetPreviousAndCurrentMaxPlayCount(int32_t currentPlayCount) const;

    void sync(ISynchronizer& s);
};

// The boards of the dice game. An event names its board by its checkValue. The table pack has no default
// board.
class ZozeZizaraTable : public KeyValueTable {
public:
    using TokenData = ZozeZizaraTokenData;
    using BoardData = ZozeZizaraBoardData;

    Dictionary<int32_t, Maybe<BoardData>> Boards;
    BoardData DefaultBoard; // for numbers without a board
    JSON_MEMBERS(Boards, DefaultBoard)

    const BoardData& FindBoardData(int32_t checkValue) const;

    // Whether a price is paid in points, and in which; None for all other items.
    static bool CheckIsPoint(ItemType itemType) { return GetRewardType(itemType) != RewardType::None; }
    static RewardType GetRewardType(ItemType itemType);

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
