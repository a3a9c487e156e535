/*
 * Follows the frame rate display through its switch: turning it on shows nothing until the next
 * battle stage begins, while turning it off removes the display within a frame and clears the
 * saved setting.
 */
#include "client/tools/MiscModule.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/net/GameClient.h"
#include "data/field/FieldData.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(MiscModule, ShowsTheFrameRateUntilItIsSwitchedOff) {
    TestEngine engine;
    Folders::program = sampleDataDir().parent_path();
    // The ping is static and may hold a value from another test; the text expected below ends in
    // "0 ms".
    GameClient::lastPing = 0;
    SceneObject::create("scene")->add<Component>()->start(ModuleManager::AddModule<MiscModule>());
    ModuleManager::OnBattleStageInit(FieldData());
    EXPECT_FALSE(Scenes::find<HUDFPS>());
    MiscModule::Instance->ToggleFPS();
    ModuleManager::OnBattleStageInit(FieldData());
    ASSERT_EQ(Scenes::all<HUDFPS>().size(), 1u);
    engine.frames(32);
    EXPECT_THAT(Scenes::find<HUDFPS>()->text->text, testing::EndsWith(" FPS  0 ms"));
    MiscModule::Instance->ToggleFPS();
    engine.frames(1);
    EXPECT_FALSE(Scenes::find<HUDFPS>());
    EXPECT_FALSE(ClientSaveData::ShowFPS.get());
}

} // namespace
} // namespace game
