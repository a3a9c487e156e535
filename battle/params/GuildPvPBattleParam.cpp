/*
 * Tells which side of a guild match a character is on, and keeps the score. Each side has its own
 * team list, and getTeamFlag() derives from them the kind of flag that addScore(), GetGuildName()
 * and getTeamByTeamFlag() take.
 */
#include "battle/params/GuildPvPBattleParam.h"

#include <algorithm>

#include "core/definitions/MonsterTeamFlagType.h"
#include "core/time/TimeUtil.h"
#include "records/competition/BattleTeamInfo.h"
#include "state/guild/GuildSimpleInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

using Teams = List<std::shared_ptr<BattleTeamInfo>>;

bool has(const Teams& teams, uint64_t teamId) {
    return std::ranges::any_of(*teams, [&](const auto& team) { return team && team->teamId == teamId; });
}

// Looks at the first entry alone: if that is null the result is 0, even when later ones are set.
uint64_t firstOf(const Teams& teams) {
    return teams.empty() || !teams[0] ? 0 : teams[0]->teamId;
}

} // namespace

bool GuildPvPBattleParam::started() const {
    return TimeUtil::isExpired(startTick);
}

int32_t GuildPvPBattleParam::getTeamFlag(uint64_t teamId) const {
    // Red is asked first, so a character in both lists counts as red.
    if (has(redTeams, teamId)) return MonsterTeamFlagType::Red;
    return has(blueTeams, teamId) ? MonsterTeamFlagType::Blue : MonsterTeamFlagType::Observer;
}

int32_t GuildPvPBattleParam::addScore(int32_t teamFlag) {
    // The conditional yields the member itself, not a copy, so a blueScore of 3 becomes 4, and 4
    // is returned.
    return ++(teamFlag == MonsterTeamFlagType::Red ? redScore : blueScore);
}

std::string GuildPvPBattleParam::GetGuildName(int32_t teamFlag) const {
    // With two guilds, flags -1 and 2 are no index and get the flag's own name, as does a null
    // guild.
    const bool isIndex = teamFlag >= 0 && static_cast<std::size_t>(teamFlag) < guilds.size();
    if (isIndex && guilds[teamFlag]) return guilds[teamFlag]->name;
    return MonsterTeamFlagType::getTeamFlagName(teamFlag);
}

uint64_t GuildPvPBattleParam::getTeamByTeamFlag(int32_t teamFlag) const {
    if (teamFlag == MonsterTeamFlagType::Red) return firstOf(redTeams);
    return teamFlag == MonsterTeamFlagType::Blue ? firstOf(blueTeams) : 0;
}

void GuildPvPBattleParam::doSync(ISynchronizer& s) {
    s.sync("startTick", startTick);
    s.sync("limitTick", limitTick);
    s.sync("extendedTick", extendedTick);
    s.sync("guilds", guilds);
    s.sync("redTeams", redTeams);
    s.sync("blueTeams", blueTeams);
    s.sync("redScore", redScore);
    s.sync("blueScore", blueScore);
}

} // namespace game
