// Matches of two sides, each with a tower that the other one has to bring down.
#include <algorithm>
#include <memory>

#include "battle/params/GlobalMobaBattleParam.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/GlobalMobaData.h"
#include "data/framework/Data.h"
#include "messages/base/ServerError.h"
#include "messages/battle/Deaths.h"
#include "messages/global/GlobalMoba.h"
#include "messages/moba/MobaEvents.h"
#include "messages/party/PartyInvitations.h"
#include "messages/travel/Warps.h"
#include "server/battle/ways/WaysBack.h"
#include "tests/server/battle/PlayedContest.h"
#include "tests/support/Changeable.h"

namespace game {
namespace {

using namespace NetMsg;
using enum MonsterStateType;

// Plays matches on the fields with towers and compares what the server holds, reached through
// battle() and there(), with what clients are told or show. A unit's teamFlag is 0 or 1 and serves
// as an index to places and towers, so 1 - teamFlag means the other side throughout. Tests that
// alter a field do it before begin(), and those that visit several fields send the heroes home in
// between. The fixture adds only a check for the bonus of a slain beast.
class TeamArenas : public PlayedContest {
protected:
    // Either state will do, since a beast may bring the one or the other. It reads the server's
    // unit, not the client's picture of it.
    static bool hasBonus(const TestHero& hero) {
        const Monster& unit = *hero.there().unit();
        return unit.checkState(DropBoxMoveSpeed) || unit.checkState(DropBoxAttackSpeed);
    }
};

// One side could stand within a bowshot of the other's tower. Of several, some could begin nearer to the
// rivals, or in the rock, and the beasts out of everybody's reach.
TEST_F(TeamArenas, BeginAlikeForBothSides) {
    TestHero mate(game, "Mate", "Crusader", 30), one(game, "One", "Crusader", 30),
        other(game, "Other", "Crusader", 30);
    const std::vector<TestHero*> heroes{&hero, &mate, &one, &other};
    for (const char* const name : {"TwinTowers", "HighTowers"}) {
        begin(name, heroes);
        const FieldData& field = battle().world().fieldData;
        const auto towers = field.findNpcs(NpcType::MobaTurretPoint);
        const auto beasts = field.findNpcs(NpcType::DropBox);
        // Exactly two towers are needed, as the index below is 0 or 1. Without beasts the inner
        // loop would check nothing.
        ASSERT_TRUE(towers.size() == 2 && !beasts.empty()) << name;
        for (const TestHero* const each : heroes) {
            const Monster& unit = *each->there().unit();
            // Takes the towers in the order of the sides: for a hero of side 0 the goal is
            // towers[1], for one of side 1 towers[0].
            const Vector3& goal = towers[static_cast<std::size_t>(1 - unit.teamFlag)]->pos;
            // The same distance is asked of all four, between 20.5 and 21.5, so neither a side nor
            // a single place within it has the shorter way. The beasts likewise have to lie 9 from
            // everybody.
            EXPECT_NEAR(Vector3::Distance(unit.getPos(), goal), 21, 0.5f) << name;
            for (const NpcPointData* const beast : beasts) {
                EXPECT_NEAR(Vector3::Distance(unit.getPos(), beast->pos), 9, 0.5f) << name;
                EXPECT_TRUE(battle().world().isMovable(beast->pos)) << name;
            }
        }
        for (TestHero* const each : heroes) each->travel("Village");
    }
}

// They do not get up beside the tower of the others.
TEST_F(TeamArenas, TheFallenGetUpOnTheirSide) {
    TestHero other(game, "Other", "Crusader", 30);
    begin("TwinTowers", {&hero, &other});
    for (TestHero* const each : {&hero, &other}) {
        Monster& unit = *each->there().unit();
        // Each is his own slayer, so the fall does not depend on where the other one stands.
        slay(unit, unit);
        TestHero::wait(8);
        EXPECT_EQ(each->refused(Revive()), "");
        TestHero::wait(4);
        // The place is asked for by the unit's own side and has to match exactly. Both heroes are
        // tried, as a mistake that sends everybody to one place would still suit one of them.
        EXPECT_EQ(unit.getPos(), battle().placeOf(unit.teamFlag).pos);
    }
}

// Clients have no button for pets there.
TEST_F(TeamArenas, FieldsWithoutPetsHaveNone) {
    // The pet is brought before the match, so it is the field that has to keep it out.
    hero.bringPet("Owl");
    begin("TwinTowers", {&hero});
    EXPECT_FALSE(battle().world().findMyPet(hero.team->Id()));
}

// A friend of his enemies would do it, and his client asks in each pause, over all buttons.
TEST_F(TeamArenas, NobodyIsInvitedToAPartyInAMatchOfGuilds) {
    // This player stays outside the match, and only asks into it.
    const TestHero other(game, "Other", "Crusader");
    begin("HighTowers", {&hero});
    const Heard<PartyInvite::Notify> asked(hero.client);
    const Heard<ServerError> refused(other.client);
    PartyInvite invite;
    invite.targetId = hero.team->Id();
    NetMsgExtension::Request(invite, other.client);
    // The refusal is awaited first. Without that, the check that the hero was not asked would pass
    // simply because nothing had arrived yet.
    EXPECT_TRUE(TestPlayer::soon([&] { return !refused.all.empty(); }));
    EXPECT_TRUE(asked.all.empty());
}

TEST_F(TeamArenas, WhoSlaysABeastGetsItsBonus) {
    // Both listeners live through all three rounds, so the counts below are sums over the three
    // fields.
    const Heard<MobaBuffNotify> told(hero.client);
    const Heard<GlobalMobaChangedNotify> grown(hero.client);
    for (const char* const field : {"TwinTowers", "HighTowers", "StormField"}) {
        begin(field, {&hero});
        ASSERT_TRUE(TestHero::play([&] { return beast() != nullptr; }, 40)) << field;
        // Shows that the bonus seen after the slaying comes from this beast and not from an
        // earlier round.
        EXPECT_FALSE(hasBonus(hero)) << field;
        slay(*beast(), *hero.there().unit());
        EXPECT_TRUE(hasBonus(hero)) << field;
        hero.travel("Village");
    }
    // One notice in three rounds: the bonus is given on each field, but only one of them announces
    // it in this message.
    ASSERT_EQ(told.all.size(), 1u);
    EXPECT_EQ(*told.all[0].targetId, std::vector{hero.team->Id()});
    EXPECT_FALSE(grown.all.back().param->boxBuffs->buffs.empty());
    const auto& exps = grown.all.back().param->teamExps;
    // The hero may be on either side, so the two are added: 10 for his and 0 for the other.
    EXPECT_EQ(exps[0] + exps[1], 10) << "his side has grown by it";
}

// This also holds for the field's own times, and for all players of a side.
TEST_F(TeamArenas, AFieldSaysWhatItsBeastsBring) {
    // A cast to a reference throws if the field is of another kind, so the test fails here instead
    // of altering something else.
    auto& field = dynamic_cast<GlobalMobaData&>(changeable(*Data::FieldTable()->Get("HighTowers")));
    MobaSkillBuffUnit faster;
    faster.buffType = DropBoxMoveSpeed;
    faster.abilityType = MonsterAbilityType::MoveSpeed;
    faster.amount = Amount::Point(3);
    field.dropBoxBuffs = {MobaSkillBuffList(faster, 20, true)};
    field.dropBoxRegenTimeInSec = 5;
    TestHero second(game, "Second", "Crusader", 30), third(game, "Third", "Crusader", 30);
    const std::vector<TestHero*> heroes{&hero, &second, &third};
    begin("HighTowers", heroes);
    ASSERT_TRUE(TestHero::play([&] { return beast() != nullptr; }, 40));
    const auto sideOf = [](const TestHero* each) { return each->there().unit()->teamFlag; };
    const auto hasMate = [&](const TestHero* one) {
        // Counts the heroes on the same side, himself included. Three heroes on two sides split
        // into two and one, so 2 marks those who have a mate.
        return std::ranges::count(heroes, sideOf(one), sideOf) == 2;
    };
    slay(*beast(), *(*std::ranges::find_if(heroes, hasMate))->there().unit());
    // Works in both directions: the slayer's mate has to have the bonus too, and the one who
    // stands alone must not.
    for (const TestHero* const each : heroes) EXPECT_EQ(hasBonus(*each), hasMate(each));
    // The slain beast no longer counts, so this waits for a new one. The field's own 5 seconds
    // have to apply for it to come within 6.
    EXPECT_TRUE(TestHero::play([&] { return beast() != nullptr; }, 6));
}

// The field's own monsters belong to nobody, and bring no experience to the players.
TEST_F(TeamArenas, TheirWolvesComeBack) {
    for (const char* const field : {"TwinTowers", "HighTowers"}) {
        begin(field, {&hero});
        // A copy of the number, not a reference, or the comparison at the end would hold whatever
        // happened.
        const int64_t exp = hero.theirs().team.exp;
        for (int i = 0; i < 2; ++i) {
            // neutral() finds one wolf at a time, so each is looked up anew after the last has
            // fallen. Two can be slain and a third is not found, which fixes their number at two.
            ASSERT_TRUE(neutral("Wolf")) << field;
            slay(*neutral("Wolf"), *hero.there().unit());
        }
        EXPECT_FALSE(neutral("Wolf")) << field;
        EXPECT_TRUE(TestHero::play([&] { return neutral("Wolf") != nullptr; }, 20)) << field;
        EXPECT_EQ(hero.theirs().team.exp, exp);
        hero.travel("Village");
    }
}

// The hero strikes nothing himself; both towers have to lose health within 60 seconds while he
// merely stands there.
TEST_F(TeamArenas, BothSidesSendMinionsToTheTowersOfTheOthers) {
    auto& field = dynamic_cast<GlobalMobaData&>(changeable(*Data::FieldTable()->Get("HighTowers")));
    const auto minion = std::make_shared<NpcPointData>();
    minion->race = RaceType("GoblinArcher");
    // Entry 0 is changed, so that minions come from the beginning, before any side has grown.
    field.turretUpgradeInfo.edit()[0].minionSpawnData = minion;
    begin("HighTowers", {&hero});
    const auto& towers = dynamic_cast<const GlobalMobaBattleParam&>(*battle().simulation.param).turrets;
    const auto isHit = [&](const auto& tower) {
        return battle().world().findMonster(tower->turretMonsterId)->getCurHpRatio() < 1;
    };
    // Both towers have to be hurt, which one side's minions alone could not bring about.
    EXPECT_TRUE(TestHero::play([&] { return std::ranges::all_of(towers, isHit); }, 60));
}

TEST_F(TeamArenas, TheTowerOfASideGrowsWithIt) {
    begin("HighTowers", {&hero});
    const auto& param = dynamic_cast<const GlobalMobaBattleParam&>(*battle().simulation.param);
    // Looks at the first tower's flag instead of trusting the order of the list. If it is not the
    // side asked for, the other one is.
    const auto towerOf = [&](int32_t side) {
        const auto& tower = *param.turrets[param.turrets[0]->teamFlag == side ? 0 : 1];
        return battle().world().findMonster(tower.turretMonsterId);
    };
    const int32_t side = hero.there().unit()->teamFlag;
    Monster &his = *towerOf(side), &other = *towerOf(1 - side);
    const float before = his.getMaxHp();
    // The damage is done before the growth, to see what becomes of it. A tower of 4000 with 3000
    // left grows to 5000 and has to have 4000: still 1000 short, where scaling would give 3750.
    his.setCurHp(before - 1000);
    for (int i = 0; i < 2; ++i) slay(*neutral("Wolf"), *hero.there().unit()); // 10 each, and 20 are a level
    EXPECT_FLOAT_EQ(his.getMaxHp(), before * 1.25f);
    EXPECT_FLOAT_EQ(his.getCurHp(), before * 1.25f - 1000) << "what it has more is whole";
    EXPECT_FLOAT_EQ(other.getMaxHp(), before);
    // This is the unit in the hero's client, so the new maximum must have been sent and not only
    // reckoned on the server.
    EXPECT_FLOAT_EQ(hero.battle->unit(his.getUid())->getMaxHp(), before * 1.25f) << "players see it";
}

// Otherwise the gauges of towers are full for a player who comes back until somebody strikes one of them.
TEST_F(TeamArenas, WhoComesBackSeesHowTheTowersStand) {
    TestHero other(game, "Other", "Crusader", 30);
    begin("HighTowers", {&hero, &other});
    const auto& param = dynamic_cast<const GlobalMobaBattleParam&>(*battle().simulation.param);
    for (const auto& tower : param.turrets)
        battle().world().findMonster(tower->turretMonsterId)->setCurHp(1000);
    Player& there = other.there();
    // Order matters: his way back is kept while he is still in the battle, then he leaves it, and
    // only then is he led back.
    WaysBack::keep(there);
    there.battle->leave(there, true);
    WaysBack::lead(there);
    there.pushWaiting();
    // Listens only from his return on, so the one message counted is the answer to his entering,
    // and not something from the first time.
    const Heard<GlobalMobaMainSyncNotify> towers(other.client);
    other.ask(EnterBattleState());
    TestHero::wait(0.5f);
    ASSERT_EQ(towers.all.size(), 1u);
    EXPECT_FLOAT_EQ(towers.all[0].curRedMainTowerHP, 1000);
    EXPECT_FLOAT_EQ(towers.all[0].curBlueMainTowerHP, 1000);
}

// Clients show the same time.
TEST_F(TeamArenas, LastAsLongAsTheirFieldSays) {
    auto& field = changeable(*Data::FieldTable()->Get("TwinTowers"));
    // With a limit of 20, the match still has to run after 17 seconds and be over after 21. The
    // gaps leave room for delays in starting and ending.
    dynamic_cast<MobaData&>(field).playTimeLimitInSec = 20;
    begin("TwinTowers", {&hero});
    TestHero::wait(17);
    EXPECT_FALSE(battle().course->isOver());
    TestHero::wait(4);
    EXPECT_TRUE(battle().course->isOver());
}

TEST_F(TeamArenas, AreWonByWhomTheOthersLeaveAlone) {
    TestHero rival(game, "Rival", "DarkWizard", 30);
    const Heard<MobaResultNotify> results(hero.client);
    begin("TwinTowers", {&hero, &rival});
    // The rival goes by his own request and no tower has fallen, so his leaving alone has to
    // decide the match.
    rival.ask(WarpToField());
    ASSERT_TRUE(TestHero::play([&] { return !results.all.empty(); }, 5));
    EXPECT_EQ(results.all[0].winTeamFlag, hero.there().unit()->teamFlag);
}

// If towers fell within seconds, nobody would have to fight for the match.
TEST_F(TeamArenas, AreNotWonByRunningToTheTower) {
    TestHero mate(game, "Mate", "Crusader", 30), one(game, "One", "Crusader", 30),
        other(game, "Other", "Crusader", 30);
    const std::vector<TestHero*> heroes{&hero, &mate, &one, &other};
    begin("HighTowers", heroes);
    // play() calls this again and again: each time all four strike the other side's tower, and the
    // answer tells whether the match is over.
    const auto strike = [&] {
        for (TestHero* const each : heroes) {
            const auto& param = dynamic_cast<const GlobalMobaBattleParam&>(*battle().simulation.param);
            const auto& tower = *param.turrets[static_cast<std::size_t>(1 - each->unit()->teamFlag)];
            // A client may not have the tower among its units, in which case this hero skips his
            // blow.
            if (Monster* const unit = each->battle->unit(tower.turretMonsterId)) each->attack(*unit);
        }
        return battle().course->isOver();
    };
    // False is what is wanted: 25 seconds pass without an end.
    EXPECT_FALSE(TestHero::play(strike, 25));
    const auto& param = dynamic_cast<const GlobalMobaBattleParam&>(*battle().simulation.param);
    // Both towers must have been hurt, or the test would also pass if nobody had ever reached
    // them.
    for (const auto& tower : param.turrets)
        EXPECT_LT(battle().world().findMonster(tower->turretMonsterId)->getCurHpRatio(), 1);
}

} // namespace
} // namespace game
