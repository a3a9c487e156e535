/*
 * Looks at the room where players gather before a dungeon, at other windows that lead into
 * battles, and at the dice for a reward. The fixture holds one session with the player, a mate on
 * the same server and the window. What the player does goes through clicks, and what the mate does
 * through messages, so the room fills as it would with a second client. States that would need
 * many players or a long wait are set by hand.
 */
#include "client/app/storage/ClientSaveData.h"
#include "client/modes/BattleMenu.h"
#include "client/modes/dungeons/BossDungeonWindow.h"
#include "client/modes/globalfield/GlobalFieldWindow.h"
#include "client/modes/rooms/DungeonWaitingRoom.h"
#include "client/modes/tower/InfTowerWindow.h"
#include "client/ui/windows/Window.h"
#include "messages/rooms/DungeonQueue.h"
#include "server/Player.h"
#include "server/subjects/DiceRolls.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/client/OtherPlayer.h"

namespace game {
namespace {

class WaitingRooms : public testing::Test {
protected:
    // This must stay the first member, as the mate and the window are built from it and are
    // destroyed before it.
    PlayedBattle play{"Crusader", 30};
    OtherPlayer mate{play, "Mate", "DarkWizard", 20};
    TestWindow window{play.client};

    // Opens the menu of battles and clicks the given tile, which is read from the menu after the
    // tab has had two frames to open.
    void open(Ref<Button> BattleMenu::*tile) {
        MainMenuWindow& bar = *play.ui().mainMenuWindow();
        play.client.click(bar.tabBattleMenu);
        play.client.frames(2);
        play.client.click((bar.battleMenu.get()->*tile).get());
        play.client.frames(15);
    }
    void SetUp() override {
        // A skip in SetUp keeps the body of the test from running, so the tests need no check of
        // their own.
        if (!window) GTEST_SKIP() << "no display";
    }
};

TEST_F(WaitingRooms, ShowWhoIsThere) {
    open(&BattleMenu::Btn_BOSSDUNGEON);
    play.client.click(WindowManager::get<BossDungeonWindow>(false)->Btn_Create);
    play.client.frames(20);
    auto& room = *WindowManager::get<DungeonWaitingRoom>(false);
    NetMsg::DungeonQueue_Enqueue join;
    // The number comes from the window of the room, so the player's room must have been made and
    // shown before the mate can ask to join it.
    join.roomId = room.roomId();
    mate.ask(join);
    play.client.frames(20);
    window.lookUprightToo("waiting-room");
    play.client.click(room.Btn_Invite);
    play.client.frames(5);
    auto& invites = *WindowManager::getOverlay<InviteWindow>(false);
    play.client.click(invites.userTabGrid->Objs()[3]);
    play.client.frames(10);
    window.lookUprightToo("waiting-room-invite");
    invites.Close();
    play.client.click(room.Btn_Minimize);
    play.client.frames(10);
    window.lookUprightToo("waiting-room-folded");
    // The room is unfolded again before the start is clicked, since it was folded for the look
    // above.
    play.client.click(room.Btn_Maximize);
    play.client.frames(2);
    play.client.click(room.Btn_Start);
    play.client.frames(40);
    window.lookUprightToo("waiting-room-starts");
}

TEST_F(WaitingRooms, StandBesideOtherWaysIntoBattles) {
    // The score is set on both sides before the window is opened, so that client and server agree
    // on how far the player has come.
    for (TeamInfo* const each : bothSides(play.player)) each->setInfTowerScore(2);
    open(&BattleMenu::Btn_INFINITE);
    window.lookUprightToo("entry-tower");
    auto& tower = *WindowManager::get<InfTowerWindow>(false);
    play.client.click(tower.Btn_Rule);
    play.client.frames(5);
    window.look("entry-tower-rules");
    play.client.click(tower.Btn_Rule);
    play.client.frames(2);
    play.client.click(tower.Btn_ShowReward);
    play.client.frames(5);
    window.lookUprightToo("entry-tower-rewards");
    play.ui().mainMenuWindow()->CloseBattleWindow(true);

    ClientSaveData::SelectedGameServerIdx.set(1);
    open(&BattleMenu::Btn_GlobalField);
    window.lookUprightToo("entry-globalfield");
    auto& gate = *WindowManager::get<GlobalFieldWindow>(false);
    // Standing in line is only shown here. The panel is switched on and its text filled with 12 by
    // hand, so nobody has to wait for the field.
    gate.entering->setActive(true);
    gate.tmp_waiting->setText(textOf("GlobalFieldWindow", "waiting", {12}));
    play.client.frames(2);
    window.lookUprightToo("entry-globalfield-line");
}

TEST_F(WaitingRooms, AreLeftForDice) {
    // Two rolls are started on the server for the same two players, so the picture shows how the
    // dice of more than one reward stand together.
    for (const char* const reward : {"Dice_Ogre", "Drop_Ogre"})
        DiceRolls::start({&play.player.there(), &mate.there()}, reward);
    play.client.frames(15);
    window.lookUprightToo("dice");
}

} // namespace
} // namespace game
