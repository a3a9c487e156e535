#include "tools/Client/SampleFiles.h"

#include <gmock/gmock.h>

#include "client/assets/data/DataLoadHelper.h"
#include "core/tools/FileUtil.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

// A start that could not read them would be followed by others like it.
TEST(SampleFiles, MakeAnewWhatTheDiskHasDamaged) {
    TestEngine engine;
    Folders::program = sampleDataDir().parent_path();
    useSampleFiles();
    const std::filesystem::path files[] = {
        Folders::data / "sampletables" / ("tables_" + DataLoadHelper::currentEdition() + ".bin"),
        Folders::data / "sampletexts/localdata/DialogTable_english.bin"};
    std::string whole[2];
    for (int i = 0; i < 2; ++i) {
        std::string damaged = whole[i] = FileUtil::readText(files[i]);
        damaged[damaged.size() / 2] ^= 1;
        FileUtil::writeText(files[i], damaged);
    }
    useSampleFiles();
    for (int i = 0; i < 2; ++i) EXPECT_TRUE(FileUtil::readText(files[i]) == whole[i]) << files[i];
}

TEST(SampleFiles, NameAFaultyTableAtEveryStart) {
    TestEngine engine;
    const TempFolder program;
    FileUtil::CopyDirectory((sampleDataDir().parent_path() / "sampledata").string(),
                            (program.path / "sampledata").string());
    program.write("sampledata/cab_table/ArenaTable.txt", R"({"datas": {"normal": null}})");
    Folders::program = program.path;
    for (int i = 0; i < 2; ++i) {
        const LogCapture log(Logger::levelError);
        useSampleFiles();
        EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("ArenaTable.txt has a key without")));
    }
}

TEST(SampleFiles, NameEachTextThatPlayersMiss) {
    TestEngine engine;
    const TestTexts texts;
    LocalStringMgr::onMissing = nullptr;
    Folders::program = sampleDataDir().parent_path();
    useSampleFiles();
    const LogCapture log(Logger::levelWarning);
    for (int i = 0; i < 2; ++i) LocalStringMgr::getString("characternames", "Nobody");
    EXPECT_THAT(log.lines(), testing::ElementsAre(testing::HasSubstr("\"characternames@nobody\"")));
}

// Nothing but the client has them all together.
TEST(SampleFiles, NameWhatPlayersWouldNeitherSeeNorRead) {
    TestEngine engine;
    const TempFolder program;
    const auto source = sampleDataDir().parent_path();
    FileUtil::CopyDirectory((source / "sampledata").string(), (program.path / "sampledata").string());
    std::filesystem::create_symlink(source / "assets", program.path / "assets");
    FileUtil::CopyDirectory((source / "templates/Scenes").string(),
                            (program.path / "templates/Scenes").string());
    Folders::program = program.path;
    const auto change = [&](const std::string& file, const std::string& from, const std::string& to) {
        std::string text = program.read(file);
        ASSERT_NE(text.find(from), text.npos) << file;
        program.write(file, text.replace(text.find(from), from.size(), to));
    };
    const LogCapture log;
    change("sampledata/cab_table/ChrModelTable.csv", "monsters/wolf/Wolf", "monsters/wolf/Wulf");
    change("sampledata/cab_table/ResourceTable.csv", "resources/fish/Shoal", "resources/fish/Shaol");
    change("templates/Scenes/Village.txt", "  Village.Trapper:", "  Village.Traper:");
    change("templates/Scenes/OgreHall.txt", "fieldId OgreHall", "fieldId OgreDen");
    const std::string things =
        "[ChrModelTable] Wolf: no model monsters/wolf/Wulf\n"
        "[ResourceTable] Shoal: no model resources/fish/Shaol\n"
        "[FieldTable] OgreHall: templates/Scenes/OgreHall.txt has the stage of another fieldId\n"
        "[FieldTable] Village.Trapper is not in templates/Scenes/Village.txt\n";
    EXPECT_EQ(useSampleFiles(), things);
    change("sampledata/localdata/DialogTable.csv", "\nWelcome,", "\nWelcom,");
    program.write("sampledata/localstring/Stories.csv",
                  "category,key,English\ntoasts,quest.lowlevel,Later\n");
    EXPECT_EQ(useSampleFiles(),
              "[LocalStringTable] toasts quest.lowlevel stands in Quests.csv and in Stories.csv\n"
              "[LocalStringTable] Stories.csv: the texts below English are those for Korean\n"
              "[QuestTable] Quest 1: no dialogue Welcome\n" +
                  things);
}

} // namespace
} // namespace game
