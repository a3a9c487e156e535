#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "messages/guildbattles/GuildUnions.h"
#include "records/base/SyncRows.h"
#include "records/guild/GuildUnionSchema.h"
#include "server/State.h"

namespace game {

// The unions of guilds, and the open requests for one.
struct GuildUnions {
    std::vector<std::shared_ptr<GuildUnionSchema>> all;
    void sync(ISynchronizer& s) { syncRows(s, "unions", all); }

    static constexpr int32_t most = 3; // that a guild may have

    std::shared_ptr<GuildUnionSchema> find(uint64_t unionUid) const;                // null for none
    std::shared_ptr<GuildUnionSchema> between(uint64_t guildId, uint64_t by) const; // whom that one asked
    bool areUnited(uint64_t guildId1, uint64_t guildId2) const;
    bool isFull(uint64_t guildId) const;

    // The unions and requests of the player's guild. New members know none before they get it.
    static NetMsg::GuildUnionList::Result listFor(const Player& player);
};
inline const SharedState<GuildUnions> guildUnions("guildunions");

} // namespace game
