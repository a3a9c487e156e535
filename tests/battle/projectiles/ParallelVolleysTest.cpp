/*
 * Checks that a battle is repeatable to the byte, even with others running beside it. One function
 * builds a complete battle from a seed, lets random units shoot at random targets and returns the
 * state of all of them as bytes. The test runs it once alone, then in four threads at the same
 * time, and compares the results. A value that came from state shared between threads, or from
 * anything but the seed, could make them differ.
 */
#include <gtest/gtest.h>

#include <future>

#include "battle/projectiles/Projectile.h"
#include "battle/skills/SkillManager.h"
#include "battle/world/ClientMonsterList.h"
#include "core/random/MersenneTwister.h"
#include "data/combat/DamageInfo.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/operations/SkillOperation.h"
#include "data/skills/projectiles/ProjectileTable.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

// Each of sixteen units shoots its own kind of projectile at another one, again and again. Gives the bytes of
// all units and projectiles after ten seconds.
std::vector<uint8_t> fight(uint64_t firstUid, int32_t seed) {
    // Both sources of random numbers are seeded before anything is built, the general one and that
    // of the world; a draw made earlier would depend on what ran before.
    MersenneTwister::instance.Initialize(seed);
    TestBattle battle;
    battle.world.resetSeed(seed);
    battle.world.setMonsterList(std::make_shared<ClientMonsterList>(battle.world));
    // Declared after the battle and so destroyed before it, while the world that their units
    // belong to still exists.
    std::vector<std::unique_ptr<Skill>> skills;
    for (const auto& [kind, creator] : ProjectileTable::creators) {
        // Taken before the skill is added, so it is the index of that skill too: 0 for the first
        // unit, whose id is then firstUid itself.
        const auto number = static_cast<int32_t>(skills.size());
        auto info = std::make_shared<MonsterInfo>();
        info->Id = firstUid + static_cast<uint64_t>(number);
        auto unit = std::make_shared<Monster>(battle.world);
        // Neighbours are on opposite teams, and the units stand 1 m apart along x in rows of five
        // along z.
        unit->init(info, number % 2, {static_cast<float>(number), 0, static_cast<float>(number % 5)}, 0);
        unit->abilities.setAbility(MonsterAbilityType::MaxHp, 10000);
        unit->abilities.setAbility(MonsterAbilityType::PhysicalAttack, 10);
        unit->abilities.setAbility(MonsterAbilityType::PhysicalAttackAttr, 1);
        unit->refreshParameter();
        unit->setCurHp(10000);
        battle.world.addEntity(unit);

        const auto row = std::make_shared<SkillData>();
        row->maxNumTargets = 5;
        row->oper0 = std::make_shared<SkillOperation>();
        row->oper0->damageOp = SkillDamageOpData{AttributeType::Physical, 1};
        row->projectile = std::make_shared<SkillProjectileFireData>();
        row->projectile->projectileData = std::make_shared<ProjectileData>();
        row->projectile->projectileData->name = kind;
        row->projectile->projectileName = kind;
        ProjectileKinds::Factory::create(*row->projectile->projectileData, kind);
        skills.push_back(std::make_unique<Skill>(*unit, row));
    }
    std::vector<uint8_t> result;
    for (int32_t frame = 0; frame < 300; ++frame) {
        // The draws are in separate statements because their order decides the battle. The target
        // may be any unit, also the shooter or one of its own team.
        Skill& skill = *skills[battle.world.getRandom().Next(static_cast<int32_t>(skills.size()))];
        const uint64_t target = firstUid + battle.world.getRandom().Next(static_cast<int32_t>(skills.size()));
        const SkillTarget aim(battle.world.findMonster(target));
        const SkillProjectileFireData& firedata = *skill.getData().projectile;
        // Creating and firing are two calls that must get the same arguments. With frame + 1 the
        // shots are numbered from 1 to 300.
        skill.skillMgr().createProjectile(skill, firedata, aim, frame + 1, 0);
        skill.skillMgr().fireProjectile(skill, firedata, aim, frame + 1, 0);
        battle.world.update(1 / 30.0f, frame);
    }
    const auto append = [&](const std::vector<uint8_t>& bytes) {
        result.insert(result.end(), bytes.begin(), bytes.end());
    };
    // Goes through the skills in the order they were added, so that equal battles give equal
    // bytes.
    for (const auto& skill : skills) {
        append(Entity::Write(skill->body()));
        for (const auto& projectile : skill->skillMgr().getProjectiles()) append(projectile->Write());
    }
    return result;
}

TEST(ParallelVolleys, TheSameSeedGivesTheSameBytes) {
    // Both objects are declared before the futures and so outlive them. A future from std::async
    // waits for its thread when destroyed, so no battle can outlast these two, even if a get()
    // throws.
    const TestRegistry registry;
    const TestBattle tables;
    const uint64_t uid = Uid::genMon(Uid::AI) + 1000;
    const std::vector<uint8_t> once = fight(uid, 1);
    // Shows that the seed really matters; otherwise the equality below would prove little.
    EXPECT_NE(fight(uid, 2), once);
    std::vector<std::future<std::vector<uint8_t>>> battles;
    for (int32_t i = 0; i < 4; ++i) battles.push_back(std::async(std::launch::async, fight, uid, 1));
    for (auto& battle : battles) EXPECT_EQ(battle.get(), once);
}

} // namespace
} // namespace game
