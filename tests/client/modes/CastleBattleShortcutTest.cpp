/*
 * Tests the small window that leads back to a castle battle, and the order in which a battle
 * window closes. The first test changes the player's membership and the guild lock, clicks the
 * window and compares the way taken. The second goes through tabs, rules and a closing callback.
 */
#include "client/modes/CastleBattleShortcutWindow.h"

#include "client/net/stores/DataStore.h"
#include "client/ui/buttons/ContentLocks.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "tests/support/TestClient.h"
#include "tests/support/client/TakenWays.h"

namespace game {
namespace {

TEST(CastleBattleShortcut, LeadsMembersBackToTheirCastle) {
    TestClient client;
    struct Locks : ContentLocks {
        // Answers only for the guild lock, so no other lock can decide a case.
        bool isLock(ContentLockType type, bool) override { return closed && type == ContentLockType::Guild; }
        bool closed = false;
    } locks;
    using Member = GuildSchema::MemberType;
    const struct {
        Member member;
        bool closed, opens;
    } cases[] = {{Member::Member, false, true}, {Member::Member, true, false}, {Member::None, false, false}};
    for (const auto& [member, closed, opens] : cases) {
        Session::instance()->guildJoinState =
            std::make_shared<GuildJoinStateSchema>(GuildSchema(), 1, member);
        locks.closed = closed;
        DataStore::instance().enterCastleBattle(1);
        const TakenWays ways;
        auto* const window = WindowManager::open<CastleBattleShortcutWindow>();
        client.frames(1);
        client.click(window->minimized);
        // The bool serves as a count: true gives a list with one way, false an empty one.
        EXPECT_EQ(ways.all, std::vector<std::string>(opens, "GuildWindow castlebattle"));
        EXPECT_EQ(window->isActive(), opens);
        DataStore::instance().cancelCastleBattle();
        client.frames(1);
        EXPECT_FALSE(window->isActive()) << "he does not wait any more";
    }
}

TEST(BattleWindow, ClosesItsRulesFirst) {
    TestClient client;
    Templates::addFile("Ui/Windows/BattleWindow", R"(
BattleWindow: BattleWindow
  Btn_Rule: TabMenu
  Btn_RewardInfo: TabMenu
  RuleObj:
)");
    auto& window = *WindowManager::open<BattleWindow>();
    EXPECT_FALSE(window.RuleObj->active());
    window.Btn_Rule->OnClick();
    EXPECT_TRUE(window.RuleObj->active());
    window.Btn_RewardInfo->OnClick();
    EXPECT_FALSE(window.Btn_Rule->selected());
    EXPECT_FALSE(window.RuleObj->active());
    window.Btn_Rule->OnClick();
    // While the rules are open, Close() only hides them and returns false.
    EXPECT_FALSE(window.Close());
    EXPECT_FALSE(window.RuleObj->active());
    bool vetoes = true;
    // A callback that returns true keeps the window open. It holds the variable by reference, so
    // the change below reaches it.
    window.closeCallback = [&] { return vetoes; };
    EXPECT_FALSE(window.Close());
    vetoes = false;
    EXPECT_TRUE(window.Close());
}

} // namespace
} // namespace game
