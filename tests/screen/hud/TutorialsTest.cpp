#include "client/app/modules/ModuleManager.h"
#include "client/hud/tutorials/BeginnerTutorialPopUp.h"
#include "client/hud/tutorials/TutorialMainWindow.h"
#include "client/hud/tutorials/TutorialMgr.h"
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
    EXPECT_TRUE(play.client.until([] { return TutorialMgr::isShowTutorial(); }, 10));
    for (int page = 1; page <= 5; ++page) {
        play.client.frames(3);
        window.lookUprightToo("first-steps-" + std::to_string(page));
        Scenes::find<TutorialMainWindow>()->OnClick_Next();
    }
    EXPECT_FALSE(TutorialMgr::isShowTutorial());
}

TEST(Tutorials, LeadBeginnersToTheirArmour) {
    PlayedField play("WolfMeadow");
    play.ui().start(ModuleManager::AddModule<TutorialMgr>());
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    TutorialMgr::ableCheckTutorialType();
    play.ui().popups->beginnerTutorialPopUp->Show(TutorialInfoType::Info_E_Strengthen, nullptr);
    play.client.frames(15);
    play.client.click(play.ui().popups->beginnerTutorialPopUp->btnOpenTutorial);
    for (const char* const page :
         {"beginner-bag", "beginner-armour", "beginner-strengthen", "beginner-stone", "beginner-press"}) {
        play.client.frames(15);
        window.lookUprightToo(page);
        play.client.click(Scenes::find<TutorialMainWindow>()->dataElement->page()->point);
    }
    EXPECT_FALSE(TutorialMgr::isShowTutorial());
}

} // namespace
} // namespace game
