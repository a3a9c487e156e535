/*
 * Checks how a unit's skill manager sorts, pays for, runs, stops and rebuilds skills, and what
 * holds when an event handler changes the unit in the middle of that. Tests describe rows first;
 * archer then moves them into the table and makes a unit that finds its skills there. The
 * fixture's handlers note begins, ends and triggers in runs, which the tests compare. Time passes
 * only where a test updates something, so a long run stays open until it is stopped.
 */
#include "battle/skills/SkillManager.h"

#include "battle/world/ClientMonsterList.h"
#include "battle/world/NavPath.h"
#include "core/random/MersenneTwister.h"
#include "data/characters/ChrTable.h"
#include "data/skills/SkillTable.h"
#include "data/states/Dot.h"
#include "records/units/MonsterInfo.h"
#include "records/units/MonsterType.h"
#include "tests/battle/skills/SkillBattle.h"
#include "tests/support/LogCapture.h"
#include "tests/support/battle/StrikeDead.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Trigger = MonsterSkillTriggerType;

// An archer with the skills that the test describes. It stands at the origin, the bear 4 m beside it.
class SkillManagerTest : public SkillBattle {
protected:
    SkillManagerTest() {
        battle.world.setMonsterList(std::make_shared<ClientMonsterList>(battle.world));
        addRow(registry.addTable<ChrTable>(), RaceType("Archer")).globalSkillDelay = 0.25f;
        bear.setPos({4, 0, 0});
        // The notes read "7 begins 5", "7 ends 5" and "7 triggered": the first number is the skill
        // type, the last the run. A reaction that triggers is merely reported here; it runs once a
        // handler calls executePassive.
        battle.world.events.onSkillActivated.add(
            [&](Monster&, int32_t type, const SkillTarget&, int32_t run) {
                runs.push_back(format("{0} begins {1}", type, run));
            });
        battle.world.events.onSkillDeactivated.add([&](Monster&, Skill& skill, int32_t run, bool) {
            runs.push_back(format("{0} ends {1}", skill.getSkillType(), run));
        });
        battle.world.events.onPassiveTriggered.add(
            [&](Monster&, Skill& skill, const SkillTarget&, Monster*, bool) {
                runs.push_back(format("{0} triggered", skill.getSkillType()));
            });
    }

    SkillData& describe(int32_t type, Trigger trigger = Trigger::Normal) {
        auto described = std::make_unique<SkillData>();
        described->raceType = RaceType("Archer");
        described->skillType = type;
        described->triggerType = trigger;
        described->mana = Amount::Point(0);
        described->oper0 = operation({});
        described->targetType = MonsterSkillTargetType::Nearest;
        described->maxDist = 10;
        rows.push_back(std::move(described));
        // The reference is to the row, not to its pointer in rows, so it stays valid while more
        // rows are described.
        return *rows.back();
    }

    // Describes a skill that begins at once and gives its unit a lasting state.
    SkillData& describePassive(int32_t type, Trigger trigger) {
        SkillData& passive = describe(type, trigger);
        passive.targetType = MonsterSkillTargetType::Self;
        passive.oper0->timings = std::vector<float>();
        SkillAbnormalStateOpData& state = passive.oper0->abnormalStateOp.edit();
        state.abnormalStateType2 = MonsterStateType::None;
        state.successChance = 1;
        state.keepTime = -1;
        state.isGood = true;
        state.units = std::vector{SkillBuffUnit{MonsterAbilityType::MoveSpeed, Amount::Point(1)}};
        return passive;
    }

    static std::shared_ptr<MonsterInfo> infoWith(uint64_t uid, const std::vector<int32_t>& types) {
        auto info = std::make_shared<MonsterInfo>();
        info->Id = uid;
        info->raceType = RaceType("Archer");
        info->level = 1;
        for (const int32_t type : types) {
            Maybe<MonsterSkillInfo> skillInfo;
            // An empty entry keeps its place, so {-1, 2} puts skill 2 in the second slot.
            if (type >= 0) skillInfo = MonsterSkillInfo{type, 1};
            info->skillInfos.edit().push_back(skillInfo);
        }
        return info;
    }

    // Makes an archer with these skills, -1 for an empty slot.
    Monster& archer(const std::vector<int32_t>& types, uint8_t kind = Uid::AI) {
        // Rows must be described before this call, since resetInfo looks up the skills in the
        // table. Later calls without new rows use the table that is there. The clear drops the
        // emptied pointers, which would otherwise be added again as null.
        if (!rows.empty()) {
            auto& table = registry.addTable<SkillTable>();
            for (auto& described : rows) table.Add(std::move(described));
            rows.clear();
            table.OnPostLoadData(true);
        }
        Monster& unit = battle.add(kind, "Archer");
        unit.resetInfo(infoWith(unit.getUid(), types));
        // This follows resetInfo, in which a passive skill may already have begun and changed the
        // abilities.
        prepare(unit);
        unit.setCurHp(1000);
        unit.setCurMp(100);
        return unit;
    }

    std::vector<std::unique_ptr<SkillData>> rows;
    std::vector<std::string> runs;
};

// Type 0 is the default and type 4 a reaction, so neither is among the active skills; the second 2
// and the empty slot add nothing. For an AI unit the chance of 0.5 comes before 0.9, while a
// player's unit keeps the order 2, 3 of its slots.
TEST_F(SkillManagerTest, SortsTheSkillsOfItsDescription) {
    describe(0).isDefault = true;
    describe(2).useChance = 0.9f;
    describe(3).useChance = 0.5f;
    describe(4, Trigger::OnDamaged);
    const auto active = [](const Monster& unit) {
        std::vector<int32_t> types;
        for (const auto& skill : unit.skillMgr->getActiveSkills()) types.push_back(skill->getSkillType());
        return types;
    };
    const std::vector<int32_t> types{-1, 2, 0, 4, 2, 3};
    const Monster& unit = archer(types);
    EXPECT_THAT(active(unit), ElementsAre(3, 2)) << "the rarest first";
    EXPECT_THAT(active(archer(types, Uid::PC)), ElementsAre(2, 3)) << "as the player put them";
    EXPECT_EQ(unit.skillMgr->getDefaultSkill(0), unit.findSkill(0));
    EXPECT_EQ(unit.skillMgr->getDefaultSkill(1), nullptr);
    EXPECT_TRUE(unit.findSkill(4));

    // Type 99 has no row: it is left out with one line in the log, and the others still work.
    const LogCapture log;
    EXPECT_THAT(active(archer({3, 99, 2})), ElementsAre(3, 2)) << "without what no table knows";
    EXPECT_THAT(log.lines(), ElementsAre(HasSubstr("unknown")));
}

// The pet's type is set before resetInfo, which chooses the rows. Two archers share one row
// object, while the pet has another for the same type 7.
TEST_F(SkillManagerTest, PetsHaveRowsOfTheirOwn) {
    describe(7);
    const Monster& unit = archer({7});
    Monster& pet = battle.add(Uid::AI, "Archer");
    const auto info = infoWith(pet.getUid(), {7});
    info->monsterType = MonsterType::Pet;
    pet.resetInfo(info);
    EXPECT_EQ(&unit.findSkill(7)->getData(), &archer({7}).findSkill(7)->getData());
    EXPECT_NE(&unit.findSkill(7)->getData(), &pet.findSkill(7)->getData());
}

TEST_F(SkillManagerTest, ANewPriceIsForItsUnitAlone) {
    describe(7);
    Monster& unit = archer({7});
    const Monster& other = archer({7});
    // Both units start from one shared row, so a price written there would reach the other unit as
    // well.
    unit.setReqMana(7, Amount::Point(30));
    EXPECT_EQ(unit.findSkill(7)->mpCost(), 30);
    EXPECT_EQ(other.findSkill(7)->mpCost(), 0);
}

TEST_F(SkillManagerTest, AUseIsPaidAndDelaysTheNext) {
    SkillData& shot = describe(7);
    shot.mana = Amount::Point(30);
    shot.cooltime = 5;
    shot.postActionDelay = 1;
    shot.postMoveDelay = 0.5f;
    shot.oper0 = operation({0.25f});
    shot.oper0->damageOp = damage(1);
    describe(8).postMoveDelay = 9;
    Monster& unit = archer({7, 8});
    // The expected delay is a fixed 0.25 plus the row's own delay divided by the speed: at speed
    // 2, 0.25 + 1 / 2 = 0.75 to act and 0.25 + 0.5 / 2 = 0.5 to move. Speed 0 gives the same as
    // speed 1, not a division by zero.
    const struct {
        float speed, actionDelay, moveDelay;
    } cases[] = {{1, 1.25f, 0.75f}, {2, 0.75f, 0.5f}, {0, 1.25f, 0.75f}};
    for (const auto& [speed, actionDelay, moveDelay] : cases) {
        // Delays only grow, so the 1.25 of the first case would hide the 0.75 of the second.
        unit.clearActionDelay();
        unit.clearMoveDelay();
        unit.SetAttackSpeed(speed);
        unit.skillMgr->applySkillDelays(*unit.findSkill(7));
        EXPECT_EQ(unit.getActionDelay(), actionDelay) << speed;
        EXPECT_EQ(unit.getMoveDelay(), moveDelay) << speed;
    }
    unit.setActionDelay(3);
    unit.SetAttackSpeed(1);
    unit.executeSkill(*unit.findSkill(7), SkillTarget(bear), 5);
    EXPECT_EQ(unit.getCurMp(), 70);
    EXPECT_EQ(unit.getRot(), 90);
    EXPECT_EQ(unit.findSkill(7)->isReady(), -1);
    EXPECT_EQ(unit.getActionDelay(), 3) << "delays only grow";
    unit.skillMgr->update(0.25f, 0.25f);
    EXPECT_EQ(bear.getCurHp(), 700);
    // Type 8 has a delay of 9 to move but none to act, so the 9 is ignored.
    unit.skillMgr->applySkillDelays(*unit.findSkill(8));
    EXPECT_EQ(unit.getMoveDelay(), 0.75f) << "none without one to act";

    battle.world.isServer = false;
    unit.executeSkill(*unit.findSkill(8), SkillTarget::None, 6);
    EXPECT_THAT(runs, ElementsAre("7 begins 5")) << "the server tells of the runs of others";
    EXPECT_EQ(unit.getRot(), 90) << "no target is no place";
}

TEST_F(SkillManagerTest, StoppingReachesRunsOfReplacedSkills) {
    // The hit at 9 s is never reached, as nothing here updates the unit, so the runs go on until
    // they are stopped.
    describe(7).oper0 = operation({9});
    describe(8).oper0 = operation({9});
    Monster& unit = archer({7, 8});
    const auto use = [&](int32_t type, int32_t run) {
        unit.skillMgr->activate(*unit.findSkill(type), SkillTarget(bear), run);
    };
    use(7, 1);
    use(8, 2);
    // Makes the skills anew; runs 1 and 2 now belong to skills that the unit no longer finds by
    // type.
    unit.reset({});
    use(7, 3);
    runs.clear();
    unit.skillMgr->Stop(7, 9);
    EXPECT_THAT(runs, ElementsAre());
    unit.skillMgr->Stop(7, 1);
    EXPECT_THAT(runs, ElementsAre("7 ends 1"));
    unit.forcedStopSkillAll();
    EXPECT_THAT(runs, ElementsAre("7 ends 1", "7 ends 3", "8 ends 2"));
}

TEST_F(SkillManagerTest, PassiveRunsEndBeforeSkillsAreMadeAnew) {
    describePassive(7, Trigger::OnBattleStarted);
    describePassive(8, Trigger::OnDamaged);
    Monster& unit = archer({7, 8});
    // Type 7 has begun by itself while the unit was made, with -1 as its run; type 8 waits for the
    // call below.
    EXPECT_EQ(unit.getAllState().size(), 1u);
    const std::function<void()> rebuilds[] = {[&] { unit.reset({}); },
                                              [&] {
                                                  unit.resetInfo(infoWith(unit.getUid(), {7, 8}));
                                              }};
    for (const auto& rebuild : rebuilds) {
        unit.skillMgr->executePassive(*unit.findSkill(8), SkillTarget(unit), 4, nullptr);
        // In the second round this also shows that the first rebuild took away the state of 8 and
        // left that of 7 just once.
        ASSERT_EQ(unit.getAllState().size(), 2u);
        runs.clear();
        const LogCapture log;
        rebuild();
        EXPECT_THAT(runs, testing::IsSupersetOf({"7 ends -1", "8 ends 4", "7 begins -1"}));
        EXPECT_THAT(log.lines(), ElementsAre());
    }

    // Who reads a unit gets the runs, and what is left of their states.
    const std::vector<uint8_t> before = Entity::Write(unit);
    // Takes the state but not the run, so the bytes now hold a run without its state. Reading them
    // must not give the state again because of the run.
    unit.removeState(RaceType("Archer"), 7);
    const std::vector<uint8_t> bytes = Entity::Write(unit);
    EXPECT_TRUE(Entity::Sync(unit, before));
    EXPECT_TRUE(Entity::Sync(unit, bytes));
    EXPECT_EQ(unit.findSkill(7)->SkillRunId(), -1);
    EXPECT_TRUE(unit.getAllState().empty());
    unit.resetInfo(infoWith(unit.getUid(), {7}));
    unit.resetInfo(infoWith(unit.getUid(), {}));
    EXPECT_TRUE(unit.getAllState().empty());
}

TEST_F(SkillManagerTest, ADescriptionGivenInAnswerToTheEndOfAPassiveRunCounts) {
    describePassive(7, Trigger::OnBattleStarted);
    describePassive(8, Trigger::OnDamaged);
    describe(9);
    // Runs inside resetInfo, which ends the passive run before it makes the new skills. The outer
    // call has to notice that a newer description has come, and must not put its own over it.
    battle.world.events.onSkillDeactivated.add(
        [&](Monster& unit, auto&&...) { unit.resetInfo(infoWith(unit.getUid(), {9})); });
    for (const int32_t passive : {7, 8}) {
        Monster& unit = archer({passive});
        if (passive == 8) unit.skillMgr->executePassive(*unit.findSkill(8), SkillTarget(unit), 4, nullptr);
        unit.resetInfo(infoWith(unit.getUid(), {passive}));
        EXPECT_EQ(unit.getInfo()->skillInfos->front()->skillType, 9) << passive;
        EXPECT_TRUE(unit.findSkill(9)) << passive;
        EXPECT_FALSE(unit.findSkill(passive)) << passive;
    }
}

TEST_F(SkillManagerTest, WhoGetsUpHasAgainWhatHisPetGives) {
    describePassive(7, Trigger::OnBattleStarted).targetType = MonsterSkillTargetType::Owner;
    Monster& owner = archer({});
    const auto info = infoWith(Uid::genMon(Uid::AI), {7});
    info->monsterType = MonsterType::Pet;
    battle.world.addEntity(battle.world.createMonster(info, 0, {}, 0, &owner));
    ASSERT_EQ(owner.getAllState().size(), 1u);
    const auto comeBack = [&] {
        DamageInfo deadly(AttributeType::System, 1e6f, false, false);
        // The damage states the death itself, so the same blow also kills when the world is a
        // client, as the second comeBack needs.
        deadly.targetIsDead = true;
        owner.takeDamage(nullptr, deadly, false, true);
        ASSERT_TRUE(owner.getAllState().empty());
        owner.doRevive(1, 1);
    };
    comeBack();
    EXPECT_EQ(owner.getAllState().size(), 1u);
    battle.world.isServer = false;
    comeBack();
    EXPECT_TRUE(owner.getAllState().empty()) << "clients are told: it may be used up already";
}

TEST_F(SkillManagerTest, WhoGetsUpHasHisOwnLastingSkillsAgainOnBothSides) {
    describePassive(7, Trigger::OnBattleStarted);
    Monster& unit = archer({7});
    for (const bool server : {true, false}) {
        // A skill of the unit's own needs no word from the server, unlike one of its pet: the
        // client begins it again by itself.
        battle.world.isServer = server;
        DamageInfo deadly(AttributeType::System, 1e6f, false, false);
        deadly.targetIsDead = true;
        unit.takeDamage(nullptr, deadly, false, true);
        ASSERT_TRUE(unit.getAllState().empty());
        unit.doRevive(1, 1);
        EXPECT_EQ(unit.getAllState().size(), 1u) << server;
    }
}

TEST_F(SkillManagerTest, TheDeadStrikeAtOnceOrNotAtAll) {
    SkillData& revenge = describe(7, Trigger::OnDead);
    revenge.cooltime = 5;
    revenge.oper0->damageOp = damage(1);
    revenge.oper1 = operation({9});
    revenge.oper1->damageOp = damage(1);
    Monster& unit = archer({7});
    Skill& skill = *unit.findSkill(7);
    // Without a target nothing is struck and the cooldown is not spent, though the invoker is
    // known.
    unit.skillMgr->executePassive(skill, SkillTarget::None, 1, &bear);
    EXPECT_EQ(skill.isReady(), 0);
    // Both operations strike within the call, even the one set for 9 s: 1000 - 2 * 300 = 400. The
    // unit itself is alive here; what marks the skill is its trigger. No run is noted, neither a
    // begin nor an end.
    unit.skillMgr->executePassive(skill, SkillTarget(bear), 1, &bear);
    EXPECT_EQ(bear.getCurHp(), 400);
    EXPECT_EQ(skill.isReady(), -1);
    EXPECT_THAT(runs, ElementsAre());
}

TEST_F(SkillManagerTest, ReactionsAreDrawnInTheirOrder) {
    // Type 1 waits for another trigger, type 2 fails its chance, and type 3 reaches 1 m while the
    // bear is 4 m off, so type 4 answers.
    describe(1, Trigger::OnEvade).useChance = 1;
    describe(2, Trigger::OnDamaged).useChance = 0;
    SkillData& near = describe(3, Trigger::OnDamaged);
    near.useChance = 1;
    near.maxDist = 1;
    SkillData& far = describe(4, Trigger::OnDamaged);
    far.useChance = 1;
    far.cooltime = 5;
    Monster& unit = archer({1, 2, 3, 4});
    const auto offer = [&] {
        return unit.selectAndExecuteReactionSkill(Trigger::OnDamaged, &bear, AttributeType::Physical);
    };
    // Seeded after the unit is made, so that the count of draws starts at the first offer.
    battle.world.resetSeed(1);
    EXPECT_TRUE(offer());
    EXPECT_FALSE(offer()) << "it cools down";
    EXPECT_THAT(runs, ElementsAre("4 triggered"));
    MersenneTwister same(1);
    // The first offer draws for 2, 3 and 4, the second for 2 and 3 alone, since 4 cools down: five
    // draws in all.
    for (int32_t draw = 0; draw < 3 + 2; ++draw) same.NextDouble();
    EXPECT_EQ(battle.world.getRandom().NextDouble(), same.NextDouble()) << "a draw for each that was ready";
}

// Nothing else would end them: neither of the two can die.
TEST_F(SkillManagerTest, ThoseWhoStrikeBackComeToAnEnd) {
    const std::pair<int32_t, Trigger> reactions[] = {
        {7, Trigger::EveryDamage}, {8, Trigger::StrongDamage}, {9, Trigger::OnDamaged}};
    for (const auto& [type, trigger] : reactions) {
        SkillData& counter = describe(type, trigger);
        counter.useChance = 1;
        counter.triggerSubInfo = std::vector{0.0f};
        counter.oper0->timings = std::vector<float>();
        counter.oper0->damageOp = damage(0.5f);
    }
    battle.world.events.onPassiveTriggered.add(
        [&](Monster& unit, Skill& skill, const SkillTarget& target, Monster* invoker, bool) {
            // The reaction starts within the hit, and its damage can trigger the other unit before
            // this call returns.
            unit.skillMgr->executePassive(skill, target, 1, invoker);
        });
    for (const auto& [type, trigger] : reactions) {
        Monster &one = archer({type}), &other = archer({type});
        other.teamFlag = 1;
        one.immortal = other.immortal = true;
        // The pairs stand at 140, 160 and 180, out of each other's reach of 10.
        one.setPos({type * 20.0f, 0, 0});
        other.setPos(one.getPos());
        runs.clear();
        DamageInfo hit(AttributeType::Physical, 10, false, false);
        one.takeDamage(&other, hit, true, true);
        // The first hit makes one strike back, and that makes other strike back; a third answer
        // must not come.
        EXPECT_EQ(std::ranges::count(runs, format("{0} triggered", type)), 2) << type;
        EXPECT_LT(other.getCurHp(), 1000);
    }
}

TEST_F(SkillManagerTest, ASkillCanBeUsedAgainAtItsEnd) {
    describe(7).oper0 = operation({9});
    Monster& unit = archer({7});
    battle.world.events.onSkillDeactivated.add([&](Monster&, Skill& skill, int32_t run, bool) {
        // Limited to run 1, so that the end of run 2 would not begin yet another.
        if (run == 1) unit.skillMgr->activate(skill, SkillTarget(bear), 2);
    });
    unit.skillMgr->activate(*unit.findSkill(7), SkillTarget(bear), 1);
    unit.skillMgr->Stop(7, 1);
    EXPECT_THAT(runs, ElementsAre("7 begins 1", "7 ends 1", "7 begins 2"));
    // Ending run 1 must not wipe the number that the handler has just set.
    EXPECT_EQ(unit.findSkill(7)->SkillRunId(), 2);
}

TEST_F(SkillManagerTest, StaticPassivesReturnWithTheirUnitAndNeverKillIt) {
    SkillData& aura = describePassive(7, Trigger::OnBattleStarted);
    aura.operSelf = operation({});
    aura.operSelf->timings = std::vector<float>();
    // As the skill begins it also damages its own unit, so coming back to life would kill at once
    // if that damage were allowed to.
    aura.operSelf->selfDamageOp = damage(100);
    aura.operSelf->selfDamageOp.edit().attrType = AttributeType::System;
    Monster& unit = archer({7});
    const auto die = [&] {
        unit.setCurHp(1);
        DamageInfo hit(AttributeType::Physical, 10, false, false);
        unit.takeDamage(&bear, hit, false, true);
        return unit.didDead();
    };
    EXPECT_TRUE(die());
    unit.reviveStart(0.5f, 1, {}, 0, false);
    unit.reviveEndOnClient();
    EXPECT_FALSE(unit.IsDead());
    EXPECT_EQ(unit.getAllState().size(), 1u) << "it looks for living targets";
    // Written alive, and read again below into the dead unit, which must then be able to die once
    // more.
    const std::vector<uint8_t> bytes = Entity::Write(unit);
    ASSERT_TRUE(Entity::Sync(unit, bytes));
    EXPECT_FALSE(unit.IsDead() || unit.didDead());
    EXPECT_TRUE(die());
    ASSERT_TRUE(Entity::Sync(unit, bytes));
    EXPECT_TRUE(die()) << "once more, after it was read alive";
}

TEST_F(SkillManagerTest, AReactionThatDeathHasCutOffBeginsAnew) {
    // The bounds are shares of the maximum: 300 of 1000 is 0.3, between 0 and 0.5, so the skill
    // goes on.
    describePassive(7, Trigger::HpTriggerOnOff).triggerSubInfo = std::vector{0.0f, 0.5f};
    Monster& unit = archer({7});
    battle.world.events.onPassiveTriggered.add(
        [&](Monster&, Skill& skill, const SkillTarget& target, Monster* invoker, bool on) {
            ASSERT_TRUE(on);
            unit.skillMgr->executePassive(skill, target, 1, invoker);
        });
    const auto hasState = [&] {
        unit.skillMgr->update(0.1f, 0.1f);
        return !unit.getAllState().empty();
    };
    unit.setCurHp(300);
    EXPECT_TRUE(hasState());
    DamageInfo hit(AttributeType::Physical, 300, false, false);
    unit.takeDamage(&bear, hit, false, true);
    EXPECT_FALSE(hasState());
    // The health is within the bounds again. If the trigger still counted as on after the death,
    // no new event would come.
    unit.doRevive(0.25f, 1);
    EXPECT_TRUE(hasState());
}

// The passive skill gives what a curse takes, and is gone while the skills are made anew.
TEST_F(SkillManagerTest, NobodyDiesOfANewDescription) {
    const auto health = [](float points) {
        return std::vector{SkillBuffUnit{MonsterAbilityType::MaxHp, Amount::Point(points)}};
    };
    // 500 from the skill less 300 from the curse is a gain of 200. While the skills are made anew
    // the 500 are missing, and the curse alone is deadly, as the last lines show.
    describePassive(7, Trigger::OnBattleStarted).oper0->abnormalStateOp.edit().units = health(500);
    Monster& unit = archer({7});
    unit.addLegacyState(1, MonsterStateType::None, false, health(-300), -1, nullptr);
    for (int32_t i = 0; i < 2; ++i) unit.resetInfo(infoWith(unit.getUid(), {7}));
    EXPECT_TRUE(Entity::Sync(unit, Entity::Write(unit)));
    EXPECT_FALSE(unit.didDead());
    EXPECT_EQ(unit.getCurHp(), unit.getMaxHp());
    EXPECT_EQ(unit.getAllState().size(), 2u);
    unit.resetInfo(infoWith(unit.getUid(), {}));
    EXPECT_TRUE(unit.IsDead() && unit.didDead()) << "without the skill";
}

TEST_F(SkillManagerTest, HealthStaysWhenABattleEnds) {
    describePassive(7, Trigger::OnBattleStarted).oper0->abnormalStateOp.edit().units =
        std::vector{SkillBuffUnit{MonsterAbilityType::MaxHp, Amount::Point(500)}};
    Monster& unit = archer({7});
    // Far above the maximum, so any cut to it during the reset would show.
    unit.setCurHp(5000);
    unit.reset({});
    EXPECT_EQ(unit.getCurHp(), 5000) << "also what is above its maximum";
    unit.setCurHp(unit.getMaxHp());
    unit.onBattleEnd();
    EXPECT_EQ(unit.getCurHp(), unit.getMaxHp());
}

TEST_F(SkillManagerTest, OnlyPlainAttacksHaveSteps) {
    describe(0);
    describe(7);
    Monster& unit = archer({0, 7});
    // Starts at 0, so that the -1 has to come from selectSkill.
    int32_t usedCombo = 0;
    unit.selectSkill(7, SkillTarget(bear), 1, usedCombo, true, false, 0);
    EXPECT_EQ(usedCombo, -1);
    EXPECT_THAT(runs, ElementsAre("7 begins 1"));
}

TEST_F(SkillManagerTest, AHitMayMakeTheSkillsAnew) {
    describe(7, Trigger::EveryDamage).triggerSubInfo = std::vector{1.0f};
    Monster& unit = archer({7});
    battle.world.events.onPassiveTriggered.add(
        [&](Monster& self, Skill&, const SkillTarget&, Monster*, bool) { self.reset({}); });
    const DamageInfo hit(AttributeType::Physical, 1, false, false);
    // Each hit gives one note. The reset happens while the triggers are being told of the hit; if
    // the old ones went on listening, the second hit would give more than one.
    for (int32_t i = 0; i < 2; ++i) unit.skillMgr->fireOnDamage(&bear, hit);
    EXPECT_THAT(runs, ElementsAre("7 triggered", "7 triggered")) << "the old triggers hear no more";
}

TEST_F(SkillManagerTest, SoMayWhatTheServerTells) {
    // Reads the unit anew whenever its damages or states change.
    struct Reader : IWorldEventCallback {
        void onMonsterStateRemove(Monster& unit, const MonsterStates&) override { read(unit); }
        void read(Monster& unit) {
            EXPECT_TRUE(Entity::Sync(unit, bytes));
            // Sync makes the skills anew while the manager is still using one of them, so the
            // manager has to hold on to that one until it is done. A weak pointer shows this
            // without keeping the skill alive itself.
            EXPECT_FALSE(skill.expired());
            ++times;
        }
        std::vector<uint8_t> bytes;
        std::weak_ptr<Skill> skill;
        int32_t times = 0;
    };
    describePassive(7, Trigger::OnDamaged);
    Monster& unit = archer({7});
    const auto reader = std::make_shared<Reader>();
    reader->bytes = Entity::Write(unit);
    battle.world.events.addEventCallback(reader);
    battle.world.events.onDotChanged.add([&](Monster&) { reader->read(unit); });

    reader->skill = unit.findSkill(7)->weak_from_this();
    OperationResult result;
    result.dot = std::make_shared<Dot>();
    unit.executeSkillOperationByServer(7, 0, 0, 1, bear, result);
    EXPECT_EQ(reader->times, 1);

    unit.skillMgr->activatePassive(*unit.findSkill(7), SkillTarget(unit), 4);
    // The first reading has replaced the skill, so the pointer is taken again.
    reader->skill = unit.findSkill(7)->weak_from_this();
    unit.skillMgr->deactivate(*unit.findSkill(7), true);
    EXPECT_EQ(reader->times, 2);
}

// Leaves the unit on its way: 0.1 s is too short for the walk, so using a skill afterwards has to
// stop it first.
static void walkTo(Monster& target, Monster& unit) {
    NavPath path;
    path.setAround({}, target, 1);
    unit.selectMoveToTarget(SkillTarget(target), 0, &path);
    unit.update(0.1f, 0);
}

TEST_F(SkillManagerTest, SoMayTheEndOfTheWalkBeforeAUse) {
    describe(7);
    Monster& unit = archer({7});
    walkTo(bear, unit);
    const std::weak_ptr<Skill> skill = unit.findSkill(7)->weak_from_this();
    bool isHeld = false;
    battle.world.events.onMonsterStop.add([&](Monster& self, const Vector3&) {
        self.reset({});
        // The reset drops the skill from the unit while selectSkill is about to use it. It has to
        // be held there, and the run still begins.
        isHeld = !skill.expired();
    });
    int32_t usedCombo = 0;
    EXPECT_TRUE(unit.selectSkill(7, SkillTarget(bear), 1, usedCombo));
    EXPECT_TRUE(isHeld);
    EXPECT_THAT(runs, ElementsAre("7 begins 1"));
}

TEST_F(SkillManagerTest, WhoDiesAtThatEndBeginsNothing) {
    describe(7);
    Monster& unit = archer({7});
    walkTo(bear, unit);
    battle.world.events.onMonsterStop.add([&](Monster& self, const Vector3&) {
        // Dying may report a stop as well; the check keeps the handler from striking again.
        if (!self.didDead()) strikeDead(self);
    });
    int32_t usedCombo = 0;
    unit.selectSkill(7, SkillTarget(bear), 1, usedCombo);
    EXPECT_TRUE(unit.IsDead());
    EXPECT_THAT(runs, ElementsAre());
}

} // namespace
} // namespace game
