#include <benchmark/benchmark.h>

#include "client/app/modules/ModuleManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/login/LoginFlow.h"
#include "client/tools/scenarios/TestScenarioBase.h"
#include "client/tools/scenarios/TestScenarioContext.h"
#include "core/log/Logger.h"
#include "engine/device/Folders.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "server/GameServer.h"
#include "server/subjects/Managers.h"
#include "tests/support/SampleData.h"
#include "tests/support/TempFolder.h"
#include "tools/Client/Guest.h"
#include "tools/Client/SampleFiles.h"

namespace game {
namespace {

// The client's program on a device of its own, without a window, with a server in the same process.
class Client {
public:
    Client() {
        EngineConsoleOutput::showLog = false;
        Folders::useBelow(folder_.path);
        Folders::program = sampleDataDir().parent_path();
        VersionCheckModule::ownLoginServer = server.wire.address();
        useSampleFiles();
    }
    ~Client() {
        end();
        VersionCheckModule::ownLoginServer.clear();
        EngineConsoleOutput::showLog = true;
    }

    // From the title screen until the character stands in his field.
    void start() {
        SceneObject* const object = SceneObject::create("start");
        object->keepAcrossScenes();
        const auto* const guest = object->add<Guest>();
        Scenes::load("LoginScene");
        while (!guest->isPlaying()) FrameLoop::step(0.001f);
        object->destroyNow();
    }
    void end() {
        ModuleManager::Release();
        Scenes::clear();
        FrameLoop::step(0);
    }

    GameServer server;

private:
    const TempFolder folder_;
};

void BM_StartClient(benchmark::State& state) {
    Client client;
    client.start(); // makes the pack of the tables, once on each device
    for (auto _ : state) {
        state.PauseTiming();
        client.end();
        state.ResumeTiming();
        client.start();
    }
}
BENCHMARK(BM_StartClient)->Unit(benchmark::kMillisecond);

// From the choice of an account to the list of characters.
void BM_SignIn(benchmark::State& state) {
    const Client client;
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
    Client client;
    client.start();
    for (auto _ : state) FrameLoop::step(0.016f);
}
BENCHMARK(BM_IdleClient);

// Testers let a new character fight for three minutes, in steps as long as a player's frames.
void BM_ThreeMinutesOfAutoBattle(benchmark::State& state) {
    Client client;
    isForDevelopers = true;
    client.start();
    const auto run = [](const char* name, int32_t time) {
        TestScenarioBase& scenario = TestScenarioBase::Create(*ComponentTypes::find(name));
        const auto context = std::make_shared<TestScenarioContext>();
        context->testTime = time;
        TestScenarioBase::Start(scenario, {context}, scenario.CreateTestConfig());
        while (scenario.IsTesting()) FrameLoop::step(1 / 30.0f);
        return context->died;
    };
    run("TestScenario_MoveToAutoBattleField", 0);
    for (auto _ : state) state.counters["deaths"] = run("TestScenario_AutoBattle", 180);
    TestScenarioBase::Stop(true);
    isForDevelopers = false;
}
BENCHMARK(BM_ThreeMinutesOfAutoBattle)->Unit(benchmark::kSecond)->Iterations(1);

} // namespace
} // namespace game
