/*
 * Plays a client whose player has deeds to show for, then walks through the event windows and
 * looks at what each one holds. The fixture's prepare() starts the modules, tells the deeds and
 * only then asks for the event list, because the windows are meant to show the outcome of those
 * deeds. The test opens the windows in turn; those with tabs go through lookAtAll(), the others
 * are looked at as they open.
 */
#include "client/app/modules/ModuleManager.h"
#include "client/events/achievements/AchievementWindow.h"
#include "client/events/attendance/EventDataWindow.h"
#include "client/events/pages/EventDataTab.h"
#include "client/events/premiumpass/EventPremiumPassWindow.h"
#include "client/events/steps/EventAchievementWindow.h"
#include "client/news/AchievementManager.h"
#include "client/news/events/EventDataManager.h"
#include "client/ui/windows/Window.h"
#include "server/Player.h"
#include "server/subjects/events/Deeds.h"
#include "tests/screen/PlayedScreen.h"

namespace game {
namespace {

class EventWindows : public PlayedScreen {
protected:
    void prepare() override {
        play.client.canvas()->add<Component>()->start(ModuleManager::AddModule<EventDataManager>());
        AchievementManager::init();
        for (const auto& [task, target, count] : {Deed{AchievementTaskType::KillMonsterAny, "", 24},
                                                  Deed{AchievementTaskType::KillMonster, "Wolf", 16},
                                                  Deed{AchievementTaskType::HarvestResourceAny, "", 3},
                                                  Deed{AchievementTaskType::CraftAny, "", 2}})
            Deed{task, target, count}.tell(play.player.there());
        EventDataManager::Instance->reqEventDataList();
        play.client.wait(2); // the server answers
    }
    // The page of each tab.
    void lookAtAll(EventPagesWindow& pages, const std::string& name) {
        // Tabs are taken from the grid by place, so count() must not exceed the number of objects
        // in tabGrid.
        for (int32_t i = 0; i < pages.count(); ++i) {
            play.client.frames(2);
            play.client.click(pages.tabGrid->Objs()[static_cast<std::size_t>(i)]->get<EventDataTab>());
            // The number is read after the click, so it belongs to the page now shown. An event id
            // of 12034 after "event-days-" gives "event-days-34"; two ids that differ by a
            // multiple of 1000 would share a name.
            look(name + toText(pages.selectedEventId() % 1000));
        }
    }
};

TEST_F(EventWindows, ShowWhatIsDue) {
    lookAtAll(*WindowManager::open<EventDataWindow>(), "event-days-");
    lookAtAll(*WindowManager::open<EventAchievementWindow>(true), "event-steps-");
    WindowManager::open<EventPremiumPassWindow>(true);
    look("event-pass");
    WindowManager::open<AchievementWindow>(true);
    look("achievements");
    WindowManager::open<DailyMissionWindow>(true);
    look("missions");
}

} // namespace
} // namespace game
