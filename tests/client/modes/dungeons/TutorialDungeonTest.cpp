// The first lessons, as a new player sees them.
#include <gmock/gmock.h>

#include "client/battle/view/Combatant.h"
#include "client/hud/quests/QuestWidgetList.h"
#include "client/hud/shortcuts/ShortcutItemWidget.h"
#include "client/hud/tutorials/TutorialOverlayWindow.h"
#include "client/modes/dungeons/TutorialDungeonBattleSceneParam.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/ui/messages/MessageWindow.h"
#include "core/generic/EventLink.h"
#include "engine/device/Input.h"
#include "messages/travel/Warps.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/PressKey.h"

namespace game {
namespace {

// Plays the tutorial dungeon through a client and its server, from the opening to the return to
// the village. The helpers work on the scene's lesson window: sees waits for a lesson by the start
// of its text, and skip presses the skip button and confirms. The lessons come in a fixed order,
// walking, attacking, using a skill, and tests wait for one before they act on it, as the buttons
// appear step by step. The scene reference is taken from play, so play has to be declared first.
class Tutorial : public testing::Test {
protected:
    PlayedBattle play{BattleType::TutorialDungeon};
    TutorialDungeonBattleSceneParam& scene = play.scene<TutorialDungeonBattleSceneParam>();

    bool sees(const std::string& lesson, float seconds = 10) {
        const auto shown = [&] {
            // The window is asked for first, because the scene may have none yet while this is
            // polled.
            return scene.ui && scene.ui->dlg->activeSelf() && scene.ui->text->text.starts_with(lesson);
        };
        return play.client.until(shown, seconds);
    }
    void skip() {
        // Btn_Skip opens a question; the frame in between lets its window appear before Yes is
        // pressed.
        play.client.click(WindowManager::getOverlay<TutorialOverlayWindow>(false)->Btn_Skip);
        play.client.frames(1);
        play.client.click(Scenes::find<MessageWindow>()->Btn_Yes);
    }
    HeroSkillBtn* skill(int i) const { return play.control().heroSkillBtns[i]; }
    static bool isInterfaceShown() { return WindowManager::instance()->root->object()->activeSelf(); }
};

TEST_F(Tutorial, TeachesToWalkToAttackAndToUseSkills) {
    EXPECT_FALSE(isInterfaceShown()) << "the opening plays";
    ASSERT_TRUE(sees("Walk to"));
    EXPECT_TRUE(isInterfaceShown());
    play.keepPeace();
    EXPECT_TRUE(skill(0)->object()->activeSelf());
    EXPECT_FALSE(skill(1)->object()->activeSelf());
    EXPECT_FALSE(play.control().autoBattle->object()->activeSelf());
    EXPECT_FALSE(play.control().vehicle->object()->activeSelf());
    EXPECT_FALSE(play.control().shortcutItemWidget->isActive());
    Input::press(Key::d);
    play.client.frames(1);
    EXPECT_NE(play.control().getPadDir(), Vector3()) << "keys are as good as the stick";
    Input::release(Key::d);
    play.client.frames(60);
    EXPECT_FALSE(play.ui().mainMenuWindow()->questlist->guide->activeSelf()) << "quests come later";
    play.walkTo(scene.moveTutorialTarget->object()->position());
    ASSERT_TRUE(sees("Attack"));
    EXPECT_FALSE(scene.moveTutorialTarget->object()->activeSelf());
    play.client.click(skill(0));
    play.client.frames(2);
    EXPECT_FALSE(scene.ui->dlg->activeSelf());

    // With peace kept, no fight brings the battle to its next area, so the message that starts
    // area 1 is given to the scene by hand.
    NetMsg::AreaStartedNotify next;
    next.area = 1;
    next.startTick = -1;
    scene.onMsg(next);
    ASSERT_TRUE(sees("Now use"));
    EXPECT_TRUE(skill(1)->object()->activeSelf());
    play.client.click(skill(1));
    play.client.frames(2);
    EXPECT_FALSE(scene.ui->dlg->activeSelf());

    play.end(0);
    play.arrive("Village");
    EXPECT_TRUE(isInterfaceShown());
    EXPECT_TRUE(play.control().vehicle->object()->activeSelf());
    EXPECT_TRUE(play.control().shortcutItemWidget->isActive());
    EXPECT_FALSE(WindowManager::getOverlay<TutorialOverlayWindow>(false));
}

TEST_F(Tutorial, TheWolfComesToWhoeverReachesTheMark) {
    ASSERT_TRUE(sees("Walk to"));
    // The stick is let go as soon as the lesson changes, so the hero stops just inside the mark.
    // The next lesson then depends on the wolf's coming to him, for which there are 30 seconds.
    play.holdStick({0.7f, -0.7f});
    ASSERT_TRUE(sees("Attack"));
    play.releaseStick(); // at the edge of the mark
    EXPECT_TRUE(sees("Now use", 30)) << "no sword reaches the wolf from there";
}

// The wolf that waits at the mark comes at once, so its end may come before he is there.
TEST_F(Tutorial, GoesOnWithTheFight) {
    ASSERT_TRUE(sees("Walk to"));
    play.walkTo(play.nearest("Wolf")->getPos());
    ASSERT_TRUE(sees("Now use", 60)) << "he fights back";
    EXPECT_FALSE(scene.moveTutorialTarget->object()->activeSelf());
    play.client.click(skill(0));
    play.client.frames(2);
    EXPECT_FALSE(scene.ui->dlg->activeSelf()) << "the plain attack is a skill, too";
}

// The player skips in the middle of a lesson, twice: the buttons no longer know the scene then.
TEST_F(Tutorial, CanBeSkipped) {
    ASSERT_TRUE(sees("Walk to"));
    play.keepPeace();
    play.walkTo(scene.moveTutorialTarget->object()->position());
    ASSERT_TRUE(sees("Attack"));
    // Counted from here, since the way into the tutorial may have sent such messages already; the
    // second OnSkip must not add another journey.
    const auto moves = [&] { return play.game.server.wire.all<NetMsg::WarpToField>().size(); };
    const std::size_t before = moves();
    skip();
    scene.OnSkip();
    play.arrive("Village");
    EXPECT_EQ(moves(), before + 1);
    EXPECT_TRUE(skill(1)->object()->activeSelf());
    play.client.click(skill(0));
    play.client.frames(2);
}

// Otherwise the player would see the empty field for ever, as there is no other way out.
TEST_F(Tutorial, CanBeSkippedAgainWhenTheServerKeepsHim) {
    ASSERT_TRUE(sees("Walk to"));
    auto& wire = play.game.server.wire;
    wire.answer<NetMsg::WarpToField>([](const auto& ask) { return refusal(&ask, "field.notfound"); });
    play.end(0);
    EXPECT_TRUE(play.client.until([] { return !isInterfaceShown(); }, 10));
    EXPECT_TRUE(play.client.until([] { return isInterfaceShown(); }, 20));
    // This first skip is refused as well, since the answer is still in force. Twelve seconds later
    // the player must be able to skip once more, and now the server lets him go.
    skip();
    play.client.frames(12 * 30);
    wire.answer<NetMsg::WarpToField>({});
    skip();
    play.arrive("Village");
}

// Whoever has cut a series short counts as one who has skipped.
TEST_F(Tutorial, TellsHowItHasEnded) {
    std::vector<bool> told;
    const EventLink hearing(PelandroMgr::EventCheck_TutorialEnd,
                            [&](bool skipped) { told.push_back(skipped); });
    // Escape cuts the opening short, so the first lesson has to show within 1 second instead of
    // the usual 10. The second round lets the opening be, and the flags told are true, then false.
    pressKey(Key::escape);
    ASSERT_TRUE(sees("Walk to", 1));
    play.end(0);
    play.arrive("Village");
    play.enter(BattleType::TutorialDungeon);
    play.end(0);
    play.arrive("Village");
    EXPECT_THAT(told, testing::ElementsAre(true, false));
}

} // namespace
} // namespace game
