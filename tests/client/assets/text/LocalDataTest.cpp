/*
 * Loads the client's text tables from files in a temporary folder and checks which language the
 * player gets. The fixture writes raw CSV files, turns them into binary files with the tables' own
 * loaders and leaves the dialogs without a Korean one. Tests add the modules, change the language
 * and read texts back. The chosen language lives both in the static curFlag and in the
 * preferences, so setting the flag to None makes the next question start afresh.
 */
#include "client/assets/text/LocalData.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "data/events/EventDataInfo.h"
#include "data/texts/DialogTable.h"
#include "data/texts/LanguageTable.h"
#include "engine/device/Preferences.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// A device on which the client finds texts in English and Korean.
class LocalDataTest : public testing::Test {
protected:
    LocalDataTest() {
        FileSystemDataProvider::setBaseDir(folder().path.string());
        for (const char* other : {"CustomAssetBundles/localstring", "CustomAssetBundles/localdata",
                                  "cab_binlocalstring", "cab_binlocaldata"}) {
            FileSystemDataProvider::addAssetBundleFolder(other, ""); // of an earlier test
        }
        folder().write("localstring/Ui.csv", "category,key,Korean,English\nui,ok,확인,OK\n");
        folder().write("localstring/More.csv", "category,key,Korean,English\nui,no,아니오,No\n");
        // Dialog columns are read by position, as the heading names just the first: after smith,
        // six commas lead to column 6 for Korean, and English is column 7.
        folder().write("localdata/DialogTable.csv", "id\nsmith,,,,,,안녕,Hello\n");
        for (const LanguageType each : {LanguageType::English, LanguageType::Korean}) {
            makeFile(typeid(LocalStringTable), "binlocalstring/", each);
        }
        // The missing Korean file is on purpose: a change of language has to cope with it.
        makeFile(typeid(DialogTable), "binlocaldata/", LanguageType::English);
    }
    // Texts, parser and base folder are static and would otherwise reach into the next test.
    ~LocalDataTest() override {
        TestTexts::forget();
        EventDataInfo::LocalizedStringParser = nullptr;
        FileSystemDataProvider::setBaseDir("CustomAssetBundles");
    }

    const TempFolder& folder() const { return engine.device.folder; }
    void makeFile(std::type_index table, const std::string& to, LanguageType language) const {
        ILocalDataLoader& loader = *LocalData::GetLoader(table);
        // Reads the raw files for one language and saves that table under the name the loader
        // itself expects, so the modules find it like an installed file.
        const auto file = Data::saveBinary(loader, *loader.LoadFromRawFiles(language), false);
        folder().write(to + loader.MakeBinFileName(language),
                       {reinterpret_cast<const char*>(file.data()), file.size()});
    }
    template <class Module>
    void add() {
        SceneObject::create("login")->add<Sleeper>()->start(ModuleManager::AddModule<Module>());
        // Instance is tested first because it can still be null while the module is starting.
        EXPECT_TRUE(engine.until([] { return Module::Instance && Module::Instance->Initialized(); }, 1));
    }
    static std::string ok() { return LocalStringMgr::getString("ui", "ok"); }

    struct Sleeper : Component {};
    TestEngine engine;
    const LogCapture log; // most tables have no file
};

TEST_F(LocalDataTest, GivesThePlayerTextsInTheChosenLanguage) {
    add<LocalStringMgr>(); // long before the data
    EXPECT_EQ(ok(), "OK");
    // LocalStringMgr works on its own, but the other tables are null until LocalData has been
    // added.
    EXPECT_EQ(LocalData::DialogTable(), nullptr);
    add<LocalData>();
    // Comes from More.csv, while ok comes from Ui.csv: the files of the folder make up one table.
    EXPECT_EQ(LocalStringMgr::getString("ui", "no"), "No");
    // No file has this text, so a marker made of category and key stands in for it.
    EXPECT_EQ(TimeStringUtil::fmtStr.pm, "<<formatstr>>#pm");
    const DialogData* const hello = LocalData::DialogTable()->Get("smith");
    EXPECT_EQ(hello->steps.at(0).msg.GetMsg(LanguageType::English), "Hello");

    std::vector<LanguageType> heard;
    LocalData::Instance->listen(LocalData::onNationChanged,
                                [&](LanguageType each) { heard.push_back(each); });
    LocalData::changeNationFlag(LanguageType::English);
    // English is already in use, so nobody is told.
    EXPECT_THAT(heard, IsEmpty());
    LocalData::changeNationFlag(LanguageType::Korean);
    // One change is announced twice, so a listener must bear being called again with the same
    // language.
    EXPECT_THAT(heard, ElementsAre(LanguageType::Korean, LanguageType::Korean));
    EXPECT_EQ(ok(), "확인");
    // The very same object stays in place, so pointers into the dialog table outlive this change.
    EXPECT_EQ(LocalData::DialogTable()->Get("smith"), hello); // it has no file in Korean

    LocalData::curFlag = LanguageType::None; // the next start
    EXPECT_EQ(LocalData::CurLanguage(), LanguageType::Korean);
    LocalData::changeNationFlag(LanguageType::French);
    // There are no French texts here, and English takes their place. The language arrived at is
    // what gets stored, not the one asked for.
    EXPECT_EQ(LocalData::CurLanguage(), LanguageType::English);
    EXPECT_EQ(Preferences::number("language"), static_cast<int64_t>(LanguageType::English));
    EXPECT_EQ(ok(), "OK");
}

TEST_F(LocalDataTest, DamagedTextsGiveWayToThoseOfTheProgram) {
    const std::string name = "LocalStringTable_english.bin";
    const std::string whole = folder().read("binlocalstring/" + name);
    folder().write("binlocalstring/" + name, whole.substr(0, whole.size() / 2));
    add<LocalStringMgr>();
    // Half a file gives no texts at all: the answer is empty and the log names the category and
    // key.
    EXPECT_EQ(ok(), "");
    EXPECT_EQ(log.lines().back(), "getString ui ok");

    // The module has to go first, as the table is read when it starts. The damaged file stays
    // where it is, and the program's whole copy is used in spite of it.
    ModuleManager::Release();
    Folders::program = folder().path / "installed";
    folder().write("installed/assets/LocalData/LocalStringTable_english.bytes", whole);
    add<LocalStringMgr>();
    EXPECT_EQ(ok(), "OK");
}

TEST_F(LocalDataTest, ANewDeviceSpeaksItsOwnersLanguage) {
    const std::pair<const char*, LanguageType> cases[] = {
        {"ko-KR", LanguageType::Korean},
        {"zh-TW", LanguageType::Chinese},
        {"en-GB", LanguageType::English},
        {"is-IS", LanguageType::Chinese}}; // the edition's first
    for (const auto& [culture, language] : cases) {
        // Without this reset the answer of the previous case would be given again.
        LocalData::curFlag = LanguageType::None;
        Device::culture = culture;
        EXPECT_EQ(LocalData::CurLanguage(), language) << culture;
        EXPECT_EQ(LanguageTable::languageType, language);
        // A language taken from the device is not stored, so it can still follow the device until
        // the player chooses one.
        EXPECT_FALSE(Preferences::has("language"));
    }
}

TEST_F(LocalDataTest, PicksThePlayersPartOfAText) {
    EXPECT_EQ(LocalData::ParseLocalizedString("<en>Hello<ko>안녕"),
              "<en>Hello<ko>안녕"); // no table knows the tags
    TestRegistry registry;
    auto& languages = registry.addTable<LanguageTable>();
    addRow(languages, LanguageType::English).twoLetterName = "en";
    // With the row for en the tag is recognized, and the text ends at the next tag although no row
    // names ko.
    EXPECT_EQ(LocalData::ParseLocalizedString("<en>Hello<ko>안녕"), "Hello");
    EXPECT_EQ(LocalData::ParseLocalizedString("Hello"), "Hello");
}

TEST_F(LocalDataTest, MakesAFileOfEachTableAndLanguage) {
    ILocalDataLoader& strings = *LocalData::GetLoader(typeid(LocalStringTable));
    EXPECT_EQ(strings.MakeBinFileName(LanguageType::Chinese_Simple), "LocalStringTable_chinese_simple.bin");
    const auto tables = strings.LoadFromRawFiles(NationUtil::SupportedNations);
    // One table for each supported language, all from the same two files.
    EXPECT_EQ(tables.size(), 9u);
    const std::string hash = tables.at(LanguageType::Thai)->hash; // two digests
    // The hash follows the raw files and not the language, so Thai and Korean share it, and a
    // change to the Korean column alone alters it.
    EXPECT_EQ(tables.at(LanguageType::Korean)->hash, hash);
    folder().write("localstring/More.csv", "category,key,Korean,English\nui,no,아니,No\n");
    EXPECT_NE(strings.calcHash(), hash);

    // What a developer writes shows at once.
    add<LocalStringMgr>();
    // The given text replaces Ui.csv alone, which is why no from More.csv remains. Fine stands in
    // column 3, the place of English, after an empty Korean field.
    LocalData::UpdateLocalData(typeid(LocalStringTable), "Ui.csv", "category\nui,ok,,Fine\n");
    EXPECT_EQ(ok(), "Fine");
    EXPECT_EQ(LocalStringMgr::getString("ui", "no"), "No");
    // A table without localized files has no loader, so callers must expect null.
    EXPECT_EQ(LocalData::GetLoader(typeid(LanguageTable)), nullptr);
}

} // namespace
} // namespace game
