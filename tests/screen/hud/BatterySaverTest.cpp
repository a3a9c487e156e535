/*
 * Enters the battery saving mode and looks at its screen twice, first untouched and then with the
 * pointer held down.
 */
#include "client/app/modules/ModuleManager.h"
#include "client/platform/BatterySaver.h"
#include "engine/device/Input.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

TEST(BatterySaver, ShowsAClockAndTheGameBehindAFinger) {
    PlayedField play("Village");
    const TestTexts texts;
    ModuleManager::instance().start(ModuleManager::AddModule<BatterySaver>());
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    // Set before the mode is entered, so that its first picture already has this level.
    Device::batteryLevel = 0.7f;
    BatterySaver::Instance->EnterSaveMode();
    play.client.frames(4);
    window.look("saving");
    Input::press(Key::pointer);
    play.client.frames(2);
    window.look("saving-touched");
    // The level is shared by the whole program, so it is put back for the tests that follow.
    Device::batteryLevel = 1;
}

} // namespace
} // namespace game
