/*
 * Runs useSampleFiles on the sample data, or on a copy with faults put in, and checks what it
 * makes on disk, what it returns and what it logs. The returned text holds the faults that are
 * compared line by line; others are looked for in the log alone. Folders::program has to point at
 * the wanted folder before the call. Tests that change files work on a TempFolder, so that the
 * shared samples stay as they are.
 */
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
        // One flipped bit in the middle leaves the size as it was, so a look at the size alone
        // would not find the damage.
        damaged[damaged.size() / 2] ^= 1;
        FileUtil::writeText(files[i], damaged);
    }
    useSampleFiles();
    // Compared inside EXPECT_TRUE, so a failure prints the path and not two whole binary files.
    for (int i = 0; i < 2; ++i) EXPECT_TRUE(FileUtil::readText(files[i]) == whole[i]) << files[i];
}

TEST(SampleFiles, NameAFaultyTableAtEveryStart) {
    TestEngine engine;
    const TempFolder program;
    FileUtil::CopyDirectory((sampleDataDir().parent_path() / "sampledata").string(),
                            (program.path / "sampledata").string());
    program.write("sampledata/cab_table/ArenaTable.txt", R"({"datas": {"normal": null}})");
    Folders::program = program.path;
    // The second round starts with whatever the first has left on disk and must complain all the
    // same. Each round has its own LogCapture, so the line of the first cannot stand in for the
    // second.
    for (int i = 0; i < 2; ++i) {
        const LogCapture log(Logger::levelError);
        useSampleFiles();
        EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("ArenaTable.txt has a key without")));
    }
}

TEST(SampleFiles, NameEachTextThatPlayersMiss) {
    TestEngine engine;
    const TestTexts texts;
    // Cleared before the start, so that no handler from earlier has a part in the report below.
    LocalStringMgr::onMissing = nullptr;
    Folders::program = sampleDataDir().parent_path();
    useSampleFiles();
    const LogCapture log(Logger::levelWarning);
    // Asked for twice, but ElementsAre allows one line in all: a missing text is named once. The
    // name is in small letters there, "Nobody" as "nobody".
    for (int i = 0; i < 2; ++i) LocalStringMgr::getString("characternames", "Nobody");
    EXPECT_THAT(log.lines(), testing::ElementsAre(testing::HasSubstr("\"characternames@nobody\"")));
}

// Nothing but the client has them all together.
TEST(SampleFiles, NameWhatPlayersWouldNeitherSeeNorRead) {
    TestEngine engine;
    const TempFolder program;
    const auto source = sampleDataDir().parent_path();
    FileUtil::CopyDirectory((source / "sampledata").string(), (program.path / "sampledata").string());
    // A link is enough for the assets, since this test writes nothing there. The folders that
    // change() writes to have to be copies, for a write through a link would land in the samples
    // themselves.
    std::filesystem::create_symlink(source / "assets", program.path / "assets");
    for (const char* const folder :
         {"templates/Scenes", "templates/Ui/SkillTrees", "templates/Ui/Windows/field"})
        FileUtil::CopyDirectory((source / folder).string(), (program.path / folder).string());
    Folders::program = program.path;
    // Replaces the first place where the text stands. A text that is not found fails the test, so
    // a sample that was reworded cannot make a change silently do nothing. The ASSERT leaves just
    // this lambda, and the test goes on.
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
    change("templates/Scenes/GoblinCamp.txt", "fields/GoblinCamp", "fields/GoblnCamp");
    // The line break belongs to the searched text, so that the number ends there and 16 is not
    // found as the beginning of a longer one.
    change("templates/Ui/SkillTrees/SkillTreePanel_Crusader.txt", "skillType 16\n", "skillType 6\n");
    change("templates/Ui/Windows/field/WorldMapWindow.txt", " OgreDen:", " OgrDen:");
    change("sampledata/cab_table/CraftTable.csv", ",Rings,", ",Ringz,");
    change("sampledata/cab_table/MonsterStateTable.csv", "icons/states/Silence", "icons/states/Sylence");
    change("sampledata/cab_table/ItemModelTable.csv", "WornSword,Bip01 R Hand", "WornSword,Hand");
    // Five of the ten changes come back in the returned text, in this order. The other five, from
    // the skill tree to the picture of a state, are looked for in the log below.
    const std::string things =
        "[ChrModelTable] Wolf: no model monsters/wolf/Wulf\n"
        "[ResourceTable] Shoal: no model resources/fish/Shaol\n"
        "[ItemModelTable] WornSword_C: no class has a bone \"Hand\", so nobody sees it worn\n"
        "[FieldTable] OgreHall: templates/Scenes/OgreHall.txt has the stage of another fieldId\n"
        "[FieldTable] Village.Trapper is not in templates/Scenes/Village.txt\n";
    EXPECT_EQ(useSampleFiles(), things);
    EXPECT_THAT(log.lines(),
                testing::Contains(testing::HasSubstr("[SkillTreeTable] Crusader.16 is not in ")).Times(1));
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("has another ground than")).Times(1));
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr(" has no point in ")).Times(1));
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("craftcategories@ringz")));
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr(": no picture icons/states/Sylence")));
    // The second round adds to the first: nothing is put back, which is why the expected text ends
    // with the same things as before.
    change("sampledata/localdata/DialogTable.csv", "\nWelcome,", "\nWelcom,");
    change("sampledata/localdata/QuestDescTable.csv", "\n2,", "\n1,");
    // The new comma stands outside quotes with a blank behind it, and that blank is what gives it
    // away.
    change("sampledata/localdata/QuestDescTable.csv", "strong arms.", "strong arms, and you.");
    // A remark with a single quote mark in it must not swallow the rows below: the expected text
    // has no line about it, and the missing dialogue is still found.
    change("sampledata/localdata/DialogTable.csv", "\nWelcom,",
           "\n# With quotes, as in 5\" here, or\nWelcom,");
    // Blanks in the header and before a text are put in here and in the next line, and the
    // expected text names no LoginStoryTable for them.
    change("sampledata/localdata/LoginStoryTable.csv", "Korean,English,", "Korean, English,");
    change("sampledata/localdata/LoginStoryTable.csv", "Smoke rises", " Smoke rises");
    program.write("sampledata/localstring/Stories.csv",
                  "category,key,English\ntoasts,quest.lowlevel,Later\n,new,Well, then\n,New,\xB0\xA1\n");
    // This one has a column for Korean and one for English, and no fault is expected of it.
    program.write("sampledata/localstring/Tales.csv", "category,key,한국어,english\ntales,end,끝,End\n");
    EXPECT_EQ(
        useSampleFiles(),
        "[LocalStringTable] Stories.csv, line 4 is not in UTF-8\n"
        "[QuestDescTable] line 3: 1 stands there twice\n"
        "[QuestDescTable] QuestDescTable.csv, line 2 has a blank behind a comma: a text with a comma needs "
        "quotes\n"
        "[LocalStringTable] Stories.csv: the texts below English are those for Korean\n"
        "[LocalStringTable] toasts quest.lowlevel stands in Quests.csv, line 3 and in Stories.csv, line 2\n"
        "[LocalStringTable] Stories.csv, line 3 has more cells than columns: a text with a comma needs "
        "quotes\n"
        "[LocalStringTable] toasts new stands in Stories.csv, line 3 and in Stories.csv, line 4\n"
        "[QuestTable] Quest 1: no dialogue Welcome\n" +
            things);
}

// Whoever saves one in another form only by its name sees nothing in its place.
TEST(SampleFiles, NamePicturesThatCannotBeRead) {
    TestEngine engine;
    const TempFolder program;
    for (const char* const folder : {"sampledata", "templates"})
        std::filesystem::create_symlink(sampleDataDir().parent_path() / folder, program.path / folder);
    // The bytes begin as a WebP picture does, under the name of a PNG. Only the other two folders
    // are links, so this goes into an assets folder of the test's own. The log gives the path in
    // small letters.
    program.write("assets/icons/items/Horseshoe.png", "RIFF....WEBP");
    Folders::program = program.path;
    const LogCapture log(Logger::levelWarning);
    useSampleFiles();
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr(
                                 "assets/icons/items/horseshoe.png is neither PNG nor JPEG, or damaged")));
}

// The tables are as they were at the last start, and so is what has been made of them.
TEST(SampleFiles, NameThoseThatNobodyReadsUntilTheyAreMended) {
    TestEngine engine;
    const TempFolder program;
    const auto source = sampleDataDir().parent_path();
    FileUtil::CopyDirectory((source / "sampledata").string(), (program.path / "sampledata").string());
    for (const char* const folder : {"assets", "templates"})
        std::filesystem::create_symlink(source / folder, program.path / folder);
    Folders::program = program.path;
    const LogCapture log(Logger::levelWarning);
    // The untouched copy has to be without faults and warnings, or the lines counted below could
    // come from the samples.
    EXPECT_EQ(useSampleFiles(), "");
    EXPECT_THAT(log.lines(), testing::IsEmpty());
    program.write("sampledata/cab_table/QuestDatas/Mine.csv.txt", "id\n");
    program.write("sampledata/cab_table/QuestDatas/Rift.csv.txt", "a copy");
    program.write("sampledata/cab_table/ChrTable_Mine.csv", "id\nBear\n");
    EXPECT_THAT(useSampleFiles(), testing::EndsWith("Mine.csv.txt has two endings, so nobody reads it\n"));
    // Times(1) asks for exactly one such line, so a file must not be named twice in one start.
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("Rift.csv.txt has two endings")).Times(1));
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("ChrTable_Mine.csv is not read")).Times(1));
    // Rift.csv.txt and ChrTable_Mine.csv still lie there at the next start, and yet the returned
    // text is empty: those two are a matter for the log.
    std::filesystem::remove(program.path / "sampledata/cab_table/QuestDatas/Mine.csv.txt");
    EXPECT_EQ(useSampleFiles(), "");
}

// All quests of such a file, or what people say, would be gone without a word.
TEST(SampleFiles, NameThoseThatSpreadsheetsWriteInAnotherForm) {
    TestEngine engine;
    const TempFolder program;
    FileUtil::CopyDirectory((sampleDataDir().parent_path() / "sampledata").string(),
                            (program.path / "sampledata").string());
    Folders::program = program.path;
    const LogCapture log;
    // Puts one file into another form, starts, and writes the old text back before it returns, so
    // that each case below shows its own fault and not that of the one before.
    const auto faultsWith = [&](const std::string& name, const std::string& text) {
        const std::string file = "sampledata/" + name, before = program.read(file);
        program.write(file, text);
        const std::string faults = useSampleFiles();
        program.write(file, before);
        return faults;
    };
    using testing::HasSubstr;
    program.write("sampledata/cab_table/LiveEvents/.gitkeep", ""); // it keeps an empty folder
    EXPECT_THAT(faultsWith("cab_table/QuestDatas/Rift.csv", ""),
                testing::AllOf(HasSubstr("Rift.csv is empty"), testing::Not(HasSubstr(".gitkeep"))));
    // A lone \r ends each line here, without any \n.
    EXPECT_THAT(faultsWith("cab_table/FieldInfoTable.csv", "field,type\rVillage,Battle_Field\r"),
                HasSubstr("Its lines end as on old machines"));
    EXPECT_THAT(faultsWith("localdata/QuestDescTable.csv", "id\tKorean\n1\t안녕\n"),
                HasSubstr("Tabs divide its cells"));
    // The length is given because the text is full of zero bytes and would end at the first one:
    // two bytes of byte order mark and five letters of two bytes each make 12.
    const std::string utf16("\xFF\xFEi\0d\0\t\0a\0\n\0", 12);
    // c_str() lets the comparison stop at the first zero byte, so the words have to stand before
    // any such byte of the file.
    EXPECT_THAT(faultsWith("cab_table/QuestDatas/Rift.csv", utf16).c_str(), // as it is printed
                HasSubstr("Its letters are those of UTF-16"));
    // The row is the third line and "0,5" its fourth cell, hence 3,D. The quotes keep it one cell,
    // and without its comma it reads 05.
    EXPECT_THAT(faultsWith("cab_table/RewardDatas/Ranks.csv", "id\nSpoils\n,Item,WolfPelt,\"0,5\",1,1\n"),
                HasSubstr("Ranks.csv RewardData 3,D errorValue:0,5 counts as 05"));
}

} // namespace
} // namespace game
