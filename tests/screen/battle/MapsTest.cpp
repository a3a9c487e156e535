/*
 * Goes by clicks from the minimap to the world map and on to the region map of the same field,
 * with a picture at each of the three.
 */
#include "client/field/maps/FieldInfoWidget.h"
#include "client/field/maps/RegionMapWindow.h"
#include "client/field/maps/WorldMapWidget.h"
#include "client/field/maps/WorldMapWindow.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(Maps, LeadFromTheHeroToTheWorldAndBack) {
    PlayedField play("WolfMeadow");
    TestWindow window(play.client);
    if (!window) GTEST_SKIP() << "no display";
    play.client.frames(30);
    window.look("minimap");
    play.client.click(play.ui().mainMenuWindow()->minimap->clicktarget);
    play.client.frames(3);
    // The click needs frames to take effect, so the window is looked up after three of them; the
    // assertion guards the pointer used below.
    auto* const world = WindowManager::get<WorldMapWindow>(false);
    ASSERT_TRUE(world && world->isActive());
    window.lookUprightToo("world-map");
    play.client.click(world->worldmap->FindPointByStageId("WolfMeadow")->object());
    play.client.frames(3);
    play.client.click(world->regionMap->info->Tab_Npc->object());
    play.client.frames(30);
    window.lookUprightToo("region-map");
}

} // namespace
} // namespace game
