/*
 * Times three things: working out all abilities anew, putting a buff on and taking it off, and a
 * frame of a battle in which many units are hit. The first two work on a lone ability context
 * without a world, the last on a whole TestBattle. Each has the sample data loaded before it makes
 * its units.
 */
#include <benchmark/benchmark.h>

#include "battle/skills/Skill.h"
#include "benchmarks/support/Allocations.h"
#include "data/combat/DamageInfo.h"
#include "data/states/IMutableBuffDebuff.h"
#include "data/states/MonsterStateType.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/SampleData.h"
#include "tests/support/battle/TestBattle.h"

// Abilities of a unit when a buff changes them, and a frame with many units.
namespace game {
namespace {

const SampleData& sampleData() {
    // Made at the first call and kept, so that the loading does not recur when the library calls a
    // benchmark function again to find its number of iterations.
    static const SampleData data;
    return data;
}

struct Buff : IMutableBuffDebuff {
    explicit Buff(std::initializer_list<MonsterAbilityType> types) {
        for (const MonsterAbilityType type : types) {
            SkillBuffUnit& unit = list.edit().emplace_back();
            unit.abilityType = type;
            unit.amount = Amount::Rate(0.1f);
        }
    }
    const List<SkillBuffUnit>& units() const override { return list; }
    List<SkillBuffUnit> list;
};

MonsterAbilityContext crusader() {
    // The result is dropped; the call makes sure that the data is loaded before Init runs.
    sampleData();
    const auto info = std::make_shared<MonsterInfo>();
    info->raceType = RaceType("Crusader");
    info->level = 20;
    MonsterAbilityContext abilities;
    abilities.Init(info);
    return abilities;
}

void BM_AllAbilities(benchmark::State& state) {
    MonsterAbilityContext abilities = crusader();
    for (auto _ : state) abilities.recalcAbilities();
}
BENCHMARK(BM_AllAbilities);

// Half an iteration is one change. Five other buffs are at work.
void changeBuff(benchmark::State& state, std::initializer_list<MonsterAbilityType> types) {
    MonsterAbilityContext abilities = crusader();
    const std::vector<Buff> others(5, Buff({MonsterAbilityType::PhysicalAttack, MonsterAbilityType::MaxHp}));
    for (const Buff& other : others) abilities.addMutableBuffDebuff(other);
    const Buff buff(types);
    for (auto _ : state) {
        abilities.addMutableBuffDebuff(buff);
        // Undoes the line above, so each iteration starts from the same five buffs.
        abilities.removeMutableBuffDebuff("", 0, buff);
    }
    state.SetItemsProcessed(state.iterations() * 2);
}
void BM_ChangeBuff(benchmark::State& state) {
    changeBuff(state, {MonsterAbilityType::PhysicalAttack, MonsterAbilityType::CriticalChance});
}
BENCHMARK(BM_ChangeBuff);
void BM_ChangeBuffOfBaseAbility(benchmark::State& state) {
    changeBuff(state, {MonsterAbilityType::Strength});
}
BENCHMARK(BM_ChangeBuffOfBaseAbility);

// 500 units with five states each, of which a hundred are hit.
void BM_FrameOfHits(benchmark::State& state) {
    sampleData();
    TestBattle battle;
    std::vector<Monster*> units;
    for (int32_t i = 0; i < 500; ++i) {
        Monster& unit = battle.add(i % 2 == 0 ? Uid::PC : Uid::AI, i % 2 == 0 ? "Crusader" : "Wolf", 20);
        for (int32_t n = 0; n < 5; ++n)
            unit.addLegacyState(n, MonsterStateType::Growth, true, Buff({MonsterAbilityType::MaxHp}).list, -1,
                                nullptr);
        units.push_back(&unit);
    }
    int64_t frame = 0;
    const auto run = [&] {
        for (int32_t i = 0; i < 100; ++i) {
            // The indices differ by 6 * i + 1, an odd number, and 500 is even, so one is even and
            // the other odd: no unit hits itself, and a crusader always meets a wolf. For frame 0
            // and i = 99 they are 99 and 694 % 500 = 194.
            Monster &attacker = *units[(frame + i) % 500], &target = *units[(frame + i * 7 + 1) % 500];
            DamageInfo hit(AttributeType::Physical, 1, false, false);
            target.calcTakingDamage(&attacker, 20, hit);
            // Replaces the computed damage: the calculation is timed, but a hit takes so little
            // that the units last for many frames.
            hit.dmg = 0.001f;
            target.takeDamage(&attacker, hit, true, true);
        }
        battle.world.update(1 / 30.0f, ++frame);
    };
    // Keeps what is allocated only in the first frames out of the count.
    for (int32_t i = 0; i < 100; ++i) run();
    const int64_t before = allocationCount();
    for (auto _ : state) run();
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(allocationCount() - before),
                                                       benchmark::Counter::kAvgIterations);
}
BENCHMARK(BM_FrameOfHits)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
