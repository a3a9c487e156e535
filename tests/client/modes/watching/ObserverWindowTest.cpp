/*
 * Plays battles as an onlooker and checks the camera, the choice of a fighter, the zoom, the
 * hidden lists and the way out. A fixture enters the battle and waits for the observer window; the
 * tests then press keys, turn the wheel or call the manager, let frames pass and read the camera
 * position back from the window. Window and manager share the state under test: the window holds
 * position and distance, the manager whether the observer camera is on.
 */
#include "client/modes/watching/ObserverWindow.h"

#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/view/Combatant.h"
#include "client/modes/watching/ObserverManager.h"
#include "client/social/rankings/RankWindow.h"
#include "client/ui/messages/MessageWindow.h"
#include "engine/device/Input.h"
#include "engine/scene/Collider.h"
#include "messages/inventory/UseItem.h"
#include "server/GameServer.h"
#include "tests/support/PlayedBattle.h"

namespace game {
namespace {

class ObserverWindowTest : public testing::Test {
protected:
    PlayedBattle play;
    // Members are built in the order of their declaration, so the instance is read after the
    // played battle has been set up. It must exist by then.
    ObserverManager& manager = *ObserverManager::Instance;

    // Enters a battle as a watcher and returns its window once that is active. It does not suit a
    // battle that opens no such window.
    ObserverWindow& watch(BattleType type = BattleType::Arena) {
        play.enter(type, true);
        EXPECT_TRUE(play.client.until([&] { return manager.observerWindow->isActive(); }, 30));
        play.client.frames(2);
        return *manager.observerWindow;
    }
    void hold(Key key, int frames = 30) {
        Input::press(key);
        play.client.frames(frames);
        // The frame after the release lets the client notice that the key is up, before the next
        // key is pressed.
        Input::release(key);
        play.client.frames(1);
    }
};

TEST_F(ObserverWindowTest, LooksAroundFromTheOtherSide) {
    ObserverWindow& window = watch();
    EXPECT_EQ(window.players.size(), 1u);
    EXPECT_EQ(window.players2.size(), 1u);
    EXPECT_TRUE(manager.IsObserverCamera);
    EXPECT_FALSE(play.ui().mainMenuWindow()->btnGrid->active());
    const float x = window.CameraviewPos.x;
    // The camera looks from the far side, so the key d makes x smaller instead of larger.
    hold(Key::d);
    EXPECT_LT(window.CameraviewPos.x, x - 5) << "a duel is seen from behind";
    auto* const range = SceneObject::create("ObserverRange")->add<BoxCollider>();
    // A box 10 wide around x = 20 reaches from 15 to 25. At speed 100 the camera would run far
    // past that, so it has to stop at exactly 25.
    range->size = {10, 1, 20};
    range->center = {20, 0, 20};
    manager.SetObserverRange();
    window.cameraMoveSpeed = 100;
    hold(Key::a);
    EXPECT_EQ(window.CameraviewPos.x, 25);
    const auto [seen, distance] = window.CameraFocusPos();
    EXPECT_NEAR(seen.x, 25, 0.01);
    EXPECT_NEAR(distance, 30, 0.01);
}

TEST_F(ObserverWindowTest, FollowsWhomThePlayerChooses) {
    ObserverWindow& window = watch();
    Combatant& fighter = *play.nearest("DarkWizard");
    manager.SetMainTarget(&fighter);
    EXPECT_EQ(window.selectedUid(), fighter.uid);
    play.client.frames(30);
    const Vector3 at = fighter.object()->position();
    EXPECT_NEAR(window.CameraviewPos.x, at.x, 0.5);
    EXPECT_NEAR(window.CameraviewPos.z, at.z, 0.5);
    // Two frames of a movement key are enough to drop the chosen fighter, which leaves the
    // selected uid at 0.
    hold(Key::w, 2);
    EXPECT_EQ(window.selectedUid(), 0u) << "he looks around again";
    EXPECT_TRUE(manager.IsObserverCamera);
    manager.FreeMoveCamera(false);
    EXPECT_FALSE(manager.IsObserverCamera);
    play.client.frames(30);
    EXPECT_NEAR(window.CameraviewPos.z, fighter.object()->position().z, 0.5) << "and comes back";
    manager.ShowObserverWindow(true);
    EXPECT_TRUE(manager.IsObserverCamera) << "the match begins";
    EXPECT_LT(Vector3::Distance(window.CameraviewPos, fighter.object()->position()), 10) << "among the rocks";
}

// A list of targets would lie on the players whom he can follow.
TEST_F(ObserverWindowTest, ShowsNoListsForFightersAfterAnotherWindow) {
    watch(BattleType::Moba);
    const MainMenuWindow& menu = *play.ui().mainMenuWindow();
    EXPECT_FALSE(menu.targetSelect.isActive() || menu.questlist.isActive());
    // Closing a window brings the main menu back, and that return must not show the lists again.
    WindowManager::open<RankWindow>()->Close();
    play.client.frames(2);
    ASSERT_TRUE(menu.isActive());
    EXPECT_FALSE(menu.targetSelect.isActive() || menu.questlist.isActive());
    play.leave();
    EXPECT_TRUE(menu.questlist.isActive());
}

// The hero comes hurt. The server lets nobody who watches drink, and would say so ten times a second.
TEST_F(ObserverWindowTest, DrinksNothingMeanwhile) {
    watch(BattleType::Moba);
    play.hero().setCurHp(play.hero().getMaxHp() / 10);
    play.client.frames(60);
    EXPECT_TRUE(play.game.server.wire.all<NetMsg::UseItem>().empty());
}

TEST_F(ObserverWindowTest, ZoomsWithinItsLimits) {
    ObserverWindow& window = watch();
    // Both turns go far beyond the range, so the distance stops at its ends, 10 and 40.
    const std::pair<float, float> cases[] = {{100, 10}, {-100, 40}};
    for (const auto& [notches, distance] : cases) {
        Input::turnWheel(notches);
        play.client.frames(30);
        EXPECT_EQ(window.cameraCurrentDis, distance);
    }
    // Without a glide the new distance holds at once. The last case left the camera at 40, and 5
    // less makes 35.
    window.lerpTime = 0;
    window.MoveCameraHeight(5, true);
    play.client.frames(2);
    EXPECT_EQ(window.cameraCurrentDis, 35);
}

TEST_F(ObserverWindowTest, EndsWithItsBattle) {
    // The reference turns false when the window is destroyed, so it can still be asked after the
    // battle.
    const Ref<ObserverWindow> window = &watch();
    play.client.click(window->Btn_Exit);
    play.client.frames(2);
    play.client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    play.arrive("Village");
    EXPECT_FALSE(window || manager.IsObserver || manager.dungeonUI);
    EXPECT_TRUE(play.ui().mainMenuWindow()->btnGrid->active());
    play.enter(BattleType::ShowDown_SingleBounty, true);
    EXPECT_TRUE(manager.IsObserver);
    EXPECT_FALSE(manager.observerWindow) << "nobody sees a match for a bounty";
}

} // namespace
} // namespace game
