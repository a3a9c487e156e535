/*
 * Sends a player from WolfMeadow to other fields and checks what reaches the server, in many tests
 * by counting the WarpToField requests on its wire. Between a call and its request there may be a
 * question, a lock, a popup or a download, and the tests let the player pass or stop there. Counts
 * are compared with one taken at the start, so requests from the way into the first field do not
 * disturb them. Where the server has to refuse or keep silent, its answer is replaced before the
 * way begins.
 */
#include "client/battle/control/HeroController.h"
#include "client/battle/control/MoveBehaviours.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/hud/menu/PkDeathWidget.h"
#include "client/net/session/CurrentBattle.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/Ways.h"
#include "client/widgets/popups/WarpFieldPopUp.h"
#include "core/time/TimeUtil.h"
#include "messages/battle/Movement.h"
#include "messages/travel/Warps.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/PlayedField.h"
#include "tests/support/client/Told.h"
#include "tests/support/web/TestContent.h"

namespace game {
namespace {

class FieldMoves : public testing::Test {
protected:
    PlayedField play{"WolfMeadow"};

    // Collected anew at each call, so a count taken earlier stays as it was, and back() is the
    // newest request.
    std::vector<const NetMsg::WarpToField*> warps() const {
        return play.game.server.wire.all<NetMsg::WarpToField>();
    }
    // Others have killed him so often, and just now.
    void killedOften(int32_t times) {
        TeamTable& team = play.player.team->team;
        team.pkDeathCount = times;
        team.pkDeathTime = TimeUtil::GetCurrentUSec();
    }
};

// One death brings only the reasons and no question. Two deaths bring a question, and only its Yes
// sends a request.
TEST_F(FieldMoves, WhoDoesNotPayStaysOutside) {
    const std::size_t before = warps().size();
    killedOften(1); // no price opens that
    FieldBattleSceneParam::GoToBattle("GoblinCamp");
    EXPECT_FALSE(MessageWindow::isMessageWindowActive());
    SceneObject& reasons = *play.ui().mainMenuWindow()->pkDeathWidget->detailObj;
    EXPECT_TRUE(reasons.activeSelf()) << "he reads why";

    // Hidden again, so that the first round below shows that the question brings the reasons back
    // by itself.
    reasons.setActive(false);
    killedOften(2);
    // No comes first, because the Yes leads him away from this field.
    for (const bool pays : {false, true}) {
        FieldBattleSceneParam::GoToBattle("GoblinCamp");
        MessageWindow* const question = MessageWindow::GetActiveMessageWindow();
        ASSERT_TRUE(question);
        pays ? question->OnYes() : question->OnNo();
        play.client.frames(5);
        // The bool counts as 0 or 1: the number stays at before after the No and is before + 1
        // after the Yes.
        EXPECT_EQ(warps().size(), before + pays);
        EXPECT_TRUE(reasons.activeSelf());
    }
    // The server learns from this flag that he agreed to the price.
    EXPECT_TRUE(warps().back()->forceEnterToPk);
    EXPECT_TRUE(play.client.until([] { return CurrentBattle::getFieldId() == "GoblinCamp"; }, 30));
}

// Killed once more before he says yes, he would pay what he was not told.
TEST_F(FieldMoves, AYesIsForThePriceThatHeWasTold) {
    const std::size_t before = warps().size();
    killedOften(2);
    FieldBattleSceneParam::GoToBattle("GoblinCamp");
    // The question for two deaths is still open while the count rises to three.
    killedOften(3);
    MessageWindow::GetActiveMessageWindow()->OnYes();
    play.client.frames(5);
    // The Yes was given for two deaths and no longer fits, so it sends nothing and a new question
    // opens. The second Yes is given with the count still at three, and exactly one request goes
    // out.
    EXPECT_EQ(warps().size(), before);
    ASSERT_TRUE(MessageWindow::isMessageWindowActive()) << "he is asked again";
    MessageWindow::GetActiveMessageWindow()->OnYes();
    play.client.frames(5);
    EXPECT_EQ(warps().size(), before + 1);
}

// GoToBattle gives up on a locked field without a request, while WarpToBattle goes to the safe
// field in its place.
TEST_F(FieldMoves, AClosedFieldIsNoGoal) {
    struct : ContentLocks {
        // Only the map GoblinCamp is locked. All else stays open, so that the way to Village is
        // free.
        LockType lockCheck(ContentLockType type, const std::string& subInfo) override {
            return type == ContentLockType::Map && subInfo == "GoblinCamp" ? LockType::Lock : LockType::None;
        }
        std::string getSafeField(const std::string&) override { return "Village"; }
    } locks;
    const std::size_t before = warps().size();
    FieldBattleSceneParam::GoToBattle("GoblinCamp");
    play.client.frames(5);
    EXPECT_EQ(warps().size(), before);
    FieldBattleSceneParam::WarpToBattle("GoblinCamp", true, "Village.Blacksmith");
    play.client.frames(5);
    ASSERT_EQ(warps().size(), before + 1);
    // GoblinCamp was asked for, but the request names what getSafeField returned. It is still
    // marked as a quest's warp.
    EXPECT_EQ(warps().back()->fieldId, "Village");
    EXPECT_TRUE(warps().back()->questWarp);
}

// The callback notes the current field at the moment it runs. An empty text means that it has not
// run yet, and "Village" shows that it runs only after the new battle has become the current one.
TEST_F(FieldMoves, DoWhatIsLeftToDoThere) {
    std::string there;
    FieldBattleSceneParam::GoToBattle("Village", false, {}, [&] { there = CurrentBattle::getFieldId(); });
    EXPECT_TRUE(play.client.until([&] { return !there.empty(); }, 30));
    EXPECT_EQ(there, "Village");
}

// A quest leads him on while he looks up his guild.
TEST_F(FieldMoves, LeaveOpenWhatHeReads) {
    // A Ref, because the change of fields could destroy the window; the check after the arrival
    // then fails instead of reading a dead object.
    const Ref<WidgetWindow> guild = leadTo({"GuildWindow"});
    play.client.frames(3);
    ASSERT_TRUE(guild && guild->isActive());
    FieldBattleSceneParam::GoToBattle("Village");
    play.arrive("Village");
    ASSERT_TRUE(guild && guild->isActive());
    play.client.click(CloseBtn::instance());
    EXPECT_TRUE(play.ui().isMainWndOpened());
}

// The popup announces the goal before the way begins, and moving the stick while it is shown calls
// the way off.
TEST_F(FieldMoves, TheStickHoldsHimBack) {
    // The check is a routine that goes on over several frames, so the popup has to be awaited.
    GlobalRoutine::Get(FieldBattleSceneParam::GoToBattleCheck("Village"));
    EXPECT_TRUE(play.client.until([&] { return play.ui().warpFieldPopUp()->isActive(); }, 1));
    EXPECT_EQ(play.ui().warpFieldPopUp()->fieldName->text, "Village");
    play.holdStick({0, 1});
    EXPECT_TRUE(play.client.until([&] { return !play.ui().warpFieldPopUp()->isActive(); }, 1));
    play.releaseStick();
    // Time enough for a way that was only hidden, not called off, to show itself by a change of
    // field.
    play.client.frames(200);
    EXPECT_EQ(CurrentBattle::getFieldId(), "WolfMeadow");
}

// A result's window has a button that players tap more than once.
TEST_F(FieldMoves, LeadBackOnceFromEachResult) {
    // The refusal keeps him where he is, so that he can ask again and again within one test.
    play.game.server.wire.answer<NetMsg::WarpToField>(
        [](const auto& ask) { return refusal(&ask, "field.notfound"); });
    const std::size_t before = warps().size();
    // Gives the number of requests since the test began, not those of this one call.
    const auto asked = [&](int32_t window) {
        FieldBattleSceneParam::GoBackToFieldWithDelay(window);
        play.client.frames(3);
        return warps().size() - before;
    };
    // Window 1 asks once, and its second tap adds nothing. Window 2 counts on its own and makes it
    // two. After 300 frames the same window may ask again, which makes three.
    EXPECT_EQ(asked(1), 1u);
    EXPECT_EQ(asked(1), 1u);
    EXPECT_EQ(asked(2), 2u);
    play.client.frames(10 * 30);
    EXPECT_EQ(asked(2), 3u);
}

// The hero would stand at the gate for ever, and the button that leads out of a battle would wait as long.
TEST_F(FieldMoves, EndWhereTheServerDoesNotAnswer) {
    // A null answer means that nothing is sent back, so both ways below have to end by themselves.
    play.game.server.wire.answer<NetMsg::WarpToField>([](const auto&) { return nullptr; });
    const auto way = std::make_shared<MoveToFieldBehaviour>("Village", "", true);
    // Two flags, because the hero's behaviour reports through onFinished with false, while
    // GoBackToField calls its second callback.
    bool hasFailed = false, isRefused = false;
    way->onFinished = [&](bool completed) { hasFailed = !completed; };
    play.ui().heroController()->Behave(way);
    FieldBattleSceneParam::GoBackToField({}, [&] { isRefused = true; });
    EXPECT_TRUE(play.client.until([&] { return hasFailed && isRefused; }, 40));
    EXPECT_EQ(toast(), "The server does not answer.");
}

// A No to the question about the download has to end the hero's way as a failure, not leave him
// waiting.
TEST_F(FieldMoves, EndWhereHeDoesNotWantTheDownload) {
    TestContent content;
    // A published scene gives the client something to download for Village.
    content.add("scenes/Village.txt", "ground:\n");
    content.publish();
    ASSERT_TRUE(TestContent::connect());
    // The client only reads this status, hence the cast. It makes the client ask before it
    // downloads.
    const_cast<ServerStatus&>(VersionCheckModule::serverstatus()).OdrSetting.ShowDownloadConfirm = true;
    // With a silent server no refusal can end the way in place of the No.
    play.game.server.wire.answer<NetMsg::WarpToField>([](const auto&) { return nullptr; });
    const auto way = std::make_shared<MoveToFieldBehaviour>("Village", "", true);
    bool hasFailed = false;
    way->onFinished = [&](bool completed) { hasFailed = !completed; };
    play.ui().heroController()->Behave(way);
    GlobalRoutine::Get(FieldBattleSceneParam::GoToBattleCheck("Village"));
    ASSERT_TRUE(play.client.soon([] { return MessageWindow::isMessageWindowActive(); }));
    EXPECT_FALSE(hasFailed);
    MessageWindow::GetActiveMessageWindow()->OnNo();
    // Far shorter than the 40 allowed for a silent server in the test before, so that it is the No
    // that ends the way.
    EXPECT_TRUE(play.client.until([&] { return hasFailed; }, 2));
}

// The server must have his last position before the request that takes him out, so exactly one
// MoveState goes ahead of the warp.
TEST_F(FieldMoves, TellWhereHeStandsBeforeHeLeavesAQuestsDungeon) {
    LoopbackServer& server = play.game.server.wire;
    const std::size_t states = server.all<NetMsg::MoveState>().size(), before = warps().size();
    FieldBattleSceneParam::LeaveQuestDungeon({}, play.hero());
    play.client.frames(3);
    ASSERT_EQ(server.all<NetMsg::MoveState>().size(), states + 1);
    EXPECT_EQ(server.all<NetMsg::MoveState>().back()->dirIdx, -1);
    ASSERT_EQ(warps().size(), before + 1);
    EXPECT_EQ(warps().back()->fieldId, "");
    // The wire lists messages by type, which says nothing about the order between two types. The
    // packet numbers do: the lower one was sent first.
    EXPECT_LT(server.all<NetMsg::MoveState>().back()->packetIdx, warps().back()->packetIdx);
}

} // namespace
} // namespace game
