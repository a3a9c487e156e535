/*
 * Sends the hero on automatic ways and checks the pop-ups that go with travelling: the bar with
 * the distance and the button to warp, the question before a change of field, and the invitation
 * to a dungeon room. A way is a behaviour given to the hero controller, and it lasts as long as
 * HeroController::getBehaviour() returns one. The tests therefore look at the pop-up and at the
 * behaviour, because closing the one may or may not end the other. Warp points are set on both
 * sides before a warp, and what is left of them afterwards tells whether it was paid for.
 */
#include <gtest/gtest.h>

#include "battle/world/BattleWorld.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/control/MoveBehaviours.h"
#include "client/hud/popups/travel/AlertAutoMovePopUp.h"
#include "client/hud/popups/travel/DungeonRoomInvitePopUp.h"
#include "client/inventory/bag/CostumeWindow.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/Ways.h"
#include "client/widgets/popups/WarpFieldPopUp.h"
#include "data/field/FieldData.h"
#include "data/texts/DialogTable.h"
#include "engine/objects/Scenes.h"
#include "messages/rooms/DungeonQueue.h"
#include "records/guild/AvatarGuildSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestTexts.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

class TravelPopUps : public testing::Test {
protected:
    PlayedField play{"WolfMeadow"};
    MainUI& ui = play.ui();

    // The goal lies 200 units along x from where the hero stands now, also when the field is
    // another one. Within his own field that is far enough for the walk to outlast the frames the
    // tests wait.
    void send(const char* field) {
        ui.heroController()->Behave(
            std::make_shared<MoveToBehaviour>(field, play.hero().getPos() + Vector3(200, 0, 0), 1, false));
    }
};

TEST_F(TravelPopUps, ShowHowFarHeStillHasToGo) {
    AlertAutoMovePopUp& popUp = *ui.popups->alertAutoMove.get();
    play.keepPeace();
    send("WolfMeadow");
    // The bar comes up somewhere between 20 and 35 frames after the start, so a walk that ends
    // sooner never shows it. Other tests wait 35 frames or more for this reason.
    play.client.frames(20);
    EXPECT_FALSE(popUp.root->active()) << "many ways are short";
    play.client.frames(15);
    EXPECT_TRUE(popUp.root->active());
    EXPECT_TRUE(popUp.tmp_remainDist->text.ends_with("m")) << popUp.tmp_remainDist->text;
    EXPECT_FALSE(popUp.Btn_warpToField->object()->active());
    // A window hides the bar without ending the way: it is back once the window closes. Taking the
    // behaviour away closes the pop-up itself.
    auto* const window = WindowManager::open<CostumeWindow>();
    play.client.frames(2);
    EXPECT_FALSE(popUp.root->active());
    window->Close();
    play.client.frames(2);
    EXPECT_TRUE(popUp.root->active());
    ui.heroController()->Behave(nullptr);
    play.client.frames(2);
    EXPECT_FALSE(popUp.isActive());
}

TEST_F(TravelPopUps, OfferTheWayToAnotherFieldAtOnce) {
    play.keepPeace();
    send("Village");
    play.client.frames(35);
    AlertAutoMovePopUp& popUp = *ui.popups->alertAutoMove.get();
    ASSERT_TRUE(popUp.Btn_warpToField->object()->active());
    EXPECT_EQ(popUp.tmp_warpToFieldCost->text, "1");
    // The warp costs 1 and he has exactly 1, so the 0 at the end shows that it was paid once.
    for (TeamInfo* const team : bothSides(play.player)) team->team.warppoint = 1;
    play.client.click(popUp.Btn_warpToField);
    EXPECT_TRUE(play.client.until([&] { return ui.popups->warpFieldPopUp.isActive(); }, 2));
    play.arrive("Village");
    EXPECT_EQ(play.player.theirs().team.warppoint, 0);
}

TEST_F(TravelPopUps, WhoDoesNotWarpAfterAllWalksOn) {
    play.keepPeace();
    play.walkTo({40, 0, 28});
    send("Village");
    play.client.frames(35);
    for (TeamInfo* const team : bothSides(play.player)) team->team.warppoint = 1;
    play.client.click(ui.popups->alertAutoMove.get()->Btn_warpToField);
    ASSERT_TRUE(play.client.until([&] { return ui.popups->warpFieldPopUp.isActive(); }, 2));
    play.client.click(ui.popups->warpFieldPopUp.get()->Btn_Cancel);
    // Time for the walk to go on after the cancel. He then arrives on foot, and his point is still
    // there at the end.
    play.client.frames(10);
    EXPECT_TRUE(HeroController::getBehaviour());
    play.arrive("Village");
    EXPECT_EQ(play.player.theirs().team.warppoint, 1);
}

// He would stand at the portal for ever.
TEST_F(TravelPopUps, WhoReachesThePortalMeanwhileGivesUpHisWay) {
    play.keepPeace();
    // He stands on the portal before the way begins, so the way and the open question meet at
    // once.
    play.walkTo(play.hero().world.fieldData.findWarpPointIn("Village")->pos);
    ui.popups->warpFieldPopUp.get()->Show("Village", "", false, false, true, {});
    send("Village");
    play.client.frames(30);
    // While the question is open the way is kept, although he has nowhere left to walk. The cancel
    // ends it here, while in the test before, away from the portal, it did not.
    EXPECT_TRUE(HeroController::getBehaviour());
    play.client.click(ui.popups->warpFieldPopUp.get()->Btn_Cancel);
    play.client.frames(10);
    EXPECT_FALSE(HeroController::getBehaviour());
}

// Who taps it just when the portal is reached would cancel the way.
TEST_F(TravelPopUps, TheWayAtOnceStaysInItsPlaceAtAPortal) {
    play.keepPeace();
    play.walkTo({10, 0, 24});
    send("Village");
    const Button& atOnce = *ui.popups->alertAutoMove.get()->Btn_warpToField;
    ASSERT_TRUE(play.client.until([&] { return atOnce.object()->active(); }, 5));
    // The layout gets two frames to settle before the place of the button is noted. The centres
    // are compared exactly, so even a small shift by the question at the portal would show.
    play.client.frames(2);
    const Vector2 before = Rect::of(*atOnce.object()).center();
    ASSERT_TRUE(play.client.until([&] { return ui.popups->warpFieldPopUp.isActive(); }, 10));
    play.client.frames(2);
    EXPECT_TRUE(atOnce.object()->active());
    EXPECT_EQ(Rect::of(*atOnce.object()).center(), before);
}

TEST_F(TravelPopUps, ShowHisWayInEachFieldOnIt) {
    const AlertAutoMovePopUp& popUp = *ui.popups->alertAutoMove.get();
    play.keepPeace();
    send("Village");
    play.arrive("Village");
    // The way goes on after the change of field, and 40 frames are again more than the bar needs
    // to appear. The button is gone because the goal is now in the field he stands in.
    play.client.frames(40);
    ASSERT_TRUE(HeroController::getBehaviour());
    EXPECT_TRUE(popUp.root->active());
    EXPECT_FALSE(popUp.Btn_warpToField->object()->active()) << "he is there";
}

TEST_F(TravelPopUps, LeadToWhereHisFriendIsNow) {
    // A way that never moves and never ends: it stays at Processing, so the controller keeps it.
    // Its field can be changed from outside while it runs, as when a friend moves on.
    struct Follow : HeroBehaviour {
        std::string field = "WolfMeadow";
        bool alertAutoMove() const override { return true; }
        std::string alertAutoWarpToField() const override { return field; }
        Status action(Monster&, SkillUseHandler&, bool) override { return Status::Processing; }
    };
    const auto way = std::make_shared<Follow>();
    ui.heroController()->Behave(way);
    const SceneObject& button = *ui.popups->alertAutoMove.get()->Btn_warpToField->object();
    // He stands in WolfMeadow, so the button belongs only to the round with Village. The third
    // round checks that it also goes away again.
    for (const char* const field : {"WolfMeadow", "Village", "WolfMeadow"}) {
        way->field = field;
        play.client.frames(1);
        // The bar around the button may still be hidden in these first frames, so the button's own
        // state is asked, not whether it can be seen.
        EXPECT_EQ(button.activeSelf(), way->field == "Village");
    }
    play.client.frames(40);
    const SceneObject& bar = *ui.popups->alertAutoMove.get()->bar;
    // The waiting time of the bar is over, but this way has no distance and its field is his own.
    // As soon as there is a field to warp to, the bar comes up for the button alone.
    EXPECT_FALSE(bar.active()) << "there is nothing to tell";
    way->field = "Village";
    play.client.frames(2);
    EXPECT_TRUE(bar.active());
}

TEST_F(TravelPopUps, LetThePlayerStay) {
    WarpFieldPopUp& popUp = *ui.popups->warpFieldPopUp.get();
    popUp.Show("Village", "", false, false, false, {});
    play.holdStick({0, 1});
    play.client.frames(10);
    EXPECT_FALSE(popUp.isActive());
    // The stick has to be let go before the next question, as moving it is what closed the first
    // one.
    play.releaseStick();
    popUp.Show("Village", "", false, false, false, {});
    play.hero().setCurHp(0);
    play.client.frames(2);
    EXPECT_FALSE(popUp.isActive()) << "the dead stay, too";
    // He must live again, or his death would close the third question, too.
    play.hero().setCurHp(1);
    // Without a delay Show does not wait for an answer: the pop-up is already closed when the call
    // returns, and the hero arrives without a click.
    popUp.closeDelay = 0;
    popUp.Show("Village", "", false, false, false, {});
    EXPECT_FALSE(popUp.isActive());
    play.arrive("Village");
}

// The invitation may be to a dungeon that this client does not know.
TEST_F(TravelPopUps, AcceptAnInvitation) {
    using NetMsg::DungeonQueue_Enqueue;
    std::string asked;
    // Takes the place of the server's own answer: it writes down what the client asked and
    // refuses. The ids 7 and 2 from the invitation must come through unchanged, which gives
    // "nowhere 7 2".
    play.game.server.wire.answer<DungeonQueue_Enqueue>([&](const DungeonQueue_Enqueue& ask) {
        asked = format("{0} {1} {2}", ask.dungeonId, ask.roomId, ask.difficulty);
        const auto full = std::make_shared<DungeonQueue_Enqueue::Result>(&ask);
        full->result = DungeonQueue_Enqueue::ResultCode::RoomIsFull;
        return full;
    });
    AvatarGuildSchema friendly;
    friendly.teamName = "Robin";
    auto* const window = leadTo({.window = "FamilyWindow"}); // which fills the screen
    ui.showDungeonRoomInvite("nowhere", 7, 2, friendly);
    play.client.frames(15);
    // The invitation has to appear over the open window without closing it.
    ASSERT_TRUE(window && window->isActive());
    DungeonRoomInvitePopUp& popUp = *ui.popups->dungeonRoomInvite.get();
    EXPECT_EQ(popUp.inviteMsg->text, "Robin invites you to");
    play.client.click(popUp.Btn_Accept);
    // The toast comes only after the answer has gone over the wire, so it has to be waited for. By
    // then the request has been written down as well.
    EXPECT_TRUE(TestPlayer::soon([&] { return Scenes::find<Toast>() != nullptr; }));
    EXPECT_EQ(asked, "nowhere 7 2");
    EXPECT_EQ(toast(), "The room is full.");
    play.client.click(popUp.Btn_Close);
    EXPECT_FALSE(popUp.isActive());
}

// The server repeats it to whoever is back: he would be asked once more after his answer.
TEST_F(TravelPopUps, AnInvitationGoesWithTheLine) {
    ui.showDungeonRoomInvite("OldMine", 7, 0, {});
    play.client.frames(2);
    ASSERT_TRUE(ui.popups->dungeonRoomInvite.isActive());
    play.game.server.wire.hangUp();
    // Nobody clicks here: the lost connection alone has to close the invitation.
    EXPECT_TRUE(play.client.soon([&] { return !ui.popups->dungeonRoomInvite.isActive(); }));
}

// Somebody invites him again and again. Each is there for up to a minute.
TEST_F(TravelPopUps, ATalkWaitsForOneInvitation) {
    TestTexts::load<DialogTable>();
    const auto invite = [this](uint64_t room) { ui.showDungeonRoomInvite("OldMine", room, 0, {}); };
    // Room 7 is on the screen and 8 waits when the talk is asked for, and 9 comes after it.
    // Closing 7 must let the talk begin, although two more invitations have come in.
    invite(7);
    play.client.frames(2);
    invite(8);
    ui.playDialog({"OgreAhead"}, {}, true);
    invite(9);
    ui.popups->dungeonRoomInvite->DoClose();
    EXPECT_TRUE(play.client.until([&] { return ui.dialog()->isPlaying(); }, 2));
}

} // namespace
} // namespace game
