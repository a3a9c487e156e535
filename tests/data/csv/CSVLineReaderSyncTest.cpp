/*
 * Checks the synchronizer that maps an object's sync() calls onto the cells of CSV lines. The same
 * sync() reads when the synchronizer has a parser and writes when it was made without one. Cells
 * are matched by the order of the calls alone, and NextLine moves from one object to the next.
 * Build returns the written text. Values without a fixed number of cells are refused in both
 * directions.
 */
#include "data/csv/CSVLineReaderSync.h"

#include <gtest/gtest.h>

#include <functional>

#include "core/ids/GridPos.h"
#include "core/time/DateTimeOffset.h"
#include "tests/support/LogCapture.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

GAME_ENUM(Grade, None, C, B)

struct Slot : ISyncObjectNullObject {
    int32_t item = 0;
    Text owner;
    // An object counts as missing when its item is 0, which is how a line can show a null in cells
    // that must be there.
    bool isNull() const override { return item == 0; }
    void sync(ISynchronizer& s) override {
        s.sync("item", item);
        s.sync("owner", owner);
    }
};

struct Row {
    int32_t id = 5;
    Text name = "unnamed";
    Grade grade = Grade::C;
    int8_t small = 0;
    double rate = 0;
    Vector3 pos;
    List<Vector3> path;
    GridPos cell;
    DateTimeOffset date;
    List<Grade> grades;
    std::vector<std::string> tags;
    std::shared_ptr<Slot> slot;
    List<Slot> slots;

    void sync(ISynchronizer& s) {
        // The version takes no cell: the id is the first one in a line.
        s.checkVersion(3);
        s.sync("id", id);
        s.sync("name", name);
        s.syncenum("grade", grade);
        s.sync("small", small);
        s.sync("rate", rate);
        s.sync("pos", pos);
        s.sync("path", path);
        s.sync("cell", cell);
        s.sync("date", date);
        s.syncenum("grades", grades);
        s.sync("tags", tags);
        s.sync("slot", slot);
        // The count fixes the width: three slots of two cells, however many are filled.
        s.sync("slots", slots, 3);
    }
};

std::vector<Row> read(std::string text, bool withHeaders) {
    CsvParser parser(std::move(text));
    std::vector<Row> rows;
    // With headers the first line is passed over, and a text that has nothing else gives no rows.
    for (CSVLineReaderSync s("Row", parser, withHeaders); !s.ended(); s.NextLine()) {
        rows.emplace_back().sync(s);
    }
    return rows;
}

// Takes copies, because sync() isn't const even when it writes.
std::string write(std::vector<Row> rows) {
    CSVLineReaderSync s;
    for (Row& row : rows) {
        row.sync(s);
        // Ends the line, so the last row gets its line break too.
        s.NextLine();
    }
    return s.Build();
}

TEST(CSVLineReaderSync, LinesReadAndWriteTheSame) {
    // In the first line the slots are 1,x then 0 and an empty owner then 3,z: the missing one in
    // the middle holds its place, so z stays at index 2. The second line ends at the item of its
    // last slot, as the empty owner after it isn't written.
    const std::string lines =
        "1,Fox,B,-56,0.5,1;2;3,1;2;3;4;5;6,4;7,2024-03-05 10:00:00,C;B,a;b,7,me,1,x,0,,3,z\n"
        "2,\"a,b\",None,0,0,0;0;0,,0;0,2024-03-05 10:00:00.5000000,,,0,,1,,0,,0\n";
    const std::vector<Row> rows = read("The header,does not matter\n" + lines, true);
    ASSERT_EQ(rows.size(), 2);
    EXPECT_EQ(rows[0].path, (List<Vector3>{Vector3{1, 2, 3}, Vector3{4, 5, 6}}));
    EXPECT_EQ(rows[0].date.utcTicks(), DateTimeOffset::ticksOf(2024, 3, 5, 10));
    EXPECT_EQ(rows[0].slots[2].owner, "z");
    EXPECT_EQ(rows[1].name, "a,b");
    EXPECT_EQ(write(rows), lines);
}

TEST(CSVLineReaderSync, EmptyCellsGiveEmptyValuesButKeepEnumerations) {
    const Row row = read(",", false).at(0);
    // An empty cell overwrites the 5 that the member started with, while the enumeration keeps its
    // C.
    EXPECT_EQ(row.id, 0);
    EXPECT_TRUE(row.name.absent());
    EXPECT_EQ(row.grade, Grade::C);
    // Among the lists, an empty cell gives vectors an empty list but enumerations an absent one.
    EXPECT_TRUE(row.path.present());
    EXPECT_EQ(row.date, DateTimeOffset());
    EXPECT_TRUE(row.grades.absent());
    // A single object is created even from empty cells and then has item 0.
    EXPECT_EQ(row.slot->item, 0);
    EXPECT_TRUE(row.slots.absent());
}

TEST(CSVLineReaderSync, OddCells) {
    const std::vector<Row> rows = read(",,,200,,1;2,1;2;3;4,3,,,,,,0,,2\n,,,,,,,1;2;3", false);
    // The number is cut to eight bits: 200 - 256 = -56.
    EXPECT_EQ(rows[0].small, -56);
    // Two numbers are too few for a vector, and the fourth number of the path starts a second
    // vector that is never completed. A grid position needs exactly two, so both 3 and 1;2;3 give
    // Zero.
    EXPECT_EQ(rows[0].pos, Vector3());
    EXPECT_EQ(rows[0].path.size(), 1);
    EXPECT_EQ(rows[0].cell, GridPos::Zero);
    EXPECT_EQ(rows[1].cell, GridPos::Zero);
    // The first slot stands for none, and so does the whole list.
    EXPECT_TRUE(rows[0].slots.absent());
    EXPECT_TRUE(read("only a header", true).empty());
}

TEST(CSVLineReaderSync, NewObjectsTakeThePlaceOfMissingOnes) {
    struct Filled : Slot {
        // A new object of this type is not null by its own isNull(), which makes it unfit as a
        // filler.
        Filled() { item = 9; }
    };
    const LogCapture log;
    CSVLineReaderSync s;
    std::shared_ptr<Slot> none;
    List<Filled> slots = {Filled()};
    slots.edit()[0].item = 1;
    s.sync("none", none);
    s.sync("slots", slots, 2);
    // The null pointer is written as 0 and an empty owner. The list has one slot of two, so a new
    // object fills the second place and its 9 gets into the text, which the log reports.
    EXPECT_EQ(s.Build(), "0,,1,,9");
    // Writing leaves the pointer null although cells were written for it.
    EXPECT_EQ(none, nullptr);
    EXPECT_EQ(log.lines(), (std::vector<std::string>{"new T() is not nullobj Filled"}));
}

TEST(CSVLineReaderSync, KnowsWhereItFailed) {
    CsvParser parser("id,name\n1,a\nx,b");
    CSVLineReaderSync s("Row", parser, true);
    s.NextLine();
    EXPECT_THROW(Row().sync(s), FormatException);
    EXPECT_EQ(s.position(), "Row 3,A");
    EXPECT_EQ(s.LastValue(), "x");

    CSVLine line("1");
    CSVLineReaderSync single(line.reader);
    // Made from a reader of one line, it has no parser to fetch another.
    EXPECT_THROW(single.NextLine(), InvalidOperationException);
}

TEST(CSVLineReaderSync, RefusesWhatHasNoPlaceInALine) {
    uint64_t teamId = 1;
    List<uint8_t> bytes;
    ByteSegment segment;
    Maybe<HashSet<int32_t>> set;
    Maybe<Dictionary<int32_t, int32_t>> map;
    List<Slot> slots;
    Maybe<Dictionary<int32_t, Slot>> slotsById;
    // A list of objects without a count is among them, since nothing would tell how many cells it
    // takes.
    const std::function<void(ISynchronizer&)> visits[] = {
        [&](ISynchronizer& s) { s.syncteamid("", teamId); },
        [&](ISynchronizer& s) { s.syncbytes("", bytes); },
        [&](ISynchronizer& s) { s.sync("", segment, true); },
        [&](ISynchronizer& s) { s.sync("", set); },
        [&](ISynchronizer& s) { s.sync("", map); },
        [&](ISynchronizer& s) { s.sync("", slots); },
        [&](ISynchronizer& s) { s.syncstr("", slots); },
        [&](ISynchronizer& s) { s.sync("", slotsById); },
    };
    for (const auto& visit : visits) {
        CsvParser parser("1");
        CSVLineReaderSync reading("Row", parser, false), writing;
        EXPECT_THROW(visit(reading), NotImplementedException);
        EXPECT_THROW(visit(writing), NotImplementedException);
    }
}

} // namespace
} // namespace game
