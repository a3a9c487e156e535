/*
 * Loads tables whose rows are spread over the files of a folder: rewards and quests as CSV, fields
 * as encoded objects. Files are taken in the order of their names and their rows are joined into
 * one table. A file that fails is logged and left out, and the others still count, so the tests
 * compare both the rows that remain and the log lines.
 */
#include <gmock/gmock.h>

#include "core/tools/FileUtil.h"
#include "data/field/kinds/QuestDungeonData.h"
#include "data/framework/Data.h"
#include "data/loading/CsvFolderLoader.h"
#include "data/loading/FieldLoader.h"
#include "sync/packets/SerializerHelper.h"
#include "tests/data/framework/AnimalTable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::_;
using testing::ElementsAre;

TEST(RewardTableLoader, JoinsAllFilesAndRowsKnowTheirs) {
    TestRegistry registry;
    auto& loader = registry.add<Data::RewardTableLoader<ShopTable>>("ShopTable");
    // With no files in the folder there is nothing to hash, and the result is empty.
    EXPECT_EQ(loader.calcHash(), "");
    registry.write("RewardDatas/b.csv", "id,price\n7,10\n,11\n8,20\n");
    registry.write("RewardDatas/a.csv", "id,price\n9,30\n");
    // The price x ends the reading of this file: 6 is kept because its row had begun, while 5 is
    // lost. The 8 is already taken from b.csv.
    registry.write("RewardDatas/c.csv", "id,price\n8,21\n6,x\n5,40");
    registry.write("RewardDatas/d.csv", "");
    registry.write("RewardDatas/e.txt", "id,price\n4,10\n");

    const LogCapture log(Logger::levelError);
    const auto table = loader.loadFromRawFiles();
    const auto& shops = dynamic_cast<ShopTable&>(*table);
    EXPECT_THAT(shops.getIds(), ElementsAre(9, 7, 8, 6));
    EXPECT_THAT(shops.Get(7)->prices, ElementsAre(10, 11));
    EXPECT_EQ(shops.Get(8)->tblpath, "CustomAssetBundles/table/RewardDatas/b.csv");
    // The bad cell is reported before the repeated 8, although 8 stands above it. So a file is
    // read to its end or its error first, and its rows join the table afterwards.
    EXPECT_THAT(log.lines(), ElementsAre(_, _, "[ShopTable] Key is duplicated 8"));
    // No file is written for the joined table, so no path comes back.
    EXPECT_EQ(loader.saveRawData(*table, "ShopTable"), Text());
}

TEST(QuestTableLoader, AFileThatCannotBeReadLeavesOutNoOther) {
    TestRegistry registry;
    auto& loader = registry.add<Data::QuestTableLoader<ShopTable>>("ShopTable");
    for (const char* name : {"a", "b", "c"}) {
        // The letter gives the id: for b, 'b' - 'a' + 1 = 2, the one missing from the result.
        registry.write(format("QuestDatas/{0}.csv", name), format("id,price\n{0},1\n", name[0] - 'a' + 1));
    }
    // Replaces the reading of text for all loaders, so that one file fails while it is there and
    // listed.
    Data::textProvider = [](std::string_view, std::string_view path) {
        if (path.ends_with("b.csv")) throw Exception("locked");
        return FileUtil::readText(path);
    };
    const LogCapture log(Logger::levelError);
    EXPECT_THAT(dynamic_cast<ShopTable&>(*loader.loadFromRawFiles()).getIds(), ElementsAre(1, 3));
    EXPECT_THAT(log.lines(),
                ElementsAre("## Error on loading ShopTable : CustomAssetBundles/table/QuestDatas/b.csv",
                            "locked", _));
}

TEST(QuestTableLoader, WritesAllFilesIntoOne) {
    TestRegistry registry;
    auto& loader = registry.add<Data::QuestTableLoader<ShopTable>>("ShopTable");
    registry.write("QuestDatas/a.csv", "id,price\n7,10\n");
    registry.write("QuestDatas/b.csv", "id,price\n8,20\n");
    loader.saveRawData(*loader.loadFromRawFiles(), "Shops");
    // Shops.csv did not exist, so there is no header to keep and its first line is empty.
    EXPECT_EQ(registry.read("Shops.csv"), "\n7,10\n8,20\n");
}

// Holds one kind of fields.
class DungeonTable : public ITableBase {
public:
    using Row = QuestDungeonBase;
    std::vector<std::shared_ptr<Row>> all;
    void Add(std::shared_ptr<Row> dungeon) { all.push_back(std::move(dungeon)); }
    void sync(ISynchronizer&) override {}
    std::type_index GetDataType() const override { return typeid(Row); }
};

TEST(FieldLoader, EachFileNamesTheClassOfItsField) {
    // Has to come before the first encodeData, which the write helper below uses.
    SerializerHelper::init(SerializerList());
    TestRegistry registry;
    auto& loader = registry.add<Data::FieldLoader<DungeonTable>>("DungeonTable");
    const auto write = [&](const std::string& name, const FieldData& field) {
        const auto bytes = SerializerHelper::encodeData("", SerializerIdx::FieldData, field);
        // The length is passed along because the bytes may contain zeros, at which a plain C
        // string would end.
        registry.write("FieldDatas/" + name + ".bytes",
                       {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    };
    QuestDungeonEscortData escort;
    // Written before the map is set. Apart from its name, that is the sole difference from file 4,
    // so the missing map is why this field is dropped without a log line.
    write("1 disabled", escort);
    write("2 other", FieldData());
    registry.write("FieldDatas/3 empty.bytes", "");
    escort.map = "hill";
    write("4", escort);

    const LogCapture log(Logger::levelError);
    const auto table = loader.loadFromRawFiles();
    const auto& dungeons = dynamic_cast<DungeonTable&>(*table).all;
    ASSERT_EQ(dungeons.size(), 1);
    // The helper took the field as a FieldData, yet the escort class comes back: the encoded bytes
    // name the class.
    EXPECT_EQ(typeid(*dungeons[0]), typeid(QuestDungeonEscortData));
    EXPECT_EQ(dungeons[0]->map, "hill");
    const std::string failed = "## Error on loading fieldtable : CustomAssetBundles/table/FieldDatas/";
    // An empty file is an error here, unlike an empty CSV file, which simply has no rows.
    EXPECT_THAT(log.lines(), ElementsAre(failed + "2 other.bytes", _, _, failed + "3 empty.bytes",
                                         "DECODE ERROR! - HACKING!", _));
}

} // namespace
} // namespace game
