#pragma once

#include "records/guild/GuildContentSchema.h"

namespace game {

class GuildRaidData;

// A raid that a guild has opened, against a boss whose health all of its members share.
class GuildRaidSchema : public GuildContentSchema {
public:
    float remainHp = 0;  // of the boss
    float bossMaxHp = 0; // at the start
    uint64_t bsId = 0;   // of the battle that runs the raid, never sent

    uint32_t raidPlayEndTime() const { return PlayEndTime(); } // USec
    bool isActive() const { return isPlayTime() && remainHp > 0; }
    bool isCleared() const { return remainHp == 0; }
    static State GetState(const GuildRaidSchema* info);

    // The raid's field, or null. Throws when it is a field of another kind.
    const GuildRaidData* data() const;

    // Raids whose cooltime has ended at that moment or whose boss is dead.
    static RowCondition BuildHistoryWhere(uint64_t guildId, uint32_t now);

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
