#include <benchmark/benchmark.h>

#include "client/app/modules/ModuleManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/login/LoginFlow.h"
#include "client/net/session/Session.h"
#include "core/log/Logger.h"
#include "data/framework/Data.h"
#include "engine/device/Folders.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "server/GameServer.h"
#include "tests/support/SampleData.h"
#include "tests/support/TempFolder.h"
#include "tools/Client/SampleFiles.h"

namespace game {
namespace {

// The client's program on a device of its own, without a window. Its player is known there as a guest.
class Client {
public:
    Client() {
        EngineConsoleOutput::showLog = false;
        Folders::useBelow(folder_.path);
        Folders::program = sampleDataDir().parent_path();
        VersionCheckModule::testLoginServer = server.wire.address();
        ClientSaveData::PlatformLoginType.set(static_cast<int32_t>(AccountType::Guest));
        useSampleFiles();
    }
    ~Client() {
        end();
        VersionCheckModule::testLoginServer.clear();
        EngineConsoleOutput::showLog = true;
    }

    void start() {
        ClientSaveData::PlatformAutoLogin.set(true);
        Scenes::load("LoginScene");
        while (!LoginModule::Instance || !LoginModule::Instance->user()) FrameLoop::step(0.001f);
    }
    static void end() {
        ModuleManager::Release();
        Scenes::clear();
        Session::release();
        Data::Clear();
        FrameLoop::step(0);
    }

    GameServer server;

private:
    const TempFolder folder_;
};

// Settings, tables and modules, up to the choice of a server.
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

// A frame in which nothing comes, with all modules and both connections.
void BM_IdleClient(benchmark::State& state) {
    Client client;
    client.start();
    LoopbackServer global;
    GameClient& connections = *LoginModule::Instance->gameClient;
    connections.Connect(true, global.address());
    while (!connections.IsConnected(true)) FrameLoop::step(0.001f);
    for (auto _ : state) FrameLoop::step(0.001f);
}
BENCHMARK(BM_IdleClient);

} // namespace
} // namespace game
