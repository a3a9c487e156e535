/*
 * Checks two small settings that are read from text files, and what is logged when a file is
 * malformed. Version info is parsed afresh from a text or file, while the build test setting is
 * reached through a static path and kept once it has been read. Each test therefore sets the path
 * to its own folder and clears the setting at the end.
 */
#include "core/settings/VersionInfo.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/settings/BuildTestSetting.h"
#include "core/tools/FileUtil.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

TEST(VersionInfo, IsReadFromAnObjectOrIsJustTheBuildCode) {
    // A text that is no JSON object becomes the build code whole, line break included, with 1.0.0
    // as the version.
    EXPECT_EQ(VersionInfo::Parse("1234\n")->ToString(), "1.0.0 (1234\n)");
    const auto info = VersionInfo::Parse(R"({"version": "2.1.0", "buildCode": "77"})");
    EXPECT_EQ(info->ToString(), "2.1.0 (77)");
    EXPECT_EQ(info->baseBuildCode, "1");
    EXPECT_TRUE(VersionInfo::None.IsNone());
    EXPECT_EQ(VersionInfo::None.ToString(), "0.0.0 (0)");
}

TEST(VersionInfo, AFileThatCannotBeReadIsNamedWithThePlace) {
    const TempFolder folder;
    const std::string path = folder.path / "file.txt";
    EXPECT_EQ(VersionInfo::ReadFile(path), nullptr);

    FileUtil::writeText(path, "\xEF\xBB\xBF{\n\"version\" 2}");
    LogCapture log;
    EXPECT_EQ(VersionInfo::ReadFile(path), nullptr);
    ASSERT_EQ(log.lines().size(), 3u);
    // The colon is missing: the name with its quotes takes 9 characters, the blank is the 10th,
    // and the 2 is the 11th. The byte order mark before the brace is accepted.
    EXPECT_EQ(log.lines()[1], path + ": Unexpected character. Line 2, position 11.");
}

TEST(BuildTestSetting, LivesInItsFile) {
    const TempFolder folder;
    const std::string path = folder.path / "file.txt";
    BuildTestSetting::path = path;
    EXPECT_EQ(BuildTestSetting::instance(), nullptr);
    EXPECT_FALSE(std::filesystem::exists(path));

    BuildTestSetting::Save([](BuildTestSetting& setting) {
        setting.buildStage = BuildStage::HOLLY;
        setting.platform = Platform::Android;
    });
    // Members that were not set are written too, with their defaults.
    const std::string json =
        R"({"buildStage":"HOLLY","buildCode":0,"platform":"Android","marketType":"None"})";
    EXPECT_EQ(FileUtil::readText(path), json);

    LogCapture log;
    ASSERT_NE(BuildTestSetting::instance(), nullptr);
    EXPECT_EQ(BuildTestSetting::instance()->buildStage, BuildStage::HOLLY);
    // One line for two calls of instance() shows that the file was read once and then kept.
    EXPECT_THAT(log.lines(), ElementsAre("## BuildTestSetting.txt " + json));

    BuildTestSetting::Clear();
    EXPECT_FALSE(std::filesystem::exists(path));
    EXPECT_EQ(BuildTestSetting::instance(), nullptr);
    // Clearing again without a file must do no harm.
    BuildTestSetting::Clear();
}

TEST(BuildTestSetting, AFileThatCannotBeReadIsReadAgainNextTime) {
    const TempFolder folder;
    const std::string path = folder.path / "file.txt";
    BuildTestSetting::path = path;
    LogCapture log;
    FileUtil::writeText(path, R"({"buildStage": "ELM"})");
    EXPECT_EQ(BuildTestSetting::instance(), nullptr);
    EXPECT_THAT(log.lines()[1], HasSubstr(path + ": Error converting value ELM"));
    EXPECT_EQ(log.lines().back(), R"(## BuildTestSetting.txt {"buildStage": "ELM"})");
    FileUtil::writeText(path, R"({"buildCode": 5})");
    // No Clear is needed in between, since a failed read is not remembered. Members missing from
    // the file keep their defaults.
    EXPECT_EQ(BuildTestSetting::instance()->buildCode, 5);
    BuildTestSetting::Clear();
}

} // namespace
} // namespace game
