#include "core/time/TimeUtil.h"
#include "data/quests/AchievementTable.h"
#include "engine/loop/MachineSleep.h"
#include "server/running/WakeUp.h"
#include "tests/support/login/PlayedScenes.h"

namespace game {
namespace {

class ClosedLaptop : public PlayedScenes {};

// The player's own server sleeps, too. It would be a new day for him only when he starts the game again.
TEST_F(ClosedLaptop, GoesOnAtTheRightTimeAndHasNotPlayedMeanwhile) {
    constexpr int32_t hours = 3;
    double slept = 100;
    MachineSleep sleep([&] { return slept; });
    const uint32_t before = TimeUtil::GetCurrentUSec();
    slept += hours * TimeUtil::Const_SecPerHour;
    wakeUpAlone(client.game.server, sleep);
    EXPECT_NEAR(TimeUtil::GetCurrentUSec() - before, hours * TimeUtil::Const_SecPerHour, 1);
    const Ref<BattleScene> left = BattleScene::instance();
    ASSERT_TRUE(client.until([&] { return BattleScene::instance() != left.get(); }, 60));
    EXPECT_TRUE(plays());
    const AchievementData* const minutes =
        Data::AchievementTable()->GetDailyMissionByType(AchievementTaskType::PlayTimeTotal);
    EXPECT_LT(client.theirs("Annika").dailymission.getProgress(minutes->id), 5);
}

} // namespace
} // namespace game
