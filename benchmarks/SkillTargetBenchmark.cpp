/*
 * Times how a skill finds its targets in a crowd, next to a plain pass over the same positions
 * that serves as the floor. Crowd fills a battle with units on a grid; BM_AreaSearch puts one of
 * them in the middle as the caster and repeats one search, for a circle, a box or an arc. The
 * crowd is built before the loop over state, so its cost stays out of the times.
 */
#include <benchmark/benchmark.h>

#include "battle/skills/Skill.h"
#include "battle/world/ClientMonsterList.h"
#include "benchmarks/support/Allocations.h"
#include "data/field/FieldInfoTable.h"
#include "data/framework/Data.h"
#include "data/skills/SkillData.h"
#include "tests/support/battle/TestBattle.h"

// Searches for the targets of a skill among 500 units on a square of 100 m.
namespace game {
namespace {

struct Crowd {
    Crowd() {
        Data::SetTable(typeid(FieldInfoTable), std::make_unique<FieldInfoTable>());
        battle.world.setMonsterList(std::make_shared<ClientMonsterList>(battle.world));
        for (int32_t i = 0; i < 500; ++i) {
            // Odd and even units are on different sides. Columns stand 4 m apart and rows 5 m:
            // unit 262 gets column 12 and row 10, so x = 48 and z = 50.
            units.push_back(&battle.add(Uid::AI, "", 1, i % 2));
            units.back()->setCurHp(100);
            units.back()->setPos({static_cast<float>(i % 25 * 4), 0, static_cast<float>(i / 25 * 5)});
        }
    }
    TestBattle battle;
    std::vector<Monster*> units;
};

// What any search must do: look at where everybody is.
void BM_ScanPositions(benchmark::State& state) {
    const Crowd crowd;
    const Vector3 pos{50, 0, 50};
    for (auto _ : state) {
        int32_t near = 0;
        for (Entity& entity : crowd.battle.world.getEntities()) {
            const Monster* const unit = entity.asMonster();
            // An entity that is no monster adds 0. The limit is squared, 100 for 10 m, which saves
            // a root.
            near += unit && (unit->getPos() - pos).sqrMagnitude() <= 100;
        }
        benchmark::DoNotOptimize(near);
    }
}
BENCHMARK(BM_ScanPositions);

void BM_AreaSearch(benchmark::State& state, MonsterSkillRangeType rangeType, float width, float height) {
    Crowd crowd;
    const auto row = std::make_shared<SkillData>();
    row->rangeType = rangeType;
    row->applyAreaWidth = width;
    row->applyAreaHeight = height;
    Monster& caster = *crowd.units[0];
    caster.setPos({50, 0, 50});
    Skill skill(caster, row);
    const SkillTarget target(crowd.units[1]);
    Skill::Targets& found = Skill::allocTmpTargetList();
    // Read after the list is taken, so the counter holds just what the searches allocate, averaged
    // over the iterations.
    const int64_t before = allocationCount();
    for (auto _ : state) skill.getSkillTargetMobs(caster, target, true, 0, found);
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(allocationCount() - before),
                                                       benchmark::Counter::kAvgIterations);
    state.counters["found"] = static_cast<double>(found.size());
}
BENCHMARK_CAPTURE(BM_AreaSearch, circle, MonsterSkillRangeType::MultiTargetInCircle, 10, 0);
BENCHMARK_CAPTURE(BM_AreaSearch, box, MonsterSkillRangeType::MultiTargetInBox, 4, 15);
BENCHMARK_CAPTURE(BM_AreaSearch, arc, MonsterSkillRangeType::Arc, 10, 90);

} // namespace
} // namespace game
