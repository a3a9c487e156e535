#include <benchmark/benchmark.h>

#include "battle/world/NavPath.h"
#include "benchmarks/support/Allocations.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "sync/SynchronizerMem.h"
#include "tests/support/DrawnField.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestBattle.h"

// Frames of a battle with many units.
namespace game {
namespace {

constexpr float frame = 1 / 30.0f;

// Allocations are counted for each frame.
void measureFrames(benchmark::State& state, BattleWorld& world) {
    int64_t now = 0;
    world.update(frame, now);
    const int64_t before = allocationCount();
    for (auto _ : state) world.update(frame, now += 333'333);
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(allocationCount() - before),
                                                       benchmark::Counter::kAvgIterations);
}

void BM_Frame(benchmark::State& state) {
    TestBattle battle;
    for (int64_t i = 0; i < state.range(0); ++i) {
        Monster& unit = battle.add(i % 2 == 0 ? Uid::PC : Uid::AI);
        unit.abilities.setAbility(MonsterAbilityType::MaxHp, 1000);
        unit.refreshParameter(); // wounded, so that it regenerates
    }
    measureFrames(state, battle.world);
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

// Units that walk to a target far away, or in a direction. They slide along the walls at the edge.
void BM_WalkingFrame(benchmark::State& state) {
    const SampleData data;
    const std::string row(64, '0');
    const DrawnField field(std::vector<std::string_view>(64, row));
    TestBattle battle(field.data);
    NavPath path;
    path.paths = {{60, 0, 1e6f}};
    for (int32_t i = 0; i < 500; ++i) {
        Monster& unit = battle.add(Uid::AI, "Wolf");
        unit.setPos({static_cast<float>(i % 60) + 0.5f, 0, static_cast<float>(i / 60) + 0.5f});
        unit.SetMoveSpeed(2);
        if (state.range(0) == 0) {
            unit.selectMoveToTarget(SkillTarget(path.target()), 0, &path);
        } else {
            unit.setMoveDir(static_cast<int8_t>(i % 16));
        }
    }
    measureFrames(state, battle.world);
}
BENCHMARK(BM_WalkingFrame)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

// A unit with twenty skills and ten items.
std::shared_ptr<MonsterInfo> hero() {
    auto info = std::make_shared<MonsterInfo>();
    info->Id = Uid::genMon(Uid::PC);
    info->level = 50;
    for (int32_t i = 0; i < 20; ++i) {
        MonsterSkillInfo skill;
        skill.skillType = i;
        info->skillInfos.edit().push_back(skill);
    }
    info->items = std::make_shared<MonsterInfo::Items>();
    for (uint64_t id = 1; id <= 10; ++id) {
        auto item = std::make_shared<ItemSchema>();
        item->id = id;
        info->items->push_back(std::move(item));
    }
    return info;
}

// A whole unit, against its description alone.
void BM_WriteUnit(benchmark::State& state) {
    TestBattle battle;
    Monster unit(battle.world);
    unit.init(hero(), 0, {}, 0);
    for (auto _ : state) benchmark::DoNotOptimize(Entity::Write(unit));
}
BENCHMARK(BM_WriteUnit);

void BM_WriteDescription(benchmark::State& state) {
    const auto info = hero();
    for (auto _ : state) benchmark::DoNotOptimize(SynchronizerMem::Save(*info));
}
BENCHMARK(BM_WriteDescription);

} // namespace
} // namespace game
