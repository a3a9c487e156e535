/*
 * Checks the window of the world boss, from its opening times and reward list to entering, and the
 * result window that follows a fight. The fixture opens the boss window through the main UI, and
 * the tests click in it, replace the server's answer or add another boss to the data tables. The
 * result window is opened directly and filled by Set, without a fight. One test calls the merging
 * of equal materials on its own, with no client at all.
 */
#include <gmock/gmock.h>

#include "client/assets/text/LocalStringMgr.h"
#include "client/hud/MainUI.h"
#include "client/modes/BattleMenu.h"
#include "client/modes/worldboss/WorldBossResult.h"
#include "client/modes/worldboss/WorldBossWindow.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/WorldBossData.h"
#include "data/framework/Data.h"
#include "messages/dungeons/WorldBoss.h"
#include "records/team/items/MaterialSchema.h"
#include "server/GameServer.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/PressKey.h"
#include "tests/support/client/ShownRows.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::Pair;

class WorldBoss : public testing::Test {
protected:
    PlayedBattle play;

    // Goes the way of the UI instead of opening the window directly, so the field StoneCircle is
    // already chosen. The two frames let the window fill before it is fetched.
    WorldBossWindow& open() {
        play.ui().openBattle(BattleType::WorldBoss, "StoneCircle");
        play.client.frames(2);
        return *WindowManager::get<WorldBossWindow>(true);
    }
};

// The boss of the world comes from 10 to 23 o'clock.
TEST_F(WorldBoss, IsMetAtItsTimes) {
    WorldBossWindow& window = open();
    const auto* const row = window.m_timeStageGrid->getFirst()->get<WorldBossTimeStage>();
    EXPECT_EQ(window.m_title->text, "Ogre");
    EXPECT_EQ(row->openTime->text, "10:00 ~ 23:00");
    EXPECT_TRUE(row->selected->activeSelf());
    EXPECT_EQ(window.m_countOfUserAllowed->text, "Players: up to 30");

    // Takes the place of the server's own reply, so the outcome does not depend on the hour at
    // which the test runs. A refusal has to give a message and leave the window open.
    play.game.server.wire.answer<NetMsg::WorldBoss_Enter>([](const auto& ask) {
        auto reply = std::make_shared<NetMsg::WorldBoss_Enter::Result>(&ask);
        reply->resultCode = NetMsg::WorldBoss_Enter::ResultCode::Closed;
        return reply;
    });
    play.client.click(window.m_enterPlay);
    EXPECT_TRUE(play.client.until([] { return toast() == "The boss is not there now."; }, 2));
    EXPECT_TRUE(window.isOpened());
}

TEST_F(WorldBoss, TellsWhatItBrings) {
    WorldBossWindow& window = open();
    play.client.click(window.m_viewReward);
    play.client.frames(1);
    std::vector<std::string> kinds;
    for (const auto* const each : rowsOf<RewardCategoryRow>(*window.objRewardInfo->rewardCategoryGrid))
        kinds.push_back(each->tmp_Category->text);
    EXPECT_THAT(kinds, ElementsAre("⚔️ Equipment", "🧪 Potions", "🪵 Materials", "🎁 Others"));
    // The categories come first and their items only after a click, under the title of the clicked
    // category.
    play.client.click(
        window.objRewardInfo->rewardCategoryGrid->getFirst()->get<RewardCategoryRow>()->Btn_Category);
    EXPECT_TRUE(window.objRewardInfo->objRewardInfoItemList->activeSelf());
    EXPECT_EQ(window.objRewardInfo->tmp_RewardCategoryTitle->text, "⚔️ Equipment");
}

// The list of bosses is beside what the chosen one brings.
TEST_F(WorldBoss, TellsWhatAnotherOneBrings) {
    // This boss gets an id and nothing else, so it has no rewards to show.
    const auto other = std::make_shared<WorldBossData>();
    other->id = "FarCircle";
    changeable(*Data::FieldTable()).Add(other);
    auto row = std::make_unique<FieldInfoData>();
    // The same id joins the row in one table to the field in the other.
    row->id = other->id;
    row->contentType = ContentType::Battle_WorldBoss;
    // With the periods of StoneCircle the new boss is listed beside it and becomes the second row,
    // at index 1.
    row->periods = Data::FieldInfoTable()->Get("StoneCircle")->periods;
    changeable(*Data::FieldInfoTable()).Add(std::move(row));
    LocalStringMgr::onMissing = nullptr; // nobody has described it
    WorldBossWindow& window = open();
    play.client.click(window.m_viewReward);
    play.client.frames(1);
    // The rewards of the first boss are already on show here, so the click has to clear them.
    play.client.click(window.m_timeStageGrid->Objs().at(1));
    play.client.frames(1);
    EXPECT_THAT(rowsOf<RewardCategoryRow>(*window.objRewardInfo->rewardCategoryGrid), testing::IsEmpty());
}

TEST_F(WorldBoss, IsEnteredFromFieldsOnly) {
    // A player who is in a battle already is not in an open field.
    play.enter(BattleType::WorldBoss);
    EXPECT_FALSE(BattleMenu::Open<WorldBossWindow>());
    EXPECT_EQ(toast(), "You can do that only from an open field.");
    EXPECT_FALSE(WindowManager::get<WorldBossWindow>(false));
}

// What the player has in his bag stays as it is.
TEST(WorldBossResult, CountsEqualThingsTogether) {
    List<std::shared_ptr<MaterialSchema>> things;
    // The count equals the type. Type 1 comes three times and makes 3, type 2 comes twice and
    // makes 4, type 3 comes once and stays 3. The largest sum stands first, and of the equal sums
    // type 1 precedes type 3.
    for (const int32_t type : {1, 2, 1, 3, 1, 2}) {
        things.edit().push_back(std::make_shared<MaterialSchema>(0, type, type));
    }
    // Shares the first record with the list. If the sum were written into that record, its count
    // would be 3 at the end and not 1.
    const auto first = things[0];
    WorldBossResult::SumSameMaterials(things);
    std::vector<std::pair<int32_t, int32_t>> shown;
    for (const auto& each : things) shown.emplace_back(each->type(), each->num);
    EXPECT_THAT(shown, ElementsAre(Pair(2, 4), Pair(1, 3), Pair(3, 3)));
    EXPECT_EQ(first->num, 1);
}

// The rewards stand in the middle, as wide apart as there is room for, else in a row that begins at the left.
TEST_F(WorldBoss, ShowsItsRewardsInARow) {
    const auto& field = dynamic_cast<const WorldBossData&>(*Data::FieldTable()->Get("StoneCircle"));
    auto* const window = WindowManager::open<WorldBossResult>();
    // The numbers fit icons 64 wide. Five with gaps of 30 need 440, and with gaps of 18 they need
    // 392, so both rooms are filled exactly and the row stays in the middle. One unit less, 391,
    // moves the pivot to the left, as do nine icons, which need 720.
    const struct {
        int32_t count;
        float room, spacing, pivot;
    } cases[] = {{5, 440, 30, 0.5f}, {5, 392, 18, 0.5f}, {5, 391, 18, 0}, {9, 440, 18, 0}};
    for (const auto& [count, room, spacing, pivot] : cases) {
        window->rtScrollRect->setSize({room, 64});
        auto reward = std::make_shared<RewardInfo>();
        for (int32_t type = 1; type <= count; ++type) {
            reward->materials.edit().push_back(std::make_shared<MaterialSchema>(0, type, 1));
        }
        // The case with nine kinds also stands for rewards that were sent by mail.
        window->Set(false, field, count == 9, reward, {});
        play.client.frames(1);
        EXPECT_EQ(window->itemRewardGrid->spacing.x, spacing) << count;
        EXPECT_EQ(Rect::of(*window->itemRewardGrid->object()).pivot.x, pivot) << count;
        EXPECT_EQ(window->rewardMailSentObj->activeSelf(), count == 9);
    }
    EXPECT_TRUE(window->fail->activeSelf());
    // The window refuses to close at this point. Further down, after twelve more frames, the Enter
    // key closes it.
    EXPECT_FALSE(window->Close());
    // Measured while the rewards are shown, to compare with the height without them.
    const float high = Rect::of(*window->object()).size().y;
    window->Set(false, field, false, nullptr, {});
    EXPECT_TRUE(window->itemRewardGrid->object()->children().empty());
    EXPECT_TRUE(window->noReward->active());
    play.client.frames(2);
    EXPECT_LE(Rect::of(*window->object()).size().y, high - 80) << "their place is still there";
    play.client.frames(10); // he looks at it
    pressKey(Key::enter);
    EXPECT_FALSE(window->isActive());
}

} // namespace
} // namespace game
