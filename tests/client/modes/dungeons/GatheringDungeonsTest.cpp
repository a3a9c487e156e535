#include <gtest/gtest.h>

#include "client/hud/control/HeroControlWidget.h"
#include "client/hud/control/areas/AutoCollectWindow.h"
#include "messages/character/Gathering.h"
#include "server/Player.h"
#include "tests/support/Heard.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

// The player's time there is short, and one vein would keep him waiting for most of it.
TEST(GatheringDungeons, NearlyAlwaysHaveSomethingToGather) {
    for (const char* const dungeon : {"CrystalCave", "HerbGarden"}) {
        PlayedField play("Village", "Crusader", 10);
        play.player.there().goTo(dungeon);
        play.player.there().pushWaiting();
        play.arrive(dungeon);
        play.client.click(play.control().autoCollect);
        play.client.frames(2);
        play.client.click(WindowManager::get<AutoCollectWindow>(false)->m_btnConfirm);
        const Heard<NetMsg::HarvestResult> results(play.player.client);
        play.client.wait(150);
        EXPECT_GT(results.all.size(), 14u) << dungeon; // each takes some 7 seconds with the way there
    }
}

} // namespace
} // namespace game
