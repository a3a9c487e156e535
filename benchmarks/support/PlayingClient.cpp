/*
 * Runs the client against its own server by stepping frames until a guest is playing or a scenario
 * has ended. The constructor sends files to a temporary folder and the login to this server, so it
 * has to come before any scene is loaded.
 */
#include "benchmarks/support/PlayingClient.h"

#include "client/app/modules/ModuleManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/tools/scenarios/TestScenarioBase.h"
#include "client/tools/scenarios/TestScenarioContext.h"
#include "engine/device/Folders.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "tests/support/SampleData.h"
#include "tests/support/client/DeveloperServer.h"
#include "tools/Client/Guest.h"
#include "tools/Client/SampleFiles.h"

namespace game {

PlayingClient::PlayingClient() {
    Folders::useBelow(folder_.path);
    Folders::program = sampleDataDir().parent_path();
    VersionCheckModule::ownLoginServer = server.wire.address();
    useSampleFiles();
}

PlayingClient::~PlayingClient() {
    // Runs again here if the owner has already called it.
    end();
    VersionCheckModule::ownLoginServer.clear();
}

void PlayingClient::start() {
    SceneObject* const object = SceneObject::create("start");
    // Guest must outlive the login scene and the change to the field, since the loop below asks it
    // until the character is playing.
    object->keepAcrossScenes();
    const auto* const guest = object->add<Guest>();
    Scenes::load("LoginScene");
    while (!guest->isPlaying()) FrameLoop::step(0.001f);
    object->destroyNow();
}

void PlayingClient::end() {
    ModuleManager::Release();
    Scenes::clear();
    FrameLoop::step(0);
}

void PlayingClient::run(const char* scenario, const std::shared_ptr<TestScenarioContext>& context) {
    // Lasts only as long as this method.
    const DeveloperServer server;
    // The name must belong to a known component type, because the result of the search is used
    // unchecked.
    TestScenarioBase& test = TestScenarioBase::Create(*ComponentTypes::find(scenario));
    TestScenarioBase::Start(test, {context}, test.CreateTestConfig());
    while (test.IsTesting()) FrameLoop::step(1 / 30.0f);
    TestScenarioBase::Stop(true);
}

} // namespace game
