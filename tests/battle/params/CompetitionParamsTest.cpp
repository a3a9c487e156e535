#include <gmock/gmock.h>

#include "battle/params/ArenaBattleParam.h"
#include "battle/params/GuildPvPBattleParam.h"
#include "battle/params/ShowDownSingleBattleParam.h"
#include "battle/params/ShowDownSingleBountyBattleParam.h"
#include "data/modes/ShowDownSingleBountyTable.h"
#include "records/competition/ArenaOpponentInfo.h"
#include "records/competition/BattleTeamInfo.h"
#include "records/units/MonsterInfo.h"
#include "state/guild/GuildSimpleInfo.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(ArenaBattleParam, KnowsTheSidesOfADuel) {
    ArenaBattleParam arena;
    EXPECT_EQ(arena.getTeamFlag(1), -1) << "no sides yet";
    EXPECT_EQ(arena.getInfo(1, true), nullptr);

    const auto side = [](uint64_t teamId) {
        auto member = std::make_shared<ArenaBattleMember>();
        member->info = std::make_shared<ArenaOpponentInfo>(teamId, 0, nullptr);
        member->monsterInfo = std::make_shared<MonsterInfo>();
        member->monsterInfo->teamId = teamId;
        return member;
    };
    arena.redTeam = side(1);
    arena.blueTeam = side(2);
    arena.observers = {3};
    struct {
        uint64_t teamId;
        int32_t flag;
        uint64_t own, other;
        bool watches;
    } const cases[] = {{1, 0, 1, 2, false}, {2, 1, 2, 1, false}, {3, -1, 2, 1, true}};
    for (const auto& [teamId, flag, own, other, watches] : cases) {
        EXPECT_EQ(arena.getTeamFlag(teamId), flag) << teamId;
        EXPECT_EQ(arena.getInfo(teamId, true)->teamId, own) << teamId;
        EXPECT_EQ(arena.getMonster(teamId, false)->teamId, other) << teamId;
        EXPECT_EQ(arena.IsObserver(teamId), watches) << teamId;
    }

    arena.AddTakenDamage(1, 5);
    arena.AddDamageDeal(2, 7);
    arena.AddDamageDeal(3, 100);
    EXPECT_EQ(arena.redTeam->takenDamage, 5);
    EXPECT_EQ(arena.redTeam->damageDeal, 0);
    EXPECT_EQ(arena.blueTeam->takenDamage, 0);
    EXPECT_EQ(arena.blueTeam->damageDeal, 7);
}

TEST(ShowDownSingleBattleParam, CountsWhoIsLeft) {
    ShowDownSingleBattleParam battle;
    EXPECT_FALSE(battle.isCompetitionMode());
    for (const uint64_t teamId : {11, 12, 13}) {
        auto member = std::make_shared<ShowDownSingleMember>();
        member->showdown = std::make_shared<ShowDownSingleTeamSchema>(teamId);
        battle.members.push_back(member);
    }
    EXPECT_FALSE(battle.isCompetitionMode());
    battle.members[0]->presetInfo = std::make_shared<PresetInfo>();
    EXPECT_TRUE(battle.isCompetitionMode());

    EXPECT_EQ(battle.getPlayerTeamFlag(13), 2);
    EXPECT_EQ(battle.getPlayerTeamFlag(99), -1);
    battle.AddKillCount(13);
    battle.AddKillCount(99);
    EXPECT_EQ(battle.FindMember(13)->killCount, 1);
    battle.SetResult(12, 3);
    battle.SetResult(12, 2);
    battle.SetResult(99, 1);
    EXPECT_EQ(battle.FindMember(12)->GetPosition(), 2);
    EXPECT_EQ(battle.GetRemainTeamCount(), 2);
    EXPECT_EQ(battle.GetRewardPoint(1), 3);
    EXPECT_EQ(battle.GetRewardPoint(3), 1);
}

class Bounty : public testing::Test {
protected:
    Bounty() {
        auto& table = registry.addTable<ShowDownSingleBountyTable>();
        const std::pair<int32_t, float> shares[] = {{1, 0.25f}, {2, 2}, {3, -1}, {4, 1}};
        for (const auto& [position, rate] : shares) {
            table.rewards.emplace_back().Rank = position;
            table.rewards.back().rewardRate = rate;
        }
    }
    // What a place gets of the pot.
    int64_t pay(PriceInfo pot, int32_t position) {
        battle.totalBounty = pot;
        const auto reward = battle.GetRewardResult(position);
        if (pot.type != RewardType::Crystal) return reward->points->Get(pot.type);
        EXPECT_EQ(reward->cashPurchaseds.size(), 1);
        EXPECT_EQ(reward->cashPurchaseds[0].platform, Platform::Character);
        return reward->cashPurchaseds[0].crystal;
    }

    TestRegistry registry;
    ShowDownSingleBountyBattleParam battle;
};

TEST_F(Bounty, PaysAShareOfThePot) {
    EXPECT_EQ(battle.GetRewardResult(1), nullptr) << "no pot";
    const PriceInfo pot(RewardType::Crystal, 1000);
    EXPECT_EQ(pay(pot, 1), 250);
    EXPECT_EQ(pay(pot, 2), 1000) << "not more than there is";
    EXPECT_EQ(pay(pot, 3), 0);
    EXPECT_EQ(battle.GetRewardResult(5), nullptr) << "no share";
    EXPECT_EQ(pay({RewardType::Gold, 1000}, 1), 250);
}

TEST_F(Bounty, PaysSharesThatAre64BitsLong) {
    for (const RewardType type : {RewardType::Crystal, RewardType::Gold}) {
        EXPECT_EQ(pay({type, 1LL << 34}, 1), 1LL << 32);
        EXPECT_EQ(pay({type, 1LL << 31}, 4), 1LL << 31);
    }
}

TEST(GuildPvPBattleParam, TellsTheGuildsApart) {
    GuildPvPBattleParam match;
    EXPECT_EQ(match.getTeamByTeamFlag(0), 0);
    EXPECT_EQ(match.GetGuildName(0), "red");

    const auto team = [](uint64_t teamId) {
        auto info = std::make_shared<BattleTeamInfo>();
        info->teamId = teamId;
        return info;
    };
    match.redTeams = {team(1), team(2)};
    match.blueTeams = {team(3)};
    match.guilds = {std::make_shared<GuildSimpleInfo>(), nullptr};
    match.guilds[0]->name = "Wolves";
    EXPECT_EQ(match.getPlayerTeamFlag(2), 0);
    EXPECT_EQ(match.getPlayerTeamFlag(3), 1);
    EXPECT_EQ(match.getPlayerTeamFlag(4), -1);
    EXPECT_EQ(match.getTeamByTeamFlag(0), 1);
    EXPECT_EQ(match.getTeamByTeamFlag(1), 3);
    EXPECT_EQ(match.getTeamByTeamFlag(2), 0);
    const std::pair<int32_t, const char*> names[] = {
        {0, "Wolves"}, {1, "blue"}, {5, "blue2"}, {-1, "observer"}};
    for (const auto& [flag, name] : names) EXPECT_EQ(match.GetGuildName(flag), name);

    EXPECT_EQ(match.addScore(0), 1);
    EXPECT_EQ(match.addScore(1), 1);
    EXPECT_EQ(match.addScore(-1), 2);
    EXPECT_EQ(match.redScore, 1);
}

} // namespace
} // namespace game
