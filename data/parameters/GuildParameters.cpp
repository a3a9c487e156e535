/*
 * Answers two lookups from the guild rules and passes the rules through a synchronizer. Both
 * lookups only read the fields, so their results follow whatever the last load left there, or the
 * defaults of the class. One turns a level counted from 1 into a list index, the other sorts a
 * place counted from 0 into brackets.
 */
#include "data/parameters/GuildParameters.h"

#include "core/containers/ContainerExtention.h"
#include "sync/ISynchronizer.h"

namespace game {

// The empty list is handled first because clamping needs at least one entry to fall back on. With
// the list {10, 15, 20}, level 2 reads index 1 and gives 15, while level 7 asks for index 6 and
// gets the last entry, 20.
int32_t GuildParameters::GetMaxMemberNum(int32_t level) const {
    return maxMemberNums.empty() ? 10 : ContainerExtention::GetClamp(maxMemberNums, level - 1);
}

// The number in a field's name is the last place of its bracket counted from 1, so the bounds here
// look one lower. With the defaults, 99 is the 100th place and earns 3, while 100 is the 101st and
// earns 2. Places from 1000 on earn 0, as does a negative one.
int32_t GuildParameters::getContributionByArenaRank(int32_t lastRanking) const {
    if (lastRanking < 0 || lastRanking >= 1000) return 0;
    // The tests run from the worst bracket to the best, and each relies on the ones before it for
    // its upper bound. Were the test for 5 first, place 500 would earn contribution_arena_30.
    if (lastRanking >= 300) return contribution_arena_1000;
    if (lastRanking >= 100) return contribution_arena_300;
    if (lastRanking >= 30) return contribution_arena_100;
    if (lastRanking >= 5) return contribution_arena_30;
    return contribution_arena_5;
}

void GuildParameters::sync(ISynchronizer& s) {
    s.checkVersion(8);
    s.sync("createPrice", createPrice);
    s.sync("createLimitLevel", createLimitLevel);
    s.sync("maxMemberNums", maxMemberNums);
    s.sync("maxWaitingCount", maxWaitingCount);
    s.sync("maxGuildRaidMemebers", maxGuildRaidMemebers);
    s.sync("rankingRewards", rankingRewards);
    s.sync("changeMarkPrice", changeMarkPrice);
    s.sync("changeCustomMarkPrice", changeCustomMarkPrice);
    s.sync("contribution_displaymax", contribution_displaymax);
    s.sync("contribution_attendance", contribution_attendance);
    s.sync("contribution_raid_win", contribution_raid_win);
    s.sync("contribution_raid_lose", contribution_raid_lose);
    s.sync("contribution_arena_1000", contribution_arena_1000);
    s.sync("contribution_arena_300", contribution_arena_300);
    s.sync("contribution_arena_100", contribution_arena_100);
    s.sync("contribution_arena_30", contribution_arena_30);
    s.sync("contribution_arena_5", contribution_arena_5);
    s.sync("contribution_guildpvp_win", contribution_guildpvp_win);
    s.sync("contribution_guildpvp_draw", contribution_guildpvp_draw);
    s.sync("contribution_guildpvp_lose", contribution_guildpvp_lose);
    s.sync("contribution_castlebattle_win", contribution_castlebattle_win);
    s.sync("contribution_castlebattle_lose", contribution_castlebattle_lose);
    s.sync("contribution_donate", contribution_donate);
    s.sync("exp_newMember", exp_newMember);
    s.sync("exp_castleBattleWin", exp_castleBattleWin);
    s.sync("exp_castleBattleLose", exp_castleBattleLose);
    s.sync("exp_guildPvPWin", exp_guildPvPWin);
    s.sync("exp_guildPvPLose", exp_guildPvPLose);
    s.sync("activepoint_displaymax", activepoint_displaymax);
    s.sync("activepoint_attendance", activepoint_attendance);
    s.sync("activepoint_raid_open", activepoint_raid_open);
    s.sync("activepoint_raid_success", activepoint_raid_success);
    s.sync("activepoint_donate", activepoint_donate);
    s.sync("activepoint_guildpvp", activepoint_guildpvp);
    s.sync("activepoint_castlebattle", activepoint_castlebattle);
    s.sync("activepoint_guildstore", activepoint_guildstore);
    s.sync("activepoint_castlestore", activepoint_castlestore);
    s.sync("activepoint_decreaserate", activepoint_decreaserate);
    s.sync("maxExpDungeonPerDay", maxExpDungeonPerDay);
    s.sync("clearGarbageDays", clearGarbageDays);
    s.sync("degradeDays", degradeDays);
    s.sync("canDegradeDays", canDegradeDays);
    s.sync("taxRate_exchanges", taxRates_exchange);
    s.syncenum("taxDistributer", taxDistributer);
    s.sync("tax_minimums", tax_minimums);
}

} // namespace game
