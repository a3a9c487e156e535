/*
 * Enters battles as a watcher and checks the window that the observer manager opens for each kind
 * of battle. The tests reach it through watch(), then tap tiles, change units or remove them, run
 * a few frames and read the tiles again. Some changes are made on the client's units and some on
 * the server's, so the tiles are tried both by themselves and over the wire. The peace is not kept
 * here, so the units may fight meanwhile.
 */
#include "client/modes/competitions/ObserverWindows.h"

#include <gmock/gmock.h>

#include "battle/simulation/BattleSimulation.h"
#include "battle/states/MonsterState.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/view/Combatant.h"
#include "client/field/maps/EventObserverMinimapButton.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/modes/competitions/GlobalMobaUI.h"
#include "client/modes/watching/ObserverManager.h"
#include "client/modes/watching/ObserverPlayerWidget.h"
#include "engine/device/Input.h"
#include "server/Player.h"
#include "server/battle/FieldBattle.h"
#include "tests/support/PlayedBattle.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class ObserverWindows : public testing::Test {
protected:
    PlayedBattle play;
    // Stands after the battle on purpose: members are built in the order of their declaration, so
    // the instance is read when play already exists.
    ObserverManager& manager = *ObserverManager::Instance;

    template <class Window>
    Window& watch(BattleType type) {
        // The window opens some time after entering, and its tiles need a few frames more. The
        // cast throws if the battle has opened another kind of window than the test asks for.
        play.enter(type, true);
        EXPECT_TRUE(play.client.until([&] { return manager.observerWindow->isActive(); }, 30));
        play.client.frames(3);
        return dynamic_cast<Window&>(*manager.observerWindow);
    }
    static std::vector<std::string> namesIn(const SmartGrid& grid) {
        std::vector<std::string> names;
        // Hidden tiles stay in the grid, so they are passed over. The names come in the order of
        // the tiles.
        for (const SceneObject* const each : grid.Objs()) {
            if (each->active()) names.push_back(each->get<ObserverPlayerWidget>()->tmp_name->text);
        }
        return names;
    }
};

TEST_F(ObserverWindows, FollowWhoeverIsTapped) {
    auto& window = watch<ObserverWindow_Arena>(BattleType::Arena);
    // The numbers run crosswise: the red player is in players but shown by playerWidget2, and the
    // blue one is in players2 but shown by playerWidget.
    const ObserverPlayerWidget &red = *window.playerWidget2, &blue = *window.playerWidget;
    EXPECT_EQ(red.tmp_name->text + blue.tmp_name->text, "MiraRoland");
    const auto onScreen = [](const UnitLink& each) {
        return BattleCamera::instance()->cam()->toScreen(each->getPos()).x;
    };
    // Compares two orders instead of fixed places, so it holds from whichever side the camera
    // looks.
    EXPECT_EQ(red.object()->position().x < blue.object()->position().x,
              onScreen(window.players[0]) < onScreen(window.players2[0]))
        << "each is told of on the side where he stands";
    play.client.click(blue.btnPicking);
    play.client.frames(2);
    EXPECT_EQ(window.selectedUid(), manager.blueTeam[0]);
    EXPECT_TRUE(blue.objSelected->activeSelf());
    EXPECT_FALSE(red.objSelected->activeSelf());
    EXPECT_FALSE(manager.IsObserverCamera) << "the tap was for him, and did not drag the camera away";

    // Only the red list is emptied, yet both tiles have to go, since this window shows its players
    // as a pair.
    window.players.clear();
    window.Invalidate();
    play.client.frames(2);
    EXPECT_FALSE(red.object()->activeSelf() || blue.object()->activeSelf())
        << "the blue one waits for his rival";
}

TEST_F(ObserverWindows, TellHowEachPlayerIs) {
    const auto& window = watch<ObserverWindow_ShowDownSingle>(BattleType::ShowDown_Single);
    EXPECT_THAT(namesIn(*window.playerGrid), ElementsAre("Mira", "Roland", "Isolde"));
    EXPECT_TRUE(Pointer::reaches(*Scenes::findObject("Btn_OpenChat"))) << "below them";
    const auto& first = *window.playerGrid->getFirst()->get<ObserverPlayerWidget>();
    EXPECT_FALSE(first.objDie->activeSelf());
    EXPECT_FALSE(first.gridBuff->getFirstActivated());
    // All three are in the red team's list, as this battle has no sides. The state and the health
    // are set on the client's own unit, so the tile needs no message to change.
    Monster& mira = *play.world().findCombatant(manager.redTeam[0])->monster();
    mira.addLegacyState(7, MonsterStateType::Stun, false, {}, 60, nullptr);
    play.client.frames(3);
    EXPECT_TRUE(first.gridBuff->getFirstActivated());
    // Nothing sets this by hand: the gauge falls below full once she spends mana in the fight.
    EXPECT_TRUE(play.client.until([&] { return first.mpGauge->value() < 1; }, 60));
    mira.setCurHp(0);
    play.client.frames(2);
    EXPECT_TRUE(first.objDie->activeSelf());
}

TEST_F(ObserverWindows, ListBothTeams) {
    const auto& window = watch<ObserverWindow_Moba>(BattleType::Moba);
    EXPECT_THAT(namesIn(*window.playerGrid), ElementsAre("Mira"));
    EXPECT_THAT(namesIn(*window.playerGrid2), ElementsAre("Roland"));
    manager.RemovePlayer(*window.players2[0], 1);
    play.client.frames(2);
    EXPECT_THAT(namesIn(*window.playerGrid2), IsEmpty());
}

TEST_F(ObserverWindows, ListWhoHadLostHisLineAgain) {
    const auto& window = watch<ObserverWindow_Moba>(BattleType::Moba);
    BattleWorld& there = play.player.there().battle->world();
    const Monster& mira = *there.findMonster(manager.redTeam[0]);
    // Made before the old one is removed, because info, side and place are read from it, and the
    // reference must not be used afterwards. It enters the world only later, so that for some
    // frames Mira is missing.
    const auto again = there.createMonster(mira.getInfo(), mira.teamFlag, mira.getPos(), 0, nullptr);
    there.removeEntity(mira.getUid());
    play.client.frames(5);
    const auto& tile = *window.playerGrid->getFirst()->get<ObserverPlayerWidget>();
    // The tile stays and is marked as dead while she is gone. The same tile must take up the new
    // unit, so the grid still has one Mira and not two.
    EXPECT_TRUE(tile.objDie->activeSelf());
    there.addEntity(again);
    play.client.frames(5);
    EXPECT_THAT(namesIn(*window.playerGrid), ElementsAre("Mira"));
    EXPECT_FALSE(tile.objDie->activeSelf());
}

// The map shows what the camera sees, and a finger on it leads the camera there.
TEST_F(ObserverWindows, BetweenServersHaveAMapThatLeads) {
    auto& window = watch<ObserverWindow_GlobalMoba>(BattleType::GlobalMoba);
    EXPECT_THAT(namesIn(*window.playerGrid), ElementsAre("Mira"));
    EXPECT_THAT(namesIn(*window.playerGrid2), ElementsAre("Roland"));
    MinimapWidget& minimap = *dynamic_cast<GlobalMobaUI&>(*window.ui).minimap;
    // Both places are copied, since the originals move with the camera and would otherwise be
    // compared with themselves.
    const Vector3 seen = minimap.minimapGroundRect->object()->position();
    const Vector3 before = window.CameraviewPos;
    const Rect& map = Rect::of(*minimap.eventObserverMinimapBtn->object());
    // The pointer is moved before it is pressed, so that the press begins on the map. It lies 30
    // to the right of the middle, so camera and ground must both end further along x.
    Input::movePointer(map.center() + Vector2(30, 0));
    Input::press(Key::pointer);
    play.client.frames(3);
    Input::release(Key::pointer);
    play.client.frames(2);
    EXPECT_GT(window.CameraviewPos.x, before.x + 2);
    EXPECT_GT(minimap.minimapGroundRect->object()->position().x, seen.x + 5);
}

} // namespace
} // namespace game
