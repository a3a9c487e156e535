/*
 * Checks how effects are looked up by group path and key, first among the effects already there
 * and then through path tables that the tests build themselves. find() goes through the shared
 * EffectTable, so a test that hands over another path table, by init() or by load(), changes what
 * the following lookups see. Such a table also travels as bytes here: it is saved, written to a
 * file and loaded, cut in half, or written with one key twice.
 */
#include "client/battle/presentation/effects/EffectTable.h"

#include <gmock/gmock.h>

#include "client/battle/presentation/effects/EffectPathTable.h"
#include "core/tools/FileSystemDataProvider.h"
#include "core/tools/FileUtil.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/SampleData.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/battle/TestEffects.h"

namespace game {
namespace {

class EffectTableTest : public testing::Test {
protected:
    EffectTableTest() { Folders::program = sampleDataDir().parent_path(); }

    static const EffectData* find(const char* path, const char* key) {
        return EffectTable::findEffectData({EffectPath::createEtc(Text(path)), Text(key)});
    }

    TestEngine engine;
    TestEffects effects;
};

TEST_F(EffectTableTest, FindsEffectsByGroupPathAndKey) {
    effects.add("_etc", "levelup#1", {"eff Effect/Hit", "lifetime 1.5"});
    EXPECT_EQ(find("levelup", "0"), EffectTable::findEffectData(EtcEffId::levelup));
    // A lifetime of 1.5 gives the added effect an end, so it does not count as a loop.
    EXPECT_FALSE(find("levelup", "1")->isLoop());
    // A free key, the same group in other letter case and an unknown group must all find nothing.
    EXPECT_FALSE(find("levelup", "2") || find("LevelUp", "0") || find("nothing", "0"));
    const auto* const all = EffectTable::findAllEffectData(EffectPath::createEtc(Text("levelup")));
    ASSERT_TRUE(all);
    EXPECT_EQ(all->size(), 2u);
    EXPECT_EQ((*all)[1]->key(), "1");
}

// The effect is in a bundle that comes later.
TEST_F(EffectTableTest, FindsLaterWhatWasAskedForTooEarly) {
    auto table = std::make_unique<EffectPathTable>();
    table->Add("effectdata/_etc", "Assets/Data/effectdata/_etc/late#0.asset");
    EffectTable::init(std::move(table));
    // This miss must not be remembered: the template is added only afterwards, and the next lookup
    // has to find it.
    EXPECT_FALSE(find("late", "0"));
    Templates::addFile("EffectData/_etc/late#0", "late:\n  eff Effect/Hit\n");
    EXPECT_TRUE(find("late", "0"));
}

TEST_F(EffectTableTest, ReadsTheGroupsOfTheContent) {
    const TempFolder folder;
    FileSystemDataProvider::addAssetBundleFolder(EffectPathTable::binbundle, folder.path);
    // Each call replaces the file in the bundle's folder and then has the table read anew.
    const auto load = [&](const std::vector<uint8_t>& bytes) {
        FileUtil::writeText(folder.path / EffectPathTable::binfilename,
                            {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
        EffectTable::load();
    };
    EffectPathTable table;
    table.Add("effectdata/_etc", "Assets/Data/EffectData/_etc/levelup#0.txt");
    std::vector<uint8_t> file = table.save();
    load(file);
    EXPECT_TRUE(find("levelup", "0"));
    // The list just loaded names levelup alone.
    EXPECT_FALSE(find("ride", "0"));

    const LogCapture log;
    // Half a file cannot be read to its end. load() then writes to the log and leaves no group of
    // the earlier list in use.
    file.resize(file.size() / 2);
    load(file);
    EXPECT_FALSE(find("levelup", "0"));
    EXPECT_FALSE(log.lines().empty());
    FileSystemDataProvider::addAssetBundleFolder(EffectPathTable::binbundle, "");
}

TEST_F(EffectTableTest, AGroupThatIsThereTwiceIsAFault) {
    // The bytes hold the count 2 and then the same key and list twice, so the second round of
    // reading meets a key that the table already has.
    const std::vector<uint8_t> bytes = SynchronizerMem::Save(Visit([](ISynchronizer& s) {
        int32_t count = 2;
        std::string key = "effectdata/_etc";
        List<std::string> list{"a"};
        s.sync("count", count);
        for (int i = 0; i < count; ++i) {
            s.sync("key", key);
            s.sync("list", list);
        }
    }));
    SynchronizerMem reader(bytes);
    EffectPathTable table;
    EXPECT_ANY_THROW(table.sync(reader));
}

} // namespace
} // namespace game
