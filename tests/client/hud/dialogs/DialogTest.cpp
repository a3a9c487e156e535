/*
 * Plays short talks from a table and checks what the player can read, tap and press at each
 * moment. The first group drives a single Dialog made from a template; the second plays in a
 * field, where the main UI owns the dialogs and options, menus and quests act on them. Rows have
 * to be in the table before a talk is played, and frames must pass afterwards, since letters,
 * pauses and fading take time. Callbacks that count into ended show when, and how often, a talk
 * has told its end.
 */
#include "client/hud/dialogs/Dialog.h"

#include <gtest/gtest.h>

#include "client/app/options/OptionManager.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "core/text/TextUtil.h"
#include "state/quests/QuestInfo.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

// Of the steps' cells only those that count here: "id,type,text,time,waitfor,btn".
std::string tableOf(const std::vector<std::string>& rows) {
    std::string table = "id\n";
    for (const std::string& row : rows) {
        const auto cells = split(row, ',');
        // Rows may stop early: "Talk,Left,Hi" leaves time, waitfor and btn empty. A comma within a
        // text would split it into two cells.
        const auto cell = [&](std::size_t i) { return i < cells.size() ? std::string(cells[i]) : ""; };
        // The runs of commas pass over columns that stay empty. Counted from 0, id lands in column
        // 0, type in 5, text in 7, and time, waitfor and btn in 13 to 15, so a change to the
        // table's columns has to be followed here.
        table += cell(0) + ",,,,," + cell(1) + ",," + cell(2) + ",,,,,," + cell(3) + "," + cell(4) + "," +
                 cell(5) + "\n";
    }
    return table;
}

class DialogTest : public testing::Test {
protected:
    TestClient client;
    Dialog& dialog = *Templates::make<Dialog>("Ui/Hud/Dialog", client.canvas());
    int ended = 0;
    Dialog::OnEnded end = [this] { ++ended; };

    DialogTest() {
        TestTexts::load<DialogTable>();
        // A row without an id carries on the talk above it: Talk has two steps, Long and Scene
        // have three each.
        add({"Talk,Left,0123456789", ",Left,Bye", "Long,Left,Go on", ",Left,and on", ",Left,and on",
             "Wait,Left,There it is,,gate", "Scene,Left,one,1", ",Left,two,2", ",Left,three,3"});
    }
    // Rows from earlier calls stay playable: a test that adds Shop can still play Talk.
    static void add(const std::vector<std::string>& rows) {
        LocalData::UpdateLocalData(typeid(DialogTable), "test", tableOf(rows));
    }

    void play(const char* name, bool enableClick = true) { dialog.Play({name}, end, enableClick); }
    // The client runs 30 frames a second, so 0.5 seconds are 15 frames. Adding a half rounds to
    // the nearest frame where the cast alone would cut off.
    void wait(float seconds) { client.frames(static_cast<int>(seconds * 30 + 0.5f)); }
    const std::string& text() const { return dialog.tmp_text->text; }
    // Whether the game can be played.
    bool isGone() const {
        // Hidden parts are not enough: a talk that waits for an object hides its window too, and
        // yet it is busy.
        for (const auto& each : {dialog.bg, dialog.wnd, dialog.wnd_timeline, dialog.timelineBgTop}) {
            if (each->active()) return false;
        }
        return !dialog.isBusy();
    }
};

TEST_F(DialogTest, TellsLetterByLetterUntilThePlayerTaps) {
    dialog.SetAutoSkip(false);
    dialog.SetDlgInterval(0.1f); // three frames
    play("Talk");
    EXPECT_EQ(text(), "");
    // 15 frames at three frames a letter make five letters.
    wait(0.5f);
    EXPECT_EQ(text(), "01234");
    // The first tap fills in the rest of the text, and the next one goes on to the following step.
    client.click(dialog.bg);
    EXPECT_EQ(text(), "0123456789");
    wait(60);
    EXPECT_EQ(text(), "0123456789") << "he has all the time that he wants";
    client.click(dialog.bg);
    wait(0.7f);
    EXPECT_EQ(text(), "Bye");
    // Long is dropped, neither breaking in nor queueing up: after the skip there is one end, and
    // then an empty screen.
    play("Long"); // it is busy
    client.click(dialog.Btn_skip);
    client.frames(2);
    EXPECT_EQ(ended, 1);
    // The end is told while the window may still be fading, so it gets a second to go.
    wait(1);
    EXPECT_TRUE(isGone());
}

TEST_F(DialogTest, TalksAsFastOnASlowDevice) {
    dialog.SetAutoSkip(false);
    dialog.SetDlgInterval(0.01f); // more than three letters a frame
    // At 0.01 seconds a letter, six frames have time for 20 letters, but one letter a frame would
    // show just six. Lengths of 10, 11 and 12 leave 1, 2 and 0 letters over when divided by three,
    // so a last frame with few letters left is met in different ways.
    for (const std::string all : {"0123456789", "0123456789a", "0123456789ab"}) {
        add({all + ",Left," + all});
        play(all.c_str());
        wait(0.2f);
        EXPECT_EQ(text(), all);
        // The talk has to be over and faded before the next round, as a busy dialog would ignore
        // it.
        dialog.Stop(true, false);
        wait(1);
    }
}

TEST_F(DialogTest, GoesOnByItself) {
    play("Talk");
    // The limit is made up of the letters at 0.067 seconds each, the pause before it goes on, and
    // half a second to spare, in which the letters of "Bye" must fit too.
    EXPECT_TRUE(client.until([&] { return text() == "Bye"; }, 11 * 0.067f + dialog.defaultautoskip + 0.5f));
    EXPECT_TRUE(client.until([&] { return ended == 1; }, 5));
    play("Talk", false);
    wait(60);
    EXPECT_EQ(text(), "0123456789") << "where he cannot tap, it stays";
    dialog.Stop(false, true);
    // Zero switches going on by itself off. It does not mean a pause of no length.
    dialog.defaultautoskip = 0;
    play("Talk");
    wait(60);
    EXPECT_EQ(text(), "0123456789") << "without a time, too";
}

// Whoever is told may begin the next one, and is told once.
TEST_F(DialogTest, TellsItsEndOnceAndLast) {
    // Play() is called from within the end callback, so the dialog must have put its old state
    // away before it tells anyone. Otherwise it would still count as busy and drop Long, or clear
    // it away right after it began.
    dialog.Play(
        {"Talk"}, [this] { ++ended, play("Long"); }, true);
    dialog.Stop(true, false);
    EXPECT_EQ(ended, 1);
    wait(1);
    EXPECT_EQ(text(), "Go on") << "it does not fade away with the one before";
    // Long was given a callback that counts as well, yet ended stays 1: Stop(false, true) lets it
    // go untold, and ClearAndStop() then finds nobody left to tell.
    dialog.Stop(false, true);
    dialog.ClearAndStop();
    EXPECT_EQ(ended, 1);
}

TEST_F(DialogTest, LeavesNothingBehind) {
    // An id without rows ends at once, so that a caller who waits for the end is not left hanging.
    play("unknown");
    EXPECT_EQ(ended, 1);
    EXPECT_TRUE(isGone());
    play("Wait");
    wait(1);
    EXPECT_FALSE(dialog.wnd->active());
    dialog.Stop(true, false);
    EXPECT_TRUE(isGone()) << "it still waited for the gate";
    play("Wait");
    // An object of the name in waitfor is all that the step waits for.
    SceneObject::create("gate");
    wait(1);
    EXPECT_EQ(text(), "There it is");
    dialog.ClearAndStop();
    dialog.PlayByTimeline("Scene", false, true, end);
    EXPECT_TRUE(dialog.timelineBgTop->active());
    dialog.Stop(true, false);
    EXPECT_TRUE(isGone());
    // The four ends are those of the unknown id, the talk stopped while it waited, the one cleared
    // after the gate came, and the cut scene.
    EXPECT_EQ(ended, 4);
}

TEST_F(DialogTest, ShowsTheButtonToPress) {
    auto* const button = SceneObject::create("shop", client.canvas())->add<Button>();
    button->object()->need<Image>();
    button->object()->toFirst();
    add({"Shop,Left,Press it,,,canvas/shop"});
    play("Shop");
    wait(3);
    client.click(dialog.bg);
    // The canvas holds the dialog and the shop button, which are the two taken off. What is left
    // is the frame around the button, and the tap on the background above must not have removed
    // it.
    const auto frames = [&] { return client.canvas()->children().size() - 2; };
    EXPECT_EQ(frames(), 1u);
    client.click(button);
    client.frames(2);
    EXPECT_TRUE(ended == 1 && frames() == 0);

    play("Shop");
    wait(3);
    client.click(dialog.bg);
    dialog.ClearAndStop();
    play("Talk");
    client.click(dialog.bg);
    // A listener left over from the cleared talk would take this press as its own and move Talk on
    // to "Bye".
    button->clicked();
    client.frames(2);
    EXPECT_EQ(text(), "0123456789") << "the button is of the last one";
}

TEST_F(DialogTest, FollowsACutScene) {
    dialog.PlayByTimeline("Scene", false, true, end);
    // The times 1, 2 and 3 in the rows are when each step begins. At 2.5 the second is due, at 9
    // the last one stays, and going back to 1 shows the first again, so the step follows from the
    // time alone and not from the calls before.
    const auto at = [&](double time) {
        EXPECT_TRUE(dialog.OnTimelineUpdated(time));
        return dialog.tmp_text_timeline->text;
    };
    EXPECT_EQ(at(0.5), "");
    EXPECT_EQ(at(2.5), "two");
    EXPECT_EQ(at(9), "three");
    EXPECT_EQ(at(1), "one");
    EXPECT_TRUE(dialog.wnd_timeline->active() && !dialog.wnd->active());
    dialog.Stop(false, true);
    // False tells the cut scene that no talk follows it any more.
    EXPECT_FALSE(dialog.OnTimelineUpdated(2));
    play("Scene");
    EXPECT_TRUE(dialog.wnd->active()) << "it is the same as before";
}

// --- In the game ---

TEST(Dialogs, AtTheTopRightWaitForEachOther) {
    PlayedField play("Village");
    TestTexts::load<DialogTable>();
    LocalData::UpdateLocalData(typeid(DialogTable), "test",
                               tableOf({"One,RightTop,Hello $name", "Two,RightTop,Bye"}));
    int ended = 0;
    MainUI& ui = play.ui();
    for (const char* each : {"One", "Two"})
        ui.playDialog(
            {each}, [&] { ++ended; }, false);
    // Three frames are enough for the whole greeting, with $name filled in and coloured. The first
    // end is told as its text comes up, but the second talk has to wait for its place, so its end
    // comes along with "Bye".
    play.client.frames(3);
    const std::string& text = ui.dialogRightTop()->tmp_text->text;
    EXPECT_EQ(text, "Hello <color=#77aaee>Hunter</color>");
    EXPECT_EQ(ended, 1) << "nobody waits for its end";
    EXPECT_TRUE(play.client.until([&] { return text == "Bye"; }, 10));
    EXPECT_EQ(ended, 2);
}

// Only the dialog of the story follows the options. Those of shops stay as they were made.
TEST(Dialogs, TheStoryFollowsItsOptionsAtOnce) {
    PlayedField play("Village");
    TestTexts::load<DialogTable>();
    LocalData::UpdateLocalData(typeid(DialogTable), "test", tableOf({"Talk,Left,0123456789"}));
    Dialog& other = *Templates::make<Dialog>("Ui/Hud/Dialog", play.client.canvas());
    Dialog& story = *play.ui().dialog();
    // Both dialogs exist before the options change, so the story has to take up new values without
    // being made anew.
    OptionManager::options.storySpeed.set(0); // ten times as long
    OptionManager::options.autoStoryProgress.set(0);
    for (Dialog* const each : {&story, &other}) each->Play({"Talk"}, nullptr, true);
    // 40 frames are 1.33 seconds: time for all ten letters at the usual speed, and for two at a
    // tenth of it.
    play.client.frames(40);
    EXPECT_EQ(story.tmp_text->text, "01");
    EXPECT_EQ(other.tmp_text->text, "0123456789");
    EXPECT_TRUE(play.client.until([&] { return !other.isBusy(); }, 5));
    EXPECT_FALSE(play.client.until([&] { return !story.isBusy(); }, 20)) << "until the player taps";
}

TEST(Dialogs, ComeAlsoOverAnOpenMenu) {
    PlayedField play("Village");
    TestTexts::load<DialogTable>();
    const MainMenuWindow& bar = *play.ui().mainMenuWindow();
    play.client.click(bar.tabMainMenu);
    play.ui().playDialog({"Errand"}, nullptr, true);
    play.client.frames(10);
    EXPECT_TRUE(play.ui().dialog()->isPlaying());
}

// Whoever taps on through a talk taps once more than he needs to.
TEST(Dialogs, TakeTheTapAfterTheirEnd) {
    PlayedField play("Village");
    TestTexts::load<DialogTable>();
    LocalData::UpdateLocalData(typeid(DialogTable), "test", tableOf({"Short,Left,Hi"}));
    const Dialog& dialog = *play.ui().dialog();
    SceneObject& bag = *play.ui().mainMenuWindow()->tabInventory->object();
    play.ui().playDialog({"Short"}, nullptr, true);
    play.client.frames(3);
    const auto tap = [&] {
        // The press goes to a place on the screen and not to the bag itself, so whatever lies on
        // top there gets it.
        Pointer::press(Rect::of(bag).center());
        Pointer::release();
        play.client.frames(12); // 0.4 seconds
    };
    // One tap fills in the text and one ends the talk, so the third comes too late. It must be
    // swallowed and not open the bag beneath.
    tap(), tap(), tap();
    EXPECT_FALSE(dialog.isPlaying());
    EXPECT_FALSE(WindowManager::isOpened<CharacterWindow>());
    play.client.frames(15);
    tap();
    EXPECT_TRUE(WindowManager::isOpened<CharacterWindow>());
}

// What he says comes before what he wants.
TEST(Dialogs, TellTheStoryOfAQuest) {
    PlayedField play("Village");
    TestTexts::load<DialogTable>();
    Dialog& dialog = *play.ui().dialog();
    // Looked up afresh at each use, so that the checks see the quest as it is then.
    const auto quest = [] { return Session::getTeamInfo()->quest.mainQuest(); };
    ASSERT_EQ(quest()->questId, 1);
    QuestManager::instance().activateQuest(quest(), false);
    ASSERT_TRUE(play.client.until([&] { return dialog.isPlaying(); }, 60));
    play.client.click(dialog.bg);
    EXPECT_EQ(dialog.tmp_name->text, "Blacksmith");
    EXPECT_TRUE(dialog.tmp_text->text.starts_with("There you are"));
    play.client.frames(30);
    // The task moves on when the talk is over, not when it begins.
    EXPECT_EQ(quest()->taskIdx, 0);
    play.client.click(dialog.Btn_skip);
    EXPECT_TRUE(play.client.until([&] { return quest()->taskIdx == 1; }, 10));
}

} // namespace
} // namespace game
