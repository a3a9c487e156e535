/*
 * Drives the waits between two uses of an item with a clock that the test sets itself. Waits are
 * inserted, the clock is moved, a frame is run by hand, and then the waits are queried. They
 * belong to the character whose id stands in the session, so writing another id there hides them
 * and writing the old one brings them back.
 */
#include "client/net/shortcuts/ItemUsageMgr.h"

#include "client/app/modules/ModuleManager.h"
#include "client/net/session/Session.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

TEST(ItemUsageMgr, LetsEachCharacterWaitForItsOwn) {
    TestClient client;
    DateTimeOffset now = TestClock::utc(2026, 1, 1);
    TestClock clock(now);
    client.canvas()->add<Component>()->start(ModuleManager::AddModule<ItemUsageMgr>());
    ItemUsageMgr& mgr = *ItemUsageMgr::Instance;
    TeamInfo& team = *Session::getTeamInfo();
    constexpr ItemType potion{1}, stew{2};
    EXPECT_FALSE(mgr.insertCoolTime(potion, 10)) << "nobody plays";
    team.team.Id = 7;
    EXPECT_TRUE(mgr.insertCoolTime(potion, 10));
    EXPECT_TRUE(mgr.insertCoolTime(stew, 2.5f));
    EXPECT_FALSE(mgr.insertCoolTime(potion, 99)) << "the first one goes on";
    EXPECT_EQ(mgr.getItemUsageData(potion)->getRate(), 1);
    // Clock and frame go together, as onFrame is what drops waits that have run out.
    const auto pass = [&](int32_t seconds) {
        clock.set(now = now + seconds * DateTimeOffset::ticksPerSecond);
        mgr.onFrame();
    };
    pass(1);
    EXPECT_EQ(mgr.getItemUsageData(potion)->getRate(), 0.9f);
    // 2.5 less 1 leaves 1.5, reported as 1.
    EXPECT_EQ(mgr.getItemUsageData(stew)->getRemainTime(), 1) << "whole seconds";
    mgr.removeCoolTime(stew);
    EXPECT_FALSE(mgr.hasItemUsageData(stew));
    // This makes ten seconds, exactly the length of the wait; one more ends it.
    pass(9);
    EXPECT_TRUE(mgr.hasItemUsageData(potion)) << "the last second still counts";
    team.team.Id = 8;
    EXPECT_FALSE(mgr.hasItemUsageData(potion)) << "another character";
    team.team.Id = 7;
    pass(1);
    EXPECT_FALSE(mgr.hasItemUsageData(potion));

    mgr.insertCoolTime(potion, 10);
    pass(-1);
    EXPECT_TRUE(mgr.hasItemUsageData(potion)) << "the clock was only corrected";
    pass(-3600);
    EXPECT_FALSE(mgr.hasItemUsageData(potion)) << "it would last for an hour";
}

} // namespace
} // namespace game
