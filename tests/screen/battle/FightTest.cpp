/*
 * Pictures the hero at work: fighting, aiming a skill, gathering, choosing where to act by
 * himself, and resting at a campfire. Each test brings him to the place, starts the action through
 * the same buttons and clicks that a player has or through the play's helpers, and waits for a
 * state before it looks.
 */
#include "client/battle/control/skills/SkillTargetingEffect.h"
#include "client/battle/view/Combatant.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/hud/control/areas/AutoBattleWindow.h"
#include "client/hud/control/areas/AutoCollectWindow.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

// A wizard and an ogre, as players see them.
TEST(Fight, LooksLikeOne) {
    PlayedField play("OgreDen", "DarkWizard", 15);
    const TestTexts texts;
    play.walkTo(play.nearest("Ogre")->getPos() + Vector3(-5, 0, 1));
    play.fight();
    // He may have no target yet, or lose it, so that is checked first. A ratio below 1 means that
    // a blow has landed.
    const auto isHit = [&] {
        const Monster* const enemy = play.hero().mainTarget();
        return enemy && enemy->getCurHpRatio() < 1;
    };
    EXPECT_TRUE(play.client.until(isHit, 10));
    // Opened only now, so the approach is played without drawing. Few frames follow, to catch the
    // fight while it goes on.
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    play.client.frames(4);
    window.look("fight");
}

// The ground on which he strikes, and his work.
TEST(Fight, ShowsWhatTheHeroDoes) {
    PlayedField play("WolfMeadow", "DarkWizard", 15);
    play.keepPeace();
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    play.walkTo(play.nearest("Wolf")->getPos() + Vector3(-3, 0, 0));
    play.client.click(play.control().heroSkillBtns[1]);
    // The effect is searched for in the scene, so it counts as lit as soon as it exists.
    const auto isLit = [] { return Scenes::find<SkillTargetingEffect>() != nullptr; };
    EXPECT_TRUE(play.client.until(isLit, 10));
    play.client.frames(3);
    window.look("skill-area");
    play.world().npcs().findNpc("WolfMeadow.HealingHerbs")->onClick();
    EXPECT_TRUE(play.client.until([&] { return play.hero().isHarvesting(); }, 60));
    play.client.frames(30);
    window.look("gathering");
    // The work has to end by itself first, or its own display would mix with the result shown
    // below.
    EXPECT_TRUE(play.client.until([&] { return !play.hero().isHarvesting(); }, 60));
    play.client.frames(3);
    play.ui().showHarvestResult(true, nullptr); // also when he has had no luck
    play.client.frames(12);
    window.look("gathered");
}

// Where the hero shall fight and gather by himself.
TEST(Fight, AsksWhere) {
    PlayedField play("WolfMeadow", "Crusader", 10);
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    // Waits 150 frames, so that the name does not cover the window in the picture.
    const auto readsWhereHeIs = [&] { play.client.frames(5 * 30); }; // the field's name goes by itself
    readsWhereHeIs();
    play.client.click(play.control().autoBattle);
    play.client.frames(2);
    window.look("auto-battle");
    // Closed before the next button is clicked, so that the two windows are not pictured together.
    WindowManager::get<AutoBattleWindow>(false)->Close();
    play.client.click(play.control().autoCollect);
    play.client.frames(2);
    window.look("auto-collect");
    WindowManager::get<AutoCollectWindow>(false)->Close();
    play.travel("Village");
    // Travelling shows a field's name again, so the wait is needed once more.
    readsWhereHeIs();
    play.client.click(play.control().autoBattle);
    play.client.frames(2);
    window.look("auto-battle-village");
}

TEST(Fight, EndsBesideACampfire) {
    PlayedField play("WolfMeadow", "Crusader", 30);
    TestWindow window(play.client);
    if (!window) GTEST_SKIP() << "no display";
    play.keepPeace();
    play.client.wait(4); // the name of the field has been told
    const ItemType campfire = itemType("Campfire");
    // Both sides keep their own inventory. With the campfire in only one of them, they would
    // disagree about its use.
    for (TeamInfo* const team : bothSides(play.player))
        team->inventory.addMaterial(static_cast<int32_t>(campfire), 1);
    ShortcutSlotDataMgr::useSlotItem(campfire, {}, false, true, 1);
    play.client.wait(2);
    // Two steps aside, so that the hero does not stand in the fire's place.
    play.walkTo(play.hero().getPos() + Vector3(-2, 0, 0));
    window.look("fight-campfire");
}

} // namespace
} // namespace game
