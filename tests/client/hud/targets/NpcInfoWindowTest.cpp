/*
 * Puts the hero beside two characters of the village, taps each one and follows the tap through
 * the target panel to the window that tells about them. A character without a way shows no action
 * button, and the window is closed by hand. One with a way is left through that button, which
 * closes the window itself.
 */
#include "client/hud/targets/NpcInfoWindow.h"

#include "client/field/npcs/LobbyNpc.h"
#include "client/hud/targets/MainTargetHud.h"
#include "client/ui/windows/Window.h"
#include "core/math/PlaneGeometry.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

// Searches the loaded scene by the id of the character's point. An unknown id throws, so callers
// use the result without a check.
LobbyNpc& npc(const std::string& id) {
    for (LobbyNpc* const each : Scenes::all<LobbyNpc>()) {
        if (each->npcPoint->id == id) return *each;
    }
    throw ArgumentException(id);
}

// Shops have a way to them, the farmer only stands there.
TEST(NpcInfoWindow, TellsWhoItIsAndLeadsThere) {
    PlayedField play("Village");
    const std::tuple<const char*, const char*, bool> cases[] = {{"Village.Farmer", "Farmer", false},
                                                                {"Village.Storekeeper", "Storekeeper", true}};
    for (const auto& [id, name, hasWay] : cases) {
        play.hero().setPos(npc(id).getPos() + Vector3(3, 0, 0)); // in sight
        npc(id).onClick();                                       // as a tap does
        play.client.frames(2);
        play.client.click(play.ui().mainTargetHud()->root);
        play.client.frames(3);
        auto* const window = WindowManager::getOverlay<NpcInfoWindow>(false);
        // An ASSERT, as the lines below read through the pointer. Both branches leave the window
        // closed, so an active one here was opened by this round.
        ASSERT_TRUE(window && window->isActive()) << id;
        EXPECT_EQ(window->tmp_name->text, name);
        EXPECT_EQ(window->tmp_tribe->text, "-----");
        EXPECT_EQ(window->btnAction->object()->active(), hasWay);
        if (hasWay) {
            play.client.click(window->btnAction);
            EXPECT_FALSE(window->isActive());
        } else {
            window->Close();
        }
    }
    const Vector3 goal = npc("Village.Storekeeper").getPos();
    EXPECT_TRUE(play.client.until([&] { return !MathHelper::IsFarFrom(play.hero().getPos(), goal, 4); }, 20));
}

} // namespace
} // namespace game
