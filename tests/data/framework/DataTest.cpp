/*
 * Tests the static table registry of Data, the loaders that fill it and the row cache CachedData.
 * A test that needs the registry first makes a TestRegistry and gives it loaders and file texts.
 * Tables then come in through loadTable, init or SetTable, are found again by type, name, path or
 * row, and are dropped by Clear. Tests of ILoader call loadBinary, saveBinary and loadFromRawFiles
 * on a loader directly and look at bytes, exceptions or the log. As the registry is shared state,
 * what one test sets up must not be expected by another.
 */
#include "data/framework/Data.h"

#include <gmock/gmock.h>

#include <random>
#include <thread>

#include "data/characters/levels/LevelTable.h"
#include "data/framework/CachedData.h"
#include "data/loading/CsvLoader.h"
#include "data/parameters/GameParameters.h"
#include "sync/BinaryReader.h"
#include "tests/data/framework/AnimalTable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(Data, FindsTablesOnceTheyAreLoadedAndForgetsThemWhenCleared) {
    TestRegistry registry;
    Data::loadTable<AnimalTable>(); // without a loader it does nothing
    // This null must not be remembered: the same typed lookup has to find the table after the
    // second loadTable.
    EXPECT_EQ(Data::GetTable<AnimalTable>(), nullptr);
    EXPECT_FALSE(Data::CheckTableLoaded<AnimalTable>());

    auto& loader = registry.add<Data::CsvLoader<AnimalTable>>("AnimalTable");
    registry.write("AnimalTable.csv", "id,level\ncat,1\n");
    EXPECT_EQ(Data::GetLoader<AnimalTable>(), &loader);
    EXPECT_EQ(Data::GetLoader<ShopTable>(), nullptr);
    Data::loadTable<AnimalTable>();
    const AnimalTable* const first = Data::GetTable<AnimalTable>();
    EXPECT_EQ(first->hash, loader.calcHash());
    // Taken before the file changes and the registry is cleared. The last line reads level through
    // this pointer and must still get 1, not the 2 of the second file.
    const AnimalData* const cat = first->Get("cat");

    registry.write("AnimalTable.csv", "id,level\ncat,2\n");
    Data::loadTable<AnimalTable>();
    EXPECT_EQ(Data::GetTable<AnimalTable>(), first) << "until the registry is cleared";
    // The lookup by typeid no longer gives the first table after the second load, while the typed
    // one still does. Between a reload and Clear the two forms therefore disagree.
    EXPECT_NE(Data::GetTable(typeid(AnimalTable)), first);
    Data::Clear();
    EXPECT_EQ(Data::GetTable<AnimalTable>(), nullptr);
    EXPECT_EQ(cat->level, 1) << "rows stay where they are";
}

TEST(Data, FindsLoadersByPathTypeAndContent) {
    TestRegistry registry;
    auto& animals = registry.add<Data::CsvLoader<AnimalTable>>("AnimalTable");
    auto& shops = registry.add<Data::CsvMultiLineLoader<ShopTable>>("ShopTable");
    // The part before the slash is enough to find the loader.
    EXPECT_EQ(Data::GetLoader("ShopTable/7.json"), &shops);
    EXPECT_EQ(Data::GetLoader("AnimalTable"), &animals);
    // Near misses: no name, an empty part before the slash, the wrong case and a mere beginning of
    // a name. None of them may match.
    for (const char* path : {"", "/ShopTable", "shoptable", "Shop"}) {
        EXPECT_EQ(Data::GetLoader(path), nullptr) << path;
    }
    // The type of the object decides, and both the table and a single row of it lead to the same
    // loader.
    EXPECT_EQ(Data::GetLoaderByData(ShopTable()), &shops);
    EXPECT_EQ(Data::GetLoaderByData(ShopData()), &shops);
    EXPECT_EQ(Data::GetTable("ShopTable"), nullptr) << "not loaded";
    Data::loadTable(shops);
    EXPECT_EQ(Data::GetTable("ShopTable"), Data::GetTable<ShopTable>());
}

TEST(Data, ATableThatFailsLeavesTheOthersAlone) {
    class Broken : public AnimalTable {
    public:
        // Throwing here makes the load of just this table fail, with a message that can be
        // recognised in the log.
        Broken() { throw InvalidOperationException("No animals"); }
    };
    TestRegistry registry;
    registry.add<Data::CsvLoader<Broken>>("Broken");
    registry.add<Data::CsvLoader<AnimalTable>>("AnimalTable");
    registry.write("AnimalTable.csv", "id,level\ncat,1\n");
    const uint64_t stamp = Data::dataloadedUid;
    const LogCapture log(Logger::levelError);
    Data::init();
    EXPECT_THAT(log.lines(),
                testing::ElementsAre("Broken", testing::HasSubstr("CsvLoader<"), "No animals", testing::_));
    // A failed table does not keep init from ending: inited is set and the stamp changes. Only
    // isLoaded stays false, so it cannot be used to ask whether init has run.
    EXPECT_TRUE(Data::inited);
    EXPECT_NE(Data::dataloadedUid, stamp);
    EXPECT_FALSE(Data::isLoaded());
    EXPECT_EQ(Data::GetTable<AnimalTable>()->Count(), 1);
    Data::Clear();
    EXPECT_FALSE(Data::inited);
}

TEST(Data, HandsOverDataFiles) {
    TestRegistry registry;
    // The first four bytes are an int32 with its lowest byte first, 2 + 1 * 256 = 258, and one
    // more byte follows. The length is given because a plain C string would end at the first zero.
    registry.write("map.bytes", std::string_view("\x02\x01\0\0\x07", 5));
    const LogCapture log;
    const auto load = [](const char* path, int size) {
        int32_t width = 0;
        const bool read = Data::loadBinary("cab_table", path, [&](BinaryReader& reader) {
            width = reader.Read<int32_t>();
            reader.ReadBytes(size);
        });
        // The width is already set when ReadBytes fails, so a -1 shows that loadBinary itself
        // returned false.
        return read ? width : -1;
    };
    EXPECT_EQ(load("map.bytes", 1), 258);
    // Only one byte is left after the number. Asking for two must end as a failed read, not as an
    // exception that reaches the caller.
    EXPECT_EQ(load("map.bytes", 2), -1);
    EXPECT_EQ(load("none.bytes", 0), -1);
    EXPECT_THAT(log.lines(), testing::ElementsAre(testing::HasSubstr("Unable to read"), testing::_,
                                                  testing::HasSubstr("file not found")));
}

TEST(Data, KeepsAWriterForEachPath) {
    TestRegistry registry;
    // Only the header of this file is taken over; the row of the cat is not in the text built
    // below.
    registry.write("Pets.csv", "id,level\ncat,1\n");
    std::map<std::string, CSVWriter> writers;
    // The second round gets the same writer back for the same path, so both rows end up under one
    // header.
    for (const char* id : {"dog", "cow"}) {
        CSVWriter& writer = Data::getWriter(writers, "CustomAssetBundles/table/Pets.csv");
        writer.ParseString(id);
        writer.NextLine();
    }
    EXPECT_EQ(writers.begin()->second.Build(), "id,level\ndog\ncow\n");

    registry.write("Empty.csv", "");
    // An empty file gives no text at all, a missing one a single line break.
    EXPECT_EQ(Data::getWriter(writers, "CustomAssetBundles/table/Empty.csv").Build(), "");
    EXPECT_EQ(Data::getWriter(writers, "CustomAssetBundles/table/None.csv").Build(), "\n");
}

TEST(Data, AServerCanEndBeforeTheLastLevelButNotLater) {
    TestRegistry registry;
    auto parameters = std::make_unique<GameParameters>();
    // Names the curve that GetMaxLevel looks up, so it has to be a key of LevelTable.
    parameters->monsterExpTableId = "heroes";
    // Server 1 stops at 2 and server 2 at 3. Server 3 asks for 9 but gets 3, where the curve ends.
    // The 0 of server 4 sets no limit, and server 0 has no entry, so both get 3 as well.
    parameters->maxLevelByServerIdx = {{1, 2}, {2, 3}, {3, 9}, {4, 0}};
    Data::SetTable(typeid(GameParameters), std::move(parameters));
    registry.add<Data::CsvMultiLineLoader<LevelTable>>("LevelTable");
    // The key stands on a line of its own, and the lines below with an empty first cell belong to
    // it, which gives heroes three levels.
    registry.write("LevelTable.csv", "id,level,exp\nheroes\n,1,100\n,2,200\n,3,300\n");
    Data::loadTable<LevelTable>();
    std::vector<int32_t> levels;
    for (int32_t server = 0; server < 5; ++server) levels.push_back(Data::GetMaxLevel(server));
    EXPECT_THAT(levels, testing::ElementsAre(3, 2, 3, 3, 3));
}

TEST(Data, RunsThePostLoadStepOfATableThatIsRegistered) {
    class Derived : public DataTable<AnimalData, std::string> {
    public:
        bool registered = false;
        void OnPostLoadData(bool loadFromTable) override {
            // Looking itself up works only if the table is in the registry before this step runs,
            // which steps that go through Data depend on.
            registered = loadFromTable && Data::GetTable<Derived>() == this;
        }
    };
    TestRegistry registry;
    registry.add<Data::CsvLoader<Derived>>("AnimalTable");
    // There are no rows, so the step has to run for an empty table, too.
    registry.write("AnimalTable.csv", "id,level\n");
    Data::loadTable<Derived>();
    EXPECT_TRUE(Data::GetTable<Derived>()->registered);
}

TEST(ILoader, ASegmentIsWhatTheTableWrites) {
    const Data::CsvLoader<AnimalTable> loader("AnimalTable");
    AnimalTable pets;
    pets.add("cat", 300);
    const std::vector<uint8_t> segment = loader.saveBinary(pets);
    EXPECT_EQ(toHex(segment), bytesOf(pets));
    EXPECT_EQ(dynamic_cast<AnimalTable&>(*loader.loadBinary(segment)).Get("cat")->level, 300);
    // Tries each shorter beginning of the segment, from no bytes to all but the last. None may
    // pass as a table with fewer rows.
    for (std::size_t size = 0; size < segment.size(); ++size) {
        EXPECT_THROW(loader.loadBinary(std::span(segment).first(size)), Exception) << size;
    }
}

TEST(ILoader, ParallelThreadsReadSegments) {
    const Data::CsvLoader<AnimalTable> loader("AnimalTable");
    AnimalTable pets;
    for (int i = 0; i < 100; ++i) pets.add(std::to_string(i), i);
    const std::vector<uint8_t> segment = loader.saveBinary(pets);
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i) {
        // The loader and the segment are shared without a lock, while each thread makes a table of
        // its own. Loading and saving must therefore keep no state in the loader that another
        // thread could disturb.
        threads.emplace_back([&] { EXPECT_EQ(loader.saveBinary(*loader.loadBinary(segment)), segment); });
    }
    for (std::thread& thread : threads) thread.join();
}

// Any bytes make a table or an exception, and any text a table and at most one report.
TEST(ILoader, SurvivesDamagedInput) {
    TestRegistry registry;
    auto& pets = registry.add<Data::CsvLoader<AnimalTable>>("AnimalTable");
    auto& stores = registry.add<Data::CsvMultiLineLoader<ShopTable>>("ShopTable");
    AnimalTable table;
    for (const char* id : {"cat", "dog", "a very long name of a pet"}) table.add(id, 300);
    const std::vector<uint8_t> segment = pets.saveBinary(table);

    // A fixed seed, so that a round that fails will fail again in the next run.
    std::mt19937 random(1);
    for (int round = 0; round < 3000; ++round) {
        std::vector<uint8_t> damaged = segment;
        // The count goes from 0 to 3 and down through 0, so one to four bytes are written; the
        // same one may be hit twice.
        for (int i = random() % 4; i >= 0; --i) damaged[random() % damaged.size()] = random();
        try {
            // Both a table and an Exception are fine here, but anything else that is thrown ends
            // the test.
            pets.loadBinary(damaged);
        } catch (const Exception&) {
        }

        std::string text;
        // The literal has 15 characters and its closing zero, so an index up to 15 picks a zero
        // byte as well. With up to 59 of them the text may also be empty.
        for (int i = random() % 60; i > 0; --i) text += "id,9\"\n\r#0 {}-.\xFF"[random() % 16];
        // Any bundle and path get this text, so both loaders have to cope with it.
        Data::textProvider = [&](std::string_view, std::string_view) { return text; };
        const LogCapture log;
        pets.loadFromRawFiles();
        stores.loadFromRawFiles();
        const auto isReport = [](const std::string& line) { return line.starts_with("[DataLoad_]"); };
        const auto lines = log.lines();
        // One report for each of the two loaders.
        EXPECT_LE(std::ranges::count_if(lines, isReport), 2) << text;
    }
}

TEST(CachedData, LooksTheRowUpOnceForEachLoad) {
    // Takes the place of a table: it gives whatever row the test has put in and counts how often
    // it is asked. The counter is mutable because LoadData is const.
    struct Handler {
        const AnimalData* row = nullptr;
        mutable int asked = 0;
        bool IsValid(const AnimalData* data) const { return data != nullptr; }
        const AnimalData* LoadData(const std::string&) const {
            ++asked;
            return row;
        }
    } handler;
    // Two rows with the same key, told apart below by their addresses.
    const AnimalData cat("cat", 1), newCat("cat", 2);
    CachedData<std::string, AnimalData> cached;
    const auto get = [&] { return cached.Get("cat", &handler); };

    EXPECT_EQ(get(), nullptr);
    EXPECT_EQ(get(), nullptr);
    EXPECT_EQ(handler.asked, 2) << "a missing row is looked up again";
    handler.row = &cat;
    EXPECT_EQ(get(), &cat);
    handler.row = &newCat;
    // The handler has another row by now, but nothing has been loaded since, so the cached one
    // stays.
    EXPECT_EQ(get(), &cat);
    EXPECT_EQ(CachedData(cached).Get("cat", &handler), &newCat) << "a copy serves a key of its own";
    // Counts as a new load and makes the cached row out of date.
    Data::setInited();
    EXPECT_EQ(get(), &newCat);
    // Two misses, the first hit, the copy and the lookup after setInited make five; the repeated
    // hit asked nobody.
    EXPECT_EQ(handler.asked, 5);
    // Without a handler the answer is null, even though the cache holds a row for this key.
    EXPECT_EQ(cached.Get("cat", static_cast<const AnimalTable*>(nullptr)), nullptr);
}

TEST(CachedData, ParallelFirstUseFindsTheTableAndItsRow) {
    TestRegistry registry;
    auto table = std::make_unique<AnimalTable>();
    table->add("cat");
    // Can be taken before the table is handed over, since moving the unique_ptr leaves the table
    // and its row where they are.
    const AnimalData* const cat = table->Get("cat");
    Data::SetTable(typeid(AnimalTable), std::move(table));

    const CachedData<std::string, AnimalData> cached;
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i) {
        // Get is const and yet fills the cache, so the threads may do so at the same time, as they
        // may with the first typed lookup of the table.
        threads.emplace_back([&] { EXPECT_EQ(cached.Get("cat", Data::GetTable<AnimalTable>()), cat); });
    }
    for (std::thread& thread : threads) thread.join();
}

} // namespace
} // namespace game
