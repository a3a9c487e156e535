/*
 * Fights one battle of sixteen units on a single thread and then four times at once, and expects
 * the same bytes from each run with the same seed. The test fills the tables first, since the
 * units find their skills there by type; brawl then seeds the generators, builds a world of its
 * own and steps it. The threads share those tables, so a fight that wrote to them would disturb
 * the others.
 */
#include <gtest/gtest.h>

#include <future>

#include "battle/skills/Skill.h"
#include "battle/skills/SkillManager.h"
#include "battle/world/ClientMonsterList.h"
#include "core/random/MersenneTwister.h"
#include "data/characters/ChrTable.h"
#include "data/skills/SkillTable.h"
#include "data/skills/operations/SkillOperation.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

constexpr int32_t shapes = 3;

// Blows of each shape, and a burst that answers hits.
void describeSkills(SkillTable& table) {
    // Types 0 to 2 are the blows and type 3 is the burst. With 1 + type % 3 the range types run 1,
    // 2, 3, and the burst has 1 again. Type 2, of range type 3, gets a height of 90 where the
    // others get 6.
    for (int32_t type = 0; type <= shapes; ++type) {
        auto row = std::make_unique<SkillData>();
        row->raceType = RaceType("Ogre");
        row->skillType = type;
        row->mana = Amount::Point(0);
        row->targetType = MonsterSkillTargetType::Nearest;
        row->rangeType = static_cast<MonsterSkillRangeType>(1 + type % shapes);
        row->maxDist = row->applyAreaWidth = 6;
        row->applyAreaHeight = type + 1 == shapes ? 90 : 6;
        row->maxNumTargets = 4;
        row->useChance = 0.3f;
        row->oper0 = std::make_shared<SkillOperation>();
        row->oper0->damageOp = SkillDamageOpData{AttributeType::Physical, 1};
        row->oper0->timings = type == shapes ? std::vector<float>() : std::vector{0.1f, 0.3f};
        if (type == shapes) row->triggerType = MonsterSkillTriggerType::OnDamaged;
        table.Add(std::move(row));
    }
    table.OnPostLoadData(true);
}

// The bytes of sixteen units after ten seconds in which each uses what it can.
std::vector<uint8_t> brawl(uint64_t firstUid, int32_t seed) {
    MersenneTwister::instance.Initialize(seed);
    TestBattle battle;
    battle.world.resetSeed(seed);
    battle.world.setMonsterList(std::make_shared<ClientMonsterList>(battle.world));
    int32_t answers = 0;
    battle.world.events.onPassiveTriggered.add(
        [&](Monster& unit, Skill& skill, const SkillTarget& target, Monster* invoker, bool) {
            // A burst that still runs is left alone. The counter doubles as the run id, so the
            // first answer runs as 1.
            if (!skill.isActivated()) unit.skillMgr->executePassive(skill, target, ++answers, invoker);
        });
    std::vector<Monster*> units;
    for (int32_t i = 0; i < 16; ++i) {
        auto info = std::make_shared<MonsterInfo>();
        info->Id = firstUid + static_cast<uint64_t>(i);
        info->raceType = RaceType("Ogre");
        for (int32_t type = 0; type <= shapes; ++type)
            info->skillInfos.edit().push_back(MonsterSkillInfo{type, 1});
        auto unit = std::make_shared<Monster>(battle.world);
        // A grid of four by four: unit 6 stands at x 2, z 1. The far corners are about 4.2 apart,
        // within the reach of 6.
        unit->init(info, i % 2, {static_cast<float>(i % 4), 0, static_cast<float>(i / 4)}, 0);
        for (const auto& [ability, value] : {std::pair(MonsterAbilityType::MaxHp, 10000.0f),
                                             {MonsterAbilityType::AttackSpeed, 1},
                                             {MonsterAbilityType::PhysicalAttack, 10},
                                             {MonsterAbilityType::PhysicalAttackAttr, 1}}) {
            unit->abilities.setAbility(ability, value);
        }
        unit->refreshParameter();
        unit->setCurHp(10000);
        battle.world.addEntity(unit);
        units.push_back(unit.get());
    }
    for (int32_t frame = 0; frame < 300; ++frame) {
        // The unit is drawn from the world's own generator, so the seed also decides who acts.
        // Type 3 is not among frame % 3 and comes from the event alone.
        Monster& unit = *units[battle.world.getRandom().Next(static_cast<int32_t>(units.size()))];
        Skill& skill = *unit.findSkill(frame % shapes);
        const SkillTarget target = skill.findSkillTarget(unit, 6, {});
        if (!target.IsNone()) unit.executeSkill(skill, target, frame + 1);
        battle.world.update(1 / 30.0f, frame);
    }
    std::vector<uint8_t> result;
    for (Monster* const unit : units) {
        const std::vector<uint8_t> bytes = Entity::Write(*unit);
        result.insert(result.end(), bytes.begin(), bytes.end());
    }
    // Without a single answer the comparison could pass and say nothing of the burst.
    EXPECT_GT(answers, 0);
    return result;
}

TEST(ParallelAreas, TheSameSeedGivesTheSameBytes) {
    TestRegistry registry;
    addRow(registry.addTable<ChrTable>(), RaceType("Ogre"));
    describeSkills(registry.addTable<SkillTable>());
    const TestBattle tables;
    // One first id serves all the fights; ids drawn anew would be a difference that no seed
    // explains.
    const uint64_t uid = Uid::genMon(Uid::AI) + 1000;
    const std::vector<uint8_t> once = brawl(uid, 1);
    // Another seed must give other bytes, or the equality below would prove little.
    EXPECT_NE(brawl(uid, 2), once);
    std::vector<std::future<std::vector<uint8_t>>> battles;
    for (int32_t i = 0; i < 4; ++i) battles.push_back(std::async(std::launch::async, brawl, uid, 1));
    for (auto& battle : battles) EXPECT_EQ(battle.get(), once);
}

} // namespace
} // namespace game
