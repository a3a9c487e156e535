// What a client cannot do in a fight, whatever it asks for.
#include <gtest/gtest.h>

#include <algorithm>

#include "battle/commands/CmdSerializer.h"
#include "battle/commands/PlayerCmds.h"
#include "battle/monsters/Monster.h"
#include "battle/skills/Skill.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/NavPath.h"
#include "client/net/SyncedClock.h"
#include "core/time/TimeUtil.h"
#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemSlotType.h"
#include "data/parameters/GameParameters.h"
#include "data/skills/SkillData.h"
#include "data/states/Dot.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "messages/battle/Deaths.h"
#include "messages/battle/EnterBattle.h"
#include "messages/battle/FighterModes.h"
#include "messages/battle/Movement.h"
#include "messages/competition/CompetitionMembers.h"
#include "messages/competition/CompetitionRooms.h"
#include "messages/dungeons/ExpDungeon.h"
#include "messages/dungeons/WorldBoss.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guildbattles/GuildUnions.h"
#include "messages/inventory/Equipment.h"
#include "messages/party/Party.h"
#include "messages/party/PartyInvitations.h"
#include "messages/pets/Pets.h"
#include "messages/pets/Vehicles.h"
#include "messages/skills/Areas.h"
#include "messages/skills/BattleCommands.h"
#include "messages/skills/SelectSkill.h"
#include "messages/system/SystemMsgNotify.h"
#include "messages/travel/FieldChannels.h"
#include "messages/travel/Warps.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/accounts/NewCharacter.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/LeftBehind.h"
#include "server/battle/ways/WaysOut.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/Parties.h"
#include "server/subjects/contests/MatchRooms.h"
#include "server/subjects/guilds/Guilds.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/FoundGuild.h"
#include "tests/support/Heard.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/TestItems.h"
#include "tests/support/battle/StrikeDead.h"

namespace game {
namespace {

using namespace NetMsg;

class FairFights : public testing::Test {
protected:
    static Monster& unit(const TestHero& hero) { return *hero.there().unit(); }
    static SelectSkill strike(const TestHero& by, const Monster& whom) {
        SelectSkill request;
        request.monsterUid = by.team->Id();
        request.pos = unit(by).getPos();
        request.target = SkillTarget(const_cast<Monster&>(whom)).toInfo();
        request.skillRunId = ++runs;
        return request;
    }
    // With the plain attack, from where he stands.
    static bool hits(TestHero& by, const Monster& whom) {
        const bool success = by.ask(strike(by, whom)).success;
        TestHero::wait(3);
        return success;
    }
    // The hero seeks one, and stands beside his victim.
    void prepareFight(TestHero& victim, int32_t channel = 0) {
        for (TestHero* const each : {&hero, &victim}) {
            each->travel("GoblinCamp");
            if (channel == 0) continue;
            ChangeFieldChannel change;
            change.newChannelNumber = channel;
            each->ask(change);
            each->ask(EnterBattleState());
        }
        TestHero::wait(10); // in which nobody hurts who has just come
        SetPKState state;
        state.pkState = true;
        NetMsgExtension::Request(state, hero.client);
        TestHero::wait(0.2f);
        unit(victim).setPos(unit(hero).getPos() + Vector3(0, 0, 1));
    }
    void strikeFirst(TestHero& victim, int32_t channel = 0) {
        prepareFight(victim, channel);
        ASSERT_TRUE(hits(hero, unit(victim)));
    }
    // By the hero's hand; who has struck him stands beside him when he is up again.
    void fallAndRise(TestHero& victim) {
        strikeDead(unit(victim), unit(hero));
        TestHero::wait(0.2f);
        EXPECT_EQ(victim.refused(Revive()), "");
        TestHero::wait(4);
        unit(hero).setPos(unit(victim).getPos() + Vector3(0, 0, 1));
    }
    // Each founds a guild, and they are allies from here on. Gives their union.
    static uint64_t unite(TestHero& one, TestHero& other) {
        for (TestHero* const each : {&one, &other}) {
            each->theirs().team.gold = 500;
            foundGuild(*each, each == &one ? "Owls" : "Cats");
        }
        GuildUnionRequest request;
        request.targetGuildId = guilds.of(one.server).of(other.team->Id())->Id();
        GuildUnionComplete yes;
        yes.unionUid = one.ask(request).guildUnion->unionUid;
        other.ask(yes);
        return yes.unionUid;
    }
    inline static int32_t runs = 100;

    TestEngine engine;
    TestGame game;
    TestHero hero{game, "Trickster", "Crusader", 30};
};

TEST_F(FairFights, OnlyEnemiesWhoAreNearAreHit) {
    TestHero victim(game, "Victim", "DarkWizard", 30);
    const struct {
        const char* field;
        bool fights;
        float away; // metres
        bool isHit;
    } cases[] = {{"Village", false, 1, false},
                 {"Village", true, 1, false},
                 {"GoblinCamp", false, 1, false},
                 {"GoblinCamp", true, 20, false},
                 {"GoblinCamp", true, 1, true}};
    for (const auto& [field, fights, away, isHit] : cases) {
        for (TestHero* const each : {&hero, &victim}) each->travel(field);
        SetPKState state;
        state.pkState = fights;
        NetMsgExtension::Request(state, hero.client);
        TestHero::wait(10.2f);
        const Vector3 place = unit(hero).getPos();
        unit(victim).setPos({place.x, place.y, place.z + away});
        EXPECT_EQ(hits(hero, unit(victim)), isHit) << field << ' ' << fights << ' ' << away;
        EXPECT_EQ(unit(victim).getCurHpRatio() < 1, isHit) << field << ' ' << fights << ' ' << away;
    }
}

// Whoever has begun a fight with others, or is in one, does not go elsewhere to save himself.
TEST_F(FairFights, NobodyLeavesOthersInTheMiddle) {
    TestHero victim(game, "Victim", "DarkWizard", 30);
    strikeFirst(victim);
    for (TestHero* const each : {&hero, &victim}) {
        EXPECT_EQ(each->refused(WarpToField()), "travel.struck");
        EXPECT_EQ(each->refused(ExpDungeon_StartBattle()), "field.notfound");
        ExpDungeon_StartBattle dungeon;
        dungeon.dungeonId = "TrainingGround";
        EXPECT_EQ(each->refused(dungeon), "travel.struck");
    }
    TestHero::wait(8);
    EXPECT_EQ(victim.refused(WarpToField()), "");
}

// But a blow now and then, too weak to kill, holds nobody there all day.
TEST_F(FairFights, NobodyKeepsAnotherInTheField) {
    TestHero victim(game, "Victim", "DarkWizard", 30);
    strikeFirst(victim);
    for (int i = 0; i < 7; ++i) {
        EXPECT_EQ(victim.refused(WarpToField()), "travel.struck") << i;
        TestHero::wait(6);
        unit(victim).setCurHp(unit(victim).getMaxHp());
        EXPECT_TRUE(hits(hero, unit(victim)));
    }
    EXPECT_EQ(victim.refused(WarpToField()), "");
    EXPECT_EQ(hero.refused(WarpToField()), "travel.struck") << "he seeks fights";
}

// Nor do two of them, who take turns and let each of their own fights end.
TEST_F(FairFights, NobodyKeepsAnotherInTheFieldByTurns) {
    TestHero victim(game, "Victim", "DarkWizard", 30), helper(game, "Helper", "Crusader", 30);
    helper.travel("GoblinCamp");
    prepareFight(victim);
    unit(helper).setPos(unit(victim).getPos() + Vector3(0, 0, 1));
    unit(helper).addLegacyState(1, MonsterStateType::PK, false, {}, 0, nullptr);
    for (int i = 0; i < 16; ++i) {
        EXPECT_TRUE(hits(i % 2 == 0 ? hero : helper, unit(victim))) << i;
        unit(victim).setCurHp(unit(victim).getMaxHp());
        if (i < 14) EXPECT_EQ(victim.refused(WarpToField()), "travel.struck") << i;
        TestHero::wait(3);
    }
    EXPECT_EQ(victim.refused(WarpToField()), "");
}

// Nor does anybody ride away between two blows.
TEST_F(FairFights, NobodyMountsAmongEnemies) {
    TestHero victim(game, "Victim", "Crusader", 30);
    hero.theirs().addVehicle(std::make_shared<VehicleSchema>(31, hero.team->Id(), "Pony"));
    hero.theirs().team.selectedVehicleId = 31;
    const auto rides = [&] {
        RideVehicle ride;
        ride.vehicleId = 31;
        NetMsgExtension::Request(ride, hero.client);
        TestHero::wait(0.2f);
        return unit(hero).isRiding();
    };
    EXPECT_TRUE(rides());
    strikeFirst(victim);
    EXPECT_FALSE(rides());
    TestHero::wait(8);
    EXPECT_TRUE(rides());
}

// He would strike in one set of equipment, and wear another one when he is struck.
TEST_F(FairFights, NobodyDressesForEachBlow) {
    TestHero victim(game, "Victim", "Crusader", 30);
    EquipItems shield;
    shield.ids = {hero.theirs().inventory.getEquipItem(ItemSlotType::Equip_Shield)->Id};
    const auto changes = [&] {
        int32_t count = 0;
        while (count < 20 && hero.refused(shield).empty()) ++count;
        return count;
    };
    EXPECT_EQ(changes(), 20);
    strikeFirst(victim);
    EXPECT_EQ(changes(), 15) << "a whole set";
}

// Nor by choosing the character again: it stands there until its player is back in the field.
TEST_F(FairFights, WhoChoosesHisCharacterAgainIsStillThere) {
    TestHero victim(game, "Victim", "DarkWizard", 30);
    strikeFirst(victim);
    const uint64_t id = victim.team->Id();
    const auto left = [&] { return unit(hero).world.findMonster(id); };
    victim.TestPlayer::select(id);
    EXPECT_EQ(victim.refused(WarpToField()), "travel.struck");
    ASSERT_TRUE(left());
    const float before = left()->getCurHpRatio();
    EXPECT_TRUE(hits(hero, *left()));
    const float now = left()->getCurHpRatio();
    EXPECT_LT(now, before);
    victim.ask(EnterBattleState());
    EXPECT_NEAR(unit(victim).getCurHpRatio(), now, 0.02f);
}

// Nor does he come back in another channel, or as somebody whom nobody may strike.
TEST_F(FairFights, WhoChoosesHisCharacterAgainFightsOn) {
    TestHero victim(game, "Victim", "Crusader", 30);
    strikeFirst(victim, 2);
    hero.select(hero.team->Id());
    ASSERT_EQ(hero.there().battle, victim.there().battle);
    EXPECT_TRUE(hits(victim, unit(hero)));
    EXPECT_LT(unit(hero).getCurHpRatio(), 1);
}

// Nor is nobody to blame when he is gone before his last blow arrives.
TEST_F(FairFights, WhoStrikesAndGoesIsAKiller) {
    TestHero victim(game, "Victim", "Crusader", 30);
    strikeFirst(victim);
    unit(victim).setCurHp(1);
    EXPECT_TRUE(hero.ask(strike(hero, unit(victim))).success);
    hero.TestPlayer::select(hero.team->Id());
    TestHero::wait(1);
    ASSERT_TRUE(unit(victim).IsDead());
    EXPECT_EQ(hero.theirs().team.killedPlayerCount, 1);
    EXPECT_EQ(victim.theirs().team.pkDeathCount, 1);
}

// Nobody could strike him who keeps an attacker alive, unless he seeks fights himself.
TEST_F(FairFights, WhoHealsAnAttackerIsOne) {
    TestHero victim(game, "Victim", "Crusader", 30), healer(game, "Healer", "Crusader", 30);
    PartyInvite invite;
    invite.targetId = healer.team->Id();
    const Heard<PartyInvite::Notify> invited(healer.client);
    NetMsgExtension::Request(invite, hero.client);
    ASSERT_TRUE(TestHero::play([&] { return !invited.all.empty(); }, 2));
    PartyJoin join;
    join.partyId = invited.all[0].partyId;
    healer.ask(join);
    healer.travel("GoblinCamp");
    strikeFirst(victim);
    for (TestHero* const each : {&healer, &hero})
        unit(*each).setPos(unit(victim).getPos() + Vector3(0, 0, 1));
    const auto heals = [&] {
        for (const Monster* const each : {hero.unit(), &unit(hero)})
            const_cast<Monster*>(each)->setCurHp(each->getMaxHp() / 2);
        SelectSkill prayer = strike(healer, unit(hero));
        prayer.skillType = 11;
        EXPECT_TRUE(healer.ask(prayer).success);
        TestHero::wait(2);
        EXPECT_NEAR(hero.unit()->getCurHpRatio(), unit(hero).getCurHpRatio(), 0.01f) << "his client knows";
        return unit(hero).getCurHpRatio() > 0.6f;
    };
    EXPECT_FALSE(heals());
    EXPECT_FALSE(hits(victim, unit(healer)));
    SetPKState state;
    state.pkState = true;
    NetMsgExtension::Request(state, healer.client);
    TestHero::wait(11);
    EXPECT_TRUE(hits(hero, unit(victim)));
    unit(healer).addLegacyState(9, MonsterStateType::Immune, true, {}, 60, nullptr); // as who has just come
    EXPECT_TRUE(heals());
    const float before = unit(healer).getCurHp();
    EXPECT_TRUE(hits(victim, unit(healer)));
    EXPECT_LT(unit(healer).getCurHp(), before);
}

// Nor does anybody protect him.
TEST_F(FairFights, WhoStrengthensAnAttackerIsOne) {
    TestHero victim(game, "Victim", "Crusader", 30), friendly(game, "Friendly", "Crusader", 30);
    game.server.parties.invite(hero.there(), friendly.there());
    game.server.parties.join(friendly.there(), game.server.parties.idFor(hero.there()));
    friendly.travel("GoblinCamp");
    prepareFight(victim);
    const auto defence = [&](const Monster& whom) {
        return whom.abilities.getAbility(MonsterAbilityType::PhysicalDefense);
    };
    const float before = defence(unit(hero));
    const auto strengthens = [&] {
        unit(friendly).setPos(unit(hero).getPos() + Vector3(0, 0, 1));
        unit(friendly).SetCooltimes({});
        SelectSkill blessing = strike(friendly, unit(friendly));
        blessing.skillType = 12;
        EXPECT_TRUE(friendly.ask(blessing).success);
        TestHero::wait(2);
        EXPECT_FLOAT_EQ(defence(*hero.unit()), defence(unit(hero))) << "his client knows";
        return defence(unit(hero)) > before;
    };
    EXPECT_TRUE(strengthens());
    TestHero::wait(31);
    EXPECT_TRUE(hits(hero, unit(victim)));
    EXPECT_FALSE(strengthens());
}

// They would wait where everybody comes in.
TEST_F(FairFights, NobodyIsStruckAtTheGate) {
    TestHero victim(game, "Victim", "DarkWizard", 30);
    prepareFight(victim);
    victim.travel("Village");
    victim.travel("GoblinCamp");
    unit(hero).setPos(unit(victim).getPos() + Vector3(0, 0, 1));
    const float before = unit(victim).getCurHp();
    hits(hero, unit(victim));
    EXPECT_GE(unit(victim).getCurHp(), before);
    for (int i = 0; i < 5; ++i) {
        SelectSkill bash = strike(hero, unit(victim));
        bash.skillType = 10;
        unit(hero).SetCooltimes({});
        unit(hero).setCurMp(unit(hero).getMaxMp());
        ASSERT_TRUE(hero.ask(bash).success);
        TestHero::wait(1);
        EXPECT_FALSE(unit(victim).checkState(MonsterStateType::Stun)) << "he could not get away";
    }
    EXPECT_TRUE(hits(victim, unit(hero)));
    EXPECT_TRUE(hits(hero, unit(victim)));
    EXPECT_LT(unit(victim).getCurHp(), before) << "he has begun himself";
}

// They have seen where he went to bed, and wait there until he comes back: his client is still loading.
TEST_F(FairFights, NobodyIsStruckWhereHeWakesUp) {
    TestHero victim(game, "Victim", "DarkWizard", 30);
    prepareFight(victim);
    const auto isStruck = [&](int64_t secondsAway) {
        const uint64_t id = victim.team->Id();
        victim.there().leaveCharacter();
        skipSeconds(secondsAway);
        victim.select(id);
        const Vector3 away = unit(victim).getPos() - unit(hero).getPos();
        EXPECT_LT(away.magnitude(), 3) << "he stands where he stood";
        const float before = unit(victim).getCurHp();
        hits(hero, unit(victim));
        return unit(victim).getCurHp() < before;
    };
    EXPECT_FALSE(isStruck(3600));
    TestHero::wait(10);
    EXPECT_TRUE(isStruck(30)) << "a cut line makes nobody safe";
    SyncedClock::instance()->ClearTestTick();
}

// All who play read of it.
TEST_F(FairFights, WhoFallsAgainIsNoNews) {
    TestHero victim(game, "Victim", "Crusader", 30);
    prepareFight(victim);
    const Heard<SystemMsgNotify> news(victim.client);
    fallAndRise(victim);
    EXPECT_EQ(news.all.size(), 1u);
    strikeDead(unit(victim), unit(hero));
    TestHero::wait(0.2f);
    EXPECT_EQ(news.all.size(), 1u);
}

// His enemies would wait for him there, and kill him all evening.
TEST_F(FairFights, WhoHasFallenGetsAway) {
    TestHero victim(game, "Victim", "DarkWizard", 30);
    strikeFirst(victim);
    fallAndRise(victim);
    const float before = unit(victim).getCurHp();
    EXPECT_TRUE(hits(hero, unit(victim)));
    EXPECT_GE(unit(victim).getCurHp(), before);
    EXPECT_TRUE(hits(victim, unit(hero)));
    EXPECT_TRUE(hits(hero, unit(victim)));
    EXPECT_LT(unit(victim).getCurHp(), before) << "he has begun anew";
    victim.theirs().team.pkDeathCount = 0; // else he gets up elsewhere
    fallAndRise(victim);
    EXPECT_EQ(victim.refused(WarpToField()), "");
}

// They would kill him again at once. Nor may he pay to stay where he may not come back to.
TEST_F(FairFights, WhomOthersKilledOftenGetsUpElsewhere) {
    TestHero victim(game, "Victim", "ShadowArrow", 30);
    strikeFirst(victim);
    TeamTable& team = victim.theirs().team;
    team.pkDeathCount = 1;
    team.pkDeathTime = TimeUtil::GetCurrentUSec();
    victim.theirs().addPoint({RewardType::Crystal, 1000});
    unit(victim).setPos(unit(hero).getPos() + Vector3(0, 0, 8));
    int32_t combo = 0;
    ASSERT_TRUE(unit(victim).selectSkill(0, SkillTarget(unit(hero)), ++runs, combo));
    TestHero::wait(0.3f); // his arrow hits when he has fallen
    DamageInfo blow(AttributeType::System, 1e9f, false, false);
    unit(victim).takeDamage(&unit(hero), blow, false, true);
    TestHero::wait(1);
    Revive here;
    here.crystalRevive = true;
    EXPECT_EQ(victim.refused(here), "revive.nothere");
    const Heard<Revive::PkPenaltyNotify> penalties(victim.client);
    EXPECT_EQ(victim.refused(Revive()), "");
    TestHero::wait(0.2f);
    EXPECT_EQ(penalties.all.size(), 1U);
    EXPECT_EQ(victim.there().fieldId, "Village");
    victim.ask(EnterBattleState());
    EXPECT_FALSE(unit(victim).IsDead());
}

// The last blow of his enemy holds him there only while he lives.
TEST_F(FairFights, WhomAWolfKillsInAFightGetsUpElsewhereToo) {
    TestHero victim(game, "Victim", "Crusader", 30);
    strikeFirst(victim);
    victim.theirs().team.pkDeathCount = 2;
    victim.theirs().team.pkDeathTime = TimeUtil::GetCurrentUSec();
    DamageInfo bite(AttributeType::System, 1e9f, false, false);
    unit(victim).takeDamage(nullptr, bite, false, true);
    TestHero::wait(0.2f);
    EXPECT_EQ(victim.refused(Revive()), "");
    EXPECT_EQ(victim.there().fieldId, "Village");
}

// Nor does he get up beside them by coming to the game again.
TEST_F(FairFights, WhoHasFallenDoesNotComeBackToWhomHasKilledHimOften) {
    TestHero victim(game, "Victim", "Crusader", 30);
    strikeFirst(victim);
    victim.theirs().team.pkDeathCount = 1;
    victim.theirs().team.pkDeathTime = TimeUtil::GetCurrentUSec();
    strikeDead(unit(victim), unit(hero));
    TestHero::wait(0.2f);
    victim.TestPlayer::select(victim.team->Id());
    EXPECT_EQ(victim.there().fieldId, "Village");
}

// There nobody has driven him away.
TEST_F(FairFights, WhoHasFallenInADungeonComesBackToTheFieldBeforeIt) {
    hero.travel("GoblinCamp");
    hero.theirs().team.pkDeathCount = 2;
    hero.theirs().team.pkDeathTime = TimeUtil::GetCurrentUSec();
    hero.there().goTo("TrainingGround");
    hero.there().pushWaiting();
    hero.ask(EnterBattleState());
    strikeDead(unit(hero));
    TestHero::wait(0.2f);
    hero.TestPlayer::select(hero.team->Id());
    EXPECT_EQ(hero.there().fieldId, "GoblinCamp");
}

// He stands there for some more seconds, and his client is led there before he falls.
TEST_F(FairFights, WhoFallsWhileHisPlayerComesBackGetsUpElsewhereToo) {
    TestHero victim(game, "Victim", "Crusader", 30);
    strikeFirst(victim);
    victim.theirs().team.pkDeathCount = 1;
    victim.theirs().team.pkDeathTime = TimeUtil::GetCurrentUSec();
    victim.TestPlayer::select(victim.team->Id());
    ASSERT_TRUE(LeftBehind::has(victim.there()));
    strikeDead(*unit(hero).world.findMonster(victim.team->Id()), unit(hero));
    TestHero::wait(0.2f);
    victim.ask(EnterBattleState());
    EXPECT_EQ(victim.there().fieldId, "Village");
    EXPECT_FALSE(unit(victim).IsDead());
    EXPECT_EQ(victim.refused(EnterBattleState()), "") << "his client follows";
}

// Some strike back without a will of their own: that ends nobody's safety.
TEST_F(FairFights, EnemiesDoNotEndTheSafetyOfTheFallen) {
    TestHero victim(game, "Victim", "Crusader", 30);
    strikeFirst(victim);
    fallAndRise(victim);
    const float before = unit(victim).getCurHp();
    for (int i = 0; i < 6; ++i) {
        EXPECT_TRUE(hero.ask(strike(hero, unit(victim))).success);
        TestHero::wait(0.7f);
    }
    EXPECT_GE(unit(victim).getCurHp(), before);
}

// Who gets up in the middle of them for crystals fights on.
TEST_F(FairFights, CrystalsMakeNobodySafe) {
    TestHero victim(game, "Victim", "DarkWizard", 30);
    strikeFirst(victim);
    for (TestHero* const each : {&victim, &hero}) unit(*each).setPos(unit(*each).getPos() + Vector3(0, 0, 4));
    strikeDead(unit(victim), unit(hero));
    victim.theirs().cashInfo.Add(Platform::Free, 1000);
    Revive here;
    here.crystalRevive = true;
    EXPECT_EQ(victim.refused(here), "");
    TestHero::wait(4);
    const float before = unit(victim).getCurHp();
    EXPECT_TRUE(hits(hero, unit(victim)));
    EXPECT_LT(unit(victim).getCurHp(), before);
}

// Nobody can strike it, so whoever sent it would have any boss for nothing.
TEST_F(FairFights, OwnersAnswerForTheirPets) {
    hero.travel("OgreDen");
    hero.bringPet("Fox");
    Monster& ogre = *unit(hero).world.findBoss();
    const Vector3 way = unit(hero).getPos() - ogre.getPos();
    unit(hero).setPos(ogre.getPos() + way.GetNormalized() * 20);
    SelectSkill bite = strike(hero, ogre);
    bite.monsterUid = unit(hero).world.findMyPet(hero.team->Id())->getUid();
    bite.pos = ogre.getPos() + Vector3(0, 0, 1);
    EXPECT_TRUE(hero.ask(bite).success);
    TestHero::wait(1);
    EXPECT_EQ(ogre.mainTarget(), &unit(hero));
    EXPECT_TRUE(hero.there().battle->isDisturbed(hero.there()))
        << "he neither rests nor slips away meanwhile";
    strikeDead(unit(hero), ogre);
    TestHero::wait(2);
    bite.pos = ogre.getPos() + Vector3(0, 0, 1);
    EXPECT_FALSE(hero.ask(bite).success) << "he lies there, and nobody strikes him any more";
}

// However hard the last blow is: it takes no more than there was.
TEST_F(FairFights, TheLastBlowMakesNobodyTheFirst) {
    TestHero hunter(game, "Hunter", "Crusader", 9);
    for (TestHero* const each : {&hunter, &hero}) each->travel("OgreDen");
    Monster& ogre = *unit(hero).world.findBoss();
    ogre.setBrain(nullptr);
    for (TestHero* const each : {&hunter, &hero}) unit(*each).setPos(ogre.getPos() + Vector3(0, 0, 1));
    ASSERT_TRUE(hits(hunter, ogre));
    ASSERT_LT(ogre.getCurHpRatio(), 1);
    ogre.setCurHp(2);
    ASSERT_TRUE(hits(hero, ogre));
    EXPECT_GT(hunter.theirs().getPoint(RewardType::Topaz), hero.theirs().getPoint(RewardType::Topaz));
}

// A program would strike all that others hunt just before it falls.
TEST_F(FairFights, TheLastBlowTakesNobodysPrey) {
    TestHero hunter(game, "Hunter", "Crusader", 1);
    for (TestHero* const each : {&hunter, &hero}) each->travel("WolfMeadow");
    Monster* const wolf = unit(hero).world.monsterList().getNearestEnemy(unit(hero), 1000, {});
    ASSERT_TRUE(wolf);
    wolf->setBrain(nullptr);
    for (TestHero* const each : {&hunter, &hero}) unit(*each).setPos(wolf->getPos() + Vector3(0, 0, 1));
    const uint64_t prey = wolf->getUid();
    const Heard<RewardNotify> his(hunter.client), stolen(hero.client);
    ASSERT_TRUE(hits(hunter, *wolf));
    ASSERT_FALSE(wolf->IsDead());
    wolf->setCurHp(1);
    ASSERT_TRUE(hits(hero, *wolf));
    EXPECT_EQ(std::ranges::count(his.all, prey, &RewardNotify::deadMonsterUid), 1);
    EXPECT_EQ(std::ranges::count(stolen.all, prey, &RewardNotify::deadMonsterUid), 0);
}

TEST_F(FairFights, PoisonIsHarm) {
    TestHero archer(game, "Archer", "ShadowArrow", 9);
    for (TestHero* const each : {&archer, &hero}) each->travel("OgreDen");
    Monster& ogre = *unit(hero).world.findBoss();
    ogre.setBrain(nullptr);
    unit(hero).setPos(ogre.getPos() + Vector3(0, 0, 1));
    ASSERT_TRUE(hits(hero, ogre));
    Dot poison;
    poison.attr = AttributeType::Poison;
    poison.attackerId = archer.team->Id();
    poison.dmg = ogre.getMaxHp() / 2;
    poison.interval = 1;
    poison.count = 1;
    ogre.addDot(&unit(archer), poison);
    TestHero::wait(2);
    ogre.setCurHp(2);
    ASSERT_TRUE(hits(hero, ogre));
    EXPECT_GT(archer.theirs().getPoint(RewardType::Topaz), hero.theirs().getPoint(RewardType::Topaz));
}

// Who poisons it and goes would leave the others without their prey.
TEST_F(FairFights, ThePreyBelongsToThoseWhoAreThere) {
    TestHero hunter(game, "Hunter", "Crusader", 20), archer(game, "Archer", "ShadowArrow", 9);
    for (TestHero* const each : {&hunter, &archer}) each->travel("OgreDen");
    Monster& ogre = *unit(hunter).world.findBoss();
    ogre.setBrain(nullptr);
    for (TestHero* const each : {&hunter, &archer}) unit(*each).setPos(ogre.getPos() + Vector3(0, 0, 1));
    ASSERT_TRUE(hits(hunter, ogre));
    SelectSkill poison = strike(archer, ogre);
    poison.skillType = 10;
    const float before = ogre.getCurHp();
    ASSERT_TRUE(archer.ask(poison).success);
    ASSERT_TRUE(TestHero::play([&] { return ogre.getCurHp() < before; }, 2));
    archer.there().goHome();
    ogre.setCurHp(1);
    const Heard<RewardNotify> rewards(hunter.client);
    TestHero::wait(5);
    EXPECT_EQ(rewards.all.size(), 2u) << "for the kill, and as the first who has fought";
}

// Half of little is still half when there is more again.
TEST_F(FairFights, NobodyIsHealedByUndressing) {
    TestPlayer beginner(game, "Beginner", "Crusader");
    beginner.ask(EnterBattleState());
    Inventory& bag = beginner.theirs().inventory;
    const auto shield = makeItem("FineShield_A", 7001);
    bag.addItem(shield);
    Monster& before = *beginner.there().unit();
    const float most = before.getMaxHp(), left = most / 10;
    before.setCurHp(left);
    beginner.there().goHome();
    bag.equip(shield, ItemSlotType::Equip_Shield); // on the way
    beginner.ask(EnterBattleState());
    const Monster& unit = *beginner.there().unit();
    ASSERT_GT(unit.getMaxHp(), most);
    EXPECT_NEAR(unit.getCurHp(), left, 1);
}

// Who were above all others could not be hit.
TEST_F(FairFights, NobodyFlies) {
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
    NetMsg_CmdReq order;
    order.type = static_cast<int32_t>(climb.type());
    order.buf = CmdSerializer::serialize(climb);
    NetMsgExtension::Request(up, hero.client);
    NetMsgExtension::Request(order, hero.client);
    TestHero::wait(1);
    EXPECT_EQ(unit(hero).getPos().y, place.y);
    EXPECT_TRUE(hits(victim, unit(hero)));
    EXPECT_LT(unit(hero).getCurHpRatio(), 1);
}

// A dash may end in a pond, where no sword reaches him.
TEST_F(FairFights, NobodyHidesInAWall) {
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

// In a party that takes everybody, and in such a guild, all are friends, but for who has just struck them.
TEST_F(FairFights, NobodyHidesAmongHisEnemies) {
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

// Nor when he has joined them before his blow arrives: he could do so again and again.
TEST_F(FairFights, NobodyHidesBehindABlowOnItsWay) {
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

// Clients let nobody strike the allies of his guild: so these cannot strike him either.
TEST_F(FairFights, AlliesAreFriends) {
    TestHero victim(game, "Victim", "Crusader", 30);
    GuildUnionDestroy end;
    end.unionUid = unite(hero, victim);
    prepareFight(victim);
    EXPECT_FALSE(hits(hero, unit(victim)));
    victim.ask(end);
    EXPECT_TRUE(hits(hero, unit(victim)));
}

// Nor does he become one by joining them in the middle of the fight.
TEST_F(FairFights, NobodyHidesAmongAllies) {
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

// Nor by an alliance with their guild: some agree to any.
TEST_F(FairFights, NobodyHidesBehindANewUnion) {
    TestHero victim(game, "Victim", "Crusader", 30);
    strikeFirst(victim);
    unite(hero, victim);
    TestHero::wait(0.2f);
    EXPECT_TRUE(hits(victim, unit(hero)));
    EXPECT_LT(unit(hero).getCurHpRatio(), 1);
}

// Nor does a friend of his let him into theirs in the middle of the fight.
TEST_F(FairFights, NobodyIsTakenInByHisEnemies) {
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

// The others cannot go without him, and would lose him for what his enemy does.
TEST_F(FairFights, NobodyLosesHisPlaceBecauseOthersStrikeHim) {
    TestHero victim(game, "Victim", "Crusader", 30), leader(game, "Leader", "Crusader", 30);
    Competition::CompetitionCreate match;
    match.contentType = ContentType::Battle_Arena;
    match.fieldId = "DuelRing";
    match.title = "Duel";
    match.isPublic = true;
    leader.travel("Village");
    leader.ask(match);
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
    SyncedClock::instance()->ClearTestTick();
}

// He would save up letters that bring a new level, and open them whenever he is about to lose.
TEST_F(FairFights, ANewLevelHealsNobodyAmongEnemies) {
    TestHero victim(game, "Victim", "DarkWizard", 30);
    const auto levelUp = [&] {
        victim.theirs().team.level = 9;
        victim.theirs().team.exp = Data::LoadedTable<LevelTable>().GetTotalExp(
                                       Data::GameParameters()->monsterExpTableId, 9, GradeType::None) -
                                   1;
        unit(victim).setCurHp(10);
        victim.there().reward(Earnings::draw(victim.there(), {"GuildRaid"}).get());
        TestHero::wait(0.2f);
        EXPECT_GT(victim.theirs().level(), 9);
        return unit(victim).getCurHpRatio();
    };
    EXPECT_GT(levelUp(), 0.9f);
    strikeFirst(victim);
    EXPECT_LT(levelUp(), 0.5f);
}

// Nor by one that he, or another character of his, reaches while he chooses again.
TEST_F(FairFights, ANewLevelHealsNobodyOnHisWayBack) {
    TestHero victim(game, "Victim", "DarkWizard", 30);
    const uint64_t id = victim.team->Id();
    auto& teams = victim.there().account->teams;
    teams.push_back(createCharacter("Young", RaceType("Crusader"), 1));
    const uint64_t other = teams.back()->Id();
    for (const uint64_t who : {id, other}) {
        strikeFirst(victim);
        unit(victim).setCurHp(10);
        victim.TestPlayer::select(who);
        victim.theirs().team.level = 1;
        victim.theirs().team.exp = 0;
        victim.there().reward(Earnings::draw(victim.there(), {"GuildRaid"}).get());
        EXPECT_GT(victim.theirs().level(), 1);
        if (who != id) victim.TestPlayer::select(id);
        victim.ask(EnterBattleState());
        TestHero::wait(0.2f);
        EXPECT_LT(unit(victim).getCurHpRatio(), 0.5f) << (who == id);
        TestHero::wait(15);
    }
}

TEST_F(FairFights, NobodyBeginsBeforeTheOthers) {
    TestHero rival(game, "Rival", "Crusader", 30);
    hero.bringPet("Owl");
    for (TestHero* const each : {&hero, &rival}) {
        each->there().goTo("DuelRing", {}, 1);
        each->there().pushWaiting();
    }
    const Heard<AreaPreparedNotify> prepared(hero.client);
    for (TestHero* const each : {&hero, &rival}) each->ask(EnterBattleState());
    ASSERT_TRUE(TestHero::play([&] { return !prepared.all.empty(); }, 20));
    for (TestHero* const each : {&hero, &rival}) NetMsgExtension::Request(StartArea(), each->client);
    const Vector3 place = unit(hero).getPos();
    MoveState step;
    step.dirIdx = -1;
    step.pos = Vec3{place.x, place.y, place.z + 1};
    const auto move = [&] {
        NetMsgExtension::Request(step, hero.client);
        TestHero::wait(0.2f);
        return unit(hero).getPos() != place;
    };
    EXPECT_FALSE(move());
    EXPECT_FALSE(hero.ask(strike(hero, unit(rival))).success);
    const Monster& pet = *unit(hero).world.findMyPet(hero.team->Id());
    const Vector3 itsPlace = pet.getPos();
    SelectSkill pounce = strike(hero, unit(rival));
    pounce.monsterUid = pet.getUid();
    pounce.pos = unit(rival).getPos();
    EXPECT_FALSE(hero.ask(pounce).success);
    EXPECT_EQ(pet.getPos(), itsPlace);
    ASSERT_TRUE(TestHero::play([&] { return hero.there().battle->course->isFighting(); }, 20));
    EXPECT_TRUE(move());
}

// Who has fallen gets up where his client asks for it, and when.
TEST_F(FairFights, TheFallenWait) {
    const struct {
        const char* field;
        float seconds;
        bool forCrystals;
        const char* refusal;
    } cases[] = {{"GoblinCamp", 0, true, ""},
                 {"TrainingGround", 10, false, "revive.nothere"},
                 {"Rift", 2, false, "revive.nothere"},
                 {"Rift", 10, true, "revive.nothere"},
                 {"Rift", 10, false, ""}};
    hero.theirs().cash.cash_exe = 1000;
    TestHero other(game, "Other", "Crusader", 30); // who fights on
    uint64_t room = 0;
    for (const auto& [field, seconds, forCrystals, refusal] : cases) {
        ++room;
        for (TestHero* const each : {&hero, &other}) {
            each->there().goTo(field, {}, std::string_view(field) == "GoblinCamp" ? 0 : room);
            each->there().pushWaiting();
        }
        for (TestHero* const each : {&hero, &other}) each->ask(EnterBattleState());
        TestHero::wait(1);
        strikeDead(unit(hero));
        TestHero::wait(seconds);
        Revive request;
        request.crystalRevive = forCrystals;
        EXPECT_EQ(hero.refused(request), refusal) << field << ' ' << seconds;
        TestHero::wait(3);
    }
}

TEST_F(FairFights, FallenPetsRest) {
    hero.bringPet("Wolf");
    for (int i = 0; i < 2; ++i) hero.there().goTo("WolfMeadow"); // so he may enter twice
    hero.there().pushWaiting();
    hero.ask(EnterBattleState());
    const auto pet = [&] { return unit(hero).world.findMyPet(hero.team->Id()); };
    ASSERT_TRUE(pet());
    strikeDead(*pet());
    TestHero::wait(0.2f);
    hero.ask(RecallPet());
    EXPECT_TRUE(!pet() || pet()->IsDead());
    EXPECT_EQ(hero.refused(EnterBattleState()), "");
    EXPECT_TRUE(!pet() || pet()->IsDead());
    TestHero::wait(4);
    hero.ask(RecallPet());
    EXPECT_TRUE(pet());
}

// Who has asked twice for the way may enter twice. He would lose his safety at the gate, and all that others
// have done to him.
TEST_F(FairFights, WhoEntersAgainIsAsHeWas) {
    TestHero enemy(game, "Enemy", "Crusader", 30);
    for (int i = 0; i < 2; ++i) hero.there().goTo("GoblinCamp");
    hero.there().pushWaiting();
    hero.ask(EnterBattleState());
    unit(hero).addLegacyState(1, MonsterStateType::Slow, false, {}, 60, nullptr);
    WaysOut::struck(enemy.there(), hero.there());
    EXPECT_EQ(hero.refused(EnterBattleState()), "");
    EXPECT_TRUE(unit(hero).checkState(MonsterStateType::Slow));
    EXPECT_TRUE(unit(hero).checkState(MonsterStateType::Immune));
    EXPECT_EQ(hero.there().battle->players().size(), 1u);
}

// Whoever was sent elsewhere on his way may enter as often, but saves that up for no crowd to watch.
TEST_F(FairFights, NobodyEntersAgainAndAgain) {
    for (int i = 0; i < 40; ++i) hero.there().goTo("Village");
    int entered = 0;
    while (entered < 40 && hero.refused(EnterBattleState()).empty()) ++entered;
    EXPECT_EQ(entered, 11);
}

// Nobody strikes faster than his skills last, however often he asks.
TEST_F(FairFights, StrikesTakeTheirTime) {
    hero.travel("OgreDen");
    const uint64_t ogre = hero.nearest("Ogre")->getUid();
    Monster& enemy = *unit(hero).world.findMonster(ogre);
    unit(hero).setPos(enemy.getPos() + Vector3(0, 0, 2));
    hero.unit()->setPos(unit(hero).getPos());
    const float seconds = unit(hero).findSkill(0)->getData().postActionDelay / unit(hero).getActionSpeed();
    const int possible = static_cast<int>(10 / seconds);
    int strikes = 0;
    const auto answered = [&](const SelectSkill::Result& reply) { strikes += reply.success ? 1 : 0; };
    const auto strikeAgain = [&] {
        for (Monster* const each : {&enemy, &unit(hero)}) each->setCurHp(each->getMaxHp());
        NetMsgExtension::Request(strike(hero, enemy), hero.client,
                                 NetMsgExtension::OnResult<SelectSkill>(answered));
        return false;
    };
    TestHero::play(strikeAgain, 10);
    EXPECT_NEAR(strikes, possible, 3);
    hero.wait(1); // for the last answers
}

// He is for all who come together, and for each of them once a day.
TEST_F(FairFights, TheWorldsBossIsNoPurse) {
    TestHero other(game, "Other", "Crusader", 30);
    WorldBoss_Enter enter;
    enter.dungeonId = "StoneCircle";
    for (TestHero* const each : {&hero, &other}) {
        each->ask(enter);
        each->ask(EnterBattleState());
    }
    ASSERT_EQ(hero.there().battle, other.there().battle);
    const auto boss = [&] { return hero.there().battle->world().findBoss(); };
    ASSERT_TRUE(TestHero::play([&] { return boss() != nullptr; }, 60));
    EXPECT_GT(boss()->getMaxHp(), 20 * unit(hero).getMaxHp());
    const Heard<WorldBoss_Result> his(hero.client), others(other.client);
    for (TestHero* const each : {&hero, &other}) NetMsgExtension::Request(StartArea(), each->client);
    ASSERT_TRUE(TestHero::play([&] { return hero.there().battle->course->isFighting(); }, 20));
    unit(hero).setPos(boss()->getPos() + Vector3(0, 0, 2));
    EXPECT_TRUE(hits(hero, *boss()));
    hero.there().battle->course->end(BattleRules::characterSide);
    ASSERT_TRUE(TestHero::play([&] { return !his.all.empty() && !others.all.empty(); }, 2));
    EXPECT_TRUE(his.all[0].reward);
    EXPECT_FALSE(others.all[0].reward) << "he has only watched";
    for (TestHero* const each : {&hero, &other}) each->travel("Village");
    EXPECT_EQ(hero.refused(enter), "dungeon.noticket");
    EXPECT_EQ(other.refused(enter), "");
}

} // namespace
} // namespace game
