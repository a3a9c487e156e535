/*
 * Follows quests from their CSV lines to the lists and chains that the table derives from them. A
 * quest is a line with an id and a line for each step below it; once loaded, a quest is linked to
 * the one that names it as preQuest, and quests are grouped by category and chapter. Patches
 * change rows of a loaded table, and the derived lists have to follow. Daily quests depend on the
 * level of the player and on the unlock conditions of their chapter, which stand in another table.
 */
#include "data/quests/QuestTable.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/loading/CsvFolderLoader.h"
#include "data/patches/DataTablePatch.h"
#include "data/patches/TablePatchCreator.h"
#include "data/quests/ContentsUnlockTable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Keeps the order of the list, which the tests compare too.
std::vector<int32_t> idsOf(const QuestTable::Quests& quests) {
    std::vector<int32_t> ids;
    for (const QuestData* quest : quests) ids.push_back(quest->id);
    return ids;
}

// As servers send it to players who are in the game.
template <class Table>
void patch(typename Table::Row row) {
    std::vector<std::unique_ptr<ITablePatch>> patches;
    // The patch gets a pointer to the parameter. It is a copy, so the row of the caller stays as
    // it is, and it lives until the patches have been applied.
    patches.push_back(std::make_unique<DataTablePatch>(typeid(Table), std::vector<IData<>*>{&row}));
    TablePatchCreator::ApplyPatch(patches);
}

class QuestTableTest : public testing::Test {
protected:
    const QuestTable& load(const std::string& rows) {
        // The loader reads a folder, so the rows go into a file inside it.
        registry.write("QuestDatas/a.csv", "id\n" + rows);
        Data::loadTable<QuestTable>();
        return Data::LoadedTable<QuestTable>();
    }

    TestRegistry registry;
    Data::QuestTableLoader<QuestTable>& loader =
        registry.add<Data::QuestTableLoader<QuestTable>>("QuestTable");
};

TEST_F(QuestTableTest, AQuestHasALineAndOneForEachStep) {
    // Starts with the empty header line that saving writes. It is cut off for load, which puts its
    // own header first, and the whole text is compared with the saved file at the end.
    const std::string text =
        "\n7,Daily,2,event,Gold;Ore,5,5;10\n"
        ",,,,,,,HuntMonster,Wolf;Boar,icons/Wolf.png,3,Meadow,Smith,hello,Den,0.5,Owl;Fox,Ore,1;2;3,lost\n"
        ",,,,,,,VisitNpc,,,1,,,,,1\n";
    // Adds lines that must not count, a step without a type and a quest with id 0, and then quest
    // 8 with most cells left empty.
    const QuestTable& table =
        load(text.substr(1) + ",,,,,,,,Wolf\n0,Daily\n8,,,,,,5\n,,,,,,,Follow,,,,,,,,,,,1;2;3;4;5\n");
    const auto sent = roundTrip(*table.Get(7));
    const QuestData& quest = *sent;
    EXPECT_THAT(quest.reward.get(), ElementsAre("Gold", "Ore"));
    // The cell 5;10 is a range that includes both ends.
    EXPECT_TRUE(quest.checkLevel(5) && quest.checkLevel(10));
    EXPECT_FALSE(quest.checkLevel(4) || quest.checkLevel(11));
    ASSERT_EQ(quest.tasks.size(), 2u) << "a step without a type is none";
    EXPECT_EQ(quest.getTask(0)->failtoast, "lost");
    EXPECT_EQ(quest.getTask(1)->reqValue, 1);
    // Step 0 asks for 3 and needs progress, step 1 asks for 1 and does not. Positions outside the
    // two steps give null.
    EXPECT_TRUE(quest.getTask(0)->needProgress());
    EXPECT_FALSE(quest.getTask(1)->needProgress() || quest.getTask(2) || quest.getTask(-1));

    const QuestData& special = *table.Get(8);
    // An empty category is read as Special, and the single level 5 is both the lower and the upper
    // end.
    EXPECT_EQ(special.category, QuestCategory::Special);
    EXPECT_TRUE(special.checkLevel(5) && !special.checkLevel(6));
    // A point of the path takes three numbers: 1;2;3 makes one, and the incomplete 4;5 is left
    // out.
    EXPECT_EQ(special.getTask(0)->path.size(), 1u);
    EXPECT_EQ(table.Count(), 2);

    // A range with one end empty is an error, unlike the single number of quest 8.
    for (const char* const half : {"9,,,,,,;10", "9,,,,,,10;"}) { // not for level 10 alone
        CSVLine line(half);
        EXPECT_THROW(QuestData().Set(line.reader), FormatException) << half;
    }

    // Only quest 7 goes into this table, as quest 8 would add lines that the expected text does
    // not have.
    QuestTable written;
    written.Add(std::make_unique<QuestData>(quest));
    loader.saveRawData(written, "Written");
    EXPECT_EQ(registry.read("Written.csv"), text);
}

TEST_F(QuestTableTest, AQuestOpensTheOneThatNamesIt) {
    const LogCapture log(Logger::levelError);
    // Quest 3 follows 2 but stands before it in the file, so the links cannot rely on the order of
    // lines. Quest 2 has a preQuest but no step and is reported, while 1 and 20 have no steps
    // either and are not. Quest 4 names the same preQuest as 2.
    const QuestTable& table = load(
        "1,Main\n"
        "3,Main,,,,2\n,,,,,,,Follow\n"
        "2,Main,,,,1\n"
        "4,Main,,,,1\n,,,,,,,Follow\n"
        "20,Weekly,,,,,5;9\n21,Weekly\n30,Scroll\n"
        "42,Special,6\n41,,6\n43,Special,6,,,42\n,,,,,,,Follow\n");
    EXPECT_THAT(log.lines(), ElementsAre("no task in quest 2",
                                         "preQuest is duplicated, this is not supported (preQuest:1"));
    EXPECT_EQ(table.InitQuest_Main()->id, 1);
    // Quests 2 and 4 both name 1, and the first of them in the file is kept.
    EXPECT_EQ(table.getNextQuest(1)->id, 2);
    EXPECT_EQ(table.getNextQuest(2)->id, 3);
    EXPECT_EQ(table.getNextQuest(3), nullptr);
    // The given id counts itself if it is a main quest. Past the last one, 4, the answer is
    // INT32_MAX.
    EXPECT_EQ(table.GetNextAviliableMainQuest(2), 2);
    EXPECT_EQ(table.GetNextAviliableMainQuest(5), INT32_MAX);
    EXPECT_THAT(idsOf(table.InitQuests_Weekly()), ElementsAre(20, 21));
    // Quest 20 is for levels 5 to 9 and falls out at level 4; quest 21 has no levels and stays.
    EXPECT_THAT(table.getWeeklyQuests(4), ElementsAre(21));
    EXPECT_THAT(idsOf(table.InitQuests_Scroll()), ElementsAre(30));
    // 41 is first although 42 stands before it in the file, while the list of the chapter below
    // keeps the order of the file. A chapter without special quests gives 0.
    EXPECT_EQ(table.getSpecialQuestFirst(6), 41);
    EXPECT_EQ(table.getSpecialQuestFirst(7), 0);
    EXPECT_THAT(idsOf(table.getQuestsByChapter(6, QuestCategory::Special)), ElementsAre(42, 41, 43));
    EXPECT_FALSE(table.HasQuestsByChapter(6, QuestCategory::Main));
    EXPECT_TRUE(table.HasQuestsByCategory(QuestCategory::Scroll));
}

// What is derived from the rows follows them, also while the game runs.
TEST_F(QuestTableTest, APatchChangesTheChains) {
    const QuestTable& table = load("1,Main\n2,Main,,,,1\n,,,,,,,Follow\n41,Special,6\n");
    // Works on a copy, so that the table changes through the patch alone.
    QuestData moved = *table.Get(2);
    moved.preQuest = 5;
    patch<QuestTable>(moved);
    // The old link from 1 has to go when the new one from 5 appears. There is no quest 5 in the
    // table, and the link is made all the same.
    EXPECT_EQ(table.getNextQuest(1), nullptr);
    EXPECT_EQ(table.getNextQuest(5)->id, 2);

    QuestData added = moved;
    added.id = 9;
    added.preQuest = 0;
    added.category = QuestCategory::Weekly;
    patch<QuestTable>(added);
    // The second time the id is already there; the row is replaced and must not be listed twice.
    patch<QuestTable>(added);
    EXPECT_THAT(idsOf(table.InitQuests_Weekly()), ElementsAre(9));

    added = *table.Get(41);
    added.chapter = 7;
    patch<QuestTable>(added);
    // 41 was the only special quest of chapter 6, so its move to chapter 7 leaves none there.
    EXPECT_EQ(table.getSpecialQuestFirst(6), 0);

    // Packs the patched table, so the chain that comes back rests on the changed preQuest 5 and
    // not on the CSV.
    const auto packed = loader.loadBinary(loader.saveBinary(table));
    packed->OnPostLoadData(false);
    EXPECT_EQ(dynamic_cast<const QuestTable&>(*packed).getNextQuest(5)->id, 2);
}

TEST(QuestTable, DailyQuestsAreForLevelsAndOpenChapters) {
    const SampleData data;
    const QuestTable& table = *Data::QuestTable();
    // Runs the query again on each call, so that it sees the patches applied below.
    const auto daily = [&](int32_t level) { return idsOf(table.InitQuests_Daily(level)); };
    EXPECT_THAT(daily(2), IsEmpty());
    EXPECT_THAT(daily(3), ElementsAre(101));
    EXPECT_THAT(daily(Data::GetMaxLevel()), ElementsAre(101, 102)) << "windows go on to call them open";
    QuestData everyone = *table.Get(101);
    // 0 for both ends means no limit of its own, yet a level above the maximum still gets no
    // quests.
    everyone.levelMin = everyone.levelMax = 0;
    patch<QuestTable>(everyone);
    EXPECT_THAT(daily(Data::GetMaxLevel()), ElementsAre(101, 102));
    EXPECT_THAT(daily(Data::GetMaxLevel() + 1), IsEmpty());

    // Level 3 was enough for quest 101 so far. Now the conditions of the chapter fail, and a
    // fitting level no longer helps.
    ContentsUnlockData chapter;
    chapter.id = ContentType::QuestChapter01;
    chapter.param = {{UnlockParamType::Level, "99"}, {UnlockParamType::UnderDevelop, {}}};
    patch<ContentsUnlockTable>(chapter);
    EXPECT_THAT(daily(3), IsEmpty());
}

TEST(QuestData, SeveralStepsAskForTheSameAction) {
    // Different steps can lead to one action, as Operate does to VisitNpc, and a step without an
    // action gives None, as does the bare number 150.
    const std::pair<QuestTaskType, QuestActionType> cases[] = {
        {QuestTaskType::Reward, QuestActionType::ReceiveReward},
        {QuestTaskType::StrengthenItem, QuestActionType::None},
        {QuestTaskType::Operate, QuestActionType::VisitNpc},
        {QuestTaskType::ClearArea, QuestActionType::ClearArea},
        {QuestTaskType::ShowDownSingle, QuestActionType::ShowDownSingle},
        {QuestTaskType::ItemIdentify, QuestActionType::ItemIdentify},
        {QuestTaskType::BossDungeon, QuestActionType::BossDungeon},
        {QuestTaskType::HuntMonsterItemParty, QuestActionType::HuntMonster},
        {QuestTaskType::RegisterLicense, QuestActionType::RegisterLicense},
        {QuestTaskType{150}, QuestActionType::None},
    };
    for (const auto& [task, action] : cases) EXPECT_EQ(QuestData::GetAction(task), action) << toText(task);
    // The party hunt has two actions: GetAction counts it as HuntMonster, and here it is
    // HuntMonsterParty. The plain hunt has no party action.
    EXPECT_EQ(QuestData::GetPartyAction(QuestTaskType::HuntMonsterItemParty),
              QuestActionType::HuntMonsterParty);
    EXPECT_EQ(QuestData::GetPartyAction(QuestTaskType::HuntMonster), QuestActionType::None);
}

} // namespace
} // namespace game
