#include "data/texts/DialogTable.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(Dialogs, ShowWhoSpeaks) {
    PlayedField play("Village");
    TestWindow window(play.client);
    if (!window) GTEST_SKIP() << "no display";
    TestTexts::load<DialogTable>();
    MainUI& ui = play.ui();
    ui.playDialog({"Errand"}, nullptr, true);
    play.client.until([&] { return ui.dialog()->isPlaying(); }, 1);
    play.client.click(ui.dialog()->bg);
    window.look("dialog");
    ui.dialog()->ClearAndStop();
    ui.playRightTopDialog({"Welcome"}, nullptr);
    play.client.frames(2);
    window.look("dialog-top-right");
    ui.dialogRightTop()->ClearAndStop();
    ui.hideUI();
    ui.dialog()->PlayByTimeline("Errand", false, true, nullptr);
    play.client.frames(2);
    window.look("dialog-cut-scene");
}

} // namespace
} // namespace game
