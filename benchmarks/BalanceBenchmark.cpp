/*
 * Times a battle of the balance tool, world and views together, in the tool's own scene. Two sides
 * of fifty are set up, the fight is let loose, and then whole frames of the engine are stepped.
 */
#include <benchmark/benchmark.h>

#include "battle/monsters/Monster.h"
#include "battle/monsters/MonsterGenerator.h"
#include "battle/world/BattleWorld.h"
#include "client/tools/balance/BalanceGrid.h"
#include "client/tools/balance/BalanceMonsterSpawn.h"
#include "client/tools/balance/BalanceTeamControl.h"
#include "client/tools/sandbox/OfflineBattle.h"
#include "data/field/spawns/SpawnInfoData.h"
#include "tests/support/OfflineScene.h"

namespace game {
namespace {

// A minute in which a hundred units fight by themselves, with their views. Nobody dies.
void BM_BalanceMinute(benchmark::State& state) {
    OfflineScene scene("Balance");
    BalanceTeamControl& control = *Scenes::find<BalanceTeamControl>();
    if (!scene.engine.soon([&] { return control.battle(); })) return state.SkipWithError("no battle");
    OfflineBattle& battle = *control.battle();
    const char* const races[] = {"Crusader", "ShadowArrow", "DarkWizard", "Wolf", "GoblinArcher"};
    for (const int32_t side : {2, 3}) {
        BalanceGrid grid({15, 0, side == 2 ? 12.0f : 34.0f});
        for (int32_t i = 0; i < 50; ++i) {
            SpawnInfoData spawn;
            // Ten of each race per side, as i % 5 goes through the five names.
            spawn.race = RaceType(races[i % 5]);
            battle
                .add(MonsterGenerator::generateSpawn(0, Uid::genMon(Uid::AI), spawn, 10), side, grid.GetPos())
                .immortal = true;
        }
    }
    BalanceMonsterSpawn::letFight(battle);
    scene.engine.frames(60);
    for (auto _ : state) {
        // 1800 frames of 1/30 s make the minute. A second iteration goes on where the first ended,
        // with the same units, since they are immortal.
        for (int frame = 0; frame < 60 * 30; ++frame) FrameLoop::step(1 / 30.0f);
    }
}
BENCHMARK(BM_BalanceMinute)->Unit(benchmark::kMillisecond)->Iterations(2);

} // namespace
} // namespace game
