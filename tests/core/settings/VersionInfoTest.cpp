#include "core/settings/VersionInfo.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/settings/BuildTestSetting.h"
#include "core/text/TextFile.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// A file that is gone after the test.
struct TemporaryFile {
    ~TemporaryFile() { std::filesystem::remove(path); }
    const std::string path =
        testing::TempDir() + testing::UnitTest::GetInstance()->current_test_info()->name() + ".txt";
};

TEST(VersionInfo, IsReadFromAnObjectOrIsJustTheBuildCode) {
    EXPECT_EQ(VersionInfo::Parse("1234\n")->ToString(), "1.0.0 (1234\n)");
    const auto info = VersionInfo::Parse(R"({"version": "2.1.0", "buildCode": "77"})");
    EXPECT_EQ(info->ToString(), "2.1.0 (77)");
    EXPECT_EQ(info->baseBuildCode, "1");
    EXPECT_TRUE(VersionInfo::None.IsNone());
    EXPECT_EQ(VersionInfo::None.ToString(), "0.0.0 (0)");
}

TEST(VersionInfo, AFileThatCannotBeReadIsNamedWithThePlace) {
    const TemporaryFile file;
    EXPECT_EQ(VersionInfo::ReadFile(file.path), nullptr);

    writeTextFile(file.path, "\xEF\xBB\xBF{\n\"version\" 2}");
    LogCapture log;
    EXPECT_EQ(VersionInfo::ReadFile(file.path), nullptr);
    ASSERT_EQ(log.lines().size(), 3u);
    EXPECT_EQ(log.lines()[1], file.path + ": Unexpected character. Line 2, position 11.");
}

TEST(BuildTestSetting, LivesInItsFile) {
    const TemporaryFile file;
    BuildTestSetting::path = file.path;
    EXPECT_EQ(BuildTestSetting::instance(), nullptr);
    EXPECT_FALSE(std::filesystem::exists(file.path));

    BuildTestSetting::Save([](BuildTestSetting& setting) {
        setting.buildStage = BuildStage::HOLLY;
        setting.platform = Platform::Android;
    });
    const std::string json =
        R"({"buildStage":"HOLLY","buildCode":0,"platform":"Android","marketType":"None"})";
    EXPECT_EQ(readTextFile(file.path), json);

    LogCapture log;
    ASSERT_NE(BuildTestSetting::instance(), nullptr);
    EXPECT_EQ(BuildTestSetting::instance()->buildStage, BuildStage::HOLLY);
    EXPECT_THAT(log.lines(), ElementsAre("## BuildTestSetting.txt " + json));

    BuildTestSetting::Clear();
    EXPECT_FALSE(std::filesystem::exists(file.path));
    EXPECT_EQ(BuildTestSetting::instance(), nullptr);
    BuildTestSetting::Clear();
}

TEST(BuildTestSetting, AFileThatCannotBeReadIsReadAgainNextTime) {
    const TemporaryFile file;
    BuildTestSetting::path = file.path;
    LogCapture log;
    writeTextFile(file.path, R"({"buildStage": "ELM"})");
    EXPECT_EQ(BuildTestSetting::instance(), nullptr);
    EXPECT_THAT(log.lines()[1], HasSubstr(file.path + ": Error converting value ELM"));
    writeTextFile(file.path, R"({"buildCode": 5})");
    EXPECT_EQ(BuildTestSetting::instance()->buildCode, 5);
    BuildTestSetting::Clear();
}

} // namespace
} // namespace game
