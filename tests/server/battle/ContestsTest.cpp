// What waits for players who fight each other: storms, and beasts that bring a bonus.
#include <gtest/gtest.h>

#include <algorithm>
#include <memory>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "battle/commands/PlayerCmds.h"
#include "battle/entities/Storm.h"
#include "battle/monsters/Monster.h"
#include "battle/params/CastleBattleParam.h"
#include "battle/params/GlobalMobaBattleParam.h"
#include "battle/world/BattleWorld.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "data/characters/levels/LevelTable.h"
#include "data/combat/DamageInfo.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/GlobalMobaData.h"
#include "data/framework/Data.h"
#include "data/items/ItemSlotType.h"
#include "data/items/sets/ItemSkillTable.h"
#include "data/modes/GuildBattleFieldTable.h"
#include "data/modes/ShowDownSingleBountyTable.h"
#include "data/modes/ShowDownSingleTable.h"
#include "data/parameters/GameParameters.h"
#include "data/skills/SkillTable.h"
#include "data/states/Dot.h"
#include "messages/arena/Arena.h"
#include "messages/base/ServerError.h"
#include "messages/battle/Areas.h"
#include "messages/battle/BattleCommands.h"
#include "messages/battle/Deaths.h"
#include "messages/battle/EnterBattle.h"
#include "messages/battle/FighterModes.h"
#include "messages/castle/CastleBattle.h"
#include "messages/character/Profile.h"
#include "messages/chat/Mailbox.h"
#include "messages/friends/Friends.h"
#include "messages/friends/SocialMembers.h"
#include "messages/global/GlobalMoba.h"
#include "messages/guildbattles/GuildBattleField.h"
#include "messages/inventory/Equipment.h"
#include "messages/moba/MobaEvents.h"
#include "messages/party/Party.h"
#include "messages/party/PartyInvitations.h"
#include "messages/showdown/ShowDownSingleBattle.h"
#include "messages/travel/Warps.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/Tickets.h"
#include "server/battle/ways/WaysBack.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/contests/ShowDownSeason.h"
#include "state/guild/GuildSimpleInfo.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/BadDisk.h"
#include "tests/support/Changeable.h"
#include "tests/support/Crowd.h"
#include "tests/support/Heard.h"
#include "tests/support/JoinParty.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"

namespace game {
namespace {

using namespace NetMsg;
using enum MonsterStateType;

// Most helpers work on the server's side of the battle in which hero is, so he has to be among
// those who begin. The engine is declared first because the game and the hero are built after it
// and destroyed before it.
class Contests : public testing::Test {
protected:
    // Begins the contest. Those whom the server leads stand still, unless they shall fight.
    void begin(const char* field, const std::vector<TestHero*>& heroes, bool rivalsFight = false) {
        for (const TestHero* const each : heroes) {
            // The same number for all brings them into one battle. Tests that send somebody after
            // them pass this number again.
            each->there().goTo(field, {}, uint64_t{1} << 40);
            each->there().pushWaiting();
        }
        // Listening has to start before anybody enters, or the message could be gone before it is
        // looked for. It is enough to hear it at the first hero's client.
        const Heard<AreaPreparedNotify> prepared(heroes[0]->client);
        for (TestHero* const each : heroes) each->ask(EnterBattleState());
        // A failed ASSERT leaves only this helper, and the test goes on with a battle that may not
        // be ready. The field's name in the message tells which round of a loop it was.
        ASSERT_TRUE(TestHero::play([&] { return !prepared.all.empty(); }, 5)) << field;
        // The start is asked for by each client, and only after the area has been prepared. The
        // fight then has up to 20 seconds to begin.
        for (const TestHero* const each : heroes) NetMsgExtension::Request(StartArea(), each->client);
        ASSERT_TRUE(TestHero::play([&] { return battle().course->isFighting(); }, 20)) << field;
        if (rivalsFight) return;
        // This takes the brain from each monster that is in the field now. Those that appear
        // later, such as minions or beasts that come back, keep theirs and act by themselves.
        for (Entity& each : battle().world().getEntities()) {
            if (Monster* const unit = each.asMonster()) unit->setBrain(nullptr);
        }
    }
    // Looked up at each call, because the hero has another battle after he travels. What was taken
    // from the former one should be fetched again after that.
    FieldBattle& battle() const { return *hero.there().battle; }
    // Returns the first living one that belongs to no side and has this race. Once it is slain,
    // the next call finds another of its kind, or null when none is left.
    Monster* neutral(const char* race) const { // alive, or null
        for (Entity& each : battle().world().getEntities()) {
            Monster* const unit = each.asMonster();
            if (unit && unit->teamFlag == MonsterTeamFlagType::DropBox && !unit->IsDead() &&
                unit->getInfo()->raceType == RaceType(race))
                return unit;
        }
        return nullptr;
    }
    Monster* beast() const { return neutral("Boar"); }
    uint64_t goToTower() const { // its uid
        for (Entity& each : battle().world().getEntities()) {
            if (each.entityType() != EntityType::SkyLightTower) continue;
            // Only the server's unit is moved, which is enough, as the server decides whether he
            // is near enough to work on it.
            hero.there().unit()->setPos(each.getPos());
            return each.getUid();
        }
        // This marks the test as failed but does not end it, so the caller goes on with 0 as the
        // uid.
        ADD_FAILURE() << "There is none";
        return 0;
    }
    void order(uint64_t thing) const { order(hero, thing); } // to work on it
    static void order(const TestHero& by, uint64_t thing) {
        OperateCmd work;
        // A player's unit has the id of its team as its uid, which is why the team's id is given
        // here.
        work.monsterUid = by.team->Id();
        work.targetId = thing;
        NetMsg_CmdReq request(work);
        // Sent without waiting for an answer. Callers let some time pass before they look at what
        // has come of it.
        NetMsgExtension::Request(request, by.client);
    }
    static void slay(Monster& unit, Monster& by) {
        // The blow is as large as the greatest health, so one is enough however healthy the unit
        // is. The short wait afterwards lets the news of the death reach the clients.
        DamageInfo blow(AttributeType::System, unit.getMaxHp(), false, false);
        unit.takeDamage(&by, blow, false, true);
        TestHero::wait(0.2f);
    }
    static bool hasBonus(const TestHero& hero) {
        const Monster& unit = *hero.there().unit();
        // Either state counts, since the tests that use this ask whether there is a bonus and not
        // which one.
        return unit.checkState(DropBoxMoveSpeed) || unit.checkState(DropBoxAttackSpeed);
    }

    TestEngine engine;
    TestGame game;
    TestHero hero{game, "Hunter", "Crusader", 30};
};

// Otherwise a rival could send somebody to strike the player while he waits.
TEST_F(Contests, AllBeginThemHealthy) {
    TestHero other(game, "Other", "Crusader", 30);
    // He comes hurt, before the contest begins. If it did not heal him, the ratio below would stay
    // far under 0.9.
    other.there().unit()->setCurHp(100);
    begin("DuelRing", {&hero, &other});
    for (const TestHero* const each : {&hero, &other}) {
        EXPECT_GT(each->there().unit()->getCurHpRatio(), 0.9f);
        EXPECT_GT(each->unit()->getCurHpRatio(), 0.9f) << "his client knows it";
    }
}

// Clients have no switch for that there. He would slay all others, who cannot get up, and have all the
// treasures.
TEST_F(Contests, NobodyAttacksTheOthersBetweenTheTowers) {
    TestHero other(game, "Other", "Crusader", 30);
    begin("GuildField", {&hero, &other});
    SetPKState attack;
    attack.pkState = true;
    NetMsgExtension::Request(attack, hero.client);
    TestHero::wait(0.2f);
    // The wish is sent without waiting for an answer, so the server has 0.2 seconds to act on it
    // before its own view of the two is asked.
    EXPECT_FALSE(hero.there().unit()->isEnemy(other.there().unit()));
}

// They had what all begin with, and everybody won all duels with them.
TEST_F(Contests, TheServersRivalsHaveMadeSomethingOfTheirLevel) {
    // He does not take part. He has the rival's race and level with nothing added, and so serves
    // as the measure.
    const TestHero beginner(game, "Beginner", "DarkWizard", 30);
    begin("DuelRing", {&hero});
    const Monster* rival = nullptr;
    for (Entity& each : battle().world().getEntities()) {
        // In a duel there are just two fighters, so the unit that is not the hero's must be the
        // rival.
        if (Monster* const unit = each.asMonster(); unit && unit != hero.there().unit()) rival = unit;
    }
    ASSERT_TRUE(rival);
    // The comparison below is about magical attack, which means something only if both are of the
    // same race.
    EXPECT_EQ(rival->getInfo()->raceType, RaceType("DarkWizard"));
    const auto attackOf = [](const Monster& unit) {
        return unit.abilities.getAbility(MonsterAbilityType::MagicalAttack);
    };
    // A tenth more than the beginner is asked for, so that a mere difference in rounding cannot
    // pass for better equipment.
    EXPECT_GT(attackOf(*rival), 1.1f * attackOf(*beginner.there().unit()));
    constexpr int32_t frostNova = 11;
    EXPECT_TRUE(rival->findSkill(frostNova));
}

// Nobody could tell the two apart.
TEST_F(Contests, NoRivalHasThePlayersName) {
    hero.there().team->team.teamName = "Mira"; // as the first rival
    begin("DuelRing", {&hero});
    std::set<std::string> names;
    for (Entity& each : battle().world().getEntities()) {
        if (const Monster* const unit = each.asMonster()) names.insert(unit->getInfo()->teamName.get());
    }
    // A set keeps equal names once. Had the rival been called Mira too, only one name would be in
    // it, and the comparison would fail.
    EXPECT_EQ(names, (std::set<std::string>{"Mira", "Roland"}));
}

// Players find him in the list of those whom they have met. Without a card he would seem to be deleted.
TEST_F(Contests, ARivalOfTheServerHasACardAfterwards) {
    begin("DuelRing", {&hero});
    const auto fighters = battle().course->fighters();
    // The order of the fighters is not fixed: if the first is the hero's unit, the rival is at 1,
    // otherwise at 0.
    const Monster& rival = *fighters.at(fighters[0] == hero.there().unit() ? 1 : 0);
    // What is needed of the rival is taken while the battle lasts. After the journey only the id
    // and this record are used, and no longer the reference to his unit.
    const auto fought = rival.getInfo();
    const uint64_t id = rival.getUid();
    hero.travel("Village");

    GetAvatarGuild card;
    card.teamId = id;
    const auto avatar = hero.ask(card).avatar;
    ASSERT_TRUE(avatar);
    EXPECT_EQ(avatar->teamName, "Mira");
    // Rivals are made to match the player, who is at level 30 here.
    EXPECT_EQ(avatar->level, 30);
    GetDetailTeamInfo details;
    details.id = id;
    const auto seen = hero.ask(details).teamInfo;
    ASSERT_TRUE(seen && seen->monsterInfo);
    EXPECT_EQ(seen->monsterInfo->raceType, fought->raceType);
    const auto weaponOf = [](const MonsterInfo& info) {
        // The kinds of the two weapons are compared by their table data, since the card need not
        // hold the very same item.
        return info.getEquipItem(ItemSlotType::Equip_Weapon)->data();
    };
    EXPECT_EQ(weaponOf(*seen->monsterInfo), weaponOf(*fought));
    FriendListAddRequest wish;
    wish.friendId = id;
    const Heard<ServerError> told(hero.client);
    NetMsgExtension::Request(wish, hero.client);
    TestHero::wait(0.2f);
    // The number is checked too, so that he is told of the refusal exactly once.
    ASSERT_EQ(told.all.size(), 1u);
    EXPECT_EQ(told.all[0].msg, "friend.notwanted");
    BlockUserAdd block;
    block.teamId = id;
    // An empty text means that the request was not refused, so rivals of the server can be blocked
    // like other players.
    EXPECT_EQ(hero.refused(block), "");
}

// Who only needed a second for his first skill lost four of five duels.
TEST_F(Contests, RivalsGiveAPlayerTimeToBegin) {
    // The last argument leaves the rival his brain. Without it he would stand still, and the first
    // check would prove nothing.
    begin("DuelRing", {&hero}, true);
    const Monster& unit = *hero.there().unit();
    const auto isHurt = [&] { return unit.getCurHpRatio() < 1; };
    // For the first 0.9 seconds he must be untouched. The next line makes sure that the rival does
    // strike after that, and was not just idle.
    EXPECT_FALSE(TestHero::play(isHurt, 0.9f));
    EXPECT_TRUE(TestHero::play(isHurt, 5));
}

// Between two who have learned skills, hardly anybody who comes alone would win.
TEST_F(Contests, RivalsOfAShowdownLeaveALoneHeroAChance) {
    begin("StormField", {&hero});
    int32_t rivals = 0;
    for (Entity& each : battle().world().getEntities()) {
        const Monster* const unit = each.asMonster();
        // Skips what is no monster and the hero himself, so those counted are the ones whom the
        // server leads.
        if (!unit || unit == hero.there().unit()) continue;
        ++rivals;
        const auto learned = [unit](const SkillData* skill) {
            // Default skills do not count, because they are no sign of learning. Exactly one other
            // must be found for each rival.
            return !skill->isDefault && unit->findSkill(skill->skillType);
        };
        const RaceType& race = unit->getInfo()->raceType;
        EXPECT_EQ(std::ranges::count_if(Data::SkillTable()->GetSkills(race), learned), 1) << race.rtype();
    }
    // One player is filled up to a showdown of three. The check also shows that the loop above had
    // somebody to look at.
    EXPECT_EQ(rivals, 2);
}

// With one set of equipment to strike in and another to be struck in, a player would beat all others.
TEST_F(Contests, NobodyDressesForEachBlowThere) {
    TestHero other(game, "Other", "Crusader", 30);
    begin("DuelRing", {&hero, &other});
    EquipItems shield;
    // The same shield is put on again and again. Each request that is not refused counts as a
    // change, even though he looks the same afterwards.
    shield.ids = {hero.theirs().inventory.getEquipItem(ItemSlotType::Equip_Shield)->Id};
    // The limit of 20 ends the loop if nothing is refused at all. As it should be, 15 pass and the
    // sixteenth is refused.
    int32_t changes = 0;
    while (changes < 20 && hero.refused(shield).empty()) ++changes;
    EXPECT_EQ(changes, 15) << "a whole set";
}

// His rating has fallen, and he would not know why.
TEST_F(Contests, WhoLosesHisLineInADuelHearsOfItWhenHeIsBack) {
    TestHero other(game, "Other", "Crusader", 30);
    // Kept before he goes, so that he can come back later with the same account and find what was
    // left for him.
    const uint64_t account = other.there().account->id;
    begin("DuelRing", {&hero, &other});
    const Heard<Arena_EndBattle::Result> ends(hero.client);
    // On the server he is without an account from now on, as after a lost line. The one who stays
    // must then hear the end of the duel within five seconds.
    other.there().setAccount(nullptr);
    ASSERT_TRUE(TestHero::play([&] { return !ends.all.empty(); }, 5));
    TestHero back(game, "Other", "Crusader", 30, account);
    const Heard<Arena_EndBattle::Result> told(back.client);
    // He asks twice and must still hear the result just once, so it is not told again with each
    // request.
    for (int i = 0; i < 2; ++i) back.ask(SocialMembers());
    ASSERT_EQ(told.all.size(), 1u);
    EXPECT_EQ(told.all[0].loserArenaTeam->teamId, back.team->Id());
}

// He would have lost before he sees his rival.
TEST_F(Contests, ADuelWaitsForWhoLoadsLong) {
    // In the first round the rival comes in late, in the second he stays away for good.
    for (const bool comes : {true, false}) {
        TestHero late(game, comes ? "Late" : "Never", "Crusader", 30);
        late.there().unit()->setCurHp(100);
        const Heard<Arena_EndBattle::Result> ends(hero.client);
        const Heard<ServerError> told(hero.client);
        for (const TestHero* const each : {&hero, &late}) {
            // The number is 71 in the first round and 70 in the second, so that the second does
            // not end up in the battle of the first.
            each->there().goTo("DuelRing", {}, uint64_t{comes} + 70);
            each->there().pushWaiting();
        }
        // Only the hero enters. The other has been sent to the same battle but is still loading,
        // as far as the server knows.
        hero.ask(EnterBattleState());
        ASSERT_TRUE(TestHero::play([&] { return battle().course->hasBegun(); }, 40));
        NetMsgExtension::Request(StartArea(), hero.client);
        // Fifty seconds after the start the duel must still be open, and the hero has been told
        // once that he is waiting for somebody.
        TestHero::wait(50);
        EXPECT_TRUE(ends.all.empty());
        EXPECT_EQ(told.all.size(), 1u) << "for whom he waits";
        if (comes) {
            late.ask(EnterBattleState());
            // He was at 100 before, and the others have begun long ago. He must be healed when he
            // enters, and not just at the common start.
            EXPECT_GT(late.there().unit()->getCurHpRatio(), 0.9f) << "as all begin";
            TestHero::wait(30);
            EXPECT_TRUE(ends.all.empty()) << "nor does he win by a blow at the last moment";
            // The late one strikes the hero down, so that the winner differs from the round in
            // which nobody comes and the hero wins by waiting.
            slay(*hero.there().unit(), *late.there().unit());
        }
        ASSERT_TRUE(TestHero::play([&] { return !ends.all.empty(); }, 20));
        EXPECT_EQ(ends.all[0].winnerArenaTeam->teamId, (comes ? late : hero).team->Id());
        // He has to leave the finished duel before he can be sent to the next one.
        hero.travel("Village");
    }
}

// Anybody begins a match of his own in the middle of a hunt, and turns back at once.
TEST_F(Contests, AreNoRemedy) {
    hero.there().unit()->setCurHp(hero.there().unit()->getMaxHp() * 0.2f);
    begin("DuelRing", {&hero});
    EXPECT_GT(hero.there().unit()->getCurHpRatio(), 0.9f);
    hero.travel("WolfMeadow");
    // The contest has healed him, but the journey gives him back his former health. The margin of
    // 0.05 allows for what he recovers on the way.
    EXPECT_NEAR(hero.there().unit()->getCurHpRatio(), 0.2f, 0.05f);
}

// Otherwise players would save up letters that bring a level, and open them whenever they are about to lose.
TEST_F(Contests, ANewLevelHealsNobody) {
    TestHero young(game, "Young", "Crusader", 9);
    // This is one point short of what level 9 takes, so that any experience in the letter brings
    // the next level.
    young.theirs().team.exp = Data::LoadedTable<LevelTable>().GetTotalExp(
                                  Data::GameParameters()->monsterExpTableId, 9, GradeType::None) -
                              1;
    // With no bag to put it in, the reward goes out as a letter, which he can open when he likes.
    Earnings::send(game.server, young.team->Id(), *Earnings::draw(young.there(), {"GuildRaid"}),
                   Earnings::FullBagMailSender());
    begin("DuelRing", {&hero, &young});
    // This must come after the beginning, which heals everybody.
    young.there().unit()->setCurHp(10);
    young.ask(Mail_ReceiveReward());
    TestHero::wait(0.2f);
    // The rise in level has to be checked first. If the letter brought none, his low health would
    // say nothing.
    EXPECT_GT(young.theirs().level(), 9);
    EXPECT_LT(young.there().unit()->getCurHpRatio(), 0.5f);
}

// They do not get up beside the tower of the others.
TEST_F(Contests, TheFallenGetUpOnTheirSide) {
    TestHero other(game, "Other", "Crusader", 30);
    begin("TwinTowers", {&hero, &other});
    for (TestHero* const each : {&hero, &other}) {
        Monster& unit = *each->there().unit();
        // Each falls by his own hand, so no side gains from it and only the way he gets up
        // matters.
        slay(unit, unit);
        // He may not get up at once. After these eight seconds the request must be accepted, and
        // four more are given for him to stand.
        TestHero::wait(8);
        EXPECT_EQ(each->refused(Revive()), "");
        TestHero::wait(4);
        // The place is exact, as nobody has moved since. It is looked up by his side, so both
        // heroes are held to their own.
        EXPECT_EQ(unit.getPos(), battle().placeOf(unit.teamFlag).pos);
    }
}

TEST_F(Contests, BeginWhereTheFieldSaysSoAndSoDoTheirBeasts) {
    // The first beast comes after one second, not at the table's times. Tables are changed before
    // the battle begins, since it works by them.
    changeable(*Data::ShowDownSingleTable()).dropBoxTimes = {1};
    auto& field = changeable(*Data::FieldTable()->Get("StormField"));
    // The field's own places for beasts are taken out, so that the one added below is the only one
    // where a beast can appear.
    std::erase_if(field.npcs.edit(), [](const auto& point) { return point->npcType == NpcType::DropBox; });
    const auto add = [&](NpcType type, float away) {
        const auto point = std::make_shared<NpcPointData>();
        // The distance also serves as the id, which keeps the two added points apart as long as
        // their distances differ.
        point->id = std::to_string(away);
        point->npcType = type;
        point->pos = field.getCenterPos().pos + Vector3(away, 0, 0);
        field.npcs.edit().push_back(point);
        return point->pos;
    };
    // Start and beast lie on opposite sides of the centre, six apart, so one cannot be taken for
    // the other by the checks below.
    const Vector3 start = add(NpcType::CastleBattleStartArea, 3), box = add(NpcType::DropBox, -3);
    begin("StormField", {&hero});
    EXPECT_EQ(hero.there().unit()->getPos(), start);
    ASSERT_TRUE(TestHero::play([&] { return beast() != nullptr; }, 5));
    EXPECT_LT(Vector3::Distance(beast()->getPos(), box), 1);
}

// Beside its middle one is safe for a while, in the middle the longest.
TEST_F(Contests, TheStormLeavesLessAndLessRoom) {
    auto& rules = changeable(*Data::ShowDownSingleTable());
    // The storm comes after one second, strikes once a second and closes in by one a second. From
    // a radius of 8, about 5 are left after four seconds and about 1 after eight.
    rules.stormTime = rules.StormDamageInterval = rules.StormReduceSpeed = 1;
    rules.StormRadius = 8;
    auto& field = changeable(*Data::FieldTable()->Get("StormField"));
    // A copy, made before the points are removed. So it does not matter whether the first point
    // was itself one of the storm's.
    const auto middle = std::make_shared<NpcPointData>(*field.npcs[0]);
    middle->npcType = NpcType::Storm;
    std::erase_if(field.npcs.edit(), [](const auto& point) { return point->npcType == NpcType::Storm; });
    field.npcs.edit().push_back(middle);

    begin("StormField", {&hero});
    const Heard<ShowDownSingle_StormDamage> heard(hero.client);
    const auto hits = [&](float away, float seconds) {
        // The messages may tell of others whom the storm hits, so only those with the hero's id
        // count.
        const auto isHis = [&](const auto& hit) { return hit.teamId == hero.team->Id(); };
        hero.there().unit()->setPos(middle->pos + Vector3(away, 0, 0));
        // What was heard before is subtracted, so each call gives the hits of its own span alone.
        const auto before = std::ranges::count_if(heard.all, isHis);
        TestHero::wait(seconds);
        return std::ranges::count_if(heard.all, isHis) - before;
    };
    // He stands 4 away from the middle while some 5 are left, so nothing hits him. In the next
    // four seconds the edge passes him and he is hit at least twice.
    EXPECT_EQ(hits(4, 4), 0);
    EXPECT_GE(hits(4, 4), 2) << "it has come nearer";
    // In the middle he is safe for the moment, as a little room is left. Four seconds later there
    // is none even there.
    EXPECT_EQ(hits(0, 0.5f), 0) << "he has fled";
    EXPECT_GE(hits(0, 4), 2) << "there is no room left";
}

// Else the order in which they had come would decide who has won, and the gold of a match.
TEST_F(Contests, WhoHasMoreHealthLeftOutlastsTheOthersInTheStorm) {
    auto& rules = changeable(*Data::ShowDownSingleTable());
    // Three seconds leave time to set everybody's health below before the storm strikes.
    rules.stormTime = 3;
    // Each strike is far more than anyone has, so all fall in the same one, and just the health
    // they had before can put them in order.
    rules.stormDamageFixed_Min = rules.stormDamageFixed_Max = 1e6f;
    rules.StormRadius = 0.1f;
    TestHero other(game, "Other", "Crusader", 30);
    const Heard<ShowDownSingle_Result> results(hero.client);
    begin("StormField", {&hero, &other});
    float part = 0.9f;
    for (const auto& each : {hero.team, other.team}) {
        Monster& unit = *battle().world().findMonster(each->Id());
        // The exchange gives the present part and leaves 0.5 for the next: the hero gets 0.9 of
        // his health, the other 0.5.
        unit.setCurHp(unit.getMaxHp() * std::exchange(part, 0.5f));
    }
    for (Entity& each : battle().world().getEntities()) {
        Monster* const unit = each.asMonster();
        // Whoever has no player behind him is led by the server. With a health of 1 he must be the
        // first to go out.
        if (unit && !battle().playerOf(unit->getUid())) unit->setCurHp(1);
    }
    // There are three fighters and one result for each, so the third message is that of the
    // winner.
    ASSERT_TRUE(TestHero::play([&] { return results.all.size() == 3; }, 6));
    EXPECT_EQ(results.all.back().newInfo->teamId, hero.team->Id());
}

TEST_F(Contests, WhoBeginsToWatchLateHearsOfTheStorm) {
    changeable(*Data::ShowDownSingleTable()).stormTime = 1;
    begin("StormField", {&hero});
    // The storm has already come by now. What the watcher hears of it can only be told to him as
    // he enters, not as it happens.
    TestHero::wait(2);
    TestHero late(game, "Late", "Crusader", 30);
    late.there().goTo("StormField", {}, uint64_t{1} << 40);
    // Set before he is sent, so that he enters as a watcher and takes no place among the fighters.
    late.there().visit.watches = true;
    late.there().pushWaiting();
    const Heard<ShowDownSingle_StateNotify> news(late.client);
    late.ask(EnterBattleState());
    TestHero::wait(0.5f);
    // He hears it once. A second message would look like another storm.
    ASSERT_EQ(news.all.size(), 1u);
    EXPECT_EQ(news.all[0].evt, ShowDownSingle_StateNotify::EventType::Storm);
}

// The player who loses his line has his place at once, and a letter with what it brings.
TEST_F(Contests, GoOnWhenTheDiskFailsAsSomebodyLosesHisLine) {
    TestHero leaver(game, "Leaver", "Crusader", 30);
    begin("BountyField", {&hero, &leaver});
    const LogCapture log;
    // The disk fails from here on and not before, so that the contest has begun in the ordinary
    // way and just the leaving meets the failure.
    const BadDisk disk(game.server);
    leaver.client.Disconnect(DisconnectType::Graceful);
    // Within three seconds only the hero may be left, even though nothing could be saved.
    EXPECT_TRUE(TestHero::play([&] { return battle().players().size() == 1; }, 3));
}

TEST_F(Contests, ForABountyTellNobodyHowHisFriendsAre) {
    TestHero other(game, "Other", "Crusader", 30);
    joinParty(other.there(), hero.there());
    begin("BountyField", {&hero, &other});
    const Heard<PartyMemberStateNotify> heard(hero.client);
    // A low health and a new place are both things that party members are usually told, so there
    // is something to give away.
    other.there().unit()->setCurHp(1);
    other.there().unit()->setPos(hero.there().unit()->getPos());
    TestHero::wait(3);
    // It is also right if nothing is heard. What is heard may name the field, but no battle by
    // which clients could find him.
    for (const PartyMemberStateNotify& each : heard.all) {
        EXPECT_EQ(each.state->fieldId, "BountyField");
        EXPECT_EQ(each.state->battleStateId, 0u) << "their clients would show his health";
    }
}

// The pet would be everybody's enemy, and draw the blows of heroes who fight by themselves.
TEST_F(Contests, NobodySeesThePetOfWhoWatches) {
    TestHero watcher(game, "Watcher", "Crusader", 30);
    for (TestHero* const each : {&hero, &watcher}) each->bringPet("Owl");
    // He is sent with the same number that the fixture uses, but he enters only after the fight
    // has begun.
    watcher.there().goTo("DuelRing", {}, uint64_t{1} << 40);
    watcher.there().visit.watches = true;
    begin("DuelRing", {&hero});
    watcher.ask(EnterBattleState());
    // The hero's own owl shows that pets are allowed in this field, so the other one is missing
    // because its owner watches.
    EXPECT_TRUE(battle().world().findMyPet(hero.team->Id()));
    EXPECT_FALSE(battle().world().findMyPet(watcher.team->Id()));
}

// Else a player whose pet has struck the last blow has killed nobody.
TEST_F(Contests, PetsFightForTheirOwners) {
    TestHero other(game, "Other", "Crusader", 30);
    hero.bringPet("Fox");
    begin("StormField", {&hero, &other});
    Monster* const pet = battle().world().findMyPet(hero.team->Id());
    ASSERT_TRUE(pet);
    const Heard<ShowDownSingle_Result> places(hero.client);
    // The hit is reported to the contest directly, with a known damage of 10.
    battle().course->hit(*pet, *other.there().unit(), 10);
    slay(*other.there().unit(), *pet);
    ASSERT_FALSE(places.all.empty());
    // Kill and damage go to the owner's id, not to the pet's. The blow that slays adds nothing to
    // the 10 counted before.
    EXPECT_EQ(places.all[0].killerId, hero.team->Id());
    const auto his = places.all[0].param->FindMember(hero.team->Id());
    EXPECT_EQ(his->killCount, 1);
    EXPECT_EQ(his->damageToOthers, 10);
}

// Clients have no button for pets there.
TEST_F(Contests, FieldsWithoutPetsHaveNone) {
    hero.bringPet("Owl");
    begin("TwinTowers", {&hero});
    EXPECT_FALSE(battle().world().findMyPet(hero.team->Id()));
}

// The tables say how many may come. Who has no place would fight on, and nobody could strike him.
TEST_F(Contests, OfAllAgainstAllHaveAPlaceForEach) {
    std::vector<std::unique_ptr<TestPlayer>> others;
    // The letters run from a to j, which makes ten others and eleven with the hero.
    for (char name = 'a'; name < 'k'; ++name)
        others.push_back(std::make_unique<TestPlayer>(game, std::string("Other") + name, "Crusader", 30));
    constexpr uint64_t room = uint64_t{1} << 40;
    hero.there().goTo("StormField", {}, room);
    for (const auto& each : others) each->there().goTo("StormField", {}, room);
    // Nobody but the hero enters. The others are still on their way, and yet a side must already
    // be set aside for each of them.
    hero.ask(EnterBattleState());
    const auto sideOf = [&](const TestPlayer& each) { return battle().course->sideOf(each.team->Id()); };
    EXPECT_NE(sideOf(hero), MonsterTeamFlagType::Observer);
    for (const auto& each : others) EXPECT_NE(sideOf(*each), MonsterTeamFlagType::Observer);
}

// Friends wait on their way until all ranks are final, and then raise their own.
TEST_F(Contests, NobodyRisesAfterTheSeason) {
    // Goes on to the given phase and then some seconds further, wins a match there and gives back
    // the rating it has brought.
    const auto ratingIn = [&](ShowDownSingleSeasonPhase phase, uint32_t since) {
        while (ShowDownSeason::now().phase != phase) skipSeconds(60);
        skipSeconds(since);
        begin("StormField", {&hero});
        ShowDownSingleTeamSchema& record = hero.theirs().showDownSingle;
        // Emptied each time, so that the rating of an earlier match does not count for this one.
        record = {};
        battle().course->end(battle().course->sideOf(hero.team->Id()));
        return record.GetRating(TimeUtil::getGameWeek());
    };
    EXPECT_GT(ratingIn(ShowDownSingleSeasonPhase::InBattle, 0), 0);
    EXPECT_GT(ratingIn(ShowDownSingleSeasonPhase::OffSeason, 0), 0) << "he has set out in its last minute";
    // The phase is still the same as one line above, so only the 180 seconds are added. By then it
    // is too late for a match to count.
    EXPECT_EQ(ratingIn(ShowDownSingleSeasonPhase::OffSeason, 180), 0);
}

// A program wins against those whom the server leads, all day long.
TEST_F(Contests, NobodyRisesWithoutEndAlone) {
    const auto rating = [&] { return hero.theirs().showDownSingle.GetRating(TimeUtil::getGameWeek()); };
    const auto endsSoon = [] { return TimeUtil::getGameHour() == 23; }; // the day, or the season
    // Six matches must fit into one day and one season, or the count would begin anew between
    // them. So the last hour of a day is passed over too.
    while (ShowDownSeason::now().phase != ShowDownSingleSeasonPhase::InBattle || endsSoon())
        skipSeconds(3600);
    TestHero beginner(game, "Beginner", "Crusader"); // of whom he has any number
    std::vector<int32_t> ratings;
    for (int i = 0; i < 6; ++i) {
        begin("StormField", {&hero, &beginner});
        // The hero is made the winner at once, so the rating depends on the number of wins and not
        // on how he fights.
        battle().course->end(battle().course->sideOf(hero.team->Id()));
        ratings.push_back(rating());
    }
    // The fifth win still raises him and the sixth does not. Checking both finds a limit that is
    // too low as well as one that is too high.
    EXPECT_GT(ratings[4], ratings[3]);
    EXPECT_EQ(ratings[5], ratings[4]);
}

// A friend of his enemies would do it, and his client asks in each pause, over all buttons.
TEST_F(Contests, NobodyIsInvitedToAPartyInAMatchOfGuilds) {
    const TestHero other(game, "Other", "Crusader");
    begin("HighTowers", {&hero});
    const Heard<PartyInvite::Notify> asked(hero.client);
    const Heard<ServerError> refused(other.client);
    PartyInvite invite;
    invite.targetId = hero.team->Id();
    NetMsgExtension::Request(invite, other.client);
    // The refusal shows that the server has dealt with the request. Without waiting for it, the
    // hero might have heard nothing simply because it was too early.
    EXPECT_TRUE(TestPlayer::soon([&] { return !refused.all.empty(); }));
    EXPECT_TRUE(asked.all.empty());
}

TEST_F(Contests, WhoSlaysABeastGetsItsBonus) {
    const Heard<MobaBuffNotify> told(hero.client);
    const Heard<GlobalMobaChangedNotify> grown(hero.client);
    for (const char* const field : {"TwinTowers", "HighTowers", "StormField"}) {
        begin(field, {&hero});
        // Beasts come after some time that differs between fields, so there are 40 seconds for all
        // of them.
        ASSERT_TRUE(TestHero::play([&] { return beast() != nullptr; }, 40)) << field;
        // Checked before the beast falls, so that a bonus left over from the former field would be
        // noticed.
        EXPECT_FALSE(hasBonus(hero)) << field;
        slay(*beast(), *hero.there().unit());
        EXPECT_TRUE(hasBonus(hero)) << field;
        hero.travel("Village");
    }
    // Three beasts have fallen but only one message of this kind is expected, since the three
    // contests do not tell of a bonus in the same way.
    ASSERT_EQ(told.all.size(), 1u);
    EXPECT_EQ(*told.all[0].targetId, std::vector{hero.team->Id()});
    EXPECT_FALSE(grown.all.back().param->boxBuffs->buffs.empty());
    const auto& exps = grown.all.back().param->teamExps;
    // The hero can be on either side, so both are added up: the 10 of the beast and nothing else.
    EXPECT_EQ(exps[0] + exps[1], 10) << "his side has grown by it";
}

// Clients show the same time.
TEST_F(Contests, OfTeamsLastAsLongAsTheirFieldSays) {
    auto& field = changeable(*Data::FieldTable()->Get("TwinTowers"));
    // The cast is to a reference, so it throws if the field is of another kind. The time is cut to
    // 20 seconds, which lies between the 17 and the 21 checked below.
    dynamic_cast<MobaData&>(field).playTimeLimitInSec = 20;
    begin("TwinTowers", {&hero});
    TestHero::wait(17);
    EXPECT_FALSE(battle().course->isOver());
    TestHero::wait(4);
    EXPECT_TRUE(battle().course->isOver());
}

TEST_F(Contests, OfTeamsAreWonByWhomTheOthersLeaveAlone) {
    TestHero rival(game, "Rival", "DarkWizard", 30);
    const Heard<MobaResultNotify> results(hero.client);
    begin("TwinTowers", {&hero, &rival});
    // The rival walks out by a warp while his line stays, which is another way of leaving than
    // losing it.
    rival.ask(WarpToField());
    ASSERT_TRUE(TestHero::play([&] { return !results.all.empty(); }, 5));
    EXPECT_EQ(results.all[0].winTeamFlag, hero.there().unit()->teamFlag);
}

// This also holds for the field's own times, and for all players of a side.
TEST_F(Contests, AFieldSaysWhatItsBeastsBring) {
    auto& field = dynamic_cast<GlobalMobaData&>(changeable(*Data::FieldTable()->Get("HighTowers")));
    MobaSkillBuffUnit faster;
    faster.buffType = DropBoxMoveSpeed;
    faster.abilityType = MonsterAbilityType::MoveSpeed;
    faster.amount = Amount::Point(3);
    // The bonus is replaced by one that this test knows, 3 points of speed for 20, so the table's
    // own values do not matter.
    field.dropBoxBuffs = {MobaSkillBuffList(faster, 20, true)};
    field.dropBoxRegenTimeInSec = 5;
    TestHero second(game, "Second", "Crusader", 30), third(game, "Third", "Crusader", 30);
    // Three players on two sides leave one side with two and the other with one.
    const std::vector<TestHero*> heroes{&hero, &second, &third};
    begin("HighTowers", heroes);
    ASSERT_TRUE(TestHero::play([&] { return beast() != nullptr; }, 40));
    const auto sideOf = [](const TestHero* each) { return each->there().unit()->teamFlag; };
    const auto hasMate = [&](const TestHero* one) {
        // He counts himself as well, so 2 means that he has one mate beside him.
        return std::ranges::count(heroes, sideOf(one), sideOf) == 2;
    };
    // The beast is slain by one of the two on the fuller side. His mate must then have the bonus
    // and the single rival must not.
    slay(*beast(), *(*std::ranges::find_if(heroes, hasMate))->there().unit());
    for (const TestHero* const each : heroes) EXPECT_EQ(hasBonus(*each), hasMate(each));
    // The field now says five seconds until the next beast, so six are enough.
    EXPECT_TRUE(TestHero::play([&] { return beast() != nullptr; }, 6));
}

// The field's own monsters belong to nobody, and bring no experience to the players.
TEST_F(Contests, TheWolvesOfTeamArenasComeBack) {
    for (const char* const field : {"TwinTowers", "HighTowers"}) {
        begin(field, {&hero});
        // Read after the beginning, so that only what the wolves might bring would show as a
        // difference.
        const int64_t exp = hero.theirs().team.exp;
        // Each of these fields has two wolves. After both have fallen none may be left, and within
        // 20 seconds there must be one again.
        for (int i = 0; i < 2; ++i) {
            ASSERT_TRUE(neutral("Wolf")) << field;
            slay(*neutral("Wolf"), *hero.there().unit());
        }
        EXPECT_FALSE(neutral("Wolf")) << field;
        EXPECT_TRUE(TestHero::play([&] { return neutral("Wolf") != nullptr; }, 20)) << field;
        EXPECT_EQ(hero.theirs().team.exp, exp);
        hero.travel("Village");
    }
}

TEST_F(Contests, BothSidesSendMinionsToTheTowersOfTheOthers) {
    auto& field = dynamic_cast<GlobalMobaData&>(changeable(*Data::FieldTable()->Get("HighTowers")));
    const auto minion = std::make_shared<NpcPointData>();
    minion->race = RaceType("GoblinArcher");
    // Only the first stage is changed, as that is where both towers begin.
    field.turretUpgradeInfo.edit()[0].minionSpawnData = minion;
    begin("HighTowers", {&hero});
    const auto& towers = dynamic_cast<const GlobalMobaBattleParam&>(*battle().simulation.param).turrets;
    const auto isHit = [&](const auto& tower) {
        return battle().world().findMonster(tower->turretMonsterId)->getCurHpRatio() < 1;
    };
    // Nobody else attacks here: the hero gets no orders. The minions appear after the beginning,
    // so they still have the brains that were taken from those present then.
    EXPECT_TRUE(TestHero::play([&] { return std::ranges::all_of(towers, isHit); }, 60));
}

TEST_F(Contests, TheTowerOfASideGrowsWithIt) {
    begin("HighTowers", {&hero});
    const auto& param = dynamic_cast<const GlobalMobaBattleParam&>(*battle().simulation.param);
    const auto towerOf = [&](int32_t side) {
        // The towers may be listed in either order, so the first is asked for its side. This works
        // because there are just two.
        const auto& tower = *param.turrets[param.turrets[0]->teamFlag == side ? 0 : 1];
        return battle().world().findMonster(tower.turretMonsterId);
    };
    const int32_t side = hero.there().unit()->teamFlag;
    Monster &his = *towerOf(side), &other = *towerOf(1 - side);
    const float before = his.getMaxHp();
    // A tower that lacks some health shows whether growing heals it fully, leaves its health
    // alone, or adds the new part.
    his.setCurHp(before - 1000);
    for (int i = 0; i < 2; ++i) slay(*neutral("Wolf"), *hero.there().unit()); // 10 each, and 20 are a level
    EXPECT_FLOAT_EQ(his.getMaxHp(), before * 1.25f);
    // With 4000 before, it would have 3000 of 4000. After growing by a quarter it has 4000 of
    // 5000, and still lacks the same 1000.
    EXPECT_FLOAT_EQ(his.getCurHp(), before * 1.25f - 1000) << "what it has more is whole";
    EXPECT_FLOAT_EQ(other.getMaxHp(), before);
    EXPECT_FLOAT_EQ(hero.battle->unit(his.getUid())->getMaxHp(), before * 1.25f) << "players see it";
}

// Otherwise the gauges of towers are full for a player who comes back until somebody strikes one of them.
TEST_F(Contests, WhoComesBackSeesHowTheTowersStand) {
    TestHero other(game, "Other", "Crusader", 30);
    begin("HighTowers", {&hero, &other});
    const auto& param = dynamic_cast<const GlobalMobaBattleParam&>(*battle().simulation.param);
    for (const auto& tower : param.turrets)
        battle().world().findMonster(tower->turretMonsterId)->setCurHp(1000);
    Player& there = other.there();
    // The way back has to be kept while he is still in the battle. After he has left, it is used
    // to lead him there again.
    WaysBack::keep(there);
    there.battle->leave(there, true);
    WaysBack::lead(there);
    there.pushWaiting();
    // Listening begins after he has left, so what is heard belongs to his return and not to his
    // first coming.
    const Heard<GlobalMobaMainSyncNotify> towers(other.client);
    other.ask(EnterBattleState());
    TestHero::wait(0.5f);
    // One message must carry both towers with the 1000 they were set to. Clients that got nothing
    // would draw them full.
    ASSERT_EQ(towers.all.size(), 1u);
    EXPECT_FLOAT_EQ(towers.all[0].curRedMainTowerHP, 1000);
    EXPECT_FLOAT_EQ(towers.all[0].curBlueMainTowerHP, 1000);
}

// Otherwise a player who stands between the towers would keep all of them from the others.
TEST_F(Contests, WhoTurnsToAnotherTowerLeavesTheLast) {
    begin("OldCastle", {&hero});
    const auto& param = dynamic_cast<const CastleBattleParam&>(*battle().simulation.param);
    for (std::size_t i = 0; i < 2; ++i) {
        const uint64_t tower = param.towerStates[i]->towerId;
        hero.there().unit()->setPos(battle().world().findEntity(tower)->getPos());
        order(tower);
        // This is much shorter than the time for building, so the first tower is still unfinished
        // when he turns to the second.
        TestHero::wait(0.2f);
    }
    using enum CastleBattleTowerState::State;
    EXPECT_EQ(param.towerStates[0]->state, Empty);
    EXPECT_EQ(param.towerStates[1]->state, Building);
}

// Otherwise nobody else could build there until he works on something else.
TEST_F(Contests, WhoFallsAsHeBeginsLeavesTheTower) {
    begin("OldCastle", {&hero});
    const auto& param = dynamic_cast<const CastleBattleParam&>(*battle().simulation.param);
    const CastleBattleTowerState& tower = *param.towerStates[0];
    Monster& unit = *hero.there().unit();
    unit.setPos(battle().world().findEntity(tower.towerId)->getPos());
    // He may be immune at this moment, and then the poison would not kill him and nothing would be
    // tested.
    unit.removeLegacyState(Immune);
    // The poison is given from within the event that tells of the beginning, so he falls while the
    // work is only just being set up.
    battle().world().events.onOperateStarted.add(
        [](OperateType, Monster& by, Entity*, float, int32_t, int32_t) { // in the same frame
            Dot poison;
            poison.attackerLv = by.Level();
            // One dose of a hundred times his health leaves no doubt that the first one kills.
            poison.dmg = 100 * by.getMaxHp();
            poison.count = 1;
            by.addDot(&by, poison);
        });
    order(tower.towerId);
    TestHero::wait(0.5f);
    // If he still lived, the tower could be empty for another reason, or not be tested at all, so
    // the test stops here.
    ASSERT_TRUE(unit.IsDead());
    EXPECT_EQ(tower.state, CastleBattleTowerState::State::Empty);
}

// Otherwise one player could take all towers from the others in the last seconds.
TEST_F(Contests, ATouchTakesNoTower) {
    begin("OldCastle", {&hero});
    const auto& param = dynamic_cast<const CastleBattleParam&>(*battle().simulation.param);
    const auto work = [&](std::size_t number, float seconds) {
        const uint64_t tower = param.towerStates[number]->towerId;
        hero.there().unit()->setPos(battle().world().findEntity(tower)->getPos());
        order(tower);
        TestHero::wait(seconds);
    };
    using enum CastleBattleTowerState::State;
    // One second more than building takes, so the first tower is surely his side's before the
    // others touch it.
    work(0, Data::GameParameters()->castleBattle.buildTowerDuration + 1);
    ASSERT_EQ(param.towerStates[0]->state, Captured);
    // The same unit now counts as a rival. This saves bringing in a second player.
    hero.there().unit()->teamFlag = 1; // as somebody else
    work(0, 0.2f);
    EXPECT_EQ(param.towerStates[0]->state, Building);
    // While the tower is being taken, the point still belongs to the side that held it.
    EXPECT_EQ(*param.scores.find(0), 1);
    // He turns to another tower before he is done, and the first goes back to its former owner as
    // if untouched.
    work(1, 0.2f);
    EXPECT_EQ(param.towerStates[0]->state, Captured);
    EXPECT_EQ(param.towerStates[0]->teamFlag, 0);
}

// One side could stand within a bowshot of the other's tower. Of several, some could begin nearer to the
// rivals, or in the rock, and the beasts out of everybody's reach.
TEST_F(Contests, BeginAlikeForBothSides) {
    // Four players make two on each side, so the places of mates beside each other are checked as
    // well.
    TestHero mate(game, "Mate", "Crusader", 30), one(game, "One", "Crusader", 30),
        other(game, "Other", "Crusader", 30);
    const std::vector<TestHero*> heroes{&hero, &mate, &one, &other};
    for (const char* const name : {"TwinTowers", "HighTowers"}) {
        begin(name, heroes);
        const FieldData& field = battle().world().fieldData;
        const auto towers = field.findNpcs(NpcType::MobaTurretPoint);
        const auto beasts = field.findNpcs(NpcType::DropBox);
        // Both are needed below: the towers are used by their index, and without beasts the inner
        // loop would check nothing.
        ASSERT_TRUE(towers.size() == 2 && !beasts.empty()) << name;
        for (const TestHero* const each : heroes) {
            const Monster& unit = *each->there().unit();
            // Sides are 0 and 1, so 1 minus his own is that of the rivals, and the towers are
            // listed in the same order.
            const Vector3& goal = towers[static_cast<std::size_t>(1 - unit.teamFlag)]->pos;
            // Each must be 21 from the tower he attacks and 9 from each beast, with half a step to
            // spare, so neither side or mate is nearer.
            EXPECT_NEAR(Vector3::Distance(unit.getPos(), goal), 21, 0.5f) << name;
            for (const NpcPointData* const beast : beasts) {
                EXPECT_NEAR(Vector3::Distance(unit.getPos(), beast->pos), 9, 0.5f) << name;
                EXPECT_TRUE(battle().world().isMovable(beast->pos)) << name;
            }
        }
        for (TestHero* const each : heroes) each->travel("Village");
    }
}

// If towers fell within seconds, nobody would have to fight for the match.
TEST_F(Contests, AreNotWonByRunningToTheTower) {
    TestHero mate(game, "Mate", "Crusader", 30), one(game, "One", "Crusader", 30),
        other(game, "Other", "Crusader", 30);
    const std::vector<TestHero*> heroes{&hero, &mate, &one, &other};
    begin("HighTowers", heroes);
    const auto strike = [&] {
        for (TestHero* const each : heroes) {
            const auto& param = dynamic_cast<const GlobalMobaBattleParam&>(*battle().simulation.param);
            // Everybody strikes the tower of the other side. It is looked up in the server's state
            // but struck as the client's unit.
            const auto& tower = *param.turrets[static_cast<std::size_t>(1 - each->unit()->teamFlag)];
            // The client may not know the tower yet. He then skips this frame and tries again in
            // the next.
            if (Monster* const unit = each->battle->unit(tower.turretMonsterId)) each->attack(*unit);
        }
        // This ends the playing early if the match is over, and then the result is true and the
        // check fails.
        return battle().course->isOver();
    };
    EXPECT_FALSE(TestHero::play(strike, 25));
    const auto& param = dynamic_cast<const GlobalMobaBattleParam&>(*battle().simulation.param);
    // Both towers must be hurt. Otherwise the match might have gone on merely because nobody had
    // reached them.
    for (const auto& tower : param.turrets)
        EXPECT_LT(battle().world().findMonster(tower->turretMonsterId)->getCurHpRatio(), 1);
}

TEST_F(Contests, CrowdsBeginOnFreeGround) {
    std::vector<std::unique_ptr<TestPlayer>> others;
    for (const char* const name : {"Ada", "Ben", "Cid", "Dora", "Eli", "Fay", "Gus", "Hal"})
        others.push_back(std::make_unique<TestPlayer>(game, name, "Crusader", 20));
    for (const auto& each : others) {
        // They are sent here by hand with a number of their own, because the fixture's helper
        // would need the hero among them.
        each->there().goTo("StoneCircle", {}, 7);
        each->ask(EnterBattleState());
    }
    const FieldBattle& there = *others[0]->there().battle;
    const Heard<AreaPreparedNotify> prepared(others[0]->client);
    ASSERT_TRUE(TestHero::play([&] { return !prepared.all.empty(); }, 20));
    std::set<std::pair<float, float>> places;
    for (const auto& each : prepared.all[0].positions) {
        // The places are those which the client is told, but whether they are free is asked of the
        // server's world.
        EXPECT_TRUE(there.world().isMovable(each->pos.pos)) << each->pos.pos.x;
        places.emplace(each->pos.pos.x, each->pos.pos.z);
    }
    // Equal places fall together in the set, so fewer than eight would mean that two stand in the
    // same spot. Height is left out of it.
    EXPECT_EQ(places.size(), others.size());
}

// If its eye lay in the rock, nobody would be safe for a moment. Yet who drinks potions could stand there for
// ever, and the others with him.
TEST_F(Contests, TheStormEndsShowdowns) {
    for (const char* const name : {"StormField", "BountyField"}) {
        const FieldData& field = *Data::FieldTable()->Get(name);
        const auto eyes = field.findNpcs(NpcType::Storm), beasts = field.findNpcs(NpcType::DropBox);
        // If either were missing, the loops below would pass without having checked a point.
        ASSERT_TRUE(!eyes.empty() && !beasts.empty()) << name;
        begin(name, {&hero});
        for (const auto& points : {eyes, beasts}) {
            for (const NpcPointData* const point : points) {
                EXPECT_TRUE(battle().world().isMovable(point->pos)) << name;
            }
        }
        hero.travel("Village");
    }
    for (const ShowDownRules* const rules :
         {static_cast<const ShowDownRules*>(Data::ShowDownSingleTable()),
          static_cast<const ShowDownRules*>(&Data::LoadedTable<ShowDownSingleBountyTable>())}) {
        for (const ItemSkillData* const row : Data::LoadedTable<ItemSkillTable>().GetAll()) {
            for (const SkillBuffUnit& buff : row->buffs) {
                if (buff.abilityType != MonsterAbilityType::HpHeal) continue;
                // Compares the storm at its strongest with a potion, both per second. If a potion
                // heals 300 every 10 seconds, that is 30 a second, and the storm has to take more
                // than 45.
                EXPECT_GT(rules->stormDamageFixed_Max / rules->StormDamageInterval,
                          1.5f * buff.amount.val / row->cooltime);
            }
        }
    }
}

// He would have the same enemies beside him all evening, and lose to them all evening.
TEST_F(Contests, WhoComesToShowdownsBeginsEachTimeElsewhere) {
    const Crowd crowd(game, 8);
    std::set<int32_t> sides;
    for (int i = 0; i < 10; ++i) {
        // The same players are given in the same order each time, so a change of side can come
        // only from how the contest places them.
        const auto param = Courses::create(BattleType::ShowDown_Single)->createParam(crowd.all);
        sides.insert(param->getPlayerTeamFlag(crowd.all[0]->team->Id()));
    }
    // Two different sides in ten tries are enough. To ask for more would make the result a matter
    // of luck.
    EXPECT_GT(sides.size(), 1u);
}

// If two of three did, the other one would have the prize.
TEST_F(Contests, NobodyBeginsAShowdownBesideAnother) {
    for (const char* const field : {"StormField", "BountyField"}) {
        begin(field, {&hero});
        for (int32_t side = 0; side < 10; ++side) {
            EXPECT_TRUE(battle().world().isMovable(battle().placeOf(side).pos)) << field << side;
            // Each pair is measured once, as the second number stays below the first: 45 pairs for
            // ten sides.
            for (int32_t other = 0; other < side; ++other)
                EXPECT_GT(Vector3::Distance(battle().placeOf(side).pos, battle().placeOf(other).pos), 3);
        }
        hero.travel("Village");
    }
}

// Their clients count no tower that somebody is taking. Whoever touches one in the last second would see his
// guild first, and read that another one has won.
TEST_F(Contests, ASiegeEndsWithTheTowersThatCount) {
    begin("OldCastle", {&hero});
    const auto& param = dynamic_cast<const CastleBattleParam&>(*battle().simulation.param);
    const uint64_t tower = param.towerStates[0]->towerId;
    hero.there().unit()->setPos(battle().world().findEntity(tower)->getPos());
    order(tower);
    TestHero::wait(Data::GameParameters()->castleBattle.buildTowerDuration + 1);
    // Listening begins after the tower has been taken, so the refusal of the next order is the
    // first thing it can hear.
    const Heard<ServerError> reasons(hero.client);
    // The tower already belongs to his side, so this order has to be refused with a reason that
    // says so.
    order(tower);
    TestHero::wait(0.2f);
    hero.there().unit()->teamFlag = 1; // as somebody else
    order(tower);
    TestHero::wait(0.2f);
    const Heard<CastleBattle_StateNotify> news(hero.client);
    // The contest ends while the tower is being taken from its owner. In the last news it must
    // still count for the first guild.
    battle().course->end(0);
    TestHero::wait(0.2f);
    ASSERT_FALSE(news.all.empty());
    EXPECT_EQ(*news.all.back().param->GetTowerCounts().find(param.guilds[0]->id), 1);
    // Of the two orders since listening began, just the first was refused. The one given as a
    // rival was accepted.
    ASSERT_EQ(reasons.all.size(), 1u);
    EXPECT_EQ(*reasons.all[0].msg, "castle.ourtower") << "not that there is nothing to gather";
}

// Nobody strikes his own. Who begins over and over again and never finishes would keep them from it.
TEST_F(Contests, NobodyKeepsATowerFromHisOwnSide) {
    TestHero idler(game, "Idler", "Crusader", 30);
    begin("OldCastle", {&hero, &idler});
    const auto& param = dynamic_cast<const CastleBattleParam&>(*battle().simulation.param);
    const CastleBattleTowerState& tower = *param.towerStates[0];
    const auto work = [&](const TestHero& by, std::size_t number) {
        const uint64_t id = param.towerStates[number]->towerId;
        by.there().unit()->setPos(battle().world().findEntity(id)->getPos());
        order(by, id);
        TestHero::wait(0.2f);
    };
    work(idler, 0);
    ASSERT_EQ(tower.state, CastleBattleTowerState::State::Building);
    // The second one joins while the first is still at work, and the progress already made must
    // not be lost.
    work(hero, 0);
    EXPECT_GT(tower.buildingRate, 0) << "its bar goes on";
    work(idler, 1); // he turns away from it
    // Had the tower belonged to the idler alone, it would be empty by now. It goes on because of
    // the one who stayed.
    EXPECT_EQ(tower.state, CastleBattleTowerState::State::Building);
    // The hero began some 0.4 seconds ago, so a whole building time from here is enough even if it
    // is counted from when he came.
    TestHero::wait(Data::GameParameters()->castleBattle.buildTowerDuration);
    EXPECT_EQ(tower.state, CastleBattleTowerState::State::Captured);
}

// Friends of who has the first one would take the others at once, and end it before anybody else is there.
TEST_F(Contests, ASiegeEndsEarlyForWhoHoldsAllTowers) {
    begin("OldCastle", {&hero});
    const auto& param = dynamic_cast<const CastleBattleParam&>(*battle().simulation.param);
    const auto take = [&](const CastleBattleTowerState& tower, int32_t side) {
        hero.there().unit()->teamFlag = side;
        hero.there().unit()->setPos(battle().world().findEntity(tower.towerId)->getPos());
        order(tower.towerId);
        // Each tower is finished before the next is begun, since turning away from one that is
        // unfinished would give it up.
        TestHero::wait(Data::GameParameters()->castleBattle.buildTowerDuration + 1);
        EXPECT_EQ(tower.state, CastleBattleTowerState::State::Captured);
    };
    // Side 0 gets the first tower and side 1 all the others, so nobody holds them all yet.
    for (const auto& tower : param.towerStates) take(*tower, tower == param.towerStates[0] ? 0 : 1);
    EXPECT_FALSE(battle().course->isOver());
    take(*param.towerStates[0], 1);
    // With this one side 1 has them all, but the end must not come at once. It has to come within
    // the next 60 seconds.
    EXPECT_FALSE(battle().course->isOver()) << "those whom they attack are still on their way";
    EXPECT_TRUE(TestHero::play([&] { return battle().course->isOver(); }, 60));
}

// However often he orders it, in each frame and twice.
TEST_F(Contests, NobodyWorksOnATowerTwiceAtOnce) {
    begin("GuildField", {&hero});
    const Heard<GuildBattleField_SkyLightTowerRewardNotify> found(hero.client);
    const uint64_t tower = goToTower();
    const float seconds = Data::LoadedTable<GuildBattleFieldTable>().SkyLightTowerDuration;
    const auto twice = [&] {
        for (int i = 0; i < 2; ++i) order(tower);
        // Returning false keeps the playing going for the whole time, so the two orders are given
        // again in each frame.
        return false;
    };
    TestHero::play(twice, seconds);
    // If one of the many orders had begun a second piece of work, it would be finished by now and
    // would show as another reward.
    TestHero::wait(seconds + 1);
    EXPECT_EQ(found.all.size(), 1u);
}

// A line that is lost brings the entry back once a day, but not beside what he has harvested.
TEST_F(Contests, WhoHasHarvestedATowerHasUsedHisEntry) {
    const FieldData& field = *Data::FieldTable()->Get("GuildField");
    const auto entries = [&] {
        // Asks the server's record anew at each call, for the present day and the kind of this
        // field.
        return hero.theirs().GetTicketRemain(field.GetContentType(), TimeUtil::getGameDay());
    };
    const int32_t before = entries();
    begin("GuildField", {&hero});
    // The entry is paid here by hand, so there is something that could be given back.
    Tickets::use(hero.there(), field);
    order(goToTower());
    TestHero::wait(Data::LoadedTable<GuildBattleFieldTable>().SkyLightTowerDuration + 1);
    // He chooses his character again, as after a lost line. That is where the entry would come
    // back if he had not harvested.
    hero.select(hero.team->Id());
    EXPECT_EQ(entries(), before - 1);
}

} // namespace
} // namespace game
