/*
 * Reads and writes tables as JSON, either one table to a file with JsonLoader or one row to a file
 * with JsonListLoader. JsonLoader starts from a freshly constructed table and lays the text over
 * it, and when saving it takes the table registered in Data rather than the one passed in.
 * JsonListLoader treats its folder as the whole table: it joins the files when reading and, when
 * saving, removes those that match no row.
 */
#include "data/loading/JsonLoader.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/framework/KeyValueTable.h"
#include "data/loading/JsonListLoader.h"
#include "tests/data/framework/AnimalTable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// The defaults differ from the values in the test texts, so it is visible which of them a text
// replaced. OnPreSave adds a 0 to the costs, a trace that shows in the file if the step ran.
class PetRules : public KeyValueTable {
public:
    int32_t maxLevel = 10;
    std::vector<int32_t> costs = {1, 2};
    JSON_MEMBERS(maxLevel, costs)

    void OnPreSave() override { costs.push_back(0); }

protected:
    void doSync(ISynchronizer& s) override {
        s.sync("maxLevel", maxLevel);
        s.sync("costs", costs);
    }
};

TEST(JsonLoader, WhatTheTextLacksIsAsTheConstructorMadeIt) {
    TestRegistry registry;
    auto& loader = registry.add<Data::JsonLoader<PetRules>>("PetRules");
    const struct {
        const char* text;
        int32_t maxLevel;
        // A list in the text replaces the default list and is not added to it: [5] gives {5}, not
        // {1, 2, 5}.
        std::vector<int32_t> costs;
    } cases[] = {{R"({"maxLevel": 20})", 20, {1, 2}},
                 {R"({"costs": [5]})", 10, {5}},
                 {"null", 10, {1, 2}},
                 {"", 10, {1, 2}},
                 {R"({"maxLevel": )", 10, {1, 2}}};
    const LogCapture log;
    for (const auto& c : cases) {
        registry.write("PetRules.txt", c.text);
        const auto table = loader.loadFromRawFiles();
        EXPECT_EQ(dynamic_cast<PetRules&>(*table).maxLevel, c.maxLevel) << c.text;
        EXPECT_EQ(dynamic_cast<PetRules&>(*table).costs, c.costs) << c.text;
    }
    // The last text is cut off in the middle. It still yields a table with defaults, and the log
    // tells the reason.
    EXPECT_TRUE(log.lines().back().starts_with("No table can be read from PetRules.txt: ")) << "and why";
}

TEST(JsonLoader, WritesTheRegisteredTableToTheOverrideIfThereIsOne) {
    TestRegistry registry;
    auto& loader = registry.add<Data::JsonLoader<PetRules>>("PetRules");
    // Nothing is registered yet, so there is no table to save; the one passed in does not help.
    EXPECT_THROW(loader.saveRawData(PetRules(), "PetRules"), InvalidOperationException);

    registry.write("PetRules.txt", R"({"maxLevel": 20})");
    Data::loadTable<PetRules>();
    EXPECT_EQ(loader.saveRawData(PetRules(), "PetRules"), "PetRules.txt");
    const std::string text = registry.read("PetRules.txt");
    // The passed table has a maxLevel of 10, so the 20 proves that the registered one was written.
    EXPECT_THAT(text, HasSubstr(R"("maxLevel": 20)"));
    // The loaded text had no costs. The defaults 1 and 2 were saved, with the 0 that OnPreSave
    // added.
    EXPECT_EQ(dynamic_cast<PetRules&>(*loader.loadFromRawFiles()).costs, (std::vector{1, 2, 0}));

    // The override has to exist before the save to be chosen, even if it is empty.
    registry.write("test/PetRules.txt", "");
    FileSystemDataProvider::overrideDir = "test";
    loader.saveRawData(PetRules(), "PetRules");
    // Static, so it is cleared at once; otherwise later tests would look for their files in this
    // folder.
    FileSystemDataProvider::overrideDir.clear();
    EXPECT_EQ(registry.read("PetRules.txt"), text);
    EXPECT_THAT(registry.read("test/PetRules.txt"), HasSubstr(R"("maxLevel": 20)"));
}

TEST(JsonLoader, ReadsTablesOfRowsToo) {
    TestRegistry registry;
    auto& loader = registry.add<Data::JsonLoader<AnimalTable>>("AnimalTable");
    registry.write("AnimalTable.txt", R"({"datas": {"cat": {"id": "cat", "level": 3}}})");
    EXPECT_EQ(dynamic_cast<AnimalTable&>(*loader.loadFromRawFiles()).Get("cat")->level, 3);
    registry.write("AnimalTable.txt", R"({"datas": {"cat": null}})");
    // A row that is null throws, whereas a missing or broken text above gives a table with
    // defaults.
    EXPECT_THROW(loader.loadFromRawFiles(), FormatException);
}

TEST(JsonListLoader, ReadsARowFromEachFileAndPassesOverBadOnes) {
    TestRegistry registry;
    auto& loader = registry.add<Data::JsonListLoader<AnimalTable>>("AnimalTable", "Pets");
    registry.write("Pets/1.json", R"({"id": "cat", "level": 3})");
    // The same key as in 1.json. The earlier file wins, so the level stays 3 and this file is
    // logged.
    registry.write("Pets/2.json", R"({"id": "cat", "level": 4})");
    registry.write("Pets/3.json", "null");
    registry.write("Pets/4.json", R"({"id": "dog"})");
    // No .json file, so it is not read: cow is missing from the keys and from the log.
    registry.write("Pets/5.txt", R"({"id": "cow"})");

    const LogCapture log(Logger::levelError);
    const auto table = loader.loadFromRawFiles();
    const auto& pets = dynamic_cast<AnimalTable&>(*table);
    EXPECT_THAT(pets.getIds(), ElementsAre("cat", "dog"));
    EXPECT_EQ(pets.Get("cat")->level, 3);
    const std::string failed = "## Error on loading JsonListLoader : CustomAssetBundles/table/Pets/";
    EXPECT_THAT(log.lines(), ElementsAre(failed + "2.json", HasSubstr("same key"), testing::_,
                                         failed + "3.json", "Parsing Error", testing::_));
}

TEST(JsonListLoader, WritesAFileForEachRowAndLeavesNoOther) {
    TestRegistry registry;
    auto& loader = registry.add<Data::JsonListLoader<AnimalTable>>("AnimalTable", "Pets");
    // Both old files have to vanish, the one in the subfolder as well; otherwise the next load
    // would bring back rows that the table no longer has.
    registry.write("Pets/old.json", "{}");
    registry.write("Pets/old/cat.json", "{}");
    AnimalTable pets;
    pets.add("cat", 3);
    pets.add("dog", 0);
    EXPECT_EQ(loader.saveRawData(pets, ""), "CustomAssetBundles/table");
    EXPECT_THAT(loader.files(), ElementsAre("CustomAssetBundles/table/Pets/cat.json",
                                            "CustomAssetBundles/table/Pets/dog.json"));
    EXPECT_EQ(dynamic_cast<AnimalTable&>(*loader.loadFromRawFiles()).Get("cat")->level, 3);

    // The last name is longer than files may have.
    for (const std::string& key : {std::string(), std::string(".."), std::string("../cat"),
                                   std::string("a\\b"), std::string(300, 'x')}) {
        AnimalTable other;
        // A valid row stands before the bad one to catch a save that starts to write or delete
        // before it has looked at all keys. The folder must still hold its two files.
        other.add("ant");
        other.add(key);
        EXPECT_THROW(loader.saveRawData(other, ""), Exception) << key;
        EXPECT_EQ(loader.files().size(), 2) << key;
    }
    auto& everything = registry.add<Data::JsonListLoader<AnimalTable>>("AnimalTable", "");
    // Saving removes the files that belong to no row. Without a subfolder that would hit the whole
    // table folder, so the loader refuses.
    EXPECT_THROW(everything.saveRawData(pets, ""), ArgumentException);
}

} // namespace
} // namespace game
