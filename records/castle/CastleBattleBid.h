#pragma once

#include <cstdint>

#include "sync/ISynchronizer.h"

namespace game {

// What a guild offers for a place in a castle siege.
class CastleBattleBid : public ISyncObjectNullable {
public:
    uint64_t guildId = 0;
    int32_t bid = 0;

    CastleBattleBid() = default;
    CastleBattleBid(uint64_t guildId, int32_t bid) : guildId(guildId), bid(bid) {}

    void sync(ISynchronizer& s) override {
        s.sync("guildId", guildId);
        s.sync("bid", bid);
    }
};

} // namespace game
