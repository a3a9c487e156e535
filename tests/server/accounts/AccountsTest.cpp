#include "server/accounts/Accounts.h"

#include <gmock/gmock.h>

#include "core/tools/FileUtil.h"
#include "core/values/RaceType.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"
#include "server/GameServer.h"
#include "server/accounts/NewCharacter.h"
#include "server/subjects/Purchases.h"
#include "state/TeamInfo.h"
#include "sync/SynchronizerMem.h"
#include "sync/codec/Hash.h"
#include "sync/packets/SerializerHelper.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

class AccountsTest : public testing::Test {
protected:
    std::filesystem::path file() const { return folder.path / "1.account"; }
    std::vector<std::string> files() const {
        std::vector<std::string> names;
        for (const auto& entry : std::filesystem::directory_iterator(folder.path)) {
            names.push_back(entry.path().filename().string());
        }
        std::ranges::sort(names);
        return names;
    }

    void write(const std::vector<uint8_t>& bytes) const {
        FileUtil::writeText(file(), {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    }

    TestEngine engine;
    const TempFolder folder;
};

TEST_F(AccountsTest, CharactersAreThereAtTheNextStart) {
    std::vector<uint8_t> before;
    {
        TestGame game(folder.path);
        TestPlayer player(game, "Hunter", "Crusader");
        player.theirs().team.gold = 4711;
        before = SynchronizerMem::Save(player.theirs());
    }
    TestGame game(folder.path);
    TestPlayer player(game, "Hunter", "Crusader");
    EXPECT_EQ(player.team->team.gold, 4711);
    player.theirs().team.lastLoginTime = player.team->team.lastLoginTime;
    EXPECT_EQ(SynchronizerMem::Save(player.theirs()).size(), before.size());
    EXPECT_EQ(game.server.accounts.all().size(), 1u);
}

TEST_F(AccountsTest, AFinishedStoryGoesOn) {
    {
        TestGame game(folder.path);
        TestPlayer player(game, "Hunter", "Crusader");
        player.theirs().quest.quests.clear();
    }
    TestGame game(folder.path);
    const TestPlayer player(game, "Hunter", "Crusader");
    const QuestTotalInfo& log = player.team->quest;
    EXPECT_TRUE(log.HasCleared(*Data::QuestTable()->Get(1006)));
    EXPECT_EQ(log.quests.size(), 1u);
}

TEST_F(AccountsTest, WhatIsDamagedIsSetAside) {
    {
        TestGame game(folder.path);
        const TestPlayer player(game, "Hunter", "Crusader");
    }
    const std::vector<uint8_t> good = FileUtil::readBytes(file());
    const auto cut = [&](std::size_t size) { return std::vector(good.begin(), good.begin() + size); };
    auto altered = good;
    altered[good.size() / 4] ^= 1;
    int number = 0;
    for (const auto& damaged : {altered, cut(good.size() / 4), cut(10), cut(0)}) {
        write(damaged);
        const LogCapture log;
        TestGame game(folder.path);
        EXPECT_TRUE(game.server.accounts.all().empty());
        EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("set aside")));
        const std::string aside = "1.account.damaged" + std::to_string(++number);
        EXPECT_EQ(FileUtil::readBytes(folder.path / aside), damaged);
        EXPECT_THAT(files(), testing::SizeIs(number + 1)) << "and what belongs to nobody";
    }
}

// A program may start its server before it has any tables.
TEST_F(AccountsTest, AreReadWhenSomebodySignsIn) {
    TestEngine engine;
    GameServer server(0, folder.path);
    engine.frames(3);
    EXPECT_FALSE(server.accounts.isLoaded());
}

// From the first version on, where one digest held for all of a file.
TEST_F(AccountsTest, OldFilesAreRead) {
    const SampleData data;
    Account old;
    old.id = 1;
    old.lastTeam = 44;
    old.teams.push_back(createCharacter("Hunter", RaceType("Crusader"), 3));
    UserPurchaseInfo bought;
    bought.userPurchases.edit().push_back(std::make_shared<UserPurchaseSchema>("gems"));
    SynchronizerMem writer(40960);
    writer.WriteString(SerializerHelper::version);
    old.sync(writer);
    writer.sync("purchases", bought);
    Bytes bytes = writer.getBuffer();
    const Hash::Digest digest = Hash::MD5().Calc(bytes, 0, static_cast<int32_t>(bytes.size()));
    bytes.insert(bytes.begin(), digest.bytes.begin(), digest.bytes.end());
    write(bytes);

    for (int start = 0; start < 2; ++start) { // the second one reads what the first has made of it
        Accounts accounts(folder.path);
        const auto account = accounts.find(1);
        ASSERT_TRUE(account);
        EXPECT_EQ(account->lastTeam, 44u);
        EXPECT_EQ(accounts.character("Hunter")->level(), 3);
        EXPECT_TRUE(purchases.of(*account).findUserPurchase("gems"));
        account->guestDevice = "phone";
        accounts.save();
    }
}

// However many there are, only those take time that may have changed.
TEST_F(AccountsTest, WhomNobodyUsesIsNotWritten) {
    const SampleData data;
    Accounts accounts(folder.path);
    const auto account = accounts.get(5);
    accounts.save();
    account->guestDevice = "phone";
    accounts.save();
    EXPECT_TRUE(Accounts(folder.path).find(5)->guestDevice.empty());
    accounts.find(5);
    accounts.save();
    EXPECT_EQ(Accounts(folder.path).find(5)->guestDevice, "phone");
}

TEST_F(AccountsTest, ADiskThatTakesNothingIsTriedAgain) {
    const SampleData data;
    Accounts accounts(folder.path);
    accounts.get(5)->guestDevice = "phone";
    std::filesystem::remove_all(folder.path);
    FileUtil::writeText(folder.path, "no folder");
    {
        const LogCapture log;
        accounts.save();
        EXPECT_THAT(log.lines(), testing::Not(testing::IsEmpty()));
    }
    std::filesystem::remove(folder.path);
    std::filesystem::create_directory(folder.path);
    accounts.save();
    EXPECT_EQ(Accounts(folder.path).find(5)->guestDevice, "phone");
}

} // namespace
} // namespace game
