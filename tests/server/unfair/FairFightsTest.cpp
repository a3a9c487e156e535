// Who strikes whom and when, and who gets away: whatever a client asks for.
#include "battle/skills/Skill.h"
#include "battle/world/BattleWorld.h"
#include "data/characters/levels/LevelTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemSlotType.h"
#include "data/parameters/GameParameters.h"
#include "data/skills/SkillData.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "messages/base/ServerError.h"
#include "messages/battle/Areas.h"
#include "messages/battle/Movement.h"
#include "messages/character/Shortcuts.h"
#include "messages/dungeons/ExpDungeon.h"
#include "messages/friends/SocialMembers.h"
#include "messages/inventory/Equipment.h"
#include "messages/party/PartyInvitations.h"
#include "messages/pets/Vehicles.h"
#include "messages/travel/Warps.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/accounts/Account.h"
#include "server/accounts/NewCharacter.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/WaysOut.h"
#include "server/subjects/Earnings.h"
#include "state/rewards/RewardInfo.h"
#include "tests/server/unfair/FairFights.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestItems.h"
#include "tests/support/steps/JoinParty.h"

namespace game {
namespace {

using namespace NetMsg;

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

// A blow now and then, too weak to kill, keeps nobody in the field all day.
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

// Two players could take turns, so that neither of the fights lasts long enough to let him go.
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

// Others may have filled that meanwhile.
TEST_F(FairFights, WhoLosesHisLineInOneKeepsHisChannel) {
    TestHero victim(game, "Victim", "Crusader", 30);
    strikeFirst(victim);
    changeable(*Data::FieldTable()->Get("GoblinCamp")).maxUser = 1;
    victim.TestPlayer::select(victim.team->Id());
    EXPECT_EQ(victim.ask(EnterBattleState()).channelNumber, 0);
    changeable(*Data::FieldTable()->Get("GoblinCamp")).maxUser = 60;
    TestHero::wait(12);
    ExpDungeon_StartBattle dungeon;
    dungeon.dungeonId = "TrainingGround";
    victim.ask(dungeon);
    victim.ask(EnterBattleState());
    victim.ask(WarpToField());
    EXPECT_EQ(victim.ask(EnterBattleState()).channelNumber, 0);
}

// A vehicle would carry a player away between two blows.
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

// Clients show fifty effects at once. Five who mount all the time would hide all that others do.
TEST_F(FairFights, NobodyRaisesDustAllTheTime) {
    hero.theirs().addVehicle(std::make_shared<VehicleSchema>(31, hero.team->Id(), "Pony"));
    hero.theirs().team.selectedVehicleId = 31;
    const auto mounts = [&] {
        int32_t count = 0;
        for (int i = 0; i < 20; ++i) {
            for (const uint64_t vehicle : {31, 0}) {
                RideVehicle ride;
                ride.vehicleId = vehicle;
                NetMsgExtension::Request(ride, hero.client);
                TestHero::wait(0.2f);
                count += unit(hero).isRiding() ? 1 : 0;
            }
        }
        return count;
    };
    EXPECT_EQ(mounts(), 5);
    TestHero::wait(10);
    EXPECT_EQ(mounts(), 5);
}

// With one set of equipment to strike in and another to be struck in, a player would beat all others.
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

TEST_F(FairFights, EachPieceOfASetTakesItsTime) {
    TestHero victim(game, "Victim", "Crusader", 30);
    strikeFirst(victim);
    EquipItems set;
    set.ids = std::vector(7, hero.theirs().inventory.getEquipItem(ItemSlotType::Equip_Shield)->Id);
    EXPECT_EQ(hero.refused(set), "");
    EXPECT_EQ(hero.refused(set), "");
    hero.theirs().addVehicle(std::make_shared<VehicleSchema>(31, hero.team->Id(), "Pony"));
    ChangeVehicle mount; // which strengthens him, too
    mount.vehicleId = 31;
    EXPECT_EQ(hero.refused(mount), "");
    mount.vehicleId = 0;
    EXPECT_EQ(hero.refused(mount), "request.toooften");
}

// Only six skills can be used at a time. With another one for each blow he would have them all.
TEST_F(FairFights, NobodyLearnsForEachBlow) {
    TestHero victim(game, "Victim", "Crusader", 30);
    for (const int32_t skill : {10, 11}) hero.theirs().setSkillLevel(skill, 1);
    ChangeShortcut fill;
    const auto changes = [&](ShortcutSlotIdx slot, std::vector<int32_t> skills) {
        fill.addSlot = slot;
        int32_t count = 0;
        for (; count < 20; ++count) {
            fill.value = skills[static_cast<std::size_t>(count) % skills.size()];
            if (!hero.refused(fill).empty()) break;
        }
        return count;
    };
    EXPECT_EQ(changes(ShortcutSlotIdx::SkillSlot_1_0, {10, 11}), 20);
    strikeFirst(victim);
    EXPECT_EQ(changes(ShortcutSlotIdx::SkillSlot_1_0, {10, 11}), 6) << "all of them";
    EXPECT_EQ(changes(ShortcutSlotIdx::SkillSlot_1_1, {11}), 20) << "it only takes another place";
    EXPECT_EQ(changes(ShortcutSlotIdx::SkillSlot_2_0, {10, 11}), 20) << "those are for later";
}

// A character stands where it fights until its player is back in the field.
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

// The character comes back into the same channel, where its enemies may strike it.
TEST_F(FairFights, WhoChoosesHisCharacterAgainFightsOn) {
    TestHero victim(game, "Victim", "Crusader", 30);
    strikeFirst(victim, 2);
    hero.select(hero.team->Id());
    ASSERT_EQ(hero.there().battle, victim.there().battle);
    EXPECT_TRUE(hits(victim, unit(hero)));
    EXPECT_LT(unit(hero).getCurHpRatio(), 1);
}

// A blow may arrive when the player who has struck it is gone.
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

// Nothing else says what it costs him. Whoever defends himself is none.
TEST_F(FairFights, WhoAttacksAndKillsHearsThatHeIsAnOutlaw) {
    TestHero victim(game, "Victim", "Crusader", 30);
    const Heard<ServerError> warnings(hero.client);
    prepareFight(victim);
    ASSERT_EQ(warnings.all.size(), 1u);
    EXPECT_EQ(warnings.all[0].msg.get(), "pk.begins");
    const Heard<ServerError> his(hero.client), theirs(victim.client);
    strikeDead(unit(hero), unit(victim));
    TestHero::wait(0.5f);
    EXPECT_TRUE(theirs.all.empty());
    EXPECT_EQ(hero.refused(Revive()), "");
    TestHero::wait(4);
    unit(hero).addLegacyState(1, MonsterStateType::PK, false, {}, 0, nullptr);
    strikeDead(unit(victim), unit(hero));
    ASSERT_TRUE(TestHero::play([&] { return !his.all.empty(); }, 1));
    EXPECT_EQ(his.all[0].msg.get(), "pk.outlaw");
}

// He comes back to worn equipment, and would not know why.
TEST_F(FairFights, WhoFallsAfterHisLineIsLostHearsByWhom) {
    TestHero victim(game, "Victim", "Crusader", 30);
    strikeFirst(victim);
    const uint64_t id = victim.team->Id();
    victim.there().leaveCharacter();
    strikeDead(*unit(hero).world.findMonster(id), unit(hero));
    TestHero::wait(11);
    victim.select(id);
    victim.theirs().team.pkDeathCount = 2; // he has fallen once more before he could hear of it
    const Heard<PvpStateNotify> kills(victim.client);
    victim.ask(SocialMembers());
    ASSERT_TRUE(TestHero::play([&] { return !kills.all.empty(); }, 1));
    EXPECT_EQ(kills.all[0].killer->teamId, hero.team->Id());
    EXPECT_EQ(kills.all[0].pkDeathCount, 2) << "or he could not clear his record";
    victim.ask(SocialMembers());
    EXPECT_FALSE(TestHero::play([&] { return kills.all.size() > 1; }, 1));
}

// Who seeks no fights cannot be struck: such a healer would keep an attacker alive.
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

// Who seeks no fights cannot bless an attacker, either.
TEST_F(FairFights, WhoStrengthensAnAttackerIsOne) {
    TestHero victim(game, "Victim", "Crusader", 30), friendly(game, "Friendly", "Crusader", 30);
    joinParty(friendly.there(), hero.there());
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

// The story leads newcomers through a field where others may strike them.
TEST_F(FairFights, NewcomersHaveTimeToGetAway) {
    TestHero newcomer(game, "Newcomer", "Crusader", 5);
    prepareFight(newcomer);
    for (int i = 0; i < 5; ++i) EXPECT_TRUE(hits(hero, unit(newcomer)));
    EXPECT_LT(unit(newcomer).getCurHpRatio(), 1);
    EXPECT_FALSE(unit(newcomer).IsDead()) << "he lasts as long as among his equals";
}

// Enemies would wait where everybody comes in.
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

// Enemies may wait where a player has left the game. When he is back, his client is still loading.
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
}

// A shield raises how much health there may be, not how much is left.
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

// Players would save up letters that bring a new level, and open one whenever they are about to lose.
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

// The account's characters may also reach one while the player chooses between them.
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

// Before a duel has begun neither a hero nor his pet moves or strikes.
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

// Who has asked twice for the way may enter twice. He keeps his safety at the gate, and all that others have
// done to him.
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

// Each time that a player is sent to a field he may enter once. He cannot save up many of these: a crowd
// there would have to watch them all.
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

} // namespace
} // namespace game
