/*
 * Runs the CSV loaders over small files written through a TestRegistry, and checks the tables, the
 * log lines and the files that come back. Reading tests go from text to table and look at which
 * rows survive and what is reported. Writing tests load or build a table, call saveRawData and
 * compare the file with the expected text. Some switches and the build logger are static, so a
 * test that sets one has to put it back before it ends.
 */
#include "data/loading/CsvLoader.h"

#include <gmock/gmock.h>

#include "core/log/BuildResultLogger.h"
#include "core/tools/FileSystemDataProvider.h"
#include "data/csv/MisreadCells.h"
#include "data/framework/Data.h"
#include "data/framework/SyncObjectData.h"
#include "data/modes/GuildPvPRankRewardTable.h"
#include "data/store/RebuyTable.h"
#include "data/tutorials/TutorialTextureTable.h"
#include "tests/data/framework/AnimalTable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// A row described by its sync method alone, for CsvSyncLoader. The calls in sync follow the order
// of the columns: id comes first, so a bad id is reported in column A. An id of 0 or less makes
// the row invalid.
class RankData : public SyncObjectData<int32_t> {
public:
    int32_t id = 0;
    Text reward;

    int32_t GetId() const override { return id; }
    bool isValid() const override { return id > 0; }
    void sync(ISynchronizer& s) override {
        s.sync("id", id);
        s.sync("reward", reward);
    }
};
class RankTable : public DataTable<RankData, int32_t> {};

// A row that reads and writes its own cells, for CsvLoader. Set returns false for a race that
// parses to None, which tells the loader that the line gave no row. The writer's ParseRaceType
// goes the other way and puts the race out as text.
class SeqData : public CSVTableData, public IData<RaceType> {
public:
    RaceType raceType;
    RaceType GetId() const override { return raceType; }
    bool Set(CSVLineReader& reader) override { return (raceType = reader.ParseRaceType()) != RaceType::None; }
    void Write(CSVWriter& writer) const override { writer.ParseRaceType(raceType); }
    void sync(ISynchronizer& s) override { s.sync("race", raceType); }
};
class SeqTable : public DataTable<SeqData, RaceType> {};

TEST(CsvLoader, TheFirstRowOfAKeyWins) {
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvLoader<AnimalTable>>("AnimalTable");
    registry.write("AnimalTable.csv", "id,level\ncat,1\ndog,2\ncat,3\n");

    const LogCapture log;
    const auto table = loader.loadFromRawFiles();
    EXPECT_THAT(dynamic_cast<AnimalTable&>(*table).getIds(), ElementsAre("cat", "dog"));
    EXPECT_EQ(dynamic_cast<AnimalTable&>(*table).Get("cat")->level, 1);
    EXPECT_THAT(log.lines(), ElementsAre("[AnimalTable] Key is duplicated cat"));
    MisreadCells::areTold = true;
    loader.loadFromRawFiles();
    MisreadCells::areTold = false;
    EXPECT_THAT(log.lines().back(), testing::HasSubstr("AnimalTable.csv, line 4"));
}

// Spreadsheets write such lines: they close no game.
TEST(CsvLoader, TakesNoRowFromMereCommasInEditedTables) {
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvLoader<GuildPvPRankRewardTable>>("GuildPvPRankRewardTable");
    // The lines after Box hold nothing but commas or nothing at all, and the last one has no line
    // break, so the end of the file is covered too.
    registry.write("GuildPvPRankRewardTable.csv", "rank,reward\n1,Box\n,,,\n\n,,");
    auto& textures = registry.add<Data::CsvSyncLoader<TutorialTextureTable>>("TutorialTextureTable");
    registry.write("TutorialTextureTable.csv", "id,texture\nPoint_Default,Point\n,\n,");
    // Loads the file afresh on each call, so the same text can be counted under both settings of
    // areEdited.
    const auto count = [&] {
        return dynamic_cast<GuildPvPRankRewardTable&>(*loader.loadFromRawFiles()).Count();
    };
    FileSystemDataProvider::areEdited = true;
    const LogCapture log;
    EXPECT_EQ(count(), 1);
    EXPECT_EQ(dynamic_cast<TutorialTextureTable&>(*textures.loadFromRawFiles()).Count(), 1);
    EXPECT_THAT(log.lines(), IsEmpty());
    // Resetting the flag serves later tests and the next check as well: without it the three blank
    // lines add one row to Box, which makes 2.
    FileSystemDataProvider::areEdited = false;
    EXPECT_EQ(count(), 2) << "such rows decide for themselves, and need no key";
}

TEST(CsvLoader, LogsTheCellThatFailsAndTakesAnEmptyFileForAnEmptyTable) {
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvLoader<AnimalTable>>("AnimalTable");
    const LogCapture log;
    registry.write("AnimalTable.csv", "");
    EXPECT_EQ(dynamic_cast<AnimalTable&>(*loader.loadFromRawFiles()).Count(), 0);
    EXPECT_THAT(log.lines(), IsEmpty());

    // Joins whatever it receives without a separator, so the comparison below also fails if a
    // second message arrives.
    struct : IBuildLogger {
        std::string taken;
        void RequestLog(std::string_view category, std::string_view msg) override {
            taken.append(category).append(": ").append(msg);
        }
    } collector;
    // The logger is a plain pointer to a local object, so it has to be cleared before the
    // collector goes out of scope.
    BuildResultLogger::Logger = &collector;
    registry.write("AnimalTable.csv", "id,level\ncat,1\ndog,1.5\n");
    // The row of cat stays although the line after it fails: 1.5 is no whole number. The place 3,B
    // means third line, second column, with the header counted.
    EXPECT_EQ(dynamic_cast<AnimalTable&>(*loader.loadFromRawFiles()).Count(), 1);
    BuildResultLogger::Logger = nullptr;
    ASSERT_EQ(log.lines().size(), 1);
    EXPECT_THAT(log.lines()[0],
                testing::StartsWith("AnimalData AnimalTable.csv AnimalData 3,B errorValue:1.5\n\t"));
    EXPECT_EQ(collector.taken, "DataLoad_: " + log.lines()[0]);
    loader.loadFromRawFiles();
    // With a collector the category is handed over as a separate argument and the log line stays
    // bare. Without one, the category is put before the message in brackets.
    EXPECT_EQ(log.lines().back(), "[DataLoad_] " + log.lines()[0]) << "when nobody collects";
}

TEST(CsvLoader, NamesTheFileOfARowThatCannotBeRead) {
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvSyncLoader<RankTable>>("RankTable");
    registry.write("RankTable.csv", "id,reward\none,gold\n");
    const LogCapture log;
    loader.loadFromRawFiles();
    // Using at() turns a missing log line into an exception instead of a read past the end.
    EXPECT_THAT(log.lines().at(0), testing::StartsWith("RankData RankTable.csv RankData 2,A errorValue:one"));
}

// Every kind writes what it reads, under the header that is there, and nothing when nothing changed.
TEST(CsvLoader, WritesTablesBackToTheirFiles) {
    TestRegistry registry;
    // The texts hold what a writer could easily lose: odd spacing and quotes in a header, a key
    // with a comma that needs its quotes, a second price on a line without a key, and a row that
    // ends before its last column.
    const struct {
        Data::ILoader& loader;
        const char* text;
    } cases[] = {
        {registry.add<Data::CsvLoader<AnimalTable>>("AnimalTable"), "id, \"level\" \ncat,1\n\"a,b\",2\n"},
        {registry.add<Data::CsvMultiLineLoader<ShopTable>>("ShopTable"), "id,price\n7,10\n,11\n8,20\n"},
        {registry.add<Data::CsvSyncLoader<RankTable>>("RankTable"), "id,reward\n1,gold\n2\n"},
    };
    for (const auto& [loader, text] : cases) {
        const std::string file = loader.name() + ".csv";
        registry.write(file, text);
        const auto table = loader.loadFromRawFiles();
        // The default Text stands for no file written, while a real write returns the path.
        EXPECT_EQ(loader.saveRawData(*table, loader.name()), Text()) << text;

        // Cuts the text just behind its first line break. The file then keeps its header but has
        // other rows, so the save has to write, and the result must match the full text again.
        const std::string header(text, std::string_view(text).find('\n') + 1);
        registry.write(file, header + "other\n");
        EXPECT_EQ(loader.saveRawData(*table, loader.name()), "CustomAssetBundles/table/" + file);
        EXPECT_EQ(registry.read(file), text);
    }
}

TEST(CsvLoader, AFileWithoutAHeaderGetsAnEmptyOne) {
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvLoader<AnimalTable>>("AnimalTable");
    AnimalTable pets;
    // The level is not given here; the expected line cat,1 shows that it starts at 1.
    pets.add("cat");
    loader.saveRawData(pets, "NewTable");
    // The first line of a file is taken as the header when it is read. A new file therefore starts
    // with an empty line, or the row of cat would be swallowed by the next load, which is checked
    // at the end for a file that was there but empty.
    EXPECT_EQ(registry.read("NewTable.csv"), "\ncat,1\n");
    registry.write("AnimalTable.csv", "");
    loader.saveRawData(pets, "AnimalTable");
    EXPECT_EQ(registry.read("AnimalTable.csv"), "\ncat,1\n");
    EXPECT_EQ(dynamic_cast<AnimalTable&>(*loader.loadFromRawFiles()).Count(), 1);
}

TEST(CsvLoader, ATableThatHasNoFormToWriteKeepsItsFile) {
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvLoader<RebuyTable>>("RebuyTable");
    registry.write("RebuyTable.csv", "type\nPet,C,1,Gold,50\n");
    // The exception has to come before the file is opened for writing, otherwise the old rows
    // would be lost with nothing to replace them.
    EXPECT_THROW(loader.saveRawData(*loader.loadFromRawFiles(), "RebuyTable"), NotImplementedException);
    EXPECT_EQ(registry.read("RebuyTable.csv"), "type\nPet,C,1,Gold,50\n");
}

TEST(CsvLoader, TheSequenceTableIsWrittenByRace) {
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvLoader<SeqTable>>("SeqTable");
    registry.write("SeqTable.csv", "race\nwizard\nKnight\nelf\n");
    loader.saveRawData(*loader.loadFromRawFiles(), "SeqTable");
    // The rows come out in another order than they were read, which was wizard, Knight, elf.
    EXPECT_EQ(registry.read("SeqTable.csv"), "race\nelf\nKnight\nwizard\n");

    auto& pets = registry.add<Data::CsvLoader<AnimalTable>>("AnimalTable");
    AnimalTable table;
    table.add("cat");
    // The name passed to saveRawData decides here, not the loader: an AnimalTable saves well as
    // NewTable, but under this name its rows are taken for rows with a race as key, and the cast
    // fails.
    EXPECT_THROW(pets.saveRawData(table, "PetSeqTable"), InvalidCastException);
}

} // namespace
} // namespace game
