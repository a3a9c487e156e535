/*
 * Follows a hit on a wolf from the calculation of its strength to the loss of HP, the shields and
 * the death it may cause. The fixture gives the wolf 1000 HP and records deaths through a callback
 * of the world. The hit helper sends a blow from the knight through takeDamage, whereas
 * calcTakingDamage is called alone where just the strength matters. Several tests switch isServer,
 * because a client applies what the server has decided and does not work out deaths or ticks
 * itself. The later tests cover states that change the maximum, mana, and damage over time.
 */
#include <gmock/gmock.h>

#include "battle/entities/IMonsterProxy.h"
#include "battle/skills/Skill.h"
#include "battle/states/MonsterShield.h"
#include "core/log/StepLog.h"
#include "data/combat/DamageInfo.h"
#include "data/states/Dot.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/battle/StrikeDead.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using enum MonsterAbilityType;

// A wolf with 1000 HP and a knight who attacks it, in a server.
class MonsterDamage : public testing::Test {
protected:
    MonsterDamage() {
        setHp(wolf, 1000);
        battle.world.events.addEventCallback(deaths);
    }

    // The ability takes effect through refreshParameter, so that comes before the current HP,
    // which is then set under the new maximum.
    static void setHp(Monster& unit, float hp) {
        unit.abilities.setAbility(MaxHp, hp);
        unit.refreshParameter();
        unit.setCurHp(hp);
    }

    // Returns the hit as takeDamage left it, with realDmg and targetIsDead filled in.
    DamageInfo hit(float damage, AttributeType attribute = AttributeType::None) {
        DamageInfo hit(attribute, damage, false, false);
        wolf.takeDamage(&knight, hit, true, true);
        return hit;
    }

    // One tick a second, count times; with the attribute Heal the same amount is given instead of
    // taken.
    static Dot dot(float damage, int32_t count, AttributeType attribute = AttributeType::None) {
        Dot dot;
        dot.attr = attribute;
        dot.dmg = damage;
        dot.interval = 1;
        dot.count = count;
        return dot;
    }

    struct Deaths : IWorldEventCallback {
        void onMonsterDie(Monster&, const DamageInfo& hit, Monster* killer) override {
            log.emplace_back(hit.dmg, killer);
        }
        std::vector<std::pair<float, Monster*>> log;
    };

    const TestRegistry registry;
    TestBattle battle;
    Monster& wolf = battle.add();
    Monster& knight = battle.add(Uid::PC);
    const std::shared_ptr<Deaths> deaths = std::make_shared<Deaths>();
};

TEST_F(MonsterDamage, ADefenderWeakensAHit) {
    // The cases build on each other, since what prepare sets stays set. Both absorptions multiply:
    // 1000 * 0.8 * 0.5 = 400. Ignoring half of the magical one leaves 0.25 of it: 1000 * 0.8 *
    // 0.75 = 600. System damage skips absorption. The attacker's 0.5, half ignored, gives 1250,
    // and a defender who takes 0.2 more makes that 1250 * 1.2 = 1500. At -1.5 the product is
    // negative and becomes 0.
    const struct {
        const char* what;
        std::function<void()> prepare;
        AttributeType attribute;
        float damage, expected;
    } cases[] = {
        {"nothing", [] {}, AttributeType::None, 1000, 1000},
        {"absorption of all hits", [&] { wolf.abilities.setAbility(AllDamAbsorbRate, 0.2f); },
         AttributeType::None, 1000, 800},
        {"and of magical ones", [&] { wolf.abilities.setAbility(AllMagicDamAbsorbRate, 0.5f); },
         AttributeType::None, 1000, 400},
        {"which the attacker half ignores",
         [&] { knight.abilities.setAbility(AllMagicDamAbsorbRateIgnore, 0.5f); }, AttributeType::None, 1000,
         600},
        {"no absorption", [] {}, AttributeType::System, 1000, 1000},
        {"at least 1", [] {}, AttributeType::None, 0.3f, 1},
        {"a stronger attacker", [&] { knight.abilities.setAbility(AllDamRate, 0.5f); }, AttributeType::System,
         1000, 1500},
        {"who is partly ignored", [&] { wolf.abilities.setAbility(AllDamRateIgnore, 0.5f); },
         AttributeType::System, 1000, 1250},
        {"a weak defender", [&] { wolf.abilities.setAbility(AllTakenDmgRate, 0.2f); }, AttributeType::System,
         1000, 1500},
        {"one who takes less than nothing", [&] { wolf.abilities.setAbility(AllTakenDmgRate, -1.5f); },
         AttributeType::System, 1000, 0},
        {"a tower", [&] { wolf.getInfo()->monsterType = MonsterType::CastleTower; }, AttributeType::None,
         1000, 1},
    };
    for (const auto& [what, prepare, attribute, damage, expected] : cases) {
        prepare();
        DamageInfo hit(attribute, damage, false, false);
        wolf.calcTakingDamage(&knight, 1, hit);
        EXPECT_FLOAT_EQ(hit.dmg, expected) << what;
    }
}

TEST_F(MonsterDamage, ATraceShowsWhatWasAbsorbed) {
    wolf.abilities.setAbility(AllMagicDamAbsorbRate, 0.5f);
    wolf.abilities.setAbility(AllDamAbsorbRate, 0.25f);
    DamageInfo hit(AttributeType::Fire, 1000, false, false);
    const LogCapture log;
    // The trace has to be switched on by name before it starts, and end writes it as a single log
    // entry. The second toggle switches it off again for the tests that follow.
    StepLog::toggle("takedamage");
    StepLog::start("takedamage");
    wolf.calcTakingDamage(&knight, 1, hit);
    StepLog::end("takedamage", true);
    StepLog::toggle("takedamage");
    // Half of 1000 goes first, then a quarter of the remaining 500: 500 + 125 = 625 absorbed.
    EXPECT_THAT(log.lines(), ElementsAre(HasSubstr("\nabsorbRate1:0.5 absorbRate2:0.25  absorbed: 625\n")));
}

TEST_F(MonsterDamage, TheRaceOfTheDefenderCounts) {
    wolf.getInfo()->raceGroup = MonsterRaceGroupType::Animal;
    // The ability for a race is a factor and not an addition: 100 * 1.3 = 130.
    knight.abilities.setAbility(Race_Animal, 1.3f);
    DamageInfo hit(AttributeType::None, 100, false, false);
    wolf.calcTakingDamage(&knight, 1, hit);
    EXPECT_FLOAT_EQ(hit.dmg, 130);
    // No ability was set for these groups, so their rate is 0.
    EXPECT_EQ(knight.getDamageChangeRateByRaceGroup(MonsterRaceGroupType::None), 0);
    EXPECT_EQ(knight.getDamageChangeRateByRaceGroup(MonsterRaceGroupType::Dwarf), 0);
}

TEST_F(MonsterDamage, OnlyWhatTheServerDecidesHurts) {
    DamageInfo own(AttributeType::None, 100, false, false);
    // The last argument says whether the server decided the hit; without that it costs nothing.
    wolf.takeDamage(&knight, own, true, false);
    // A unit's own hit is dropped while the third argument is true. Reflected damage passes false
    // there and does hurt.
    wolf.takeDamage(&wolf, own, true, true);
    EXPECT_EQ(wolf.getCurHp(), 1000);
    EXPECT_EQ(hit(300).realDmg, 300);
    EXPECT_EQ(wolf.getCurHp(), 700);
}

TEST_F(MonsterDamage, AUnitDiesOnceAndOnlyARevivalBringsItBack) {
    wolf.SetMainTarget(&knight);
    wolf.addCooltime(5, 10, false);

    // 0.5 HP would be left, and that already counts as death.
    EXPECT_TRUE(hit(999.5f).targetIsDead) << "less than 1 HP is none";
    // A blow to the dead must not report a second death, so the log below still holds the first
    // hit alone.
    hit(100);
    EXPECT_THAT(deaths->log, ElementsAre(std::pair(999.5f, &knight)));
    EXPECT_TRUE(wolf.IsDead() && wolf.didDead());
    EXPECT_EQ(wolf.mainTarget(), nullptr);
    EXPECT_TRUE(wolf.GetCooltimes().empty());
    EXPECT_EQ(wolf.getDots().size(), 0u);

    // Neither way of gaining HP works on a dead unit.
    wolf.Heal(50);
    EXPECT_EQ(wolf.increaseHp(50), 0);
    EXPECT_TRUE(wolf.IsDead());
}

TEST_F(MonsterDamage, WhatAShieldTakesEarnsNothing) {
    const auto shield = std::make_shared<MonsterShield>();
    shield->hp = 100;
    wolf.addLegacyState(1, MonsterStateType::None, true, {}, -1, shield);
    // The shield of 100 takes the first 70 whole and the last 30 of it go into the second hit,
    // leaving 70 - 30 = 40 as real damage.
    EXPECT_EQ(hit(70).realDmg, 0);
    EXPECT_EQ(hit(70).realDmg, 40);
}

TEST_F(MonsterDamage, AHitThatAlsoBreaksAShieldHasItsKiller) {
    // The client comes first, as its round must leave the wolf alive for the server's.
    for (const bool server : {false, true}) {
        battle.world.isServer = server;
        const auto shield = std::make_shared<MonsterShield>();
        shield->hp = 10;
        wolf.addLegacyState(1, MonsterStateType::None, true, {}, -1, shield);
        // A client receives 5000 with the shield's 10 listed apart. The server starts from 5010
        // and lets the shield take its 10, so the recorded death shows 5000.
        DamageInfo hit(AttributeType::None, server ? 5010 : 5000, false, false);
        hit.shieldDmg = 10;
        wolf.takeDamage(&knight, hit, true, true);
        EXPECT_TRUE(wolf.getAllState().empty());
        EXPECT_EQ(wolf.didDead(), server) << "clients wait for the server";
    }
    EXPECT_THAT(deaths->log, ElementsAre(std::pair(5000.0f, &knight)));
}

TEST_F(MonsterDamage, APlayerWhoKillsAnotherIsRemembered) {
    Monster& saint = battle.add(Uid::PC);
    // His own hits are those that somebody has reflected.
    for (const auto& [killer, byPlayer] : {std::pair(&wolf, false), {&saint, false}, {&knight, true}}) {
        setHp(saint, 10);
        // Raising the HP is not enough for another death; the mark of the last one has to be
        // cleared as well.
        saint.setDidDead(false);
        DamageInfo hit(AttributeType::System, 10, false, false);
        saint.takeDamage(killer, hit, false, true);
        ASSERT_TRUE(saint.didDead());
        EXPECT_EQ(saint.killedByPlayer, byPlayer);
    }
}

TEST_F(MonsterDamage, AClientLetsNobodyDieWhomTheServerKeepsAlive) {
    battle.world.isServer = false;
    hit(5000);
    // A client stops at 1 HP however strong the blow is, and waits for a hit that says
    // targetIsDead.
    EXPECT_EQ(wolf.getCurHp(), 1);
    EXPECT_FALSE(wolf.didDead());
    DamageInfo deadly(AttributeType::None, 5000, false, false);
    deadly.targetIsDead = true;
    wolf.takeDamage(&knight, deadly, true, true);
    EXPECT_TRUE(wolf.didDead());
}

TEST_F(MonsterDamage, AClientsShieldsTakeOnlyWhatTheServersTook) {
    battle.world.isServer = false;
    const auto shield = std::make_shared<MonsterShield>();
    shield->hp = 100;
    wolf.addLegacyState(1, MonsterStateType::None, true, {}, 5, shield);
    hit(30); // the shield came while the server worked this hit out
    EXPECT_EQ(wolf.getCurHp(), 970);
    EXPECT_EQ(shield->hp, 100);
    DamageInfo absorbed(AttributeType::None, 0, false, false);
    // The server reports what its shield took, and the client takes the same from its own: 100 -
    // 40 = 60.
    absorbed.shieldDmg = 40;
    wolf.takeDamage(&knight, absorbed, true, true);
    EXPECT_EQ(wolf.getCurHp(), 970);
    EXPECT_EQ(shield->hp, 60);
}

// On clients too: else they would count the hit against what the sleep had given.
TEST_F(MonsterDamage, ASleeperWakesBeforeTheHitCounts) {
    for (const bool server : {true, false}) {
        battle.world.isServer = server;
        wolf.setCurHp(1000);
        const auto shield = std::make_shared<MonsterShield>();
        shield->hp = 100;
        // The sleep brings a shield of 100. It has to end with its state before the hit is
        // counted, or it would swallow the 30.
        wolf.addLegacyState(1, MonsterStateType::Sleep, false, {}, 5, shield);
        hit(30);
        EXPECT_EQ(wolf.getCurHp(), 970) << server;
        EXPECT_TRUE(wolf.getAllState().empty()) << server;
    }
}

TEST_F(MonsterDamage, AnImmortalUnitKeepsItsLastHp) {
    wolf.immortal = true;
    wolf.setCurHp(100.5f);
    // 100.5 - 100 would leave 0.5, which is death, so the unit keeps 1 HP and the hit counts for
    // 99.5.
    EXPECT_EQ(hit(100).realDmg, 99.5f);
    EXPECT_EQ(wolf.getCurHp(), 1);
    hit(100);
    EXPECT_EQ(wolf.getCurHp(), 1);
    EXPECT_FALSE(wolf.didDead());
}

TEST_F(MonsterDamage, AStateCanTakeTheMaximumAway) {
    // Adds a lasting state that lowers the maximum HP by the given points.
    const auto weaken = [&](uint64_t uid, float points) {
        const SkillBuffUnit unit{MaxHp, Amount::Point(-points)};
        wolf.addLegacyState(uid, MonsterStateType::None, false, std::vector{unit}, -1, nullptr);
    };
    // The maximum is now 600 while the current HP stays at 1000, so healing must not pull it down
    // to the maximum.
    weaken(1, 400);
    wolf.Heal(10);
    EXPECT_EQ(wolf.getCurHp(), 1000) << "healing takes nothing";
    weaken(2, 800);
    // With the 400 given back and the 800 still taken, the maximum is 200, and the removal brings
    // the current HP down to it.
    wolf.removeStates(std::vector<uint64_t>{1});
    EXPECT_EQ(wolf.getCurHp(), 200);
    weaken(3, 199.5f);
    // A state that changes nothing. Its removal has the HP measured against the new maximum of 200
    // - 199.5 = 0.5.
    weaken(4, 0);
    wolf.removeStates(std::vector<uint64_t>{4});
    EXPECT_TRUE(wolf.IsDead() && wolf.didDead()) << "less than 1 HP is left";
}

TEST_F(MonsterDamage, WhoDiesAsTheBattleEndsStaysDead) {
    struct Blow : IWorldEventCallback {
        // Ending the battle removes the Slow state, and this callback kills the wolf in the middle
        // of that. The remaining steps of onBattleEnd must not bring it back.
        void onMonsterStateRemove(Monster& unit, const MonsterStates&) override { strikeDead(unit); }
    };
    battle.world.events.addEventCallback(std::make_shared<Blow>());
    wolf.addLegacyState(1, MonsterStateType::Slow, false, {}, 9, nullptr);
    wolf.onBattleEnd();
    EXPECT_TRUE(wolf.IsDead() && wolf.didDead());
}

TEST_F(MonsterDamage, HealthBecomesManaButNeverAllOfIt) {
    wolf.abilities.setAbility(MaxMp, 200);
    wolf.refreshParameter();
    wolf.setCurMp(0);
    wolf.setCurHp(300.5f);
    // Half of the current HP is given up, 300.5 to 150.25, and a quarter of the maximum of 200 MP
    // is gained.
    wolf.convertHpToMp(0.5f, 0.25f);
    EXPECT_EQ(wolf.getCurHp(), 150.25f);
    EXPECT_EQ(wolf.getCurMp(), 50);
    // This would leave about 0.15 HP, so it stops at 1. The MP stop at their maximum.
    wolf.convertHpToMp(0.999f, 5);
    EXPECT_EQ(wolf.getCurHp(), 1);
    EXPECT_EQ(wolf.getCurMp(), 200);
    // A cost that cannot be paid in full is refused and takes nothing, as the next call still
    // finds all 200.
    EXPECT_FALSE(wolf.decreaseMp(201));
    EXPECT_TRUE(wolf.decreaseMp(200));
    EXPECT_EQ(wolf.getCurMp(), 0);
}

TEST_F(MonsterDamage, GoesOnOverTime) {
    struct View : IMonsterProxy {
        void onHeal(float amount) override { healed += amount; }
        float healed = 0;
    };
    const auto view = std::make_shared<View>();
    wolf.setProxy(view);
    wolf.addDot(&knight, dot(100, 2));
    wolf.addDot(&knight, dot(50, 3, AttributeType::Heal));
    // Length of the frame and HP after it. The first tick comes at 1.1 s with -100 + 50, and so
    // does the second at 2.1 s. By the third the damage has used up its 2 ticks and just the 50
    // arrive; the last frame finds nothing left.
    const std::pair<float, float> frames[] = {{0.9f, 1000}, {0.2f, 950}, {1, 900}, {1, 950}, {1, 950}};
    for (const auto& [step, hp] : frames) {
        wolf.update(step, 0);
        EXPECT_EQ(wolf.getCurHp(), hp);
    }
    EXPECT_EQ(view->healed, 150);
    EXPECT_TRUE(wolf.getDots().empty());
}

TEST_F(MonsterDamage, AClientLeavesTheTicksToTheServer) {
    battle.world.isServer = false;
    wolf.addDot(&knight, dot(100, 1));
    // The tick is used up without touching the HP, so the client's list empties in step with the
    // server's.
    wolf.update(1, 0);
    EXPECT_EQ(wolf.getCurHp(), 1000);
    EXPECT_TRUE(wolf.getDots().empty());
}

TEST_F(MonsterDamage, TheOldestMakesRoomWhenThereAreTooManyOverTime) {
    for (int32_t i = 0; i < 30; ++i) wolf.addDot(&knight, dot(10, 5));
    EXPECT_EQ(wolf.getCurHp(), 1000);
    // There is room for 30. The 31st pushes out the first, whose 5 ticks of 10 cost 50 HP at once,
    // and takes its place at index 0.
    wolf.addDot(&knight, dot(1, 1));
    EXPECT_EQ(wolf.getCurHp(), 950) << "all that was left of it comes at once";
    EXPECT_EQ(wolf.getDots().size(), 30u);
    EXPECT_EQ(wolf.getDots()[0]->dmg, 1);

    wolf.setCurHp(1);
    // Now the next oldest is pushed out, and its remaining 50 kill the wolf while the new one is
    // being added.
    wolf.addDot(&knight, dot(1, 1));
    EXPECT_TRUE(wolf.didDead());
    EXPECT_TRUE(wolf.getDots().empty()) << "nothing goes on for the dead";
}

TEST_F(MonsterDamage, DotsOutliveTheirAttacker) {
    Dot venom = dot(100, 2);
    venom.attackerId = knight.getUid();
    std::vector<uint64_t> attackers;
    battle.world.events.onDotDamage.add(
        [&](Monster&, uint64_t attackerId, int32_t, const DamageInfo&) { attackers.push_back(attackerId); });
    wolf.addDot(&knight, venom);
    wolf.update(1, 0);
    // The id is read before the knight is removed, as he is not to be used afterwards.
    const uint64_t uid = knight.getUid();
    battle.world.removeEntity(uid);
    wolf.update(1, 0);
    EXPECT_EQ(wolf.getCurHp(), 800);
    // The second tick still does its 100 damage, but its attacker can no longer be found and is
    // reported as 0.
    EXPECT_THAT(attackers, ElementsAre(uid, 0));
}

} // namespace
} // namespace game
