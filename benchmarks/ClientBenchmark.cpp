#include <benchmark/benchmark.h>

#include "client/app/status/VersionCheckModule.h"
#include "client/login/LoginModule.h"
#include "core/log/Logger.h"
#include "data/framework/Data.h"
#include "engine/device/Folders.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"
#include "server/LoopbackServer.h"
#include "tests/support/SampleData.h"
#include "tests/support/TempFolder.h"
#include "tools/Client/SampleFiles.h"
#include "tools/Client/StartPanel.h"

namespace game {
namespace {

// The client's program on a device of its own, without a window and scenes.
class Client {
public:
    Client() {
        EngineConsoleOutput::showLog = false;
        Folders::useBelow(folder_.path);
        Folders::program = sampleDataDir().parent_path();
        VersionCheckModule::testLoginServer = server.address();
        Scenes::source = [](const std::string&) { return std::unique_ptr<SceneSource>(); };
    }
    ~Client() {
        end();
        Scenes::source = Templates::scene;
        VersionCheckModule::testLoginServer.clear();
        EngineConsoleOutput::showLog = true;
    }

    void start() {
        useSampleFiles();
        auto* panel = SceneObject::create("start")->add<StartPanel>();
        panel->object()->keepAcrossScenes();
        while (!panel->ready()) FrameLoop::step(0.001f);
        panel->object()->destroyNow();
    }
    void end() {
        ModuleManager::Release();
        Scenes::clear();
        Data::Clear();
        FrameLoop::step(0);
    }

    LoopbackServer server;

private:
    const TempFolder folder_;
};

// Until the player is signed in: settings, tables, modules, options, both servers.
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
