/*
 * Measures three things about skills: getting one that is already built for its level, finding it
 * in a large table by race and number, and making a copy. All use the same table of 10,000 skills,
 * which skills() makes on its first call.
 */
#include <benchmark/benchmark.h>

#include "core/text/NumberText.h"
#include "data/skills/SkillTable.h"
#include "data/skills/operations/SkillOperation.h"

// Skills at a level: those that were built before, and the building.
namespace game {
namespace {

constexpr int32_t races = 500;
constexpr int32_t skillsOfRace = 20;

RaceType race(int32_t number) {
    return RaceType("Race" + toText(number));
}

const SkillTable& skills() {
    // Made by the first thread that asks, while the others wait. The building for level 5 is part
    // of it, so no thread meets the table half done.
    static const std::unique_ptr<SkillTable> table = [] {
        auto made = std::make_unique<SkillTable>();
        for (int32_t i = 0; i < races * skillsOfRace; ++i) {
            auto skill = std::make_unique<SkillData>();
            // Twenty skills in a row belong to one race: 65 is skill 5 of Race3.
            skill->raceType = race(i / skillsOfRace);
            skill->skillType = i % skillsOfRace;
            skill->oper0 = std::make_shared<SkillOperation>();
            skill->oper0->damageOp = SkillDamageOpData{AttributeType::Fire, 1.5f};
            made->Add(std::move(skill));
        }
        made->OnPostLoadData(true);
        for (const SkillData* skill : made->GetAll()) skill->Build(5);
        return made;
    }();
    return *table;
}

void BM_BuiltSkill(benchmark::State& state) {
    const std::vector<const SkillData*>& ofRace = skills().GetSkills(race(7));
    int32_t i = 0;
    for (auto _ : state) benchmark::DoNotOptimize(ofRace[++i % skillsOfRace]->Build(5));
}
BENCHMARK(BM_BuiltSkill)->ThreadRange(1, 8);

void BM_SkillByLevel(benchmark::State& state) {
    const SkillTable& table = skills();
    std::vector<RaceType> all;
    for (int32_t i = 0; i < races; ++i) all.push_back(race(i));
    int32_t i = 0;
    for (auto _ : state) {
        // 7919 and 10,000 share no factor, so each skill comes up once before the round repeats,
        // far from the one before: 7919, 5838, 3757.
        i = (i + 7919) % (races * skillsOfRace);
        benchmark::DoNotOptimize(table.GetSkillByLevel(all[i / skillsOfRace], i % skillsOfRace, 5));
    }
}
BENCHMARK(BM_SkillByLevel);

void BM_BuildSkill(benchmark::State& state) {
    const SkillData& skill = *skills().GetSkill(race(7), 3);
    for (auto _ : state) benchmark::DoNotOptimize(skill.Clone());
}
BENCHMARK(BM_BuildSkill);

} // namespace
} // namespace game
