#include <benchmark/benchmark.h>

#include "battle/world/NavPath.h"
#include "benchmarks/support/Allocations.h"
#include "tests/support/DrawnField.h"
#include "tests/support/TestBattle.h"

// Frames of a battle with many units.
namespace game {
namespace {

constexpr float frame = 1 / 30.0f;

// Allocations are counted for each frame.
void BM_Frame(benchmark::State& state) {
    TestBattle battle;
    for (int64_t i = 0; i < state.range(0); ++i) {
        Monster& unit = battle.add(i % 2 == 0 ? Uid::PC : Uid::AI);
        unit.abilities.setAbility(MonsterAbilityType::MaxHp, 1000);
        unit.refreshParameter(); // wounded, so that it regenerates
    }
    int64_t now = 0;
    battle.world.update(frame, now);
    const int64_t before = allocationCount();
    for (auto _ : state) battle.world.update(frame, now += 333'333);
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(allocationCount() - before),
                                                       benchmark::Counter::kAvgIterations);
}
BENCHMARK(BM_Frame)->Arg(500)->Unit(benchmark::kMicrosecond);

// Walks from one place to another in a large field.
struct Walker : Entity {
    Walker(BattleWorld& world, uint64_t uid) : Entity(world), uid(uid) {}
    EntityType entityType() const override { return EntityType::Flag; }
    uint64_t getUid() const override { return uid; }
    void update(float deltaTime, int64_t) override {
        if (path.isArrived(idx)) {
            path.build(world, getPos(),
                       {world.getRandom().Next(0.0f, 256.0f), 0, world.getRandom().Next(0.0f, 256.0f)});
            idx = 0;
        }
        setPos(path.move(5 * deltaTime, getPos(), idx, world));
    }
    const uint64_t uid;
    NavPath path;
    int32_t idx = 0;
};

void BM_WalkingFrame(benchmark::State& state) {
    const std::string row(256, '0');
    const DrawnField field(std::vector<std::string_view>(256, row));
    BattleWorld world(field.data);
    for (int64_t uid = 1; uid <= state.range(0); ++uid) world.addEntity(std::make_shared<Walker>(world, uid));
    for (int32_t i = 0; i < 100; ++i) world.update(frame, i);
    const int64_t before = allocationCount();
    for (auto _ : state) world.update(frame, 0);
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(allocationCount() - before),
                                                       benchmark::Counter::kAvgIterations);
}
BENCHMARK(BM_WalkingFrame)->Arg(500)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
