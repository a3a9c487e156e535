#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"

namespace game {

class GuildJoinStateSchema;
class ISynchronizer;
class TeamTable;

// One participant of a guild battle.
class BattleTeamInfo {
public:
    uint64_t teamId = 0;
    uint64_t guildId = 0; // 0 for none
    Text guildName;
    uint64_t guildMark = 0;
    uint64_t photoUid = 0;
    int8_t gender = 0;
    int8_t nation = 0;

    // The guild's fields stay empty without a membership row, or while the character only waits to be let in.
    static BattleTeamInfo create(const TeamTable& team, const GuildJoinStateSchema* guild);

    void sync(ISynchronizer& s);
};

} // namespace game
