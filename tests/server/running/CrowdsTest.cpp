#include <gtest/gtest.h>

#include <filesystem>
#include <memory>
#include <vector>

#include "battle/monsters/Monster.h"
#include "messages/chat/Mailbox.h"
#include "messages/store/PlatformPurchases.h"
#include "server/Work.h"
#include "tests/support/Crowd.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

using namespace NetMsg;

// All who are there hear of each change: eight hundred at a time, again and again, would halt the server.
TEST(Crowds, ShowTheirChangesInTurns) {
    TestEngine engine;
    TestGame game;
    const Crowd crowd(game, 45);
    std::vector<std::shared_ptr<MonsterInfo>> before;
    for (Player* const each : crowd.all) {
        before.push_back(each->unit()->getInfo());
        each->changed();
    }
    const auto shown = [&] {
        std::size_t count = 0;
        for (std::size_t i = 0; i < before.size(); ++i)
            count += crowd.all[i]->unit()->getInfo() != before[i] ? 1 : 0;
        return count;
    };
    TestEngine::frames(1);
    EXPECT_EQ(shown(), 10u);
    TestEngine::frames(4);
    EXPECT_EQ(shown(), before.size()) << "nobody waits for long";
}

// Whoever begins to pay is saved at once, and all others wait for the disk. What is written tells how often.
TEST(CrowdsOnDisk, MayBeginToPayTogether) {
    TestEngine engine;
    const TempFolder folder;
    TestGame game(folder.path);
    const Crowd crowd(game, 1);
    BuyItemQuery purchase;
    purchase.storeId = "Crystals60";
    const auto written = [&](int times) {
        TestEngine::frames(2);
        const auto before = std::filesystem::file_size(folder.path / "accounts.db-wal");
        for (int i = 0; i < times; ++i) crowd.ask(purchase);
        TestEngine::frames(2);
        return std::filesystem::file_size(folder.path / "accounts.db-wal") - before;
    };
    const double waited = Work::waited;
    const auto forOne = written(1);
    EXPECT_GT(Work::waited, waited) << "it counts as his work";
    EXPECT_LT(written(50), 10 * forOne);
}

// All others wait for it, and whoever has no letters may ask in each frame.
TEST(CrowdsOnDisk, NeedItForNoEmptyMailbox) {
    TestEngine engine;
    const TempFolder folder;
    TestGame game(folder.path);
    const Crowd crowd(game, 1);
    TestEngine::frames(2);
    const double waited = Work::waited;
    crowd.ask(Mail_ReceiveReward());
    TestEngine::frames(2);
    EXPECT_EQ(Work::waited, waited);
}

} // namespace
} // namespace game
