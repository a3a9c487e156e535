/*
 * Checks that accounts and characters outlive restarts, damage to their file, changed data tables,
 * a full disk and the release of memory. A block usually writes with one TestGame or Accounts and
 * ends, and a second one on the same folder then shows what was kept. Damage is done to the file
 * between the two, while no server has it open. The captured log shows whether operators are told,
 * and files such as accounts.db.damaged1 show that the old content is still there. Later tests
 * watch with weak pointers which accounts leave the memory.
 */
#include "server/accounts/Accounts.h"

#include <gmock/gmock.h>

#include <optional>
#include <ranges>

#include "core/ids/Uid.h"
#include "core/values/RaceType.h"
#include "data/framework/Data.h"
#include "data/framework/TableHolder.h"
#include "data/items/ItemTable.h"
#include "data/loading/ILoader.h"
#include "data/pets/PetTable.h"
#include "data/quests/QuestTable.h"
#include "engine/loop/FrameLoop.h"
#include "messages/login/Teams.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/accounts/NewCharacter.h"
#include "server/running/Opening.h"
#include "server/subjects/guilds/Guilds.h"
#include "state/TeamInfo.h"
#include "sync/SynchronizerMem.h"
#include "tests/support/Changeable.h"
#include "tests/support/FullDisk.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

// Each test gets a folder of its own, so the file in it starts out missing. Whatever is opened on
// that folder one after the other plays successive starts of one server.
class AccountsTest : public testing::Test {
protected:
    std::filesystem::path file() const { return folder.path / "accounts.db"; }
    // Where the first page of that table begins in the file.
    std::size_t rootOf(const char* table) const {
        // The schema table lists indexes as well as tables, so both can be asked for. SQLite
        // counts pages from 1: with pages of 4096 bytes, page 3 begins at 2 * 4096 = 8192. An
        // unknown name gives no row, and at(0) throws.
        const char* const query = "SELECT rootpage FROM sqlite_master WHERE name = ?";
        const auto [page] = Database(file()).select<std::size_t>(query, std::string(table)).at(0);
        return (page - 1) * 4096;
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
    // The server's login time is set to the one the client was told, before the server's state is
    // saved for the comparison. That compares lengths: a part lost on the way would shorten the
    // result.
    player.theirs().team.lastLoginTime = player.team->team.lastLoginTime;
    EXPECT_EQ(SynchronizerMem::Save(player.theirs()).size(), before.size());
    // find() gives nothing for an account that nobody has made, while get() makes one.
    EXPECT_FALSE(game.server.accounts.find(2));
}

// A deleted character has left his guild and his family, and would be back without them.
TEST_F(AccountsTest, WhoIsDeletedStaysSo) {
    uint32_t deleted = 0;
    {
        TestGame game(folder.path);
        TestPlayer player(game, "Hunter", "Crusader", 30);
        // The character is on the disk undeleted first, so the deletion has to replace a row that
        // is already there.
        game.server.accounts.save();
        NetMsg::DeleteTeam request;
        request.teamId = player.team->Id();
        deleted = player.ask(request).teamlist[0]->deletedTime;
        ASSERT_GT(deleted, 0u);
    }
    TestGame game(folder.path);
    EXPECT_EQ(game.server.accounts.find(1)->teams[0]->team.deletedTime, deleted);
}

TEST_F(AccountsTest, AFinishedStoryGoesOn) {
    {
        TestGame game(folder.path);
        TestPlayer player(game, "Hunter", "Crusader");
        // The log goes to the disk without a single quest. At the next start quest 6 must count as
        // cleared, and exactly one quest must be there to go on with.
        player.theirs().quest.quests.clear();
    }
    TestGame game(folder.path);
    const TestPlayer player(game, "Hunter", "Crusader");
    const QuestTotalInfo& log = player.team->quest;
    EXPECT_TRUE(log.HasCleared(*Data::QuestTable()->Get(6)));
    EXPECT_EQ(log.quests.size(), 1u);
}

// Fonts draw many letters of other scripts like Latin ones.
TEST_F(AccountsTest, NamesOfOtherLettersLookAlike) {
    const SampleData data;
    {
        Accounts accounts(folder.path);
        const auto account = accounts.get(1);
        // The third name is in Cyrillic letters and looks like the Latin "Bepa", the fourth in
        // Greek ones and looks like "ZOH". So both Latin forms are taken below, while "Vera",
        // which shares the sound but not the look, is free.
        for (const char* const name : {"Max", "Emma", "\u0412\u0435\u0440\u0430", "\u0396\u039F\u0397"})
            account->teams.push_back(createCharacter(name, RaceType("Crusader"), 3));
        accounts.save();
    }
    for (const auto& [name, isTaken] : {std::pair("\u041C\u0430\u0445", true), // in Cyrillic letters
                                        {"\u039C\u0430\u0445", true},          // the first is Greek
                                        {"\u0415\u217F\u217F\u0430", true},    // two signs of 1000
                                        {"Bepa", true},
                                        {"ZOH", true}, // all are Greek there
                                        {"\u041C\u0430\u043A\u0441", false},
                                        {"Vera", false}}) {
        // A new Accounts for each name has loaded no character yet, so the answer must come from
        // what the file holds about names.
        Accounts accounts(folder.path); // nobody plays them
        EXPECT_EQ(accounts.lookalike(Text(name)) != nullptr, isTaken) << name;
    }
}

// A character without a quest of the story would be at its end, with all that the story opens.
TEST_F(AccountsTest, AStoryGoesOnAfterAQuestThatIsGone) {
    const SampleData data;
    auto& fifth = changeable(*Data::QuestTable()->Get(5));
    // The first round saves a character who is at quest 5. In the second that quest is no longer
    // in use, and the same character must be read with quest 6 as his main quest.
    for (const auto category : {QuestCategory::Main, QuestCategory::NotUse}) {
        fifth.category = category;
        Accounts accounts(folder.path);
        const auto account = accounts.get(1);
        // Only the first round finds the account empty. The second must work with what was read,
        // or it would test a new character.
        if (account->teams.empty()) {
            account->teams.push_back(createCharacter("Ann", RaceType("Crusader"), 3));
            account->teams[0]->quest.quests = {std::make_shared<QuestInfo>(fifth)};
        }
        EXPECT_EQ(account->teams[0]->quest.mainQuestId(), category == QuestCategory::Main ? 5 : 6);
        accounts.save();
    }
}

// What is done counts no more, and the quest would end without the steps after it: the story with it.
TEST_F(AccountsTest, QuestsGoOnWhoseStepsHaveChanged) {
    const SampleData data;
    {
        Accounts accounts(folder.path);
        const auto ann = createCharacter("Ann", RaceType("Crusader"), 8);
        QuestInfo story(*Data::QuestTable()->Get(8)), errand(*Data::QuestTable()->Get(131));
        story.cur = 1; // of two, when that step was another one
        // An index of 99 lies beyond the steps of the errand. Reading has to bring it back to a
        // step that exists, so that task() gives one and the quest isn't complete.
        errand.taskIdx = 99;
        ann->quest.quests = {std::make_shared<QuestInfo>(story), std::make_shared<QuestInfo>(errand)};
        accounts.get(1)->teams.push_back(ann);
        accounts.save();
    }
    Accounts accounts(folder.path);
    const auto& quests = accounts.get(1)->teams.at(0)->quest.quests;
    ASSERT_EQ(quests.size(), 2u);
    for (const auto& each : quests) EXPECT_TRUE(each->task() && !each->completed()) << each->questId;
}

// Operators take back new tables, and mend them. Else the server would end with the next wolf that falls, or
// all would play the new part of the story a second time.
TEST_F(AccountsTest, WhatNewerTablesHaveBroughtWaitsForThem) {
    constexpr int32_t chapter = 22, errand = 131;
    // Three starts on one folder: with the new quests and the pet, without them, and with them
    // again. The last round shows whether the middle one has only hidden them or has thrown them
    // away.
    for (const bool isTakenBack : {false, true, false}) {
        TestGame game(folder.path);
        QuestTable& table = changeable(*Data::QuestTable());
        for (const int32_t id : {chapter, errand}) {
            // The rows go before the player signs in, because his quests and pets are matched with
            // the tables when his character is read.
            if (isTakenBack) table.Remove(id);
        }
        if (isTakenBack) changeable(*Data::PetTable()).Remove("Owl");
        TestPlayer ann(game, "Ann", "Crusader", 20);
        QuestTotalInfo& log = ann.theirs().quest;
        // This is true in the first round only. In the third the errand must have come back by
        // itself, still at step 2, which the last check would miss if it were set here again.
        if (!log.findQuest(errand) && !isTakenBack) {
            log.quests = {std::make_shared<QuestInfo>(*table.Get(chapter)),
                          std::make_shared<QuestInfo>(*table.Get(errand))};
            log.findQuest(errand)->taskIdx = 2;
            ann.bringPet("Owl");
        }
        EXPECT_EQ(log.mainQuestId(), isTakenBack ? chapter - 1 : chapter);
        // The condition agrees to everything, so the current step of the story moves on. Without
        // quest 22 nothing follows quest 21, and the log must still hold exactly one quest
        // afterwards.
        ann.there().progress(log.mainQuest()->task()->type, [](const auto&, const auto&) { return true; });
        EXPECT_EQ(log.quests.size(), isTakenBack ? 1u : 2u);
        EXPECT_EQ(ann.theirs().petList.size(), isTakenBack ? 0u : 1u) << "he would sell it for nothing";
        if (!isTakenBack) EXPECT_EQ(log.findQuest(errand)->taskIdx, 2);
    }
}

TEST_F(AccountsTest, ADamagedCharacterIsSetAside) {
    uint64_t hunter = 0, baker = 0;
    {
        TestGame game(folder.path);
        hunter = TestPlayer(game, "Hunter", "Crusader").team->Id();
        baker = TestPlayer(game, "Baker", "Crusader", 1, 2).team->Id();
    }
    Bytes row;
    {
        Database database(file());
        std::tie(row) = database.select<Bytes>("SELECT row FROM characters WHERE id = ?", hunter).at(0);
        // One bit is turned over in the middle. The length stays as it was and the database still
        // sees a proper blob, so the damage shows only when the character himself is read.
        row[row.size() / 2] ^= 1;
        database.run("UPDATE characters SET row = ? WHERE id = ?", row, hunter);
        database.commit();
    }
    {
        // The log is captured before the game begins, since the line for the operators may be
        // written while it starts.
        const LogCapture log;
        TestGame game(folder.path);
        EXPECT_FALSE(game.server.accounts.character(hunter));
        EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("--restore Hunter")));
        EXPECT_TRUE(game.server.accounts.character(baker));
        EXPECT_FALSE(game.server.accounts.character(Text("Hunter"))) << "the name is free";
    }
    // The row must still hold the very bytes that were put there, or nothing would be left to
    // repair the character from.
    EXPECT_EQ(Database(file()).select<Bytes>("SELECT row FROM characters WHERE id = ?", hunter).at(0),
              std::tuple(row));
}

// The players would lose their names to newcomers while the operators look for a copy.
TEST_F(AccountsTest, NobodyBeginsAnewWhereThereAreCopies) {
    // The copy is empty, as its being there is enough: a folder with copies has had players
    // before.
    folder.write("backups/2026-01-30.db", "");
    // The empty file matters as much as the garbage, because SQLite takes a file of no length for
    // a new database and would open it without complaint.
    for (const std::string& damaged : {std::string("What is this?"), std::string()}) {
        folder.write("accounts.db", damaged); // as a copy is for which the disk had no room
        // Making an Accounts doesn't open the file yet, so shared() is called to have it read. The
        // file must then be unchanged, as a repair by hand starts from it.
        EXPECT_THAT([&] { Accounts(folder.path).shared(); },
                    testing::ThrowsMessage<Exception>(testing::HasSubstr("restore.db")));
        EXPECT_EQ(folder.read("accounts.db"), damaged);
    }
}

// Everything else can be read, so nobody would notice before the first player comes.
TEST_F(AccountsTest, NobodyGoesOnWhereAWholeTableIsLost) {
    const SampleData data;
    {
        Accounts accounts(folder.path);
        // A guest with a character leaves a row in the accounts, the guests and the characters, so
        // each of the tables lost below had something in it.
        accounts.guest("phone", 7)->teams.push_back(createCharacter("Hunter", RaceType("Crusader"), 3));
        accounts.save();
    }
    folder.write("backups/2026-01-30.db", "");
    const std::string good = folder.read("accounts.db");
    // Accounts and guests are lost together, because either of them alone can be made up for from
    // the other, as later tests show.
    for (const std::vector<const char*>& lost :
         {std::vector{"characters"}, {"accounts", "guests"}, {"states"}}) {
        folder.write("accounts.db", good);
        std::string damaged = good;
        // The 13 letters cover the beginning of the table's first page and keep the file's length.
        // rootOf() reads the file on the disk, which is still the good one here: the damaged text
        // is written after the loop.
        for (const char* const table : lost) damaged.replace(rootOf(table), 13, "What is this?");
        folder.write("accounts.db", damaged);
        EXPECT_THAT([&] { Accounts(folder.path).shared(); },
                    testing::ThrowsMessage<Exception>(testing::HasSubstr("restore.db")))
            << lost[0];
        EXPECT_EQ(folder.read("accounts.db"), damaged);
    }
}

// What can be read of a damaged file goes on, and all of it is kept.
TEST_F(AccountsTest, ADamagedFileIsMended) {
    const SampleData data;
    // With 200 characters the rows fill many pages, so that a cut in the file takes some of them
    // and leaves others.
    constexpr uint64_t count = 200;
    {
        Accounts accounts(folder.path);
        for (uint64_t id = 1; id <= count; ++id)
            accounts.get(id)->teams.push_back(createCharacter("Hero" + toText(id), RaceType("Crusader"), 3));
        accounts.save();
    }
    const std::string good = folder.read("accounts.db");
    // SQLite keeps the text of the CREATE statements in the file, so both searches lead into the
    // schema. Five letters after the start of the first is the space behind "tower", which becomes
    // a bracket below and makes the statement unreadable.
    const std::size_t column = good.find("tower REAL, row BLOB"), pictures = good.find("pictures(uid");
    // The last value is the least number of characters that must be left. Rows outlive a broken
    // schema, so all 200 are asked for there. Where half or a third of the file is gone, 200 / 5 =
    // 40 are enough, and 0 means that going on at all will do.
    const std::tuple<const char*, std::string, uint64_t> cases[] = {
        {"no database", "What is this?", 0},
        {"with another column", std::string(good).replace(column + 5, 1, "("), count},
        {"with another table", std::string(good).replace(pictures, 1, "("), count},
        {"without its first page", std::string(good).replace(0, 4096, 4096, 0), 0},
        {"cut", good.substr(0, good.size() / 2), count / 5},
        {"without its middle",
         std::string(good).replace(good.size() / 3, good.size() / 3, good.size() / 3, 0), count / 5},
    };
    int number = 0;
    for (const auto& [what, damaged, left] : cases) {
        // Each round sets one more file aside in the same folder, so the number at the end of its
        // name grows along with the cases.
        ++number;
        folder.write("accounts.db", damaged);
        // Asks for each account by its number, which also makes the server come upon the damage.
        // An account that can't be read yet counts as missing instead of ending the test.
        const auto countThere = [&](Accounts& accounts) {
            uint64_t there = 0;
            for (uint64_t id = 1; id <= count; ++id) {
                try {
                    const auto account = accounts.find(id);
                    there += account && !account->teams.empty() ? 1 : 0;
                } catch (const FormatException&) { // until it is mended
                }
            }
            return there;
        };
        {
            const LogCapture log;
            Accounts accounts(folder.path);
            // The number doesn't matter here. The reading does, since it finds the damage that
            // save() then mends.
            countThere(accounts);
            accounts.save();
            // Number 201 was not in the old file, so he shows that the mended one takes new
            // accounts and gives them back.
            const auto newcomer = accounts.get(count + 1);
            newcomer->guestDevice = "phone";
            newcomer->teams.push_back(createCharacter("Newcomer", RaceType("Crusader"), 3));
            accounts.save();
            EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("set aside"))) << what;
        }
        // The second opening must log nothing at all: a mended file that needed mending again
        // would show here.
        const LogCapture log;
        Accounts accounts(folder.path);
        EXPECT_GE(countThere(accounts), left) << what;
        EXPECT_EQ(accounts.find(count + 1)->guestDevice, "phone") << what;
        EXPECT_THAT(log.lines(), testing::IsEmpty()) << what;
        EXPECT_EQ(folder.read("accounts.db.damaged" + toText(number)), damaged) << what;
    }
}

// When the page with a player's account is lost, his number is free for the next one. The server would end
// when he comes.
TEST_F(AccountsTest, TheirIndexMendsAccountsOfALostPage) {
    const SampleData data;
    {
        Accounts accounts(folder.path);
        accounts.guest("phone", 7)->teams.push_back(createCharacter("Hunter", RaceType("Crusader"), 3));
        accounts.save();
    }
    // The place is looked up before any damage is done, as it is asked from the schema in the good
    // file.
    const std::size_t root = rootOf("accounts");
    const std::string good = folder.read("accounts.db");
    // The first piece makes a page that is sound but lists nobody, so reading it raises no error.
    // The second is no page at all. The length of the first is given because it has zero bytes, at
    // which a plain C string would end.
    for (const std::string_view page : {std::string_view("\x0d\0\0\0\0\x10\0\0", 8), // without rows
                                        std::string_view("What is this?")}) {
        folder.write("accounts.db", std::string(good).replace(root, page.size(), page));
        const LogCapture log;
        Accounts accounts(folder.path);
        // Asking for the guest is what brings the lost page to light. With the garbage this may
        // throw, with the empty page it may not, and after save() both must lead to his old
        // character.
        try {
            accounts.guest("phone", 7);
        } catch (const FormatException&) { // until it is mended
        }
        accounts.save();
        EXPECT_EQ(accounts.guest("phone", 7)->teams.size(), 1u);
    }
}

// A sector without its data looks like a page that has fewer.
TEST_F(AccountsTest, WhomAnIndexHasLostDoesNotBeginAnew) {
    const SampleData data;
    {
        Accounts accounts(folder.path);
        accounts.guest("phone", 7)->teams.push_back(createCharacter("Hunter", RaceType("Crusader"), 3));
        accounts.save();
    }
    const std::size_t root = rootOf("guests");
    const std::string_view empty("\x0a\0\0\0\0\x10\0\0", 8);
    // Here the accounts keep their rows, and the page that leads from a device to its account is
    // emptied. A missing entry must not be taken for a newcomer, who would get an account without
    // characters.
    folder.write("accounts.db", folder.read("accounts.db").replace(root, empty.size(), empty));
    const LogCapture log;
    // The Accounts is a temporary that ends with this statement, so its work on the file is over
    // when the log is looked at.
    EXPECT_EQ(Accounts(folder.path).guest("phone", 7)->teams.size(), 1u);
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("set aside")));
}

// The power fails when the damaged file is set aside, and the mended one is not in its place yet.
TEST_F(AccountsTest, NobodyBeginsAnewWhenTheirMendingIsCutShort) {
    const SampleData data;
    {
        Accounts accounts(folder.path);
        accounts.get(5)->teams.push_back(createCharacter("Hunter", RaceType("Crusader"), 3));
        accounts.save();
    }
    // This is the state in between: no accounts.db, and the only good data under the name
    // mended.db. The next start must take that file instead of making an empty one.
    std::filesystem::rename(file(), folder.path / "mended.db");
    EXPECT_TRUE(Accounts(folder.path).find(5));
}

// Otherwise the next start, which finds the damage, deletes all guilds.
TEST_F(AccountsTest, DamagedPagesTakeAFewGuildsAlong) {
    // Sixty guilds with notices of 300 letters make more than 18,000 bytes, which is over four
    // pages. So the loss of single pages can't take all of them.
    constexpr uint64_t count = 60;
    {
        TestGame game(folder.path);
        Guilds& all = guilds.of(game.server);
        for (uint64_t id = 1001; id <= 1000 + count; ++id) {
            GuildSchema& guild = all.all.emplace_back(std::make_shared<Guild>())->info;
            guild.Id = id;
            guild.guildName = format("Owls{0}", id);
            guild.notice = std::string(300, '-');
            all.find(id);
        }
    }
    constexpr std::size_t page = 4096;
    // SQLite makes this index by itself for the key of the states. It goes too, so the guilds
    // can't be found by way of it and have to be read from the table.
    const std::size_t index = rootOf("sqlite_autoindex_states_1");
    std::string file = folder.read("accounts.db");
    // All four places are found before the first page is overwritten, as the list is built once.
    // Dividing and multiplying by the page size rounds down to the page's beginning: 10,000
    // becomes 2 * 4096 = 8192.
    for (const std::size_t lost :
         {file.find("Owls1001"), file.find("Owls1030"), file.find("Owls1060"), index})
        file.replace(lost / page * page, page, page, '\xff'); // and not all that lies between them
    folder.write("accounts.db", file);
    const LogCapture log;
    // The first start finds the damage, and the second reads what the first has left. More than 30
    // of the 60 guilds must be there both times.
    for (int start = 0; start < 2; ++start) {
        TestGame game(folder.path);
        openAtOnce(game.server);
        EXPECT_GT(guilds.of(game.server).all.size(), count / 2) << start;
    }
}

// Operators would take a copy, although everybody is there.
TEST_F(AccountsTest, ADamagedIndexEndsNoStart) {
    {
        TestGame game(folder.path);
        const TestPlayer player(game, "Hunter", "Crusader");
    }
    std::string damaged = folder.read("accounts.db");
    // Both are indexes, whose content can be built again from the rows. So the start has to go on,
    // and the character must still be found by his name.
    for (const char* const index : {"owners", "looks"}) damaged.replace(rootOf(index), 13, "What is this?");
    folder.write("accounts.db", damaged);
    const LogCapture log;
    TestGame game(folder.path);
    openAtOnce(game.server);
    EXPECT_TRUE(game.server.accounts.character(Text("Hunter")));
}

// All guilds would be gone until the next start, and those of the sample game would lose their members.
TEST_F(AccountsTest, GuildsOutliveTheRowThatAllHaveTogether) {
    std::size_t count = 0;
    {
        TestGame game(folder.path);
        Guilds& all = guilds.of(game.server);
        all.all.emplace_back(std::make_shared<Guild>())->info.Id = 1001;
        all.find(1001);
        // The notice marks a guild that the sample game has brought along. If the next start made
        // those guilds anew, the count could be right, but the word would be gone.
        all.find(all.all[0]->Id())->info.notice = "Hello";
        count = all.all.size();
    }
    {
        Database damaged(file());
        // Only the row common to all guilds goes, while each guild's own row stays. The list has
        // to be put together from these.
        damaged.run("DELETE FROM states WHERE subject = 'eachguild'");
        damaged.commit();
    }
    TestGame game(folder.path);
    const Guilds& all = guilds.of(game.server);
    EXPECT_EQ(all.all.size(), count);
    EXPECT_TRUE(all.find(1001));
    EXPECT_TRUE(std::ranges::any_of(all.all, [](const auto& each) { return each->info.notice == "Hello"; }));
}

// Nobody may read that part for weeks, and there would be no copy of any of these days.
TEST_F(AccountsTest, WhatOnlyACopyFindsDamagedIsMended) {
    {
        TestGame game(folder.path);
        const TestPlayer player(game, "Hunter", "Crusader");
    }
    std::string damaged = folder.read("accounts.db");
    // The start and the player read nothing from this page, so they go well. The copy reads the
    // whole file and is the first to meet the damage.
    damaged.replace(rootOf("towers"), 13, "What is this?");
    folder.write("accounts.db", damaged);
    const LogCapture log;
    TestGame game(folder.path);
    openAtOnce(game.server);
    const auto isCopied = [&] {
        const auto lines = log.lines();
        return std::ranges::any_of(
            lines, [](const auto& line) { return line.find("are copied to") != std::string::npos; });
    };
    // The copy is made while the server goes on, so its line in the log comes some time after the
    // start and has to be waited for.
    EXPECT_TRUE(TestPlayer::soon(isCopied));
    EXPECT_EQ(folder.read("accounts.db.damaged1").size(), damaged.size());
    EXPECT_TRUE(game.server.accounts.character(Text("Hunter")));
}

// Operators may start the server with a wrong table, and mend it later.
TEST_F(AccountsTest, NobodyLosesWhatATableHasForgotten) {
    // Each call is a start of its own: it reads the account, lets the caller look at the character
    // or change him, and saves. The character is made by the first call only.
    const auto open = [&](const auto& look) {
        Accounts accounts(folder.path);
        const auto account = accounts.get(1);
        if (account->teams.empty()) account->teams.push_back(createCharacter("Ann", RaceType("Crusader"), 3));
        look(*account->teams[0]);
        accounts.save();
    };
    const SampleData data;
    std::size_t worn = 0;
    const auto potion = itemNumber("HealingPotion");
    open([&](TeamInfo& team) {
        team.inventory.addMaterial(potion, 7);
        team.warehouse.addMaterial(potion, 100);
        team.warehouse.addItem(makeItem("Lantern", 700));
        team.tempInventory.addItem(makeItem("Lantern", 701));
        worn = team.inventory.equips->size();
    });
    // The holders are cleared with the change of tables, so that none of them goes on with rows of
    // the old table.
    const auto use = [](std::unique_ptr<ITableBase> table) {
        Data::SetTable(typeid(ItemTable), std::move(table));
        ITableHolder::Clear();
    };
    // A new table without rows makes all items unknown at once. They must vanish from bag and
    // warehouse, but not from the file.
    use(Data::GetLoader<ItemTable>()->newTable());
    // The second start reads what the first one saved. Things kept aside only once would be lost
    // here.
    for (int start = 0; start < 2; ++start) {
        const LogCapture log;
        open([&](const TeamInfo& team) {
            EXPECT_EQ(team.inventory.countMaterial(potion) + team.warehouse.countMaterial(potion), 0);
            EXPECT_FALSE(team.warehouse.findItem(700)) << "nobody could take it out";
        });
        // The space in front keeps the number from matching the end of a longer one.
        const auto named = testing::Contains(testing::HasSubstr(" " + toText(potion)));
        if (start == 0) EXPECT_THAT(log.lines(), named) << "the operators look for it";
    }
    use(Data::GetLoader<ItemTable>()->loadFromRawFiles());
    for (int start = 0; start < 2; ++start) {
        open([&](const TeamInfo& team) {
            const Inventory& bag = team.inventory;
            EXPECT_TRUE(bag.findItem(700));
            EXPECT_TRUE(bag.findItem(701)) << "it waited for room, and would have run out";
            EXPECT_GE(bag.countMaterial(potion), 107);
            // All 7 + 100 potions are back. Given back twice they would be 214, which passes the
            // lower bound but ends in 4 instead of 7.
            EXPECT_EQ(bag.countMaterial(potion) % 10, 7 % 10);
            EXPECT_EQ(bag.equips->size(), worn);
        });
    }
}

// Some things are materials from the next start on. What a player finds then joins what he has.
TEST_F(AccountsTest, TablesSplitNoStack) {
    const SampleData data;
    const auto potion = itemNumber("HealingPotion");
    // The potions are saved under the first category and read under the second. The five added
    // then must join the old stack, so the one stack that is found has to hold as many as the bag
    // counts in all.
    for (const auto category : {ItemKindCategory::Consumption, ItemKindCategory::Material}) {
        changeable(*Data::GetItemData(potion)).kindCategory = category;
        Accounts accounts(folder.path);
        const auto account = accounts.get(1);
        if (account->teams.empty()) account->teams.push_back(createCharacter("Ann", RaceType("Crusader"), 3));
        Inventory& bag = account->teams[0]->inventory;
        bag.addMaterial(potion, 5);
        EXPECT_EQ(bag.findMaterial(potion)->num, bag.countMaterial(potion));
        accounts.save();
    }
}

TEST_F(AccountsTest, ABackupIsMadeWhilePeoplePlayAndPutBack) {
    namespace fs = std::filesystem;
    const fs::path backups = folder.path / "backups";
    // Counts whatever lies in the folder, unfinished copies too. The empty braces make the
    // iterator that stands for the end.
    const auto count = [&] { return std::distance(fs::directory_iterator(backups), {}); };
    fs::create_directories(backups);
    for (int day = 10; day < 20; ++day) folder.write("backups/2025-12-" + toText(day) + ".db", "old");
    folder.write("backups/2999-12-10.db", "old");        // by a clock that was ahead
    folder.write("backups/2025-12-20.db.begun", "part"); // then the server ended
    const std::string own = "backups/2025-12-01 before the siege.db";
    folder.write(own, "old");
    {
        TestGame game(folder.path);
        const TestPlayer player(game, "Hunter", "Crusader");
        player.theirs().team.gold = 4711;
        game.server.accounts.save();
        openAtOnce(game.server);
        // There are 13 files at first: ten old days, one from the future, a part and the
        // operators' own. Nine are left: the new copy with the six latest old ones, the operators'
        // own, and the one from the future under another name.
        EXPECT_TRUE(TestPlayer::soon([&] { return count() == 9; }));
        // This comes after the copy, so the amount tells the two states apart: 4711 is from the
        // copy, 5 from the file that it replaces.
        player.theirs().team.gold = 5;
    }
    EXPECT_TRUE(fs::remove(backups / "ahead-2999-12-10.db")) << "that day will have its own";
    ASSERT_EQ(count(), 8) << "a week of them, and what operators have put there";
    EXPECT_EQ(folder.read(own), "old");
    // Names that begin with the date sort like the days, so the greatest is the newest copy. The
    // one named "ahead-" has to be gone by now, because letters sort after digits and it would be
    // chosen.
    fs::copy_file(
        std::ranges::max(fs::directory_iterator(backups) | std::views::transform(&fs::directory_entry::path)),
        folder.path / "restore.db");
    // The first start puts the copy in place. The second must keep it and not fall back to the
    // file that was replaced.
    for (int start = 0; start < 2; ++start) {
        TestGame game(folder.path);
        const TestPlayer player(game, "Hunter", "Crusader");
        EXPECT_EQ(player.team->team.gold, 4711);
    }
    EXPECT_TRUE(fs::exists(folder.path / "accounts.db.replaced1"));
}

// A program may start its server before it has any tables.
TEST_F(AccountsTest, AreReadWhenSomebodySignsIn) {
    TestEngine engine;
    GameServer server(0, folder.path);
    // The frames give the server the chance to open the file by itself, which it must not do
    // before an account is asked for.
    engine.frames(3);
    EXPECT_FALSE(server.accounts.isOpen());
}

// Whom nobody holds is read anew.
TEST_F(AccountsTest, WhoIsUsedIsWritten) {
    const SampleData data;
    Accounts accounts(folder.path);
    auto account = accounts.get(5);
    // Saves, and drops from memory the accounts that nobody else holds. This one is held by the
    // variable, so it stays, and what is changed in it afterwards must be written next time.
    accounts.saveAndRest();
    account->guestDevice = "phone";
    account->teams.push_back(createCharacter("Hunter", RaceType("Crusader"), 3));
    accounts.saveAndRest();
    // Now only the character is held and no longer his account. Both must stay together: if the
    // account were read again, there would be two Hunters and the gold would go to the wrong one.
    auto hunter = std::exchange(account, nullptr)->teams[0];
    hunter->team.gold = 4711;
    accounts.saveAndRest();
    // This compares the pointers, so a second object with equal content would fail.
    EXPECT_EQ(accounts.find(5)->teams[0], hunter);
    hunter.reset();
    accounts.saveAndRest();
    EXPECT_EQ(accounts.character(Text("Hunter"))->team.gold, 4711);
    EXPECT_EQ(accounts.find(5)->guestDevice, "phone");
}

// Offers, things and mails of both would be confused, if the next server starts within the same second.
// Whoever asks for one character after the other would have all of them in the server's memory.
TEST_F(AccountsTest, WhoIsOnlyLookedAtRestsSoon) {
    TestGame game;
    Accounts& accounts = game.server.accounts;
    constexpr uint64_t first = 1000, count = 3500;
    // Weak pointers show who is still in memory without keeping him there.
    std::vector<std::weak_ptr<Account>> seen;
    for (uint64_t i = first; i < first + count; ++i) {
        const auto account = accounts.get(i);
        account->teams = {createCharacter(format("Guest{0}", i), RaceType("Crusader"), 1)};
        seen.push_back(account);
    }
    TestEngine::frames(15);
    const auto stays = std::ranges::count_if(seen, [](const auto& each) { return !each.expired(); });
    // Of 3500 accounts some 400 at least must have gone within these few frames, without any call
    // to saveAndRest() here.
    EXPECT_LT(stays, 3100);
}

// A program comes with another account each time, and the server runs for months.
TEST_F(AccountsTest, WhoStaysAwayLeavesNothingInMemory) {
    static const AccountState<Pace> pace("testpace");
    TestGame game;
    Accounts& accounts = game.server.accounts;
    auto account = accounts.get(1000);
    account->teams = {createCharacter("Guest", RaceType("Crusader"), 1)};
    // Allows one thing in a billion seconds, so the second question is refused as long as the pace
    // is remembered. The account is looked up each time, as it may have been dropped and read
    // again in between.
    const auto mayGoOn = [&] { return pace.of(*accounts.find(1000)).allows(1, 1e9f); };
    EXPECT_TRUE(mayGoOn());
    const std::weak_ptr<Account> his = std::exchange(account, nullptr);
    accounts.saveAndRest();
    EXPECT_FALSE(mayGoOn()) << "who comes back soon has waited for nothing";
    accounts.saveAndRest();
    EXPECT_FALSE(his.expired());
    // 25 hours are more than the day for which the account was kept. Then it goes from memory, and
    // his character has to come from the file.
    FrameLoop::step(25 * 3600);
    accounts.saveAndRest();
    EXPECT_TRUE(his.expired());
    EXPECT_EQ(accounts.find(1000)->teams.size(), 1u);

    std::vector<std::weak_ptr<Account>> seen; // all of them on one day
    for (uint64_t i = 2000; i < 12'200; ++i) {
        account = accounts.get(i);
        account->teams = {createCharacter(format("Guest{0}", i), RaceType("Crusader"), 1)};
        pace.of(*account);
        seen.push_back(std::exchange(account, nullptr));
        // This lets through 3000, 6000, 9000 and 12,000, so the clock moves on by 40 minutes in
        // all. None of the 10,200 accounts is a day old then, and only the limit on their number
        // can make some go.
        if (i % 3000 != 0) continue;
        accounts.saveAndRest();
        FrameLoop::step(600);
    }
    accounts.saveAndRest();
    // The latest must be among those who stay, so it is the earlier ones that have to make room.
    EXPECT_FALSE(seen.back().expired());
    EXPECT_LE(std::ranges::count_if(seen, [](const auto& each) { return !each.expired(); }), 10'000);
}

TEST_F(AccountsTest, NoServerGivesTheIdsOfTheLastOneAgain) {
    const SampleData data;
    uint64_t last = 0;
    {
        Accounts accounts(folder.path);
        accounts.get(5)->teams.push_back(createCharacter("Hunter", RaceType("Crusader"), 3));
        last = Uid::genUnique();
        accounts.save();
    }
    Uid::ResetSeq(); // as in another process
    Accounts accounts(folder.path);
    // Looking for the account opens the file, and that must move the sequence past the ids already
    // given. Hence it comes before the next id is made.
    ASSERT_TRUE(accounts.find(5));
    // The remainder is the part of the id that counts up. Whole ids could differ by their other
    // part alone and would prove nothing about the sequence.
    EXPECT_GT(Uid::genUnique() % Uid::seqMax, last % Uid::seqMax);
}

TEST_F(AccountsTest, AFullDiskIsTriedAgain) {
    const SampleData data;
    {
        Accounts accounts(folder.path);
        const auto account = accounts.get(5);
        account->guestDevice = "phone";
        account->teams.push_back(createCharacter("Hunter", RaceType("Crusader"), 3));
        // The optional lets the disk have room again in the middle of the block, by reset(), while
        // the accounts stay open.
        std::optional<FullDisk> disk(std::in_place);
        const LogCapture log;
        // Three attempts fail, but one line is logged. save() below adds the second, and the first
        // success after that is logged as well.
        for (int i = 0; i < 3; ++i) accounts.saveChanges();
        const auto isTold = testing::Contains(testing::HasSubstr("not saved"));
        EXPECT_THAT(log.lines(), isTold.Times(1)) << "its log may be on that disk";
        accounts.save();
        EXPECT_THAT(log.lines(), isTold.Times(2)) << "the server ends";
        disk.reset();
        accounts.save();
        EXPECT_THAT(log.lines(), testing::Contains("All is saved again"));
    }
    EXPECT_EQ(Accounts(folder.path).find(5)->guestDevice, "phone");
}

// Otherwise a deleted character would come back with what the account has from him by then.
TEST_F(AccountsTest, WhoGoesWhileTheDiskIsFullStaysAway) {
    const SampleData data;
    {
        Accounts accounts(folder.path);
        const auto account = accounts.get(5);
        for (const char* const name : {"Hunter", "Heir"})
            account->teams.push_back(createCharacter(name, RaceType("Crusader"), 3));
        // Both characters are on the disk before it is full, so there is a row that the removal
        // has to delete later.
        accounts.save();
        const LogCapture log;
        std::optional<FullDisk> disk(std::in_place);
        accounts.remove(*account, account->teams[0]->Id());
        // The removal must outlast more than one failed attempt. If it were forgotten after the
        // first, the last save() would leave Hunter's row, and the next start would read two
        // characters.
        for (int i = 0; i < 2; ++i) accounts.save();
        disk.reset();
        accounts.save();
    }
    EXPECT_EQ(Accounts(folder.path).find(5)->teams.size(), 1u);
}

} // namespace
} // namespace game
