/*
 * Times a simulated minute of a fight between two teams of 50 on an offline client. addTeam sets
 * up each side, letFight starts them, and the loop then advances the battle and the frames by
 * hand. The clock handler, the session, the scenes and the modules are shared by the whole
 * process, so they are set up before the battle and taken down after it.
 */
#include <benchmark/benchmark.h>

#include "battle/monsters/Monster.h"
#include "battle/monsters/MonsterGenerator.h"
#include "battle/world/BattleWorld.h"
#include "client/app/modules/ModuleManager.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/scenes/TestBattleSceneParam.h"
#include "client/net/SyncedClock.h"
#include "client/net/session/Session.h"
#include "client/tools/balance/BalanceGrid.h"
#include "client/tools/balance/BalanceMonsterSpawn.h"
#include "client/tools/sandbox/OfflineBattle.h"
#include "client/tools/sandbox/OfflineClient.h"
#include "data/field/spawns/SpawnInfoData.h"
#include "engine/device/Folders.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

void addTeam(OfflineBattle& battle, int32_t side, const Vector3& place) {
    const char* const races[] = {"Crusader", "ShadowArrow", "DarkWizard", "Wolf", "GoblinArcher"};
    BalanceGrid grid(place);
    for (int32_t i = 0; i < 50; ++i) {
        SpawnInfoData spawn;
        // Ten of each race, in turn.
        spawn.race = RaceType(races[i % 5]);
        const auto info = MonsterGenerator::generateSpawn(0, Uid::genMon(Uid::AI), spawn, 10);
        battle.add(info, side, grid.GetPos()).immortal = true;
    }
}

// A minute in which a hundred units fight by themselves, with their views. Nobody dies.
void BM_BalanceMinute(benchmark::State& state) {
    const SampleData data;
    Folders::program = sampleDataDir().parent_path();
    const int clock =
        FrameLoop::readingInput.add([] { SyncedClock::instance()->setRealTime(FrameLoop::realTime()); });
    OfflineClient::begin();
    Session::init().teamInfo = std::make_shared<TeamInfo>();
    SceneObject* const stage = SceneObject::create("stage");
    stage->add<Component>()->start(ModuleManager::AddModule<BattleResourcePool>());
    {
        // The inner block ends the battle before the scenes, modules and session around it are
        // released.
        OfflineBattle battle(OfflineClient::addGround("WolfMeadow"), *stage->add<TestBattleSceneParam>(),
                             stage);
        addTeam(battle, 2, {15, 0, 12});
        addTeam(battle, 3, {15, 0, 34});
        BalanceMonsterSpawn::letFight(battle);
        for (auto _ : state) {
            // 1,800 frames of 1/30 s make 60 s. The next iteration goes on with the same battle,
            // not with a new one.
            for (int frame = 0; frame < 60 * 30; ++frame) {
                battle.update();
                FrameLoop::step(1 / 30.0f);
            }
        }
        int hurt = 0;
        for (Entity& each : battle.world().getEntities()) {
            // A monster below half its health counts as 1. As nobody can die, this is the sign
            // that the teams met and did not stand idle.
            hurt += each.asMonster() && each.asMonster()->getCurHpRatio() < 0.5f;
        }
        if (hurt < 10) state.SkipWithError("hardly anybody has fought");
    }
    FrameLoop::readingInput.remove(clock);
    Scenes::clear();
    FrameLoop::step(0);
    ModuleManager::Release();
    Session::release();
}
BENCHMARK(BM_BalanceMinute)->Unit(benchmark::kMillisecond)->Iterations(2);

} // namespace
} // namespace game
