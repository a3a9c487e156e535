/*
 * Runs the tutorials page by page as a beginner meets them, and checks that each comes to its end.
 * TutorialMgr is started as a module and asked throughout whether a lesson is showing, while
 * TutorialMainWindow carries the page. Some lessons go on with a call to the next page, others
 * with a tap on the spot that the page points at. Frames pass between the steps, as a page needs
 * time to appear.
 */
#include "client/app/modules/ModuleManager.h"
#include "client/hud/tutorials/BeginnerTutorialPopUp.h"
#include "client/hud/tutorials/TutorialMainWindow.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/WidgetWindow.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(Tutorials, TeachTheFirstSteps) {
    PlayedField play("WolfMeadow");
    play.ui().start(ModuleManager::AddModule<TutorialMgr>());
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    play.travel("Village");
    // The lesson comes after the journey to the village, within a limit of ten; the pages below
    // can be counted on only once it shows.
    EXPECT_TRUE(play.client.until([] { return TutorialMgr::isShowTutorial(); }, 10));
    // The lesson has exactly five pages. With fewer, the later turns would have no page to leave;
    // with more, the check after the loop fails.
    for (int page = 1; page <= 5; ++page) {
        play.client.frames(3);
        window.lookUprightToo("first-steps-" + std::to_string(page));
        Scenes::find<TutorialMainWindow>()->OnClick_Next();
    }
    EXPECT_FALSE(TutorialMgr::isShowTutorial());
}

TEST(Tutorials, LeadBeginnersToTheirArmour) {
    PlayedField play("WolfMeadow", "Crusader", 3);
    play.ui().start(ModuleManager::AddModule<TutorialMgr>());
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    play.client.wait(4); // the name of the field has been told
    TutorialMgr::ableCheckTutorialType();
    play.ui().popups->beginnerTutorialPopUp->Show(TutorialInfoType::Info_E_Strengthen, nullptr);
    play.client.frames(15);
    play.client.click(play.ui().popups->beginnerTutorialPopUp->btnOpenTutorial);
    // The names stand in the order of the lesson, one for each page, so they must change together
    // with its pages.
    for (const char* const page :
         {"beginner-bag", "beginner-armour", "beginner-strengthen", "beginner-stone", "beginner-press"}) {
        play.client.frames(15);
        window.lookUprightToo(page);
        // The tap goes to the point that the page itself marks, so the test follows the lesson
        // through the windows without knowing their buttons.
        play.client.click(Scenes::find<TutorialMainWindow>()->dataElement->page()->point);
    }
    EXPECT_FALSE(TutorialMgr::isShowTutorial());
}

// Lessons about windows come once, when these are first opened. That of the bag asks for taps, see
// StrengtheningLesson.
TEST(Tutorials, TellWhatWindowsAreFor) {
    PlayedField play("Village", "Crusader", 12);
    play.ui().start(ModuleManager::AddModule<TutorialMgr>());
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    TutorialMgr::ableCheckTutorialType();
    // The pet is there before PetWindow is opened, so its lesson has something to tell of.
    play.player.bringPet("Owl");
    play.client.wait(6); // that it makes him stronger has been told
    for (const char* const name : {"SkillWindow", "QuestWindow", "ItemCraftWindow", "CollectionWindow",
                                   "PetWindow", "CharacterInfoWindow", "GuildWindow"}) {
        SCOPED_TRACE(name);
        const Ref<WidgetWindow> opened = leadTo({.window = name, .alone = true});
        play.client.frames(15);
        int page = 0;
        // Counts the pages by leaving them one by one, and gives up at six so that a lesson
        // without end cannot hang the test. A lesson of three pages leaves page at 3; no lesson at
        // all leaves 0, an endless one 6, and both of these fail below.
        while (TutorialMgr::isShowTutorial() && page < 6) {
            play.client.frames(15);
            window.look(std::string("lesson-") + name + std::to_string(++page));
            Scenes::find<TutorialMainWindow>()->OnClick_Next();
            play.client.frames(3);
        }
        EXPECT_TRUE(page > 0 && page < 6) << page;
        opened->Close();
        // The same window is opened a second time, and now no lesson may come.
        leadTo({.window = name, .alone = true});
        play.client.frames(15);
        EXPECT_FALSE(TutorialMgr::isShowTutorial());
        opened->Close();
    }
}

} // namespace
} // namespace game
