#include <benchmark/benchmark.h>

#include "benchmarks/support/PlayingClient.h"
#include "client/app/modules/ModuleManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/login/LoginFlow.h"
#include "client/tools/scenarios/TestScenarioContext.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

void BM_StartClient(benchmark::State& state) {
    PlayingClient client;
    client.start(); // makes the pack of the tables, once on each device
    for (auto _ : state) {
        state.PauseTiming();
        client.end();
        state.ResumeTiming();
        client.start();
    }
}
BENCHMARK(BM_StartClient)->Unit(benchmark::kMillisecond);

// Signs in: from the choice of an account to the list of characters.
void BM_SignIn(benchmark::State& state) {
    const PlayingClient client;
    const SampleData data; // for the server
    auto& starter = *SceneObject::create("start")->add<Component>();
    starter.start(ModuleManager::AddModule<VersionCheckModule>());
    starter.start(ModuleManager::AddModule<LoginModule>());
    for (auto _ : state) {
        const auto flow = std::make_shared<LoginFlow>(*LoginModule::Instance);
        bool runs = true;
        flow->OnComplete([&](bool success) {
            if (!success) state.SkipWithError("refused");
            runs = false;
        });
        flow->SelectLogin(AccountType::Guest);
        flow->SetContinueLoginProcess();
        flow->SelectGameServer(1);
        starter.start(flow->StartLogin());
        while (runs) FrameLoop::step(0.001f);
    }
}
BENCHMARK(BM_SignIn)->Unit(benchmark::kMillisecond);

// A frame of a character who stands about.
void BM_IdleClient(benchmark::State& state) {
    PlayingClient client;
    client.start();
    for (auto _ : state) FrameLoop::step(0.016f);
}
BENCHMARK(BM_IdleClient);

// Testers let a new character fight for three minutes, in steps as long as a player's frames.
void BM_ThreeMinutesOfAutoBattle(benchmark::State& state) {
    PlayingClient client;
    client.start();
    const auto context = std::make_shared<TestScenarioContext>();
    client.run("TestScenario_MoveToAutoBattleField", context);
    context->testTime = 180;
    for (auto _ : state) client.run("TestScenario_AutoBattle", context);
    state.counters["deaths"] = context->died;
}
BENCHMARK(BM_ThreeMinutesOfAutoBattle)->Unit(benchmark::kSecond)->Iterations(1);

} // namespace
} // namespace game
