/*
 * Checks when tables are read from their CSV sources and when from the binary files saved by an
 * earlier load. The fixture writes one animal per table, runs a load and picks the rebuilt tables
 * out of the log, so an empty list means that no source was read. A hash file notes the sources
 * that were dealt with, and a table whose load or save failed is tried again next time.
 */
#include "client/assets/data/DataLoadHelper.h"

#include <gmock/gmock.h>

#include "core/generic/Exception.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileSystemDataProvider.h"
#include "core/tools/FileUtil.h"
#include "data/loading/CsvLoader.h"
#include "tests/data/framework/AnimalTable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestDevice.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Two types, since loaded tables are looked up by type.
class CatTable : public AnimalTable {};
// A row "cat" makes the load fail after the rows have been read.
class DogTable : public AnimalTable {
public:
    void OnPostLoadData(bool) override {
        if (Get("cat")) throw InvalidOperationException("That is no dog.");
    }
};

// Two tables, of cats and dogs.
class DataLoadHelperTest : public testing::Test {
protected:
    DataLoadHelperTest() {
        registry.add<Data::CsvLoader<CatTable>>("CatTable");
        registry.add<Data::CsvLoader<DogTable>>("DogTable");
        write("CatTable", "tom");
        write("DogTable", "rex");
    }
    // Puts the static folder back to what it was before the fixture was built.
    ~DataLoadHelperTest() override { FileSystemDataProvider::overrideDir = overrideDir; }

    void write(const std::string& table, const std::string& animal) {
        // The level is 1 for every animal, so a sum of 2 over both tables means that both rows are
        // there.
        registry.write(table + ".csv", "id,level\n" + animal + ",1\n");
    }
    // What a load reads from source files.
    template <class Load>
    std::vector<std::string> rebuilt(const Load& load) {
        const LogCapture log;
        load();
        std::vector<std::string> tables;
        for (const std::string& line : log.lines()) {
            // The prefix has 17 characters, so what remains is the table's name. The order of the
            // lines is kept, and the tests compare it.
            if (line.starts_with("rebuilding bin : ")) tables.push_back(line.substr(17));
        }
        return tables;
    }
    std::vector<std::string> rebuilt() {
        return rebuilt([] { DataLoadHelper::load(); });
    }
    template <class T>
    static int levelOf(std::string_view animal) {
        const AnimalData* const row = Data::LoadedTable<T>().Get(std::string(animal));
        return row ? row->level : 0;
    }

    // Members are built in the order they are declared. This one comes before registry and device
    // to keep the earlier value, and hashFile comes last because it needs edition.
    const std::string overrideDir = FileSystemDataProvider::overrideDir;
    TestRegistry registry;
    TestDevice device;
    const std::string edition = DataLoadHelper::currentEdition();
    const std::filesystem::path hashFile = DataLoadHelper::baseDir() / ("hashtable_" + edition + ".txt");
};

TEST_F(DataLoadHelperTest, ReadsSourcesOnlyWhenTheyChanged) {
    EXPECT_THAT(rebuilt(), ElementsAre("CatTable", "DogTable"));
    EXPECT_TRUE(Data::inited);
    // With the tables gone from memory but their files still there, ensureLoaded must fill them
    // without the sources.
    Data::Clear();
    EXPECT_THAT(rebuilt([] { DataLoadHelper::ensureLoaded(); }), IsEmpty());
    EXPECT_EQ(levelOf<CatTable>("tom"), 1);

    write("DogTable", "pluto");
    // Other line ends must not spoil the noted hashes. If they did, CatTable would be rebuilt as
    // well.
    FileUtil::writeText(hashFile, replaceAll(FileUtil::readText(hashFile), "\n", "\r\n"));
    EXPECT_THAT(rebuilt(), ElementsAre("DogTable"));
    EXPECT_EQ(levelOf<DogTable>("pluto"), 1) << "looked up before, it is the new table now";
    EXPECT_EQ(levelOf<DogTable>("rex"), 0);
    EXPECT_THAT(rebuilt([] { DataLoadHelper::ensureLoaded(); }), IsEmpty());
    // With true, both are rebuilt although nothing changed.
    EXPECT_THAT(rebuilt([] { DataLoadHelper::load(true); }), ElementsAre("CatTable", "DogTable"));
}

TEST_F(DataLoadHelperTest, ReadsSourcesWhenABinaryFileIsMissingOrDamaged) {
    DataLoadHelper::load();
    Data::Clear();
    // The sources and their noted hashes still match, so the state of the binary files alone must
    // lead back to the sources.
    FileUtil::writeText(DataLoadHelper::baseDir() / edition / "CatTable.bin", "\x7F");
    std::filesystem::remove(DataLoadHelper::baseDir() / edition / "DogTable.bin");
    EXPECT_THAT(rebuilt(), ElementsAre("CatTable", "DogTable"));
    EXPECT_EQ(levelOf<CatTable>("tom") + levelOf<DogTable>("rex"), 2);
}

TEST_F(DataLoadHelperTest, ATableThatCannotBeLoadedIsEmptyAndTriedAgain) {
    // DogTable throws on this animal. It ends up empty, CatTable is unharmed, and the next load
    // tries DogTable again although its source is the same.
    write("DogTable", "cat");
    EXPECT_THAT(rebuilt(), ElementsAre("CatTable", "DogTable"));
    EXPECT_EQ(Data::LoadedTable<DogTable>().Count(), 0);
    EXPECT_EQ(levelOf<CatTable>("tom"), 1);
    EXPECT_THAT(rebuilt(), ElementsAre("DogTable"));
}

TEST_F(DataLoadHelperTest, ATableStaysWhenItsFileCannotBeWritten) {
    // A folder in the place of the new file stops it from being written. The table is still usable
    // in memory, but it is rebuilt next time.
    std::filesystem::create_directories(DataLoadHelper::baseDir() / edition / "DogTable.bin.new");
    EXPECT_THAT(rebuilt(), ElementsAre("CatTable", "DogTable"));
    EXPECT_EQ(levelOf<DogTable>("rex"), 1);
    EXPECT_THAT(rebuilt(), ElementsAre("DogTable"));

    std::filesystem::remove_all(DataLoadHelper::baseDir());
    // Now a plain file stands where the folder should be, so neither table can be saved, yet both
    // are loaded.
    FileUtil::writeText(DataLoadHelper::baseDir(), "no folder");
    EXPECT_THAT(rebuilt(), ElementsAre("CatTable", "DogTable"));
    EXPECT_EQ(levelOf<CatTable>("tom") + levelOf<DogTable>("rex"), 2);
}

TEST_F(DataLoadHelperTest, LoadingOneTableLeavesTheFilesOfTheOthersOutdated) {
    DataLoadHelper::load();
    write("CatTable", "felix");
    write("DogTable", "pluto");
    EXPECT_THAT(rebuilt([] { DataLoadHelper::typeSelectLoad(typeid(DogTable)); }), ElementsAre("DogTable"));
    EXPECT_EQ(levelOf<DogTable>("pluto"), 1);
    // The changed source of CatTable isn't read yet and tom stays. The later full load must still
    // see that change, so loading one table may not note the other as current.
    EXPECT_EQ(levelOf<CatTable>("tom"), 1);
    EXPECT_THAT(rebuilt(), ElementsAre("CatTable"));
    EXPECT_EQ(levelOf<CatTable>("felix"), 1);
}

TEST_F(DataLoadHelperTest, ThoseThatComeFirstAreNotNoted) {
    // The list is static, so it is set aside to run a single loader and put back afterwards.
    auto preLoaders = std::exchange(Data::preLoaders, {});
    Data::preLoaders.push_back(std::make_unique<Data::CsvLoader<CatTable>>("CatTable"));
    DataLoadHelper::LoadPreLoaders();
    Data::preLoaders = std::move(preLoaders);
    EXPECT_EQ(levelOf<CatTable>("tom"), 1);
    EXPECT_FALSE(Data::inited);
    EXPECT_FALSE(std::filesystem::exists(hashFile));
}

} // namespace
} // namespace game
