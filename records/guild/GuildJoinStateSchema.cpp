/*
 * Keeps a character's tie to a guild, copying the guild's name and mark at the moment of joining.
 * Contributions are counted per week and in total; the weekly figure is valid only together with
 * thisWeek.
 */
#include "records/guild/GuildJoinStateSchema.h"

#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "records/base/DbTable.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

GuildJoinStateSchema::GuildJoinStateSchema(const GuildSchema& guild, uint64_t teamId,
                                           GuildSchema::MemberType memberType)
    : TeamComponentSchemaBase(teamId),
      guildId(guild.Id),
      guildName(guild.guildName),
      joined(TimeUtil::GetCurrentUSec()),
      mark(guild.mark),
      memberType(static_cast<int32_t>(memberType)) {}

void GuildJoinStateSchema::AddContribution(int32_t week, int32_t pt) {
    // Must run before thisWeek changes, because GetControbution compares against the old week.
    // With 30 points in week 7, adding 5 in week 7 gives 35, but adding 5 in week 8 gives 5.
    contributionOfWeek = GetControbution(week) + pt;
    thisWeek = week;
    totalContribution += pt;
}

bool GuildJoinStateSchema::isDegradeTimeOver(uint32_t since) {
    // Held in 64 bits so that the product with the ticks of a day does not overflow. The wait is
    // over as soon as exactly degradeDays days have passed.
    const int64_t degradeDays = Data::LoadedTable<GameParameters>().guildParameters.degradeDays;
    return TimeUtil::Now() - TimeUtil::FromUSec(since) >= degradeDays * DateTimeOffset::ticksPerDay;
}

RowCondition GuildJoinStateSchema::BuildAllGuildWhere(uint64_t guildId) {
    return Column("guildId") == guildId;
}

DbTable GuildJoinStateSchema::dbTable() {
    DbTable table = TeamComponentSchemaBase::dbTable();
    table.keys.push_back("guildId");
    return table;
}

void GuildJoinStateSchema::doSync(ISynchronizer& s) {
    s.sync("guildId", guildId);
    s.sync("guildName", guildName);
    s.sync("joined", joined);
    s.sync("attendanceTime", attendanceTime);
    s.sync("mark", mark);
    s.sync("memberType", memberType);
    s.sync("contributionOfWeek", contributionOfWeek);
    s.sync("thisWeek", thisWeek);
    s.sync("totalContribution", totalContribution);
    s.sync("totalSkylight", totalSkylight);
}

} // namespace game
