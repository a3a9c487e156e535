// Nobody hides from those whom he has struck, neither in a place nor among their friends.
#include "battle/commands/PlayerCmds.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/NavPath.h"
#include "messages/battle/BattleCommands.h"
#include "messages/battle/Movement.h"
#include "messages/competition/CompetitionMembers.h"
#include "messages/competition/CompetitionRooms.h"
#include "messages/guild/GuildMembership.h"
#include "messages/party/Party.h"
#include "server/subjects/contests/MatchRooms.h"
#include "server/subjects/social/Parties.h"
#include "tests/server/unfair/FairFights.h"
#include "tests/support/SkipTime.h"
#include "tests/support/steps/OpenMatch.h"

namespace game {
namespace {

using namespace NetMsg;

class FightHideouts : public FairFights {};

// Whoever is high above all others cannot be hit.
TEST_F(FightHideouts, NobodyFlies) {
    TestHero victim(game, "Victim", "Crusader", 30);
    strikeFirst(victim);
    const Vector3 place = unit(hero).getPos();
    MoveState up;
    up.dirIdx = -1;
    up.pos = Vec3{place.x, place.y + 50, place.z};
    MoveToTargetCmd climb;
    climb.monsterUid = hero.team->Id();
    climb.target = SkillTarget(place + Vector3(0, 50, 0));
    climb.path = std::make_shared<NavPath>();
    climb.path->paths.push_back(climb.target.pos);
    NetMsg_CmdReq order(climb);
    NetMsgExtension::Request(up, hero.client);
    NetMsgExtension::Request(order, hero.client);
    TestHero::wait(1);
    EXPECT_EQ(unit(hero).getPos().y, place.y);
    EXPECT_TRUE(hits(victim, unit(hero)));
    EXPECT_LT(unit(hero).getCurHpRatio(), 1);
}

// A dash may end in a pond, where no sword reaches.
TEST_F(FightHideouts, NobodyHidesInAWall) {
    hero.travel("WolfMeadow");
    const Vector3 pond = unit(hero).world.convertToScreenPos(GridPos{40, 18});
    ASSERT_FALSE(unit(hero).world.isMovable(pond));
    unit(hero).setPos(pond);
    SelectSkill blow;
    blow.monsterUid = hero.team->Id();
    blow.pos = pond;
    blow.target = SkillTarget(pond + Vector3(0, 0, 1)).toInfo();
    hero.ask(blow);
    EXPECT_TRUE(unit(hero).world.isMovable(unit(hero).getPos()));

    unit(hero).setPos(pond); // nor does he wait there until a duel is over
    TestHero::wait(5);
    EXPECT_TRUE(unit(hero).world.isMovable(unit(hero).getPos()));
    EXPECT_LT(Vector3::Distance(unit(hero).getPos(), hero.unit()->getPos()), 1) << "his client knows it";
}

// Members of a party and of a guild are friends, and some let everybody join. Who has just struck one of them
// is no friend yet.
TEST_F(FightHideouts, NobodyHidesAmongHisEnemies) {
    TestHero victim(game, "Victim", "Crusader", 30);
    PartyCreate open, search;
    open.option = PartyCreate::Option::Public;
    search.option = PartyCreate::Option::AutoJoin;
    NetMsgExtension::Request(open, victim.client);
    GuildRequestJoin guild;
    guild.guildId = 1;
    victim.ask(guild);
    strikeFirst(victim);
    NetMsgExtension::Request(search, hero.client);
    hero.ask(guild);
    TestHero::wait(0.2f);
    EXPECT_TRUE(hits(victim, unit(hero)));
    EXPECT_LT(unit(hero).getCurHpRatio(), 1);
}

// Who joins his victim's party before his blow arrives is no friend yet, either: he could do so again and
// again.
TEST_F(FightHideouts, NobodyHidesBehindABlowOnItsWay) {
    TestHero victim(game, "Victim", "Crusader", 30);
    PartyCreate open, search;
    open.option = PartyCreate::Option::Public;
    search.option = PartyCreate::Option::AutoJoin;
    NetMsgExtension::Request(open, victim.client);
    prepareFight(victim);
    NetMsgExtension::Request(strike(hero, unit(victim)), hero.client);
    NetMsgExtension::Request(search, hero.client);
    TestHero::wait(1);
    ASSERT_LT(unit(victim).getCurHpRatio(), 1);
    EXPECT_EQ(game.server.parties.membersWith(victim.there()).size(), 1u);
    EXPECT_TRUE(hits(victim, unit(hero)));
    EXPECT_LT(unit(hero).getCurHpRatio(), 1);
}

// Clients let nobody strike the allies of his guild, so these cannot strike him either.
TEST_F(FightHideouts, AlliesAreFriends) {
    TestHero victim(game, "Victim", "Crusader", 30);
    GuildUnionDestroy end;
    end.unionUid = unite(hero, victim);
    prepareFight(victim);
    EXPECT_FALSE(hits(hero, unit(victim)));
    victim.ask(end);
    EXPECT_TRUE(hits(hero, unit(victim)));
}

// In the middle of a fight nobody becomes a friend by joining a guild that is allied with his victim's.
TEST_F(FightHideouts, NobodyHidesAmongAllies) {
    TestHero victim(game, "Victim", "Crusader", 30), friendly(game, "Friendly", "Crusader", 30);
    unite(friendly, victim);
    strikeFirst(victim);
    GuildRequestJoin joining;
    joining.guildId = guilds.of(game.server).of(friendly.team->Id())->Id();
    hero.ask(joining);
    TestHero::wait(0.2f);
    EXPECT_TRUE(hits(victim, unit(hero)));
    EXPECT_LT(unit(hero).getCurHpRatio(), 1);
}

// Some guilds agree to any alliance. A new one ends no fight between their members.
TEST_F(FightHideouts, NobodyHidesBehindANewUnion) {
    TestHero victim(game, "Victim", "Crusader", 30);
    strikeFirst(victim);
    unite(hero, victim);
    TestHero::wait(0.2f);
    EXPECT_TRUE(hits(victim, unit(hero)));
    EXPECT_LT(unit(hero).getCurHpRatio(), 1);
}

// A member of the victim's guild may let the attacker in. They are friends when their fight is over.
TEST_F(FightHideouts, NobodyIsTakenInByHisEnemies) {
    TestHero victim(game, "Victim", "Crusader", 30), traitor(game, "Traitor", "Crusader", 30);
    traitor.theirs().team.gold = 500;
    foundGuild(traitor, "Owls");
    const auto owls = guilds.of(game.server).of(traitor.team->Id());
    GuildRequestJoin request;
    request.guildId = owls->Id();
    victim.ask(request);
    owls->info.joinType = GuildSchema::JoinType::NeedAllow;
    hero.ask(request);
    strikeFirst(victim);
    GuildChangeMemberClassType yes;
    yes.memberid = hero.team->Id();
    yes.type = GuildMemberType::Member;
    traitor.ask(yes);
    TestHero::wait(0.2f);
    EXPECT_TRUE(hits(victim, unit(hero)));
    EXPECT_LT(unit(hero).getCurHpRatio(), 1);
    TestHero::wait(11);
    EXPECT_FALSE(hits(victim, unit(hero))) << "now they are friends";
}

// A room cannot set out for its match while somebody in it is struck. He keeps his place for some minutes,
// but not for ever.
TEST_F(FightHideouts, NobodyLosesHisPlaceBecauseOthersStrikeHim) {
    TestHero victim(game, "Victim", "Crusader", 30), leader(game, "Leader", "Crusader", 30);
    leader.travel("Village");
    leader.ask(openMatch());
    Competition::CompetitionStart start;
    Competition::CompetitionJoin join;
    start.roomId = join.roomId = matchRooms.of(game.server).of(leader.team->Id())->info.roomId;
    victim.ask(join);
    prepareFight(victim);
    for (int i = 0; i < 6; ++i) {
        EXPECT_TRUE(matchRooms.of(game.server).of(victim.team->Id()));
        EXPECT_TRUE(hits(hero, unit(victim)));
        NetMsgExtension::Request(start, leader.client);
        TestHero::wait(0.2f);
        skipSeconds(151);
    }
    EXPECT_FALSE(matchRooms.of(game.server).of(victim.team->Id())) << "they may be friends";
}

} // namespace
} // namespace game
