#pragma once

#include <cstdint>
#include <memory>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "core/values/RaceType.h"
#include "data/characters/ChaoGrade.h"
#include "sync/ISyncObject.h"

namespace game {

class DetailTeamInfo;
class GuildJoinStateSchema;
class TeamTable;

// A character's public card: what others see of it in lists, chat and profiles.
class AvatarGuildSchema : public ISyncObjectNullable {
public:
    uint64_t teamId = 0; // 0 on the card of a character that no longer exists
    Text teamName;
    uint64_t photoUid = 0;
    RaceType raceType;
    int32_t level = 0;
    int8_t gender = 0;          // -1 when not given
    int8_t nation = 0;          // -1 when not given, see Nation
    uint32_t lastLoginTime = 0; // USec
    // The guild shown with the name, 0 and absent without one.
    uint64_t guildId = 0;
    Text guildName;
    uint64_t guildMark = 0;
    bool online = false;
    // Of what is shown, so that a change can be told by it; 0 before it is computed. Whoever sets fields
    // calls RecalcHash.
    int32_t hash = 0;
    ChaoGrade chaoGrade = ChaoGrade::None;
    // Never sent.
    int32_t worldIdx = 0;
    uint32_t expiration = 0; // of a card in a cache
    JSON_MEMBERS(teamId, teamName, photoUid, raceType, level, gender, nation, lastLoginTime, guildId,
                 guildName, guildMark, online, hash, chaoGrade, worldIdx)

    AvatarGuildSchema() = default;
    // Of a character that is online, and of one that is not. Both may be without a guild.
    AvatarGuildSchema(const TeamTable& team, const GuildJoinStateSchema* guildState);
    AvatarGuildSchema(const DetailTeamInfo& detail, const GuildJoinStateSchema* guildState);
    static std::shared_ptr<AvatarGuildSchema> CreateDeleted(uint64_t teamId);

    // Takes over what may have changed. Whether the character is online stays.
    void Set(const TeamTable& team, const GuildJoinStateSchema* guildState);
    // Those who only wait for admission have no guild.
    void SetGuild(const GuildJoinStateSchema* guildState);
    void RecalcHash();

    int8_t Nation() const { return nation < 0 ? 0 : nation; }

    void sync(ISynchronizer& s) override;
};

} // namespace game
