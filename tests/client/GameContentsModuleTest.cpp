/*
 * Logs a team in while the module runs, and checks that the item descriptions take on its race.
 */
#include "client/GameContentsModule.h"

#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/texts/ItemDescTool.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

TEST(GameContentsModule, ShowsItemsAsTheNewCharacterWearsThem) {
    TestClient client;
    client.canvas()->add<Component>()->start(ModuleManager::AddModule<GameContentsModule>());
    TeamInfo team;
    team.team.raceType = "DarkWizard";
    ModuleManager::OnLogIn(team);
    // Emptied in the same step, as the static field outlives this test.
    EXPECT_EQ(std::exchange(ItemDescTool::raceType, {}), team.raceType());
}

} // namespace
} // namespace game
