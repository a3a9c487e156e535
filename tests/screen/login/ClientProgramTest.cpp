/*
 * Starts the client from sample files, waits for its panel to be ready and takes a picture of the
 * first scene.
 */
#include "client/app/modules/ModuleManager.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/SampleData.h"
#include "tools/Client/SampleFiles.h"
#include "tools/Client/SamplePanel.h"

namespace game {
namespace {

TEST(ClientProgram, StartsItsModulesAndShowsTheFirstScene) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    Folders::program = sampleDataDir().parent_path();
    useSampleFiles();
    auto* panel = SceneObject::create("start")->add<SamplePanel>();
    // The panel's object has to survive the change of scene, as ready() is still asked afterwards.
    panel->object()->keepAcrossScenes();
    EXPECT_TRUE(engine.until([&] { return panel->ready(); }, 10));
    engine.frames(2);
    window.look("start");
    // The modules are static and would otherwise stay for later tests.
    ModuleManager::Release();
}

} // namespace
} // namespace game
