/*
 * Checks the keyed table that the game data lives in: lookup, adding and removing, packing to
 * bytes and back, and loading from lines. A table owns its rows and hands out plain pointers, so
 * several tests look at what happens to those pointers and to the order of rows. Others feed it
 * damaged packs, which must fail with an exception before much memory is taken. The loading tests
 * use a small source that records each answer the table gives, which shows where loading stops.
 */
#include "data/framework/DataTable.h"

#include <gmock/gmock.h>

#include "core/generic/Exception.h"
#include "data/csv/CSVLineData.h"
#include "data/framework/KeyValueTable.h"
#include "data/loading/ITableSource.h"
#include "tests/data/framework/AnimalTable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

using testing::ElementsAre;

// Its key can be none, unlike a plain text: an empty name makes the None race, which the table
// refuses to add.
struct SeqData : IData<RaceType> {
    RaceType race;
    SeqData() = default;
    explicit SeqData(const char* name) : race(name) {}
    RaceType GetId() const override { return race; }
    void sync(ISynchronizer& s) override { s.sync("race", race); }
};

TEST(DataTable, GivesTheRowOfAKeyAndNullWithoutOne) {
    AnimalTable pets;
    pets.add("cat", 3);
    pets.add("", 4);

    EXPECT_EQ(pets.Get("cat")->level, 3);
    EXPECT_EQ(pets.Get(std::string_view("cat"))->level, 3);
    EXPECT_EQ(pets.Get(Text("cat"))->level, 3);
    EXPECT_EQ(pets.Get("Cat"), nullptr);
    EXPECT_EQ(pets.Get(Text(""))->level, 4) << "the empty text is a key";
    EXPECT_EQ(pets.Get(Text()), nullptr) << "the absent text is none";
    // Asking for the row of an absent text gives null, but asking whether the key is there throws.
    EXPECT_THROW(pets.ContainsKey(Text()), ArgumentException);

    DataTable<SeqData, RaceType> seqs;
    seqs.Add(std::make_unique<SeqData>("knight"));
    EXPECT_TRUE(seqs.ContainsKey(RaceType("knight")));
    EXPECT_EQ(seqs.Get(RaceType::None), nullptr);
    EXPECT_THROW(seqs.Add(std::make_unique<SeqData>("")), ArgumentException);
}

// Rows that tell how many of them were made.
struct CountedRow : IData<int32_t> {
    // Shared by all rows and never reset, so only the one test below may rely on it.
    static inline int made = 0;
    CountedRow() { ++made; }
    int32_t id = 0;
    int32_t GetId() const override { return id; }
    void sync(ISynchronizer& s) override { s.sync("id", id); }
};

TEST(DataTable, MakesNoRoomForRowsThatAreOnlyAnnounced) {
    DataTable<CountedRow, int32_t> table;
    SynchronizerMem writer(0);
    bool exist = true;
    int32_t count = 1'000'000;
    // These two values are the head of a pack. No row follows, so the table has to find out that
    // the million is empty talk before it makes the rows.
    writer.sync("exist", exist);
    writer.sync("count", count);
    const std::vector<uint8_t> bytes = writer.getBuffer();
    SynchronizerMem s(bytes);
    EXPECT_THROW(table.sync(s), Exception);
    EXPECT_LT(CountedRow::made, 100);
}

// A row that has nothing but its key takes some bytes of a file and much memory.
TEST(DataTable, TakesNoMoreMemoryThanItsFileExplains) {
    struct WideRow : IData<int32_t> {
        int32_t id = 0;
        // Makes a row at least 8000 bytes large, although sync() writes nothing but the id.
        std::array<int64_t, 1000> unused{};
        int32_t GetId() const override { return id; }
        void sync(ISynchronizer& s) override { s.sync("id", id); }
    };
    DataTable<WideRow, int32_t> table;
    for (int32_t id = 1; id <= 1000; ++id) {
        auto row = std::make_unique<WideRow>();
        row->id = id;
        table.Add(std::move(row));
    }
    // Adding the rows by hand is fine; it is reading them back that fails, as about 8 MB would
    // come out of a few bytes for each row.
    EXPECT_THROW(roundTrip(table), FormatException);
}

TEST(DataTable, RefusesASecondRowWithAKeyAndRowsOfOtherTables) {
    AnimalTable pets;
    pets.add("cat", 3);
    EXPECT_THROW(pets.add("cat", 9), ArgumentException);
    // The refused row has not replaced the first one.
    EXPECT_EQ(pets.Get("cat")->level, 3);

    IDataTable& table = pets;
    table.Add(std::make_unique<AnimalData>("dog", 5));
    // Through the interface the type of a row is known only at run time, so a wrong one is met by
    // an exception and not by the compiler.
    EXPECT_THROW(table.Add(std::make_unique<SeqData>("knight")), InvalidCastException);
    // Only the key is compared: the level of 0 differs from that of the row found.
    EXPECT_EQ(table.FindSameId(AnimalData("dog", 0)), pets.Get("dog"));
    EXPECT_EQ(table.FindSameId(AnimalData("cow", 0)), nullptr);
    EXPECT_THROW(table.FindSameId(SeqData("knight")), InvalidCastException);
    EXPECT_EQ(pets.GetDataCount(), 2);
    EXPECT_EQ(pets.GetDataCount(
                  [](const std::string& id, const AnimalData& pet) { return id == "cat" && pet.level == 3; }),
              1);
}

TEST(DataTable, ARowTakesThePlaceOfTheOneRemovedLastWhichOthersMayStillHold) {
    AnimalTable pets;
    for (const char* id : {"ant", "bee", "cat"}) pets.add(id);
    const AnimalData* const removed = pets.Get("bee");
    pets.Remove("bee");
    // Removing a key that is gone does nothing; in particular it must not free a second place.
    pets.Remove("bee");
    EXPECT_THAT(pets.getIds(), ElementsAre("ant", "cat"));
    // The pointer taken before the removal still leads to a whole row, because others may be
    // holding one.
    EXPECT_EQ(removed->id, "bee");

    pets.add("bee", 7);
    // The new row fills the gap between ant and cat and does not go to the end, so the levels read
    // 1, 7, 1.
    EXPECT_THAT(pets.getIds(), ElementsAre("ant", "bee", "cat"));
    std::vector<int32_t> levels;
    for (const AnimalData* pet : pets.GetAll()) levels.push_back(pet->level);
    EXPECT_THAT(levels, ElementsAre(1, 7, 1));
}

TEST(DataTable, PackHoldsTheRowsInOrderAndNothingElse) {
    AnimalTable pets;
    EXPECT_EQ(bytesOf(pets), "01"); // "exist", then "count" 0 in two bits
    EXPECT_EQ(roundTrip(pets)->Count(), 0);

    for (const char* id : {"cow", "ant"}) pets.add(id, 2);
    const auto copy = roundTrip(pets);
    // The order is that of adding, not of the alphabet.
    EXPECT_THAT(copy->getIds(), ElementsAre("cow", "ant"));
    EXPECT_EQ(copy->Get("ant")->level, 2);

    // A zero in the place of "exist" stands for a table that is absent, and reading it empties the
    // copy, which held two rows.
    const std::vector<uint8_t> absent = {0};
    SynchronizerMem s(absent);
    copy->sync(s);
    EXPECT_EQ(copy->Count(), 0);
}

// Whatever is announced, memory is only taken for rows that are there.
TEST(DataTable, RefusesADamagedPack) {
    struct Case {
        const char* name;
        int32_t count;
        std::vector<std::string> ids;
    };
    for (const Case& damaged : std::initializer_list<Case>{{"negative count", -1, {}},
                                                           {"rows missing", INT32_MAX, {"cat"}},
                                                           {"key twice", 2, {"cat", "cat"}}}) {
        SynchronizerMem writer(100);
        bool exist = true;
        int32_t count = damaged.count;
        writer.sync("exist", exist);
        writer.sync("count", count);
        // The rows are written just as a table writes its own, so nothing but the count or the
        // repeated key is wrong.
        for (const std::string& id : damaged.ids) AnimalData(id, 1).sync(writer);
        const std::vector<uint8_t> bytes = writer.getBuffer();

        SynchronizerMem s(bytes);
        AnimalTable pets;
        EXPECT_THROW(pets.sync(s), Exception) << damaged.name;
    }
}

// Lines as an editor may hand them over.
struct Lines : ITableSource {
    std::vector<CsvParser::Record> records;
    std::vector<bool> answers;
    explicit Lines(std::vector<CsvParser::Record> records) : records(std::move(records)) {}

    // Hands over the records one at a time, each together with the first as its header; the first
    // call therefore passes the header as the line too. A false answer ends the loading, as the
    // interface's callback is expected to be obeyed.
    void DoLoad(const OnLineCallback& onLineCallback) override {
        for (std::size_t i = 0; i < records.size(); ++i) {
            CSVLineData header("Lines", records[0], 0);
            CSVLineData line("Lines", records[i], static_cast<int32_t>(i));
            answers.push_back(onLineCallback(header, line, line.line()));
            if (!answers.back()) return;
        }
    }
};

TEST(DataTable, LoadsItselfFromLines) {
    ShopTable stores;
    Lines lines({{"id", "price"}, {"", "1"}, {"7", "10"}, {"", "11"}, {"-1", "20"}, {"", "21"}, {"8", "30"}});
    stores.Load(lines);
    EXPECT_THAT(stores.getIds(), ElementsAre(7, 8));
    // The line without a key adds 11 to shop 7. The price before any shop and those from the line
    // with -1 onwards are left out until shop 8 begins.
    EXPECT_THAT(stores.Get(7)->prices, ElementsAre(10, 11));

    const LogCapture log;
    AnimalTable pets;
    Lines failing({{"id", "level"}, {"cat", "1"}, {"dog", "x"}, {"cow", "1"}});
    pets.Load(failing);
    // One answer each for the header, cat and dog. The line of cow is never handed over.
    EXPECT_THAT(failing.answers, ElementsAre(true, true, false));
    EXPECT_THAT(pets.getIds(), ElementsAre("cat", "dog")) << "what is known of the last row stays";
    ASSERT_EQ(log.lines().size(), 3);
    EXPECT_EQ(log.lines()[0], "AnimalData errorValue:x at Lines 3,B)");

    AnimalTable singleLines;
    Lines continued({{"id", "level"}, {"cat", "1"}, {"", "2"}});
    singleLines.Load(continued);
    // Animals fill a single line, so a line without a key cannot continue one, and loading ends
    // there.
    EXPECT_THAT(continued.answers, ElementsAre(true, true, false));

    // What follows the repeated key, the same key once more or a new one, must make no difference:
    // the load throws and the first cat stays.
    for (const char* const last : {"cat", "cow"}) {
        AnimalTable twice;
        Lines sameKey({{"id", "level"}, {"cat", "1"}, {"cat", "2"}, {last, "3"}});
        EXPECT_THROW(twice.Load(sameKey), ArgumentException);
        EXPECT_EQ(twice.Get("cat")->level, 1);
    }
}

TEST(KeyValueTable, TakesTheLinesThatHaveAKey) {
    struct Rules : KeyValueTable {
        std::string taken;
        void doSync(ISynchronizer&) override {}
        void setValue(std::string_view key, ITableLineData& lineData) override {
            // The header and the line with an empty key never get here, or they would show in the
            // collected text.
            taken.append(key).append("=").append(*lineData.getAt(1)).append(" ");
        }
    } rules;
    Lines lines({{"key", "value"}, {"level", "3"}, {"", "4"}, {"rate", "5"}});
    rules.Load(lines);
    EXPECT_EQ(rules.taken, "level=3 rate=5 ");
}

TEST(DataTable, AsksEveryRowForErrors) {
    // Static because a local class cannot use the ordinary variables of the function around it. It
    // is set to 0 separately so that a repeated run starts afresh.
    static int asked;
    asked = 0;
    struct Checked : AnimalData {
        using AnimalData::AnimalData;
        bool checkError() const override {
            ++asked;
            return AnimalData::checkError();
        }
    };
    DataTable<Checked, std::string> pets;
    EXPECT_TRUE(pets.CheckTableError());
    // The levels are the distance from 'b': -1, 0 and 1. The first two rows fail, and all three
    // must still be asked, so the check cannot stop at the first failure.
    for (const char* id : {"a", "b", "c"}) pets.Add(std::make_unique<Checked>(id, id[0] - 'b'));
    EXPECT_FALSE(pets.CheckTableError());
    EXPECT_EQ(asked, 3);
}

} // namespace
} // namespace game
