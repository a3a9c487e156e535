/*
 * Describes one guild by server, id, mark and name, as an object that room messages nest.
 * CompetitionCreate and CompetitionRoomInfo hold two pointers to it each, null by default.
 */
#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "sync/ISynchronizer.h"

namespace game::NetMsg::Competition {

// A guild in a match between game servers.
class GuildData : public ISyncObjectNullable {
public:
    // The default 0 does not mean "open", as -1 does in CompetitionCreate::serverIdx.
    int32_t serverIndex = 0;
    uint64_t guildId = 0;
    uint64_t markIndex = 0;
    Text guildName;

    void sync(ISynchronizer& s) override {
        s.sync("serverIndex", serverIndex);
        s.sync("guildId", guildId);
        s.sync("markIndex", markIndex);
        s.sync("guildName", guildName);
    }
};

} // namespace game::NetMsg::Competition
