/*
 * Checks how CSV text becomes rows and what is reported when it does not. The tables read their
 * text in the constructor and hand failures to a callback; Reading collects both the reports and
 * the keys of the surviving rows, so a test can compare the two. Separate tests cover rows of one
 * line, rows of several lines and rows filled through sync. Messages for people who write tables
 * go to the log instead, and only while MisreadCells::areTold is set, a static flag that each such
 * test has to switch off again.
 */
#include "data/framework/CSVTable.h"

#include <gmock/gmock.h>

#include "data/combat/LevelDifferPvPDamageTable.h"
#include "data/craft/ResourceTable.h"
#include "data/csv/MisreadCells.h"
#include "data/framework/CSVTableMultiLine.h"
#include "data/framework/CSVTableSync.h"
#include "data/framework/SyncObjectData.h"
#include "data/modes/GuildPvPRankRewardTable.h"
#include "data/rewards/RewardData.h"
#include "tests/data/framework/AnimalTable.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class FatigueData : public SyncObjectData<int32_t> {
public:
    int32_t id = 0;
    float rate = 1;

    int32_t GetId() const override { return id; }
    // A row for which this is false is dropped by the table, as the line with id 0 is below.
    bool isValid() const override { return id != 0; }
    // Columns follow the order of these calls, not the names in the header, so the first cell is
    // the rate.
    void sync(ISynchronizer& s) override {
        s.sync("rate", rate);
        s.sync("id", id);
    }
};

// What a table reads from a text: its rows' keys and the reports.
struct Reading {
    std::vector<std::string> keys;
    std::vector<std::string> reports;

    // The callback holds a pointer to this object, so the Reading has to outlive the table's
    // constructor and must not move in the meantime.
    OnTableException onException() {
        return [this](const TableException& e) {
            reports.push_back(e.tableName + "|" + e.path + "|" + e.position + "|" + e.value);
        };
    }
    // Adds keys to those already there and returns the object itself, so a test can read a table
    // and look at the keys in one expression.
    template <class Table>
    Reading& take(const Table& table) {
        for (const auto& row : table.Datas) keys.push_back(toText(row->GetId()));
        return *this;
    }
};

TEST(CSVTable, ReadsARowFromEachLineAndDropsWhatIsNone) {
    Reading pets;
    // The blank line and the one without an id both give a row with an empty key, which cells()
    // turns down. That is no failure, so nothing is reported.
    const CSVTable<AnimalData> table("AnimalTable.csv", "id,level\ncat,3\n\n,5\ndog,4", pets.onException());
    EXPECT_THAT(pets.take(table).keys, ElementsAre("cat", "dog"));
    EXPECT_EQ(table.Get(1).level, 4);
    EXPECT_THAT(pets.reports, IsEmpty());

    Reading noHeader;
    // The false says that there is no header, otherwise the only line would be skipped.
    EXPECT_THAT(noHeader.take(CSVTable<AnimalData>("", "cat,3", false, noHeader.onException())).keys,
                ElementsAre("cat"));
    Reading empty;
    EXPECT_THAT(empty.take(CSVTable<AnimalData>("", "", empty.onException())).keys, IsEmpty());
}

TEST(CSVTable, ReportsTheCellThatFailsAndStopsThere) {
    Reading pets;
    pets.take(CSVTable<AnimalData>("Pets.csv", "id,level\ncat,3\ndog,x\ncow,4\nant,y", pets.onException()));
    EXPECT_THAT(pets.keys, ElementsAre("cat"));
    EXPECT_THAT(pets.reports, ElementsAre("AnimalData|Pets.csv|AnimalData 3,B|x"));

    Reading quoted;
    // The quote behind cat's level is never closed and would swallow all the lines after it.
    quoted.take(CSVTable<AnimalData>("Pets.csv", "id,level\ncat,3,\"\ndog,4\ncow,4", quoted.onException()));
    EXPECT_THAT(quoted.reports, ElementsAre("AnimalData|Pets.csv|AnimalData 2|\""))
        << "nothing behind it is read";
    Reading swallowed;
    swallowed.take(CSVTable<AnimalData>("Pets.csv", "id,level\ncat,3,\"\ndog,4\ncow,4,\"a, b\"\nant,5",
                                        swallowed.onException()));
    EXPECT_THAT(swallowed.reports, ElementsAre("AnimalData|Pets.csv|AnimalData 2|\""));

    Reading divided; // as some spreadsheets save it
    // With semicolons the whole header is one cell, which is why the report shows all of it at
    // column A.
    divided.take(CSVTable<AnimalData>("Pets.csv", "id;level\ncat;3", divided.onException()));
    EXPECT_THAT(divided.keys, IsEmpty());
    EXPECT_THAT(divided.reports, ElementsAre("AnimalData|Pets.csv|AnimalData 1,A|id;level"));
}

TEST(CSVTableMultiLine, ALineWithoutAKeyContinuesTheRowBeforeIt) {
    Reading stores;
    const CSVTableMultiLine<ShopData> table("ShopTable.csv",
                                            "id,price\n"
                                            ",1\n"    // of no row
                                            "7,10\n"  //
                                            "#,11\n"  // a comment
                                            "\n"      //
                                            "0,12\n"  //
                                            "-1,20\n" // no row, nor what follows it
                                            ",21\n"
                                            "8,30\n"
                                            ",31",
                                            stores.onException());
    EXPECT_THAT(stores.take(table).keys, ElementsAre("7", "8"));
    // The line with key 0 counts as one without a key, so its 12 joins shop 7. The prices 1, 11,
    // 20 and 21 belong to no shop and are gone.
    EXPECT_THAT(table.Get(0).prices, ElementsAre(10, 12));
    EXPECT_THAT(table.Get(1).prices, ElementsAre(30, 31));
    EXPECT_THAT(stores.reports, IsEmpty());
}

TEST(CSVTableMultiLine, KeepsTheRowThatFailed) {
    // The bad price stands once in the first line of shop 8 and once in the line that continues
    // it.
    for (const char* text : {"id,price\n7,10\n8,x\n9,30", "id,price\n7,10\n8,20\n,x\n9,30"}) {
        Reading stores;
        stores.take(CSVTableMultiLine<ShopData>("", text, stores.onException()));
        // Unlike a table of single lines, this one keeps the failing row with what was read so
        // far. It stops there all the same, so shop 9 is missing.
        EXPECT_THAT(stores.keys, ElementsAre("7", "8")) << text;
        EXPECT_EQ(stores.reports.size(), 1) << text;
    }
}

// Else what a player should have is left out, and nobody is told.
TEST(CSVTableMultiLine, TellsWhoeverWritesTablesWhatStandsInAWrongColumn) {
    MisreadCells::areTold = true;
    const LogCapture log;
    Reading rewards;
    const CSVTableMultiLine<RewardData> table("RewardTable.csv",
                                              "id,icon\n"
                                              "Box,,50\n"
                                              ",Reward,Ring,1\n"
                                              ",,Reward,Hat,1\n"
                                              "Bag,,50,,,,,,,,,,,,,,,,,,,,,,,,a note\n",
                                              rewards.onException());
    MisreadCells::areTold = false;
    // Only the reward in the second column was understood. The next line has the same cells one
    // column too far right and is the one the log names, while the note far out in the last line
    // is passed over.
    EXPECT_EQ(table.Get(0).items.size(), 1u);
    EXPECT_THAT(rewards.reports, IsEmpty()); // it closes no game, as the line may well be right
    EXPECT_THAT(log.lines(), ElementsAre(HasSubstr("[RewardTable.csv] RewardData 4,C: ")));
}

TEST(CSVTableMultiLine, TellsWhoeverHasSortedItsLines) {
    MisreadCells::areTold = true;
    const LogCapture log;
    Reading shops;
    // In the first text all three prices follow shop 9, as happens when sorting puts the lines
    // without a key last. In the second, shop 8 keeps a price of its own, and no message comes.
    const std::string lost = "7\n8\n9\n,10\n,20\n,30", whole = "7\n8\n,10\n9\n,20\n,30";
    const CSVTableMultiLine<ShopData> table("Sorted.csv", "id,price\n" + lost, shops.onException());
    const CSVTableMultiLine<ShopData> other("Whole.csv", "id,price\n" + whole, shops.onException());
    MisreadCells::areTold = false;
    EXPECT_THAT(log.lines(),
                ElementsAre(HasSubstr("[Sorted.csv] All 3 lines without a first cell belong to")));
}

// As in a table from elsewhere: the log would have no room for anything else.
TEST(CSVTable, TellsOfCellsLeftOverInAFewLines) {
    MisreadCells::areTold = true;
    Reading reading;
    const LogCapture log;
    std::string lines = "id\nBox\n,Reward,Ring,1\n";
    for (int i = 0; i < 2000; ++i) lines += ",,left over\n";
    const CSVTableMultiLine<RewardData> rewards("Old.csv", lines, reading.onException());
    MisreadCells::areTold = false;
    // Ten lines are told one by one and the remaining 2000 - 10 = 1990 are summed up in one more,
    // which makes 11.
    EXPECT_EQ(log.lines().size(), 11u);
    EXPECT_THAT(log.lines().back(), HasSubstr("[Old.csv] and so in 1990 more lines"));
}

// As some programs write them: such a file was read before.
TEST(CSVTable, TakesBlanksAtTheEndOfItsHeader) {
    // The header ends in a tab, in a doubled carriage return, or has a line break inside a quoted
    // cell. In each case the line with 7 has to be the first row.
    for (const char* text : {"id\t\n7", "id,price\r\r\n7,10", "id,\"price\r\nin gold\"\r\n7,10"}) {
        Reading stores;
        stores.take(CSVTable<ShopData>("", text, stores.onException()));
        EXPECT_THAT(stores.reports, IsEmpty()) << text;
        EXPECT_THAT(stores.keys, ElementsAre("7")) << text;
    }
}

TEST(CSVTable, LetsTheRowsDecideOnBlankLines) {
    Reading reading;
    const CSVTable<GuildPvPRankRewardData> prizes("", "rank,reward\n1,Box\n\n2,Box", reading.onException());
    EXPECT_EQ(prizes.Datas.size(), 3u) << "its rows need no key";
}

// Authors write such ones.
TEST(CSVTable, TakesNoRowFromNotes) {
    MisreadCells::areTold = true;
    Reading reading;
    const LogCapture log;
    // The line has no id and so gives no row. Its other cells must then stay unmentioned, even
    // while misread cells are told.
    const CSVTable<ResourceData> herbs("", "id\n,Sum,,,\"3,5\"", reading.onException());
    MisreadCells::areTold = false;
    EXPECT_THAT(herbs.Datas, IsEmpty());
    EXPECT_THAT(reading.reports, IsEmpty());
    EXPECT_THAT(log.lines(), IsEmpty());
}

TEST(CSVTable, TakesWhatFillsTheRestOfALine) {
    MisreadCells::areTold = true;
    Reading reading;
    const LogCapture log;
    // Lines of different length, and reward lines that end in empty cells or None, must not be
    // taken for misread ones.
    const CSVTable<LevelDifferPvPDamageData> rates("", "level\n1,1,0.9,0.8,0.7\n2,1,-999,-999\n3,1,-999,0.5",
                                                   reading.onException());
    const CSVTableMultiLine<RewardData> rewards(
        "", "id\nBox\n,Reward,Ring,1,1,1,3,24,,\n,Gold,,,5,8,0,0,,None", reading.onException());
    MisreadCells::areTold = false;
    EXPECT_THAT(log.lines(), IsEmpty());
}

TEST(CSVTableSync, RowsTakeTheirCellsThroughTheirSync) {
    Reading fatigues;
    const CSVTableSync<FatigueData> table("id,rate\n0.5,7\n0.6,0\n,8", fatigues.onException());
    // The row with id 0 is dropped by isValid().
    EXPECT_THAT(fatigues.take(table).keys, ElementsAre("7", "8"));
    EXPECT_EQ(table.Get(0).rate, 0.5f);
    // An empty cell sets the rate to 0 and does not leave the default of 1.
    EXPECT_EQ(table.Get(1).rate, 0);
    EXPECT_EQ(table.Get(0).DisplayName(), "[FatigueData:7]");

    Reading failing;
    failing.take(CSVTableSync<FatigueData>("id,rate\n1,7\n2,x\n3,9", failing.onException()));
    EXPECT_THAT(failing.keys, ElementsAre("7"));
    // This constructor takes no path, so that part of the report is empty. Column B is the id, the
    // second member that sync() visits.
    EXPECT_THAT(failing.reports, ElementsAre("FatigueData||FatigueData 3,B|x"));
}

} // namespace
} // namespace game
