/*
 * Times the frames of battles with many units, and the writing of one unit to bytes. Each battle
 * benchmark sets up a world and hands it to measureFrames, which updates it again and again. The
 * worlds hold units that regenerate, bare walkers with little more than a path, or full monsters
 * that walk, so the figures can be set against each other. The two writing benchmarks share
 * measureWriting in the same way.
 */
#include <benchmark/benchmark.h>

#include "battle/world/NavPath.h"
#include "benchmarks/support/Allocations.h"
#include "data/characters/ChrTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/skills/SkillTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "sync/SynchronizerMem.h"
#include "tests/support/SampleData.h"
#include "tests/support/battle/DrawnField.h"
#include "tests/support/battle/TestBattle.h"

// Frames of a battle with many units.
namespace game {
namespace {

constexpr float frame = 1 / 30.0f;

// Allocations are counted for each frame.
void measureFrames(benchmark::State& state, BattleWorld& world) {
    int64_t now = 0;
    // One frame runs before the count starts, so the allocations of a first update are left out.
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
        // An empty path counts as arrived, so the first update already looks for a way. If none is
        // found, the walker stays where it is and tries another place in the next frame.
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
    // All 256 rows are views of the one string, which therefore has to outlive them.
    const DrawnField field(std::vector<std::string_view>(256, row));
    BattleWorld world(field.data);
    for (int64_t uid = 1; uid <= state.range(0); ++uid) world.addEntity(std::make_shared<Walker>(world, uid));
    // Each walker looks for its first way at once, a burst that these frames keep out of the
    // measurement.
    for (int32_t i = 0; i < 100; ++i) world.update(frame, i);
    measureFrames(state, world);
}
BENCHMARK(BM_WalkingFrame)->Arg(500)->Unit(benchmark::kMicrosecond);

// Units that walk from one place to the next.
void BM_WalkingUnits(benchmark::State& state) {
    auto races = std::make_unique<ChrTable>();
    auto wolf = std::make_unique<ChrData>();
    wolf->id = RaceType("Wolf");
    wolf->moveSpeed2 = 1;
    races->Add(std::move(wolf));
    // A table with the wolf alone, set before the first wolf is added.
    Data::SetTable(typeid(ChrTable), std::move(races));
    const std::string row(256, '0');
    const DrawnField field(std::vector<std::string_view>(256, row));
    TestBattle battle(field.data);
    NavPath path;
    // One point is enough: walkOn overwrites it for each unit instead of making a new path.
    path.paths.resize(1);
    const auto walkOn = [&](Monster& unit) {
        MersenneTwister& random = battle.world.getRandom();
        path.paths[0] = {random.Next(0.0f, 256.0f), 0, random.Next(0.0f, 256.0f)};
        unit.selectMoveToTarget(SkillTarget(path.paths[0]), 0, &path);
    };
    // Whoever stops is sent on at once, so the units keep walking as long as frames are measured.
    battle.world.events.onMonsterStop.add([&](Monster& unit, const Vector3&) { walkOn(unit); });
    for (int64_t i = 0; i < state.range(0); ++i) {
        Monster& unit = battle.add(Uid::AI, "Wolf");
        unit.SetMoveSpeed(5);
        // The handler above runs only when a unit stops, so the first walk is begun here.
        walkOn(unit);
    }
    measureFrames(state, battle.world);
}
BENCHMARK(BM_WalkingUnits)->Arg(500)->Unit(benchmark::kMicrosecond);

// A crusader of the sample game with all its skills and ten items. Units leave out what the tables lack.
std::shared_ptr<MonsterInfo> hero() {
    auto info = std::make_shared<MonsterInfo>();
    info->Id = Uid::genMon(Uid::PC);
    info->raceType = RaceType("Crusader");
    info->level = 50;
    for (const SkillData* const skill : Data::SkillTable()->GetSkills(info->raceType)) {
        info->skillInfos.edit().push_back(MonsterSkillInfo{skill->skillType, 1});
    }
    for (const ItemData* const row : Data::ItemTable()->GetAll()) {
        if (info->items->size() == 10) break;
        info->items->push_back(ItemSchema::createTmp(static_cast<int32_t>(row->id)));
    }
    return info;
}

template <class Write>
void measureWriting(benchmark::State& state, Write write) {
    for (auto _ : state) benchmark::DoNotOptimize(write());
    // Writes once more outside the timing, only to learn the size.
    state.counters["bytes"] = static_cast<double>(write().size());
}

// A whole unit, against its description alone.
void BM_WriteUnit(benchmark::State& state) {
    // Has to come first, as hero() reads the skill and item tables.
    const SampleData data;
    TestBattle battle;
    Monster unit(battle.world);
    unit.init(hero(), 0, {}, 0);
    measureWriting(state, [&] { return Entity::Write(unit); });
}
BENCHMARK(BM_WriteUnit);

void BM_WriteDescription(benchmark::State& state) {
    const SampleData data;
    const auto info = hero();
    constexpr int32_t bufSize = 4096; // as for a unit
    measureWriting(state, [&] { return SynchronizerMem::Save(*info, bufSize); });
}
BENCHMARK(BM_WriteDescription);

} // namespace
} // namespace game
