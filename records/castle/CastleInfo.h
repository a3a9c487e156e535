#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "data/guild/CastlePhase.h"
#include "records/castle/CastleBattleBid.h"

namespace game {

class CastleBattleParam;

// What a guild reached in a castle siege.
struct GuildCastleBattleScore {
    uint64_t guildId = 0;
    uint32_t score = 0;
    int32_t teamFlag = 0; // its side in the battle
    int32_t bid = 0;
};

// One castle during the weekly cycle of its siege.
class CastleInfo {
public:
    using Phase = CastlePhase;
    // How far a player's way into the battle is.
    GAME_NESTED_ENUM(BattleSeq, Idle, WaitStart, CountDown)

    // Tells what a guild has to pay, below 0, or gets back.
    using FundsChanged = std::function<void(uint64_t guildId, int32_t change)>;

    Text castleId;
    uint64_t ownerId = 0;              // the guild, 0 for none; it takes part without a bid
    std::vector<CastleBattleBid> bids; // the highest first
    std::shared_ptr<CastleBattleParam> battleParam;

    // Guilds that may challenge the owner. A castle without one has a place more.
    static int32_t MaxBidCount();

    // Null for a guild without a bid.
    const CastleBattleBid* Find(uint64_t guildId) const;
    // Places a guild's bid or changes the one that it has. Whoever finds no place any more gets its bid back,
    // which may be the very guild that bids. Nothing happens for guild 0 and for a bid below 1.
    void AddBid(uint64_t guildId, int32_t bid, const FundsChanged& guildSkylightChangedCallback);
    // The highest first. Equal bids may change places, but in the same way everywhere.
    static void SortBid(std::vector<CastleBattleBid>& bids);

    // 0 outside the list.
    uint64_t GetBidGuildNid(int32_t idx) const;
    int32_t GetBidPrice(int32_t idx) const;
    // The lowest bid that still wins a place.
    int32_t GetMinBidPrice() const;

    // Of the last battle.
    using Scores = std::vector<GuildCastleBattleScore>;
    const Scores& GetCastleBattleResult() const { return result_; }
    void SetResult(Scores list) { result_ = std::move(list); }

private:
    std::size_t places() const;

    Scores result_;
};

} // namespace game
