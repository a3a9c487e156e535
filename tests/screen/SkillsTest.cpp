/*
 * Leads through the skill window: an active skill and its next level, learning it, a locked and a
 * passive skill, the kind of attack, and the masteries. The team is prepared first, as its points,
 * levels and gold decide what the window offers. All pictures come from one window, so a step
 * depends on the clicks before it.
 */
#include "client/hud/shortcuts/ShortcutSlotDataMgr.h"
#include "client/skills/learning/SkillWindow.h"
#include "client/ui/windows/Window.h"
#include "data/skills/SkillTable.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(SkillsLook, TellsWhatCanBeLearned) {
    PlayedField play("Village", "Crusader", 12);
    TestWindow window(play.client);
    if (!window) GTEST_SKIP() << "no display";
    play.client.until([] { return false; }, 4); // the name of the field has been told
    // Both records of the team are changed alike, or the window and the side that answers it would
    // disagree.
    for (TeamInfo* const team : {play.player.team.get(), &play.player.theirs()}) {
        // Comes before the levels are set, so that they are not reset with the points.
        team->resetSkillPoints();
        team->setSkillLevel(10, 2);
        team->setSkillLevel(14, 1);
        team->addPoint({RewardType::Gold, 50000});
    }
    const auto look = [&](const char* name) {
        play.client.until([] { return false; }, 1);
        window.look(name);
    };
    auto* const skills = WindowManager::open<SkillWindow>();
    look("skills");
    play.client.click(skills->skillDesc_active->Btn_ShowNextLevel);
    look("skills-next-level");
    play.client.click(skills->skillDesc_active->Btn_LevelUp);
    // Waits a quarter of a second instead of the full one in look, to catch the window shortly
    // after learning.
    play.client.until([] { return false; }, 0.25f);
    window.look("skills-learned");
    skills->SelectSkill(Data::SkillTable()->GetSkill(mine().raceType(), 12));
    look("skills-locked");
    skills->SelectSkill(Data::SkillTable()->GetSkill(mine().raceType(), 16));
    look("skills-passive");
    play.client.click(skills->Btn_ChangeDefaultAttackType);
    look("skills-attack");
    // Closed first, as it would still be open when the tab is clicked.
    skills->defaultAttackAttrWidget->Close();
    play.client.click(skills->Tab_Mastery);
    look("masteries");
    play.client.click(skills->masteryDesc->Btn_LevelUp);
    // Lets the first level be learned before the button for the next is clicked.
    play.client.until([] { return false; }, 1);
    play.client.click(skills->masteryDesc->Btn_LevelUpNext);
    look("masteries-next-level");
}

} // namespace
} // namespace game
