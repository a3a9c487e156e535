/*
 * Loads a developer scene, waits for its battle, lets it run for a number of frames and takes a
 * picture. The window is made only after that, so where there is no display the start of the
 * battle is still tested and just the picture is skipped.
 */
#include "client/tools/balance/BalanceTeamControl.h"
#include "client/tools/sandbox/OfflineBattle.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/client/OfflineScene.h"

namespace game {
namespace {

// What developers see of a skill whose numbers they have changed.
TEST(OfflineScenes, ShowAHeroWithHisSkills) {
    OfflineScene scene("Sandbox");
    const auto& sandbox = *Scenes::find<Sandbox::TestGame>();
    ASSERT_TRUE(scene.engine.soon([&] { return sandbox.battle(); }));
    scene.engine.frames(90);
    TestWindow window(scene.engine);
    if (!window) GTEST_SKIP() << "no display";
    window.show(2);
    window.look("sandbox");
}

TEST(OfflineScenes, ShowTwoTeams) {
    OfflineScene scene("Balance");
    const auto& control = *Scenes::find<BalanceTeamControl>();
    ASSERT_TRUE(scene.engine.soon([&] { return control.battle(); }));
    scene.engine.frames(5);
    // The monster must be there before the fight; the 120 frames then let the battle get going.
    scene.engine.click(control.btnCreateMonster);
    scene.engine.click(control.btnFightMonster);
    scene.engine.frames(120);
    TestWindow window(scene.engine);
    if (!window) GTEST_SKIP() << "no display";
    window.show(2);
    window.look("balance");
}

} // namespace
} // namespace game
