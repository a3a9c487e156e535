/*
 * Follows the bar for gathering and other work from its start to its end. Work begins with show(),
 * either on an entity or with a bare text, and ends with hide(); what was gathered and trained can
 * stay in view for a moment before the bar goes. A window in front ends that moment early, and new
 * work takes the bar over. The tests change the job's experience in the team table and compare the
 * bar with it.
 */
#include "client/hud/control/HarvestWidget.h"

#include "battle/entities/Npc.h"
#include "battle/world/BattleWorld.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/store/window/StoreWindow.h"
#include "client/ui/windows/WindowManager.h"
#include "data/craft/ResourceTable.h"
#include "data/framework/Data.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

class HarvestWidgetTest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow"};
    HarvestWidget& bar = *play.control().harvest;
    TeamTable& mine = play.player.team->team;

    // The NPC in view and the entity in the battle share a uid, which leads from one to the other.
    const Entity& herbs() const {
        return *play.hero().world.findEntity(
            play.world().npcs().findNpc("WolfMeadow.HealingHerbs")->getUid());
    }
    bool isShown() const { return bar.object()->activeSelf(); }
    // The first experience of a level with so much of it done.
    void train(int32_t level, float rate) {
        // Tries 0, 1, 2 and so on until both level and rate are reached. For level 2 and 0.2 it
        // passes all of level 1 first, whatever its rate. If the present state already meets both,
        // nothing is set.
        for (int32_t exp = 0; mine.GetJobLevel(job) < level || mine.GetJobExpRate(job) < rate; ++exp) {
            mine.SetJobExp(job, exp);
        }
    }
    static constexpr JobType job = JobType::Herbalism;
};

TEST_F(HarvestWidgetTest, ShowsWorkAndWhatItTrains) {
    play.keepPeace();
    play.world().npcs().findNpc("WolfMeadow.HealingHerbs")->onClick();
    EXPECT_TRUE(play.client.until([&] { return play.hero().isHarvesting(); }, 60));
    play.client.frames(30);
    EXPECT_TRUE(isShown());
    // About a second of work fills half the bar; the tolerance covers the frames around it.
    EXPECT_NEAR(bar.sliderJob->value(), 0.5f, 0.1f);
    EXPECT_EQ(bar.tmpJobSystemMsg->text, "Gathering");
    EXPECT_EQ(bar.tmpJobLevel->text, "Herbalism Lv.1");
    EXPECT_TRUE(play.client.until([&] { return !play.hero().isHarvesting(); }, 60));
    play.client.frames(3);
    play.ui().showHarvestResult(true, nullptr); // also when he has had no luck
    EXPECT_TRUE(bar.resourceIcon->object()->active());
    EXPECT_TRUE(play.client.until([&] { return bar.sliderJobExp->value() == mine.GetJobExpRate(job); }, 1));
    EXPECT_TRUE(isShown());
    EXPECT_TRUE(play.client.until([&] { return !isShown(); }, 2));
}

TEST_F(HarvestWidgetTest, ANewLevelOfTheJobBeginsFromBelow) {
    train(1, 0.8f);
    bar.show(0, herbs(), "");
    play.client.frames(3);
    EXPECT_EQ(bar.sliderJob->value(), 0) << "work without a time does not move";
    const float before = bar.sliderJobExp->value();
    EXPECT_GE(before, 0.8f);
    // From at least 0.8 of level 1 to 0.2 of level 2: the bar first rises past its old value, then
    // starts again below 0.2 and climbs to the new rate.
    train(2, 0.2f);
    bar.hide(true, true);
    EXPECT_TRUE(play.client.until([&] { return bar.sliderJobExp->value() > before; }, 0.2f));
    EXPECT_TRUE(play.client.until([&] { return bar.sliderJobExp->value() < 0.2f; }, 0.5f));
    EXPECT_EQ(bar.tmpJobLevel->text, "Herbalism Lv.2");
    play.client.frames(16);
    EXPECT_EQ(bar.sliderJobExp->value(), mine.GetJobExpRate(job));
    bar.hide(false, false);
    EXPECT_TRUE(isShown()) << "it goes on to its end";
    EXPECT_TRUE(play.client.until([&] { return !isShown(); }, 1.2f));
    bar.show(3, "Looking around");
    EXPECT_TRUE(bar.objOther->active());
    bar.hide(true, false);
    EXPECT_FALSE(isShown()) << "at once";
}

TEST_F(HarvestWidgetTest, ShowsForAMomentWhatASearchHasFound) {
    changeable(*Data::ResourceTable()->Get("HealingHerbs")).type = ResourceData::ResourceType::search;
    bar.show(0, herbs(), "");
    EXPECT_TRUE(bar.objOther->active());
    bar.hide(true, true);
    play.client.wait(1);
    EXPECT_TRUE(bar.resourceIcon->object()->active());
    EXPECT_TRUE(play.client.until([&] { return !isShown(); }, 1));
}

// He could not mount any more, as if he still gathered.
TEST_F(HarvestWidgetTest, EndsBehindAWindow) {
    bar.show(0, herbs(), "");
    WindowManager::open<StoreWindow>();
    play.client.frames(2);
    // The window already covers the bar, so no result is shown. Further down the window comes
    // after hide() and has to end a result that is already in view.
    bar.hide(true, true);
    EXPECT_FALSE(isShown()) << "his work was done behind it";
    WindowManager::get<StoreWindow>(false)->Close();
    play.client.frames(2);
    bar.show(0, herbs(), "");
    bar.hide(true, true);
    play.client.frames(2);
    EXPECT_TRUE(isShown());
    WindowManager::open<StoreWindow>();
    play.client.frames(2);
    EXPECT_FALSE(isShown()) << "it had just been done";
}

// What he has gathered brings a new level and ends a task, and the next one begins at once.
TEST_F(HarvestWidgetTest, StaysForTheWorkThatFollowsADoneTask) {
    train(1, 0.1f);
    bar.show(0, herbs(), "");
    train(2, 0);
    bar.hide(true, true);
    bar.FinishedQuest();
    play.client.frames(3);
    // Comes soon after the result, the new level and the finished task. If their end still closed
    // the bar, it would be gone after the three seconds. 3 of 5 seconds done is 0.6.
    bar.show(5, "Looking around");
    play.client.wait(3);
    EXPECT_TRUE(isShown());
    EXPECT_NEAR(bar.sliderOther->value(), 0.6f, 0.05f);
}

} // namespace
} // namespace game
