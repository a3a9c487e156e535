// A battle pass, and what comes back of the things that players have destroyed.
#include "client/assets/text/LocalData.h"
#include "client/events/battlepass/EventBattlePassWindow.h"
#include "client/events/bringback/BringBackConfirmWindow.h"
#include "client/events/bringback/BringBackWindow.h"
#include "client/ui/windows/Window.h"
#include "server/subjects/LostThings.h"
#include "server/subjects/events/Deeds.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/PlayedEvents.h"

namespace game {
namespace {

// Adds a window to the played events. The base is built first, so play.client exists when the
// window is made from it.
class PassAndLostThings : public PlayedEvents {
protected:
    TestWindow window{play.client};
    void SetUp() override {
        // A skip during SetUp keeps the test body from running, so the tests need no check of
        // their own.
        if (!window) GTEST_SKIP() << "no display";
    }
    void look(const std::string& name) {
        wait(3); // what a toast says is gone
        window.lookUprightToo(name);
    }
};

TEST_F(PassAndLostThings, ABattlePass) {
    // The deeds are told before the first look, so that the button and the pass can both reflect
    // them.
    for (const auto& [task, target, count] :
         {Deed{AchievementTaskType::KillMonsterAny, "", 64}, Deed{AchievementTaskType::CraftAny, "", 7}})
        Deed{task, target, count}.tell(play.player.there());
    look("battle-pass-button");
    tap(button(EventDataType::BattlePass));
    auto& pass = *WindowManager::get<EventBattlePassWindow>(false);
    // The reward is taken by a direct call rather than by a tap, and before the look, so the
    // picture has the pass after that step.
    pass.ReceiveReward(false, 0);
    look("battle-pass");
    tap(pass.Btn_MissionList);
    look("battle-pass-tasks");
}

TEST_F(PassAndLostThings, Restorations) {
    uint64_t id = 70;
    for (const char* const name : {"WornSword_A", "WornSword_C", "WornSword_A"}) {
        // The id is raised before it is used, so the three swords get 71, 72 and 73, and the line
        // below strengthens them by 3, 6 and 9. The two swords of the same name can thus be told
        // apart.
        const auto item = makeItem(name, ++id);
        item->strengthen = static_cast<int32_t>(id % 10) * 3;
        LostThings::keep(play.player.there(), *item);
    }
    // Counting goes on from 73, so the pets get 74 and 75 and share no id with the swords.
    for (const char* const name : {"Fox", "Owl"})
        LostThings::keep(play.player.there(), PetSchema(++id, 0, name));
    // Subtype 1 leads to the lost equipment, and subtype 2, further down, to the lost pets.
    tap(button(EventDataType::BringBack, 1));
    look("lost-equipment");
    auto& lost = *WindowManager::get<BringBackWindow>(false);
    tap(lost.grid->getFirst()->get<BringBackListItem>()->Btn_BringBack);
    look("lost-equipment-back");
    tap(lost.confirm->Btn_Confirm);
    // Closed before the other button is tapped, so that the pets are not looked at through the
    // window of the equipment.
    lost.Close();
    wait();
    tap(button(EventDataType::BringBack, 2));
    look("lost-pets");
}

} // namespace
} // namespace game
