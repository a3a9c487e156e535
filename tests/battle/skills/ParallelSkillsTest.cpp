/*
 * Compares fights run one after another with fights run at the same time, so that draws of one
 * thread that disturb another would show. Each fight seeds the generator, gives ten units a skill
 * on one shared row, and drives the skills directly, without an update of the world.
 */
#include <future>

#include "core/random/MersenneTwister.h"
#include "tests/battle/skills/SkillBattle.h"

namespace game {
namespace {

// What is left of ten units after a fight with critical hits and misses.
std::vector<float> fight(int32_t seed) {
    MersenneTwister::instance.Initialize(seed);
    TestBattle battle;
    const auto row = std::make_shared<SkillData>();
    row->targetType = MonsterSkillTargetType::Nearest;
    row->oper0 = std::make_shared<SkillOperation>();
    row->oper0->timings = std::vector{0.1f, 0.2f};
    row->oper0->damageOp.edit().attrType = AttributeType::Physical;
    row->oper0->damageOp.edit().dmgRate = 0.1f;
    std::vector<std::unique_ptr<Skill>> skills;
    for (int32_t i = 0; i < 10; ++i) {
        Monster& unit = battle.add(Uid::AI, "", 1, i % 2);
        // The f in 1e6f makes the pairs hold floats; with a whole number there, the chances of 0.3
        // would be cut to 0.
        for (const auto& [ability, value] : {std::pair(MonsterAbilityType::MaxHp, 1e6f),
                                             {MonsterAbilityType::AttackSpeed, 1},
                                             {MonsterAbilityType::PhysicalAttack, 1000},
                                             {MonsterAbilityType::PhysicalAttackAttr, 1},
                                             {MonsterAbilityType::CriticalChance, 0.3f},
                                             {MonsterAbilityType::EvadeChance, 0.3f}}) {
            unit.abilities.setAbility(ability, value);
        }
        unit.refreshParameter();
        unit.setCurHp(1e6f);
        skills.push_back(std::make_unique<Skill>(unit, row));
    }
    for (int32_t frame = 0; frame < 100; ++frame) {
        for (std::size_t i = 0; i < skills.size(); ++i) {
            // The aim moves on by one unit per frame: skill 9 in frame 3 aims at unit 2. It counts
            // only when a new run begins, and with hits at 0.1 and 0.2 a run outlasts several
            // updates of 0.05.
            const SkillTarget aim(skills[(i + frame) % skills.size()]->body());
            if (!skills[i]->isActivated()) skills[i]->activate(frame + 1, aim);
            skills[i]->update(0.05f, 0.05f);
        }
    }
    std::vector<float> left;
    for (const auto& skill : skills) left.push_back(skill->body().getCurHp());
    return left;
}

TEST(ParallelSkills, TheSameDrawsGiveTheSameFight) {
    const TestRegistry registry;
    const std::vector<float> first = fight(1), second = fight(2);
    EXPECT_NE(first, second);
    std::vector<std::future<std::vector<float>>> fights;
    // Seeds 1 and 2 take turns, so that two different sequences are drawn at once.
    for (int32_t i = 0; i < 4; ++i) fights.push_back(std::async(std::launch::async, fight, 1 + i % 2));
    for (int32_t i = 0; i < 4; ++i) EXPECT_EQ(fights[i].get(), i % 2 == 0 ? first : second);
}

} // namespace
} // namespace game
