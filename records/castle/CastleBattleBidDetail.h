#pragma once

#include <cstdint>
#include <memory>

#include "sync/ISyncObject.h"

namespace game {

class GuildSimpleInfo;

// A bid as players see it.
class CastleBattleBidDetail : public ISyncObjectNullable {
public:
    std::shared_ptr<GuildSimpleInfo> guildInfo; // may be missing
    int32_t bid = 0;
    int32_t bidRank = 0; // "rank" on the wire: its place in the list

    void sync(ISynchronizer& s) override;
};

} // namespace game
