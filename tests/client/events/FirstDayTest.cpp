// A player's first day, by taps: what he gets for being there, and for his first fights.
#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/events/achievements/AchievementListItem.h"
#include "client/events/achievements/AchievementWindow.h"
#include "client/events/attendance/EventDataRewardListItem.h"
#include "client/events/attendance/EventDataWindow.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/news/AchievementManager.h"
#include "client/news/AchievementStand.h"
#include "client/news/NotifierManager.h"
#include "client/news/events/EventDataManager.h"
#include "client/ui/windows/Window.h"
#include "messages/events/EventDataList.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

// Each test begins with the event list already asked for. The order in the constructor matters:
// EventDataManager is started as a component, two frames run before its Instance is used, and a
// second of waiting lets the reply come in.
class FirstDay : public testing::Test {
protected:
    PlayedField play{"WolfMeadow"};
    MainMenuWindow& bar = *play.ui().mainMenuWindow();

    FirstDay() {
        AchievementManager::init();
        play.client.canvas()->add<Component>()->start(ModuleManager::AddModule<EventDataManager>());
        play.client.frames(2);
        EventDataManager::Instance->reqEventDataList();
        play.client.wait(1);
    }
    // The assertion leaves tap alone, not the test that called it: a missing or hidden control is
    // reported as a failure, and the test goes on without the click.
    void tap(Component* control) {
        ASSERT_TRUE(control && control->object()->active());
        play.client.click(control);
        play.client.wait(0.5f);
    }
};

TEST_F(FirstDay, BringsGiftsAndFillsTheMissions) {
    const int64_t gold = mine().team.gold;
    tap(bar.tabMainMenu);
    tap(bar.mainMenu->Btn_DailyCheck);
    auto* const days = WindowManager::get<EventDataWindow>(false);
    ASSERT_TRUE(days && days->isOpened());
    days->selectEventData(
        EventDataManager::Instance->getEventDataInfo(EventDataType::Attendance_7, 7)->eventId);
    play.client.frames(2);
    tap(days->rwdWindowParent->getInTree<EventDataRewardListItem>(false)->Btn_Reward);
    EXPECT_EQ(mine().team.gold, gold + 500);
    days->Close();

    constexpr int32_t hunterOfTheDay = 101;
    const AchievementData& hunt = *Data::AchievementTable()->Get(hunterOfTheDay);
    play.player.there().team->dailymission.setProgress(hunterOfTheDay, 11); // the last of twelve
    play.fight();
    // Waits on the client's own stand, since the button in the mission window can be tapped only
    // once the client knows of the last kill.
    ASSERT_TRUE(play.client.until([&] { return AchievementStand::of(hunt).isCompletable; }, 200));
    // The tab is tapped only if the menu is not showing, because tap demands that the button
    // inside it is active.
    if (!bar.mainMenu.isActive()) tap(bar.tabMainMenu);
    tap(bar.mainMenu->Btn_DailyMission);
    auto* const missions = WindowManager::get<DailyMissionWindow>(false);
    ASSERT_TRUE(missions && missions->isOpened());
    const int32_t topaz = mine().team.topaz;
    tap(missions->achievementGrid->getFirst()->get<AchievementListItem>()->Btn_Receive);
    EXPECT_EQ(mine().team.topaz, topaz + 5);
}

// The server tells nothing while he plays.
TEST_F(FirstDay, MarksTheMissionThatOnlyTakesTime) {
    const auto waiting = [] { return NotifierManager::check({NotifyType::Mission}); };
    mine().dailymission.Clear();
    play.client.wait(61);
    EXPECT_EQ(waiting(), 0);
    // Moving the mark back by 540 seconds spares a long wait: with the two waits of 61 seconds the
    // client counts at least 662 seconds, eleven full minutes.
    Session::instance()->PlayTimeCheck -= 9 * 60;
    play.client.wait(61);
    EXPECT_EQ(waiting(), 1);
}

TEST_F(FirstDay, HasButtonsForEventsOnlyWhileTheyRun) {
    const auto areShown = [&] {
        return std::pair(bar.Btn_EventAchievement->object()->activeSelf(),
                         bar.Btn_EventPremiumPass->object()->activeSelf());
    };
    EXPECT_EQ(areShown(), std::pair(true, true));
    mine().teamEvents.clear();
    Session::getUserEventInfo()->eventList.edit().clear();
    // Both event lists are emptied before this call. No frame runs between it and the check, so
    // the buttons have to be switched off while the call runs.
    EventDataManager::changed();
    EXPECT_EQ(areShown(), std::pair(false, false));
}

} // namespace
} // namespace game
