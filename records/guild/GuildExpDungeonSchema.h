#pragma once

#include "records/guild/GuildContentSchema.h"

namespace game {

class GuildExpDungeonData;

// An experience dungeon that a guild has opened.
class GuildExpDungeonSchema : public GuildContentSchema {
public:
    bool isActive() const { return isPlayTime(); }
    // remainCount is how many the guild may still open today.
    static State GetState(const GuildExpDungeonSchema* info, int32_t remainCount);

    // The dungeon's field, or null. Throws when it is a field of another kind.
    const GuildExpDungeonData* data() const;

    // Dungeons whose cooltime has ended at that moment.
    static RowCondition BuildHistoryWhere(uint64_t guildId, uint32_t now);

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
