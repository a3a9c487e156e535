/*
 * Pictures a battle when it is announced, when it starts and when it is won. The test writes its
 * own scene, plays a battle in it and sets the result by hand, so no fight has to be won.
 */
#include "client/battle/view/Combatant.h"
#include "client/widgets/popups/ReadyStart.h"
#include "core/time/GameTime.h"
#include "engine/templates/Authored.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedBattle.h"

namespace game {

class ShownBattle : public BattleSceneParam {
public:
    using BattleSceneParam::setResult;
    BattleType battleType() const override { return BattleType::DatingDungeon; }
    COMPONENT
};
AUTHORED(ShownBattle, BattleSceneParam)

namespace {

// How a fight begins and how its winner stands there: alike in all kinds of battles.
TEST(BattleScenes, BeginAndEnd) {
    // Must come before the battle is played, which needs this scene. The stage's victory names the
    // child "spot", where the winner is to stand.
    Templates::addFile(
        "Scenes/MoonGarden",
        "light: @Scenes/Daylight\nground: FieldScenery\n  drawing fields/OgreDen\n"
        "stage: BattleStage, ShownBattle\n  position 20 0 26\n  fieldId MoonGarden\n"
        "  applyAmbientLight false\n  size 40,52\n  victory spot\n  spot:\n    position -2 0 -12\n");
    PlayedBattle play(BattleType::DatingDungeon);
    const ReadyStart& popUp = *play.ui().readyStart();
    // Waits for the pop-up first, so that the window opens while it is still shown.
    EXPECT_TRUE(play.client.until([&] { return popUp.isActive() && popUp.ready->activeSelf(); }, 10));
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    play.client.frames(10);
    window.look("battle-ready");
    ASSERT_TRUE(play.fights());
    play.client.frames(5);
    window.look("battle-start");
    play.end(0);
    play.scene<ShownBattle>().setResult(play.world().getHero(), true, {});
    play.client.frames(190);
    window.look("battle-victory");
}

} // namespace
} // namespace game
