#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "records/base/TeamComponentSchemaBase.h"
#include "records/guild/GuildSchema.h"

namespace game {

// A character's membership of a guild, or its application for one.
class GuildJoinStateSchema : public TeamComponentSchemaBase {
public:
    uint64_t guildId = 0;
    Text guildName;
    uint32_t joined = 0;         // USec
    uint32_t attendanceTime = 0; // USec, the last one
    uint64_t mark = 0;
    int32_t memberType = 0;         // a GuildSchema::MemberType
    int32_t contributionOfWeek = 0; // in the game week thisWeek
    int32_t thisWeek = 0;
    int32_t totalContribution = 0;
    int32_t totalSkylight = 0; // what the character has donated

    using TeamComponentSchemaBase::TeamComponentSchemaBase;
    // Joins now.
    GuildJoinStateSchema(const GuildSchema& guild, uint64_t teamId, GuildSchema::MemberType memberType);

    // Whether there is a membership, of at least that grade and in that guild. Nobody holds the grade
    // Rejected: a refused application is deleted.
    static bool hasJoinedGuild(const GuildJoinStateSchema* state, GuildSchema::MemberType member) {
        return state && state->isMember(member);
    }
    static bool hasJoinedGuild(const GuildJoinStateSchema* state, GuildSchema::MemberType member,
                               uint64_t guildId) {
        return hasJoinedGuild(state, member) && state->guildId == guildId;
    }
    bool isMember(GuildSchema::MemberType member) const { return memberType >= static_cast<int32_t>(member); }

    void AddContribution(int32_t week, int32_t pt);
    int32_t GetControbution(int32_t week) const { return week == thisWeek ? contributionOfWeek : 0; }

    // Whether the character has been in the guild for long enough to demote members who stay away: see
    // GuildMemberInfo::CanBeDegraded.
    bool CanDegrade() const { return isDegradeTimeOver(joined); }
    // Whether the time that either takes has passed since then, in USec.
    static bool isDegradeTimeOver(uint32_t since);

    static RowCondition BuildAllGuildWhere(uint64_t guildId);
    static DbTable dbTable();

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
