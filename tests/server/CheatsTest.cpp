/*
 * Sends the requests of operators to a test server and checks who may use them, what they change
 * and what they refuse. Most tests first set the hero's flag in managers, without which the server
 * answers command.unknown. The tests of tables.patch make the loaded table and its file differ,
 * either by changing a row in memory or by reading from a changed copy of the folder, and then let
 * the command read the file again. Refusals are often compared with a saved copy of the hero's
 * state, so that a half-done change would show.
 */
#include <gmock/gmock.h>

#include "core/text/TextUtil.h"
#include "core/tools/FileSystemDataProvider.h"
#include "data/pets/PetTable.h"
#include "data/quests/QuestTable.h"
#include "data/rewards/RewardTable.h"
#include "data/store/StoreTable.h"
#include "messages/battle/BattleCheats.h"
#include "messages/events/EventNotices.h"
#include "messages/family/FamilyMembers.h"
#include "messages/inventory/ItemCheats.h"
#include "messages/login/Auth.h"
#include "messages/pets/PetCheats.h"
#include "messages/quests/QuestLog.h"
#include "messages/system/ServerCommand.h"
#include "messages/travel/FieldGuideCheats.h"
#include "records/team/items/ItemSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/running/TablesInForce.h"
#include "server/subjects/operators/ClosedContents.h"
#include "server/subjects/operators/Managers.h"
#include "server/subjects/store/StoreLocks.h"
#include "sync/SynchronizerMem.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestHero.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/login/SignIn.h"

namespace game {
namespace {

using namespace NetMsg;

// theirs refers to the server's copy of the hero's team, so it must be declared after hero. The
// helpers only fill in requests; a test sends them itself and can spoil them before.
class Cheats : public testing::Test {
protected:
    TestClient client;
    TestGame game;
    TestHero hero{game, "Hunter", "Crusader"};
    TeamInfo& theirs = hero.theirs();

    CheatItem item(const char* type, int32_t count) {
        CheatItem request;
        request.type = itemType(type);
        request.count = count;
        return request;
    }
    CheatPoint point(RewardType type, int64_t count) {
        CheatPoint request;
        request.type = type;
        request.count = count;
        return request;
    }
    CheatQuest quest(std::vector<std::string> args) {
        CheatQuest request;
        request.args = std::move(args);
        return request;
    }
};

TEST_F(Cheats, WhoComesLaterHasTheChangedTables) {
    managers.of(hero.there()) = true;
    // The patch needs a difference to find: with a table equal to its file the command would be
    // refused as tables.unchanged and nobody would be notified.
    changeable(*Data::StoreTable()->Get("HealingPotions")).maxAmountPerBuy = 1; // unlike its file
    const Heard<TablePatchNotify> patches(hero.client);
    CheatServerCommand command;
    command.cmd = "tables.patch";
    command.arg0 = "StoreTable";
    hero.ask(command);
    EXPECT_EQ(patches.all.size(), 1u);
    // Choosing the character again is how a player enters later. The second notice comes without a
    // second command, so the server must remember which tables it has changed.
    hero.select(hero.team->Id());
    EXPECT_EQ(patches.all.size(), 2u);
}

TEST_F(Cheats, CloseOneEntryOfTheStore) {
    managers.of(hero.there()) = true;
    CheatServerCommand command;
    command.arg0 = "Store";
    command.arg1 = "HealingPotions";
    const LogCapture log;
    // It is closed first and opened afterwards, so the second round proves that the lock can be
    // taken away, and the store ends as it began.
    for (const bool isClosed : {true, false}) {
        command.cmd = isClosed ? "contents.lock" : "contents.open";
        EXPECT_EQ(hero.ask(command).msg, command.cmd.get() + " Store HealingPotions done");
        EXPECT_EQ(storeLocks.of(game.server).has("HealingPotions"), isClosed);
    }
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr(
                                 "Hunter has told the server: contents.lock Store HealingPotions")))
        << "others ask who it was";
    command.arg1 = "HealingPots";
    EXPECT_EQ(hero.refused(command), "command.unknown") << "nobody would know that it has closed nothing";
}

// The operators have made the game anew for them, after the mended file.
TEST_F(Cheats, WhoHasDownloadedTheChangedTablesComesIn) {
    managers.of(hero.there()) = true;
    // No client can have this text as its hash, so the first sign-in is refused until a patch
    // changes what the server accepts.
    tablesInForce.of(game.server).hash = "of the first files";
    GameClient& other = connectTo(game);
    const Heard<Auth::Result> reply(other);
    const auto signIn = [&](const std::string& hash) {
        Auth auth = authOf(9001);
        auth.datahash = hash;
        // All answers to this client pile up in one list, so the lambda waits for one more than
        // before and reads the last. Otherwise it could take an earlier answer for the new one. An
        // empty result means that the player is in.
        const std::size_t before = reply.all.size();
        NetMsgExtension::Request(auth, other);
        EXPECT_TRUE(TestPlayer::soon([&] { return reply.all.size() > before; }));
        return reply.all.back().result.get();
    };
    // The hash is taken before the row is changed, so it stands for the tables as their files have
    // them. The patch brings the server back to just that state, and the same hash is then good.
    const std::string downloaded = Data::calcHash();
    EXPECT_EQ(signIn(downloaded), "signin.otherdata");
    changeable(*Data::StoreTable()->Get("HealingPotions")).maxAmountPerBuy = 1; // unlike its file
    CheatServerCommand command;
    command.cmd = "tables.patch";
    command.arg0 = "StoreTable";
    hero.ask(command);
    EXPECT_EQ(signIn(downloaded), "");

    // Another price is mended, and the game is not made anew yet.
    const std::string tables = FileSystemDataProvider::getFolder("cab_table");
    const TempFolder mended;
    std::filesystem::copy(tables, mended.path, std::filesystem::copy_options::recursive);
    FileSystemDataProvider::addAssetBundleFolder("cab_table", mended.path.string());
    mended.write("StoreTable.csv", replaceAll(mended.read("StoreTable.csv"), ",400,", ",401,"));
    hero.ask(command);
    // Now two kinds of clients are right: those who have the files from before the second patch,
    // and those whose tables already equal the server's. The last check makes sure that these are
    // really two different hashes.
    for (const std::string& each : {downloaded, Data::calcHash()}) EXPECT_EQ(signIn(each), "");
    EXPECT_NE(Data::calcHash(), downloaded);
    FileSystemDataProvider::addAssetBundleFolder("cab_table", tables);
}

TEST_F(Cheats, AFileThatIsAsBeforeChangesNoTable) {
    managers.of(hero.there()) = true;
    CheatServerCommand command;
    command.cmd = "tables.patch";
    // ChrTable comes twice, since reading it once must not leave anything behind that looks like a
    // change the second time.
    for (const char* const table : {"ItemTable", "ChrTable", "ChrTable", "FieldRewardTable"}) {
        command.arg0 = table;
        EXPECT_EQ(hero.refused(command), "tables.unchanged") << table;
    }
}

// Operators are in a hurry then, and at the next start they would read it.
TEST_F(Cheats, AChangedTableSaysWhatIsWrongWithIt) {
    managers.of(hero.there()) = true;
    const std::string tables = FileSystemDataProvider::getFolder("cab_table");
    const TempFolder mended;
    std::filesystem::copy(tables, mended.path, std::filesystem::copy_options::recursive);
    FileSystemDataProvider::addAssetBundleFolder("cab_table", mended.path.string());
    // This empties the price wherever the text stands in the copy. The file can still be read, so
    // the patch goes through, and only the reply and the log tell of the trouble.
    mended.write("StoreTable.csv", replaceAll(mended.read("StoreTable.csv"), "Gold,,360,", "Gold,,,"));
    CheatServerCommand command;
    command.cmd = "tables.patch";
    command.arg0 = "StoreTable";
    const LogCapture log;
    EXPECT_EQ(hero.ask(command).msg, "tables.patch StoreTable done, but the server's log warns");
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("HealingPotions: it has no price")));
    FileSystemDataProvider::addAssetBundleFolder("cab_table", tables);
}

TEST_F(Cheats, WhatIsClosedStaysSoWhenATableGetsItLater) {
    const auto& rewards = Data::LoadedTable<RewardTable>();
    const RewardData& row = **rewards.GetAll().begin();
    using Lock = ClosedContents::LockType;
    ClosedContents::set(game.server, ContentLockType::RewardData, row.id, Lock::Lock);
    // The flag is taken from the row alone, while the server still has the entry on its list of
    // closed things. The patch of StoreTable, which is another table, must then put the flag back.
    row.SetContentLock(LockedValue::None); // as it comes with a patch
    managers.of(hero.there()) = true;
    changeable(*Data::StoreTable()->Get("HealingPotions")).maxAmountPerBuy = 1; // unlike its file
    CheatServerCommand command;
    command.cmd = "tables.patch";
    command.arg0 = "StoreTable";
    hero.ask(command);
    EXPECT_TRUE(row.IsContentLocked());
    // The row belongs to the loaded tables and not to this game, so the lock is taken off again
    // for whoever reads them next.
    ClosedContents::set(game.server, ContentLockType::RewardData, row.id, Lock::None);
}

TEST_F(Cheats, AreForGameMastersAlone) {
    // The whole saved state is compared at the end, so a request that is refused but has already
    // given or taken something is found out.
    const auto before = SynchronizerMem::Save(theirs);
    const auto refuses = [&](const auto& request) {
        EXPECT_EQ(hero.refused(request), "command.unknown") << Type::named(typeid(request)).name;
    };
    CheatPetAdd pet;
    // A type from the table and a count of one make the request a proper one, so that a refusal
    // has to do with who asks.
    pet.type = toText(Data::LoadedTable<PetTable>().getIds().front());
    pet.count = 1;
    CheatKillMonster kill;
    kill.arg = "all";
    CheatServerCommand command;
    command.cmd = "reset.tickets";
    refuses(item("WornSword_A", 1));
    refuses(point(RewardType::Gold, 1));
    refuses(pet);
    refuses(CheatPetAddAll());
    refuses(CheatVehicleAdd());
    refuses(CheatVehicleRemove());
    refuses(quest({"init"}));
    refuses(kill);
    refuses(CheatSpawnMonster());
    refuses(command);
    refuses(CheatDivorce());
    refuses(CheatLeaveFamily());
    refuses(CheatFieldGuideReset());
    refuses(CheatFieldGuideTimeSkip());
    refuses(CheatFieldGuideClear());
    EXPECT_EQ(SynchronizerMem::Save(theirs), before);
    managers.of(hero.there()) = true;
    // The very request that was refused above now passes, and only the flag has changed in
    // between.
    EXPECT_EQ(hero.refused(item("WornSword_A", 1)), "");
}

TEST_F(Cheats, GiveNoMoreThanThereCanBe) {
    // The hero is an operator here, so each refusal below is about the values and not about the
    // right to ask.
    managers.of(hero.there()) = true;
    const auto before = SynchronizerMem::Save(theirs);
    // The three are copies of a request that is good in itself, and each gets one value beyond
    // what is allowed.
    CheatItem strong = item("WornSword_A", 1), good = strong, wide = strong;
    strong.strengthen = 21;
    good.tier = 11;
    wide.optionSlotNum = static_cast<OptionSlotNum>(4);
    for (const CheatItem& each :
         {item("WornSword_A", 0), item("WornSword_A", -1), item("WornSword_A", 101),
          item("SmallHealingPotion", 1'000'001), item("NoSuchThing", 1), strong, good, wide}) {
        EXPECT_EQ(hero.refused(each), "command.unknown") << each.count;
    }
    // The shift starts from an int64_t, as 1 << 40 does not fit into an int of 32 bits. It makes
    // about 1.1 million million gold. Cash is refused even for a single piece.
    for (const CheatPoint& each : {point(RewardType::Gold, -1), point(RewardType::Gold, int64_t{1} << 40),
                                   point(RewardType::Level, 1000), point(RewardType::Cash, 1)}) {
        EXPECT_EQ(hero.refused(each), "command.unknown") << each.count;
    }
    CheatSpawnMonster spawn;
    spawn.spawnInfoId = "nobody";
    spawn.count = 1;
    EXPECT_EQ(hero.refused(spawn), "command.unknown");
    EXPECT_EQ(SynchronizerMem::Save(theirs), before);
}

TEST_F(Cheats, LeadToAnyPlaceOfTheStory) {
    managers.of(hero.there()) = true;
    EXPECT_EQ(hero.ask(quest({"setmain", "3"})).quests->front()->questId, 3);
    EXPECT_EQ(theirs.quest.mainQuestId(), 3);
    const QuestData& story = *Data::QuestTable()->Get(3);
    // A task that wants more than one can stand half done. With reqValue 1 the progress of 1 set
    // below would fulfil it, and there would be no count left to look at.
    const auto hunt =
        std::ranges::find_if(story.tasks, [](const QuestTask& task) { return task.reqValue > 1; });
    ASSERT_NE(hunt, story.tasks.end());
    const int32_t task = static_cast<int32_t>(hunt - story.tasks.begin());
    hero.ask(quest({"setmain", "3", toText(task)}));
    hero.ask(quest({"setprogress", "3", "1"}));
    EXPECT_EQ(theirs.quest.findQuest(3, task)->cur, 1);
    // The fourth argument marks the task as done, where the same call without it only led to the
    // task.
    hero.ask(quest({"setmain", "3", toText(task), "true"}));
    EXPECT_FALSE(theirs.quest.findQuest(3, task)) << "that task is done";
    // Neither a task number beyond the story's end nor a word in place of a number may move the
    // hero.
    EXPECT_EQ(hero.refused(quest({"setmain", "3", "99"})), "quest.notavailable");
    EXPECT_EQ(hero.refused(quest({"setmain", "x"})), "quest.notavailable");
    EXPECT_NE(hero.ask(quest({"help"})).msg, "");
    // This takes back all the jumps above: the story stands at its first quest again.
    hero.ask(quest({"init"}));
    EXPECT_EQ(theirs.quest.mainQuestId(), 1);
}

} // namespace
} // namespace game
