/*
 * Checks the switches of the debug log and its file. A line is written only while the log is on
 * and its level is high enough, and a function that makes the text is called only then. The file
 * has a switch of its own, and the first write after a close starts it empty.
 */
#include "client/app/log/DebugLogWriter.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/app/log/ResourceSaver.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Application.h"
#include "engine/device/Folders.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestDevice.h"

namespace game::Debugger {
namespace {

class DebugLogWriterTest : public testing::Test {
protected:
    TestDevice device;
    LogCapture log;
    DebugLogWriterTest() { Application::name = "Game"; }
    // These settings are static and would carry over into the next test, as would the open file.
    ~DebugLogWriterTest() override {
        Application::name.clear();
        Configure::ENABLED = Configure::FILE_LOG = false;
        LogWriter::SetLogLevel(LogLevel::Error);
        ResourceSaver::CloseLog();
    }
};

TEST_F(DebugLogWriterTest, WritesLinesOfItsLevelWhenItIsOn) {
    int asked = 0;
    const auto ask = [&] { return std::to_string(++asked); };
    LogWriter::Error(ask);
    LogWriter::RunOnDebug(ask);
    EXPECT_EQ(asked, 0);

    Configure::ENABLED = true;
    LogWriter::SetLogLevel(LogLevel::Warning);
    LogWriter::Debug(ask);
    // Without arguments the text is not taken as a pattern, so its braces stay.
    LogWriter::Warning("a {0} that is no place");
    LogWriter::Error("{0} of {1}", 2, "three");
    LogWriter::SetLogLevel(LogLevel::Void);
    LogWriter::Void(ask);
    LogWriter::Function("", "m");
    LogWriter::Function("Door", "open {0}", 5);
    // Debug was below the level and did not call ask, so the first number it gives is the 1 of the
    // Void line.
    EXPECT_EQ(log.lines(),
              (std::vector<std::string>{"#Game# - [WARNING] :: a {0} that is no place",
                                        "#Game# - [ERROR] :: 2 of three", "#Game# - [VOID] :: 1",
                                        "#Game# - [DEBUG] :: .m", "#Game# - [DEBUG] :: Door.open 5"}));
}

TEST_F(DebugLogWriterTest, WritesItsFileAnewEachTimeItIsOpened) {
    const auto file = Folders::data / ResourceSaver::LOG_FILE_NAME;
    LogWriter::File("nothing");
    EXPECT_FALSE(std::filesystem::exists(file));

    Configure::FILE_LOG = true;
    LogWriter::File("m");
    LogWriter::File("{0}", 5);
    // Plain text is set off from the time by a space, formatted text is not.
    EXPECT_THAT(FileUtil::readText(file),
                testing::MatchesRegex("\\[[0-9]+\\.[0-9]{4}\\] m\n\\[[0-9.]+\\]5\n"));
    ResourceSaver::CloseLog();
    ResourceSaver::WriteLog("again");
    EXPECT_EQ(FileUtil::readText(file), "again\n");

    ResourceSaver::CloseLog();
    Folders::data /= "missing";
    // The folder does not exist, and a log that cannot be opened must not throw.
    ResourceSaver::WriteLog("lost");
}

} // namespace
} // namespace game::Debugger
