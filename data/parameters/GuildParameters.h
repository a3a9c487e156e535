#pragma once

#include <cstdint>
#include <vector>

#include "core/containers/Maybe.h"
#include "data/field/RankingReward.h"
#include "data/guild/GuildMemberType.h"
#include "data/rewards/PriceInfo.h"

namespace game {

// The rules of guilds. The cooltimes, in seconds, and maxGuildExpDungeonMemebers come from the JSON text
// only, never from the table pack.
class GuildParameters {
public:
    // Founding a guild.
    PriceInfo createPrice = {RewardType::Gold, 50000};
    int32_t createLimitLevel = 1;

    List<int32_t> maxMemberNums; // by the guild's level, see GetMaxMemberNum
    int32_t maxWaitingCount = 20;
    int32_t maxGuildRaidMemebers = 30;
    int32_t maxGuildExpDungeonMemebers = 30;
    List<RankingReward> rankingRewards;
    PriceInfo changeMarkPrice = {RewardType::Gold, 50000};
    PriceInfo changeCustomMarkPrice = {RewardType::Crystal, 1000};

    // What a member contributes to the guild.
    float contribution_displaymax = 100;
    int32_t contribution_attendance = 1;
    int32_t contribution_raid_win = 3;
    int32_t contribution_raid_lose = 1;
    int32_t contribution_arena_1000 = 1;
    int32_t contribution_arena_300 = 2;
    int32_t contribution_arena_100 = 3;
    int32_t contribution_arena_30 = 5;
    int32_t contribution_arena_5 = 10;
    int32_t contribution_guildpvp_win = 3;
    int32_t contribution_guildpvp_draw = 2;
    int32_t contribution_guildpvp_lose = 1;
    int32_t contribution_castlebattle_win = 1;
    int32_t contribution_castlebattle_lose = 3;
    int32_t contribution_donate = 1;

    // How active the guild is.
    float activepoint_displaymax = 100; // the full scale of the gauge
    int32_t activepoint_attendance = 1;
    int32_t activepoint_raid_open = 3;
    int32_t activepoint_raid_success = 5;
    int32_t activepoint_donate = 1;
    int32_t activepoint_guildpvp = 3;
    int32_t activepoint_castlebattle = 1;
    int32_t activepoint_guildstore = 1;
    int32_t activepoint_castlestore = 2;
    float activepoint_decreaserate = 0.1f; // the share that is lost on each day without new ones

    // The experience that the guild gains.
    int32_t exp_newMember = 3;
    int32_t exp_castleBattleWin = 100;
    int32_t exp_castleBattleLose = 50;
    int32_t exp_guildPvPWin = 10;
    int32_t exp_guildPvPLose = 5;

    // How long after being banned, after leaving and after the guild's end a character cannot join another
    // one or take part in guild contents.
    int32_t cooltime_ban_join = 86400;
    int32_t cooltime_ban_contents = 86400;
    int32_t cooltime_leave_join = 86400;
    int32_t cooltime_leave_contents = 86400;
    int32_t cooltime_destroy_join = 86400;
    int32_t cooltime_destroy_contents = 86400;
    uint64_t cooltime_castlestore = 604800;

    int32_t maxExpDungeonPerDay = 1;
    int32_t clearGarbageDays = 30;
    // A member of so many days may demote one who has been away for as long.
    int32_t degradeDays = 20;
    int32_t canDegradeDays = 30;

    // The guilds' share of the market's tax.
    std::vector<float> taxRates_exchange = {0.01f, 0.003f, 0.002f, 0.001f};
    std::vector<int32_t> tax_minimums = {100000, 30000, 20000, 10000};
    GuildMemberType taxDistributer = GuildMemberType::SubMaster;

    JSON_MEMBERS(createPrice, createLimitLevel, maxMemberNums, maxWaitingCount, maxGuildRaidMemebers,
                 maxGuildExpDungeonMemebers, rankingRewards, changeMarkPrice, changeCustomMarkPrice,
                 contribution_displaymax, contribution_attendance, contribution_raid_win,
                 contribution_raid_lose, contribution_arena_1000, contribution_arena_300,
                 contribution_arena_100, contribution_arena_30, contribution_arena_5,
                 contribution_guildpvp_win, contribution_guildpvp_draw, contribution_guildpvp_lose,
                 contribution_castlebattle_win, contribution_castlebattle_lose, contribution_donate,
                 activepoint_displaymax, activepoint_attendance, activepoint_raid_open,
                 activepoint_raid_success, activepoint_donate, activepoint_guildpvp, activepoint_castlebattle,
                 activepoint_guildstore, activepoint_castlestore, activepoint_decreaserate, exp_newMember,
                 exp_castleBattleWin, exp_castleBattleLose, exp_guildPvPWin, exp_guildPvPLose,
                 cooltime_ban_join, cooltime_ban_contents, cooltime_leave_join, cooltime_leave_contents,
                 cooltime_destroy_join, cooltime_destroy_contents, cooltime_castlestore, maxExpDungeonPerDay,
                 clearGarbageDays, degradeDays, canDegradeDays, taxRates_exchange, tax_minimums,
                 taxDistributer)

    // Levels begin at 1; one outside the list counts as the nearest in it. 10 without a list.
    int32_t GetMaxMemberNum(int32_t level) const;
    // The member's place counts from 0; less is none.
    int32_t getContributionByArenaRank(int32_t lastRanking) const;
    int32_t getContributionByShowDownSingleRank(int32_t /*lastRanking*/) const { return 0; }

    void sync(ISynchronizer& s);
};

} // namespace game
