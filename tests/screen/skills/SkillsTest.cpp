/*
 * Looks at the skill window while skills and masteries are learned, and walks through the
 * beginners' lesson about skills. The first test puts the character into a known state, then
 * clicks its way from picture to picture. The second starts the tutorial module itself and taps
 * wherever the current page points. Both skip themselves when there is no display.
 */
#include "client/app/modules/ModuleManager.h"
#include "client/hud/tutorials/BeginnerTutorialPopUp.h"
#include "client/hud/tutorials/TutorialMainWindow.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/net/shortcuts/IShortcutSlotDataSource.h"
#include "client/skills/learning/SkillWindow.h"
#include "client/ui/windows/Window.h"
#include "data/skills/SkillTable.h"
#include "engine/objects/Scenes.h"
#include "state/skills/SkillLearning.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(SkillsLook, TellsWhatCanBeLearned) {
    PlayedField play("Village", "Crusader", 12);
    TestWindow window(play.client);
    if (!window) GTEST_SKIP() << "no display";
    play.client.wait(4); // the name of the field has been told
    // Every team record that bothSides() yields gets the same levels and gold; changing just one
    // would leave them in disagreement when a level is bought. Forgetting comes first, or it would
    // take the new levels away again.
    for (TeamInfo* const team : bothSides(play.player)) {
        SkillLearning::forgetAll(*team);
        team->setSkillLevel(10, 2);
        team->setSkillLevel(14, 1);
        team->addPoint({RewardType::Gold, 50000});
    }
    ShortcutSlotDataMgr::source()->Remove(ShortcutSlotIdx{106}); // the new character had all skills
    ShortcutSlotDataMgr::removeSkillSlotsByReset();
    ShortcutSlotDataMgr::setSlot(ShortcutSlotIdx::SkillSlot_1_0, 10);
    // The pause gives the window time to answer the last click before the picture is taken.
    const auto look = [&](const char* name) {
        play.client.wait(1);
        window.lookUprightToo(name);
    };
    auto* const skills = WindowManager::open<SkillWindow>();
    look("skills");
    play.client.click(skills->skillDesc_active->Btn_ShowNextLevel);
    look("skills-next-level");
    play.client.click(skills->skillDesc_active->Btn_LevelUp);
    // Waits 0.25 instead of the 1 in look(), to catch the screen sooner after the level has been
    // bought.
    play.client.wait(0.25f);
    window.lookUprightToo("skills-learned");
    // Skill 12 got no level above; only 10 and 14 did.
    skills->SelectSkill(Data::SkillTable()->GetSkill(mine().raceType(), 12));
    look("skills-locked");
    skills->SelectSkill(Data::SkillTable()->GetSkill(mine().raceType(), 16));
    look("skills-passive");
    play.client.click(skills->Btn_ChangeDefaultAttackType);
    look("skills-attack");
    // The attack widget is closed, with two frames to go away, before the tab behind it is
    // clicked.
    skills->defaultAttackAttrWidget->Close();
    play.client.frames(2);
    play.client.click(skills->Tab_Mastery);
    look("masteries");
    play.client.click(skills->masteryDesc->Btn_LevelUp);
    // The first level needs time to take effect before the button for the next one is pressed.
    play.client.wait(1);
    play.client.click(skills->masteryDesc->Btn_LevelUpNext);
    look("masteries-next-level");
}

TEST(SkillsLook, TeachesBeginners) {
    PlayedField play("Village");
    TestWindow window(play.client);
    if (!window) GTEST_SKIP() << "no display";
    play.client.wait(4);
    for (TeamInfo* const team : bothSides(play.player)) team->team.level = 2;
    play.ui().start(ModuleManager::AddModule<TutorialMgr>());
    TutorialMgr::ableCheckTutorialType();
    play.ui().showBeginnerTutorialPopUp(TutorialInfoType::Info_E_Skill, nullptr);
    play.client.frames(15);
    play.client.click(play.ui().popups->beginnerTutorialPopUp->btnOpenTutorial);
    // Presses the middle of the spot the current page points at. The window and its page are
    // looked up anew each time, because a tap may turn the page. Press and release lie two frames
    // apart, so that the press is seen in a frame of its own.
    const auto tap = [&] {
        play.client.frames(10);
        Pointer::press(Rect::of(*Scenes::find<TutorialMainWindow>()->dataElement->page()->point).center());
        play.client.frames(2);
        Pointer::release();
        play.client.wait(1);
    };
    // Two taps lead to the first pictured page; with the three in the loop there are five.
    tap();
    tap();
    for (const char* const name : {"skills-lesson-points", "skills-lesson-choose", "skills-lesson-learn"}) {
        window.lookUprightToo(name);
        tap();
    }
}

} // namespace
} // namespace game
