// A hero climbs the tower, from its window to the result and back.
#include "client/modes/tower/InfTowerWindow.h"

#include "client/hud/MainUI.h"
#include "client/modes/BattleMenu.h"
#include "client/modes/dungeons/DungeonResult.h"
#include "client/modes/tower/FloorRewards.h"
#include "client/ui/windows/Window.h"
#include "data/modes/InfTowerTable.h"
#include "data/parameters/GameParameters.h"
#include "records/competition/InfTowerSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "server/Player.h"
#include "server/subjects/Earnings.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/BothSides.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/BattleMenuTest.h"

namespace game {
namespace {

class InfTower : public BattleMenuTest {
protected:
    InfTower() : BattleMenuTest("Crusader", 30) {}

    InfTowerWindow& open() {
        // Closes what is open first, so that each call starts from a newly opened window, also in
        // the middle of a test.
        play.ui().mainMenuWindow()->CloseBattleWindow(true);
        return openBy<InfTowerWindow>(&BattleMenu::Btn_INFINITE);
    }
    void haveCleared(int32_t floor) {
        // Written to the server's team and the client's alike, so that both agree without a
        // message between them.
        for (TeamInfo* const each : bothSides(play.player)) each->setInfTowerScore(floor);
    }
    static std::string floors(const InfTowerWindow& window) { // those that are seen, from above
        std::string all;
        for (const InfTowerStageBtn* const each : window.stageList->btns) {
            if (!each->object()->activeSelf()) continue;
            // "+" is a cleared floor, "!" the next one and "-" one further up. With three floors
            // cleared the list reads "-7-6-5!4+3".
            all += each->cleared->activeSelf() ? "+" : each->active->activeSelf() ? "!" : "-";
            all += toText(each->stage());
        }
        return all;
    }
};

TEST_F(InfTower, IsClimbedFloorByFloor) {
    InfTowerWindow& window = open();
    EXPECT_EQ(floors(window), "-4-3-2!1");
    EXPECT_TRUE(window.noRecordTitle->activeSelf());
    EXPECT_EQ(window.highScore_thisweek->text, "-");
    play.client.click(window.Btn_Start);
    play.arrive("TowerFloor1");
    ASSERT_TRUE(play.fights());
    play.client.click(play.control().autoBattle);
    // The hero fights by himself and goes on from floor to floor until he falls, hence the long
    // limit.
    ASSERT_TRUE(play.client.until([] { return WindowManager::isOpened<InfTowerDungeonResult>(); }, 300));
    const int32_t reached = play.player.theirs().infTower->GetCleared();
    EXPECT_GE(reached, 2) << "both waves of a floor have to fall";
    auto* const result = WindowManager::get<InfTowerDungeonResult>(false);
    EXPECT_TRUE(result->success->activeSelf());
    // The client's count has to match the server's, and below it has to hold at least one ticket
    // for each floor reached.
    EXPECT_EQ(mine().inventory.countMaterial(itemNumber("BorderTicket")),
              play.player.theirs().inventory.countMaterial(itemNumber("BorderTicket")));
    EXPECT_GE(mine().inventory.countMaterial(itemNumber("BorderTicket")), reached);
    play.client.click(result->Btn_Return);
    play.arrive("Village");
    play.client.frames(3);
    EXPECT_TRUE(window.isActive());
    EXPECT_EQ(window.highScore_thisweek->text, toText(reached));
    EXPECT_EQ(window.highScore->text, toText(reached));
    // The next floor is selected, which assumes that he does not reach the top in this one climb.
    EXPECT_EQ(window.stageList->selected(), reached + 1);
}

TEST_F(InfTower, HasNoRoomsForSeveral) {
    open().OnJoinQueue();
    EXPECT_TRUE(play.client.soon([] { return toast() == "Nobody can go there."; }));
}

TEST_F(InfTower, GoesOnWhereTheWeekHasLed) {
    haveCleared(3);
    InfTowerWindow& window = open();
    EXPECT_EQ(floors(window), "-7-6-5!4+3");
    EXPECT_EQ(window.title->text, "Next: floor 4");
    play.client.click(window.Btn_ShowReward);
    play.client.frames(2);
    EXPECT_TRUE(window.rewardWidget->isActive());
    EXPECT_EQ(window.rewardWidget->myReward->tmp_title->text, "Floor 4");
    // The call itself does something: it closes only the rewards and returns false, while the
    // window stays.
    EXPECT_FALSE(window.Close()) << "first the rewards";
    EXPECT_FALSE(window.rewardWidget->isActive());
    play.client.click(window.Btn_ShowReward);
    // The rewards are open again at this point, so this shows that open() does not bring them
    // back.
    EXPECT_FALSE(open().rewardWidget->isActive()) << "it begins without them";
    play.client.click(window.Btn_Start);
    // The fourth floor, too, is played in the field TowerFloor1, so the name of the field does not
    // tell the floor.
    play.arrive("TowerFloor1");
    ASSERT_TRUE(play.fights());
    play.end(1);
    ASSERT_TRUE(play.client.until([] { return WindowManager::isOpened<InfTowerDungeonResult>(); }, 20));
    EXPECT_TRUE(WindowManager::get<InfTowerDungeonResult>(false)->failed->activeSelf());
    // He went in with three floors and lost on the fourth. The record must keep its 3.
    EXPECT_EQ(mine().infTower->GetCleared(), 3) << "nobody falls back";
    play.leave();

    haveCleared(InfTowerStageListWidget::MaxFloor());
    // The 25 is written out while the line above asks the table, so a tower of another height
    // needs a new text here.
    EXPECT_EQ(open().title->text, "Floor 25, the top!");
    play.client.click(window.Btn_Start);
    EXPECT_TRUE(tells("You have won all floors of this week."));
}

// Nobody is disappointed: what the list shows of a floor is there for certain.
TEST_F(InfTower, GivesWhatItsListOfFloorsPromises) {
    for (const InfTowerData* const floor : Data::InfTowerTable()->GetAll()) {
        // Drawn once for each floor. A reward that is left to chance would therefore fail here
        // only now and then.
        const auto given = Earnings::draw(play.player.there(), {floor->reward});
        for (const RewardItem& each : ClearRewardWidget::itemsOf(floor->reward)) {
            // Other kinds of reward are not found among the materials and are passed over.
            if (each.type != RewardItem::Type::Item) continue;
            const auto stack = std::ranges::find(given->materials, static_cast<int32_t>(each.itemType),
                                                 &MaterialSchema::subId);
            ASSERT_NE(stack, given->materials.end()) << floor->stage << " " << each.ToString();
            EXPECT_GE((*stack)->num, each.min) << floor->stage;
        }
    }
}

// The player looks at the window when the week ends.
TEST_F(InfTower, BeginsAnewWithTheWeek) {
    haveCleared(4);
    InfTowerWindow& window = open();
    // A function and not a number, because the clock moves between its two uses. The cast keeps
    // the difference signed.
    const auto secondsLeft = [] {
        return static_cast<int64_t>(TimeUtil::getNextGameWeekUSec()) - TimeUtil::GetCurrentUSec();
    };
    const auto wait = [&](int64_t seconds) { // most of it passes at once
        // Skips to 3 seconds before the moment and lets 5 pass in play, so the window itself lives
        // through the change and is looked at 2 seconds after it.
        skipSeconds(seconds - 3);
        play.client.wait(5);
    };
    // Ends just inside the last stretch of the week, in which the tower is closed. The list still
    // shows the old week then.
    wait(secondsLeft() - Data::GameParameters()->infTowerForbidenDuration);
    play.client.click(window.Btn_Start);
    EXPECT_TRUE(tells("Closed until the new week begins."));
    EXPECT_EQ(floors(window), "-8-7-6!5+4");
    // Left open over the end of the week, since the rewards have to change to floor 1 along with
    // the list.
    play.client.click(window.Btn_ShowReward);
    wait(secondsLeft());
    EXPECT_EQ(floors(window), "-4-3-2!1");
    EXPECT_EQ(window.rewardWidget->myReward->tmp_title->text, "Floor 1");
    EXPECT_TRUE(window.noRecordTitle->activeSelf());
}

} // namespace
} // namespace game
