/*
 * Opens the tutorial pop-up over a played field and follows both of its buttons. One test asks for
 * two pop-ups in a row and reads their texts and rewards; the other accepts the offer and taps
 * where the pointer leads, until the bag opens.
 */
#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/hud/tutorials/BeginnerTutorialPopUp.h"
#include "client/hud/tutorials/TutorialMainWindow.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

TEST(BeginnerTutorial, ShowsWhatTheBeginnerWasGiven) {
    PlayedField play("Village");
    const auto reward = std::make_shared<RewardInfo>();
    reward->items.edit().push_back(makeItem("FineSword_C"));
    reward->points.edit().Add(RewardType::Gold, 200);
    play.ui().showBeginnerTutorialPopUp(TutorialInfoType::Info_E_Skill, reward);
    // Asked for while the first is still to be seen, this one has to wait until that is closed.
    play.ui().showBeginnerTutorialPopUp(TutorialInfoType::Info_E_Pet, nullptr);
    play.client.frames(15);
    const auto& popUp = *play.ui().popups->beginnerTutorialPopUp.get();
    EXPECT_EQ(popUp.txt_information->text, "Points to spend: 0 on skills and 0 on masteries.");
    // One entry is the sword and one the 200 gold.
    EXPECT_EQ(popUp.grid->object()->children().size(), 2u);
    const Rect& frame = Rect::of(*popUp.grid->object());
    for (SceneObject* const each : popUp.grid->object()->children()) {
        const Rect& entry = Rect::of(*each);
        EXPECT_TRUE(frame.contains(entry.min()) && frame.contains(entry.max())) << each->path();
    }
    play.client.click(popUp.btnNoTutorial);
    play.client.frames(15);
    EXPECT_EQ(popUp.txt_title->text, "You have a friend");
    // Without a reward the grid must be emptied, or the sword and gold of the pop-up before would
    // still be offered.
    EXPECT_TRUE(popUp.grid->object()->children().empty());
    play.client.click(popUp.btnOpenTutorial);
    EXPECT_FALSE(popUp.isActive());
}

TEST(BeginnerTutorial, ShowsTheWay) {
    PlayedField play("WolfMeadow");
    // The module has to run before the button is pressed, as it is what leads the player on.
    play.ui().start(ModuleManager::AddModule<TutorialMgr>());
    TutorialMgr::ableCheckTutorialType();
    play.ui().showBeginnerTutorialPopUp(TutorialInfoType::Info_E_Strengthen, nullptr);
    play.client.frames(15);
    play.client.click(play.ui().popups->beginnerTutorialPopUp->btnOpenTutorial);
    const auto tapPointer = [&] {
        play.client.frames(5);
        // The pointer is looked up at the moment of the tap, since it belongs to the page shown
        // then.
        play.client.click(Scenes::find<TutorialMainWindow>()->dataElement->page()->point);
        play.client.frames(5);
    };
    tapPointer();
    const auto* const bag = WindowManager::get<CharacterWindow>(false);
    // The window may not have been made at all, so the pointer is tested before it is used.
    ASSERT_TRUE(bag && bag->isOpened());
    TutorialMgr::forceEndTutorial();
    EXPECT_FALSE(TutorialMgr::isShowTutorial());
}

} // namespace
} // namespace game
