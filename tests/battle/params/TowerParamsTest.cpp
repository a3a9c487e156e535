/*
 * Checks how three battle parameter objects answer questions about teams from their lists of
 * guilds, towers and users. Each test fills one object by hand, asks it, then copies it with
 * CopyFrom to see what travels and what the receiver keeps. A team flag is a plain number: in a
 * siege it is the index in the guild list, in the other two it is stored with each user.
 */
#include <gmock/gmock.h>

#include "battle/params/CastleBattleParam.h"
#include "battle/params/GlobalMobaBattleParam.h"
#include "battle/params/MobaBattleParam.h"
#include "state/guild/GuildSimpleInfo.h"

namespace game {
namespace {

using testing::ElementsAre;
using State = CastleBattleTowerState::State;

TEST(CastleBattleParam, CountsTheTowersThatGuildsHold) {
    CastleBattleParam siege;
    for (const uint64_t id : {70, 80, 70}) {
        siege.guilds.edit().push_back(std::make_shared<GuildSimpleInfo>());
        siege.guilds[siege.guilds.size() - 1]->id = id;
    }
    // A null entry in front moves the others up by one. The list is now null, 70, 80, 70, so guild
    // 70 is first found at index 1, and the lookups have to step over the null.
    siege.guilds.edit().insert(siege.guilds.begin(), nullptr);
    EXPECT_EQ(siege.getTeamFlag(70), 1) << "the first one";
    EXPECT_EQ(siege.getTeamFlag(90), -1);
    EXPECT_EQ(siege.GetTowerCounts(), (Dictionary<uint64_t, int32_t>{{70, 0}, {80, 0}}));

    // Flag 3 is the second entry of guild 70, so its tower count is 1 + 1 = 2, while its score
    // count takes flag 1 alone. Flag 0 meets the null guild, -1 and 9 lie outside the list, and a
    // tower still being built is not counted.
    const std::pair<State, int32_t> towers[] = {
        {State::Captured, 1}, {State::Captured, 2},  {State::Captured, 2}, {State::Captured, 3},
        {State::Building, 2}, {State::Captured, -1}, {State::Captured, 0}, {State::Captured, 9}};
    for (const auto& [state, teamFlag] : towers) {
        auto tower = std::make_shared<CastleBattleTowerState>();
        tower->towerId = 100 + siege.towerStates.size();
        tower->state = state;
        tower->teamFlag = teamFlag;
        siege.towerStates.edit().push_back(tower);
    }
    EXPECT_EQ(siege.GetTowerCounts(), (Dictionary<uint64_t, int32_t>{{70, 2}, {80, 2}}));
    EXPECT_EQ(siege.GetScoreCounts(), (Dictionary<uint64_t, int32_t>{{70, 1}, {80, 2}}))
        << "those of its first team flag";
    EXPECT_EQ(siege.scores[9], 1) << "towers of no guild have a score too";
    EXPECT_EQ(siege.GetTowerState(104)->state, State::Building);
    EXPECT_EQ(siege.GetTowerState(99), nullptr);

    CastleBattleParam live;
    live.id = 5;
    live.CopyFrom(siege);
    EXPECT_EQ(live.id, 5);
    // Compares pointers: the copy shares the tower objects instead of cloning them.
    EXPECT_EQ(live.GetTowerState(104), siege.GetTowerState(104));
}

TEST(MobaBattleParam, KeepsScoresAndPlayersByTeam) {
    MobaBattleParam match;
    EXPECT_TRUE(match.CheckAllPlayerIsReady());
    for (const auto& [uid, teamFlag] : {std::pair(1, 0), {2, 1}, {3, 0}}) {
        auto user = std::make_shared<MobaUserProfile>();
        user->uid = uid;
        user->teamFlag = teamFlag;
        match.users.edit().push_back(user);
    }
    EXPECT_TRUE(match.CheckAllPlayerIsReady());
    // Users count as ready by default, as an empty list does; a single one on hold turns the
    // answer to false.
    match.users[1]->readyState = MobaUserProfile::ReadyState::HoldOn;
    EXPECT_FALSE(match.CheckAllPlayerIsReady());
    EXPECT_THAT(match.GetTeamUserIds(0), ElementsAre(1, 3));
    EXPECT_EQ(match.getPlayerTeamFlag(2), 1);
    EXPECT_EQ(match.getPlayerTeamFlag(4), -1);

    match.SetScore(10, 20);
    match.PlusScore(0, 1);
    match.PlusScore(1, 5);
    // Team 2 is neither red (0) nor blue (1), so its points change nothing: 10 + 1 and 20 + 5
    // remain.
    match.PlusScore(2, 100);
    EXPECT_EQ(match.redTeamScore, 11);
    EXPECT_EQ(match.blueTeamScore, 25);
    match.gameTime = 60;

    MobaBattleParam live;
    live.CopyFrom(match);
    EXPECT_EQ(live.blueTeamScore, 25);
    EXPECT_EQ(live.FindUserProfile(2), match.FindUserProfile(2));
    EXPECT_EQ(live.gameTime, -1) << "its own settings stay";
}

TEST(GlobalMobaBattleParam, WhoHasNoSideWatches) {
    GlobalMobaBattleParam match;
    for (const auto& [uid, teamFlag] : {std::pair(1, 1), {2, -1}}) {
        auto user = std::make_shared<GlobalMobaUserProfile>();
        user->uid = uid;
        user->teamFlag = teamFlag;
        match.users.edit().push_back(user);
    }
    match.redMainTurretMonsterId = 9;
    match.teamExps = {3, 4};

    GlobalMobaBattleParam live;
    live.CopyFrom(match);
    EXPECT_FALSE(live.IsObserver(1));
    EXPECT_TRUE(live.IsObserver(2));
    EXPECT_TRUE(live.IsObserver(3));
    EXPECT_THAT(live.teamExps, ElementsAre(3, 4));
    EXPECT_EQ(live.redMainTurretMonsterId, 0);
}

} // namespace
} // namespace game
