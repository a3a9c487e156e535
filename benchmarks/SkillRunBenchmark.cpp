/*
 * Measures a frame in which 500 units hit each other in a ring, with the time and the allocations
 * it takes. The skills are made once and kept; a round activates and updates each of them. The
 * set-up keeps the rounds alike: the mana cost is 0, the hit is timed at 0, and health is huge
 * beside the small damage rate.
 */
#include <benchmark/benchmark.h>

#include <deque>

#include "battle/skills/Skill.h"
#include "benchmarks/support/Allocations.h"
#include "data/skills/SkillData.h"
#include "data/skills/operations/SkillOperation.h"
#include "tests/support/battle/TestBattle.h"

// Frames of skills that run.
namespace game {
namespace {

// 500 units that each hit another one in every frame.
void BM_SkillHits(benchmark::State& state) {
    TestBattle battle;
    const auto row = std::make_shared<SkillData>();
    row->mana = Amount::Point(0);
    row->oper0 = std::make_shared<SkillOperation>();
    row->oper0->timings = std::vector{0.0f};
    SkillDamageOpData& damage = row->oper0->damageOp.edit();
    damage.attrType = AttributeType::Physical;
    damage.dmgRate = damage.bloodsuckingRate = 0.01f;

    // A deque leaves its elements in place when it grows at the end, so Skill needs no move or
    // copy.
    std::deque<Skill> skills;
    for (int32_t i = 0; i < 500; ++i) {
        Monster& unit = battle.add(Uid::AI, "", 1, i % 2);
        unit.abilities.setAbility(MonsterAbilityType::MaxHp, 1e9f);
        unit.refreshParameter();
        unit.setCurHp(1e9f);
        skills.emplace_back(unit, row);
    }
    const auto frame = [&] {
        for (std::size_t i = 0; i < skills.size(); ++i) {
            // The last unit hits the first, as (499 + 1) % 500 = 0. Neighbours in the ring always
            // differ in the i % 2 they were added with, 499 and 0 included.
            skills[i].activate(1, SkillTarget(skills[(i + 1) % skills.size()].body()));
            skills[i].update(0.03f, 0.03f);
        }
    };
    // Runs once uncounted, so that first-time allocations stay out of the average.
    frame();
    const int64_t before = allocationCount();
    for (auto _ : state) frame();
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(allocationCount() - before),
                                                       benchmark::Counter::kAvgIterations);
}
BENCHMARK(BM_SkillHits)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
