// A full server goes on, whatever all who are there do at once.
#include <gtest/gtest.h>

#include <filesystem>

#include "client/net/SyncedClock.h"
#include "core/time/TimeUtil.h"
#include "messages/arena/Arena.h"
#include "messages/castle/CastleBattle.h"
#include "messages/chat/Mailbox.h"
#include "messages/friends/SocialMembers.h"
#include "messages/moba/ResourceDungeon.h"
#include "messages/store/PlatformPurchases.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/Work.h"
#include "server/subjects/Friends.h"
#include "server/subjects/guilds/Castles.h"
#include "server/subjects/guilds/Guilds.h"
#include "tests/support/Crowd.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

using namespace NetMsg;

class Crowds : public testing::Test {
protected:
    static double work() {
        TestEngine::frames(30); // what only happens once
        const double start = Work::now();
        TestEngine::frames(30);
        return Work::now() - start;
    }
    // 200 with 30 members each.
    void foundGuilds() const {
        auto& all = guilds.of(game.server).all;
        for (uint64_t id = 5000; id < 5200; ++id) {
            all.push_back(std::make_shared<Guild>());
            all.back()->info.Id = id;
            for (uint64_t i = 0; i < 30; ++i) {
                all.back()->members.push_back(std::make_shared<GuildJoinStateSchema>(
                    all.back()->info, id * 100 + i, GuildMemberType::Member));
            }
        }
    }

    TestEngine engine;
    TestGame game;
};

// Each has all the friends that he may have: that is more than a frame's work.
TEST_F(Crowds, MayBeFriends) {
    const Crowd crowd(game, 200);
    const auto before = work();
    for (std::size_t i = 0; i < crowd.all.size(); ++i) {
        auto& list = friends.of(*crowd.all[i]).list.edit();
        for (std::size_t other = 1; other <= 30; ++other) {
            list.push_back(std::make_shared<FriendInfo>());
            list.back()->id = crowd.all[(i + other) % crowd.all.size()]->team->Id();
            list.back()->type = FriendType::Friend;
        }
    }
    crowd.ask(SocialMembers());
    EXPECT_LT(work(), 5 * before);
}

// All that guilds have is compared with what was saved, but not in each frame.
TEST_F(Crowds, MayBelongToGuilds) {
    const Crowd crowd(game, 200, 10);
    const auto before = work();
    foundGuilds();
    EXPECT_LT(work(), 3 * before);
}

TEST_F(Crowds, MayStandInLine) {
    const Crowd crowd(game, 500, 10);
    const auto before = work();
    ResourceDungeon_StartBattle request;
    request.dungeonId = "CrystalCave";
    crowd.ask(request);
    EXPECT_LT(work(), 5 * before);
}

// Each duel waits for two who never come.
TEST_F(Crowds, MayStayAwayFromTheirDuels) {
    const Crowd crowd(game, 500, 10);
    const auto before = work();
    crowd.ask(ArenaQueue_Enqueue());
    EXPECT_LT(work(), 2 * before);
}

// Who has a place there is asked among all guilds.
TEST_F(Crowds, MayGoToASiegeTogether) {
    const Crowd crowd(game, 200, 10);
    foundGuilds();
    auto& all = guilds.of(game.server).all;
    for (const Player* const each : crowd.all) {
        all.back()->members.push_back(std::make_shared<GuildJoinStateSchema>(
            all.back()->info, each->team->Id(), GuildMemberType::Member));
    }
    constexpr int32_t evening = 19 * 3600;
    skipSeconds(evening + 86400 - TimeUtil::getSecsOfDay().first);
    Siege::take(game.server, "OldCastle", all.back()->Id());
    const auto before = work();
    CastleBattle_Enter request;
    request.castleId = "OldCastle";
    crowd.ask(request);
    EXPECT_LT(work(), 2 * before);
    SyncedClock::instance()->ClearTestTick();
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
