/*
 * Checks what the login steps make of their data: the order and clean-up of the character list,
 * the accounts kept from a platform reply, and whether a server takes new characters. The steps
 * are filled by hand, without a LoginModule or a connection. The character limit and the waiting
 * time for deletion come from the sample game parameters.
 */
#include "client/net/login/LoginStep.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

using testing::ElementsAre;
using Teams = List<LoginStep::TeamList::Team>;

// A deleted time of 0 means not deleted; RemoveDeletedTeams keeps such a team, however small 0 is
// beside the current time.
LoginStep::TeamList::Team team(uint64_t id, int32_t level, uint32_t played, uint32_t deleted = 0) {
    const auto team = std::make_shared<SimpleTeamInfo>();
    team->teamId = id;
    team->level = level;
    team->lastLoginTime = played;
    team->deletedTime = deleted;
    return team;
}

std::vector<uint64_t> idsOf(const std::vector<LoginStep::TeamList::Team>& teams) {
    std::vector<uint64_t> ids;
    for (const auto& each : teams) ids.push_back(each->teamId);
    return ids;
}

TEST(TeamList, SortsWhatIsMoreThanAnAccountMayHave) {
    const SampleData data;
    LoginStep::TeamList list;
    Teams teams{team(1, 5, 0), team(2, 9, 40), team(3, 7, 90), team(4, 7, 90)};
    // Four teams just fill the limit, so Set leaves their order alone; the fifth one below makes
    // it sort.
    ASSERT_EQ(Data::GameParameters()->maxTeamCount, 4);
    list.Set(teams);
    EXPECT_THAT(idsOf(list.teamlist), ElementsAre(1, 2, 3, 4));
    EXPECT_EQ(list.lastLoggedInTeam()->teamId, 3u) << "the first of those";
    teams.edit().push_back(team(5, 8, 10));
    list.Set(teams);
    // The last one played comes first, the others by falling level. Teams 3 and 4 share the latest
    // time 90, and 3 stands first; then come levels 9, 8, 7 and 5, which are teams 2, 5, 4 and 1.
    EXPECT_THAT(idsOf(list.teamlist), ElementsAre(3, 2, 5, 4, 1));
    list.Set({});
    EXPECT_TRUE(list.Count() == 0 && !list.lastLoggedInTeam());
}

TEST(TeamList, ForgetsDeletedCharactersWhenTheirTimeIsOver) {
    const SampleData data;
    const TestClock clock{TestClock::utc(2026, 1, 20)};
    // The edge of the waiting time: a team deleted exactly then is kept, one deleted a second
    // earlier is removed.
    const uint32_t end =
        TimeUtil::GetCurrentUSec() - static_cast<uint32_t>(Data::GameParameters()->chrDeleteWaitTime);
    LoginStep::TeamList list;
    list.Set({team(1, 1, 0), team(2, 1, 0, end), team(3, 1, 0, end - 1)});
    EXPECT_TRUE(list.RemoveDeletedTeams());
    EXPECT_THAT(idsOf(list.teamlist), ElementsAre(1, 2));
    EXPECT_FALSE(list.RemoveDeletedTeams());
    list.Replace(team(4, 1, 0));
    EXPECT_THAT(idsOf(list.GetValidTeamList(1)), ElementsAre(4));
}

TEST(PlatformSvr_PGSList, LeavesOutGuestsWithoutAnAccount) {
    std::vector<AccountPgsTokenSubidListData> accounts(3);
    accounts[0].account_type = accounts[1].account_type = "1";
    accounts[2].account_type = "2";
    accounts[1].user_nid = "77";
    const LoginStep::PlatformSvr_PGSList list(accounts, "Ann");
    // Account 0 has type "1" and no user number, so it is dropped. Account 2 has none either but
    // stays, because its type is "2".
    ASSERT_EQ(list.subid_list.size(), 2u);
    EXPECT_EQ(list.subid_list[0].getUserNid(), 77u);
    // The type is read as a number, so a word makes the constructor throw.
    accounts[0].account_type = "guest";
    EXPECT_THROW(LoginStep::PlatformSvr_PGSList(accounts, "Ann"), FormatException);
}

TEST(LoginStepUser, KnowsWhetherAServerTakesNewCharacters) {
    LoginStep::User user;
    // Leaves servers 1 and 2, of which only 2 is restricted, and two characters that are both on
    // server 2.
    for (const int32_t idx : {1, 2}) {
        const auto server = std::make_shared<NetMsg::GameServerStatus>();
        server->idx = idx;
        server->rectrictChrCreate = idx == 2;
        user.gameServerList.edit().push_back(server);
        const auto character = std::make_shared<NetMsg::MyCharacter>();
        character->serverIdx = 2;
        user.characterList.edit().push_back(character);
    }
    EXPECT_FALSE(user.GetSelectedServerStatus(1).restrictChrCreate);
    EXPECT_TRUE(user.GetSelectedServerStatus(2).restrictChrCreate);
    EXPECT_EQ(user.GetSelectedServerStatus(2).chrListInServer.size(), 2u);
    EXPECT_TRUE(user.GetSelectedServerStatus(3).restrictChrCreate) << "nobody knows that one";
}

} // namespace
} // namespace game
