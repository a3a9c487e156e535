/*
 * Looks at the ways in which the game speaks to a player: dialogs, a banner, guides and a
 * tutorial. Each test starts its own field in the village and skips itself when there is no
 * display. Within a test, one message is cleared or hidden before the next is shown, because they
 * share the same screen and often the same widget. Waits come first where the name of the field
 * would be in the way.
 */
#include "client/hud/guides/GameGuidePopUp.h"
#include "client/hud/tutorials/BeginnerTutorialPopUp.h"
#include "client/news/NoticeDirectMsg.h"
#include "data/texts/DialogTable.h"
#include "records/team/items/MaterialSchema.h"
#include "state/rewards/RewardInfo.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

TEST(Dialogs, ShowWhoSpeaks) {
    PlayedField play("Village");
    TestWindow window(play.client);
    if (!window) GTEST_SKIP() << "no display";
    // The dialogs are asked for by name, so their table has to be loaded before the first is
    // played.
    TestTexts::load<DialogTable>();
    MainUI& ui = play.ui();
    ui.playDialog({"Errand"}, nullptr, true);
    play.client.until([&] { return ui.dialog()->isPlaying(); }, 1);
    play.client.click(ui.dialog()->bg);
    window.lookUprightToo("dialog");
    // The same dialog widget is used again below, so it is stopped before the next text goes to
    // the upper right.
    ui.dialog()->ClearAndStop();
    ui.playRightTopDialog({"WolvesAhead"}, nullptr);
    play.client.frames(2);
    window.look("dialog-top-right");
    ui.dialogRightTop()->ClearAndStop();
    ui.dialog()->Play({"OgreAhead"}, nullptr, true);
    play.client.click(ui.dialog()->bg);
    window.lookUprightToo("dialog-balloon");
    ui.dialog()->ClearAndStop();
    // The rest of the interface is hidden first, so that the cut scene stands alone.
    ui.hideUI();
    ui.dialog()->PlayByTimeline("Errand", false, true, nullptr);
    play.client.frames(2);
    window.look("dialog-cut-scene");
}

TEST(Dialogs, CanBeSkippedByAWholeWordInKorean) {
    PlayedField play("Village");
    TestWindow window(play.client);
    if (!window) GTEST_SKIP() << "no display";
    TestTexts::load<DialogTable>();
    Dialog& dialog = *play.ui().dialog();
    dialog.Play({"Errand"}, nullptr, true);
    Label& caption = *dialog.Btn_skip->object()->allInTree<Label>().front();
    // The caption is replaced once the dialog is playing, and the frames after it let the text be
    // laid out anew. Only then can the lines be counted: a word broken in two would give 2 and
    // fail.
    caption.setText("건너뛰기");
    play.client.frames(2);
    EXPECT_EQ(caption.lines().lines.size(), 1u);
    window.look("dialog-korean");
}

TEST(Notices, RunAcrossTheTop) {
    PlayedField play("Village");
    TestWindow window(play.client);
    if (!window) GTEST_SKIP() << "no display";
    // Made without a parent, so it does not depend on a window being open.
    auto& banner = *Templates::make<NoticeDirectMsg>("Ui/Prefabs/NoticeDirectMsgUI", nullptr);
    play.client.wait(6); // the field's name comes first
    banner.setDirectMsgData("The servers rest from two to four.");
    // The text has to run in from the side, so many frames pass before there is enough of it to
    // see.
    play.client.frames(280);
    window.lookUprightToo("announcement-banner");
}

TEST(Guides, ExplainWhatIsNew) {
    PlayedField play("Village");
    TestWindow window(play.client);
    if (!window) GTEST_SKIP() << "no display";
    PopUps& popUps = *play.ui().popups;
    popUps.gameGuide->Show(GameGuideType::WorldBossDungeon, false);
    // The guide may be held back for a while, so the test waits until it is active. The second
    // guide below needs only a few frames, as the name is gone by then.
    play.client.until([&] { return popUps.gameGuide->isActive(); }, 6); // the field's name comes first
    play.client.frames(15);
    window.look("guide");
    popUps.gameGuide->Hide();
    popUps.gameGuide->Show(GameGuideType::Collect, false);
    play.client.frames(15);
    // A click anywhere on the guide turns to its next page.
    play.client.click(popUps.gameGuide->object());
    window.look("guide-next-page");
    popUps.gameGuide->Hide();
    // Passed by address below, so it has to live until the last look; as a local of the test, it
    // does.
    RewardInfo reward;
    reward.points.edit().Add(RewardType::Gold, 200);
    reward.materials.edit() = {
        std::make_shared<MaterialSchema>(0, itemNumber("StrengthenStone_Cloth_01"), 3)};
    popUps.beginnerTutorialPopUp->Show(TutorialInfoType::Info_E_Strengthen, &reward);
    play.client.frames(15);
    window.look("beginner-tutorial");
}

} // namespace
} // namespace game
