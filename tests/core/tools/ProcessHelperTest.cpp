#include "core/tools/ProcessHelper.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/generic/Exception.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

using testing::ElementsAre;

TEST(ProcessHelper, RunsAProgramWithoutAShell) {
    EXPECT_EQ(ProcessHelper::run("printf", R"(%s\n "a b" "" $HOME;id \"q\")"), "a b\n\n$HOME;id\n\"q\"\n");
    EXPECT_EQ(ProcessHelper::run("pwd", "", "/"), "/\n");
    EXPECT_EQ(ProcessHelper::run("cat", ""), ""); // there is no input to wait for
    EXPECT_THROW(ProcessHelper::run("/no/such/program", ""), Exception);
}

TEST(ProcessHelper, CollectsBothOutputsHoweverLong) {
    EXPECT_EQ(ProcessHelper::runCmd("echo one; sleep 0.1; echo two >&2; sleep 0.1; printf", "last", "/"),
              "one\nerror>>two\nlast\n");
    const std::string text = ProcessHelper::runCmd("yes | head -n 100000 >&2; yes", "| head -n 100000", "/");
    EXPECT_EQ(text.size(), 100000u * (2 + 9));
}

TEST(ProcessHelper, ParallelProgramReportsItsLinesAndItsEnd) {
    std::vector<std::string> lines;
    {
        const auto process = ProcessHelper::runAsync(
            "cat", "", [&](const std::string& line) { lines.push_back(line); },
            [&] { lines.push_back("end"); });
        EXPECT_TRUE(process->write("one\r\ntwo"));
    }
    EXPECT_THAT(lines, ElementsAre("one", "two", "end"));
}

TEST(ProcessHelper, LogsWhatTheShellDoes) {
    const LogCapture log;
    ProcessHelper::RunProcess({"word=hello", "echo $word", "exit", "echo never"});
    ProcessHelper::RunProcess({"echo broken >&2"});
    EXPECT_THAT(log.lines(),
                ElementsAre("executing word=hello", "executing echo $word", "executing exit",
                            "executing echo never", "hello\n", "executing echo broken >&2", "", "broken\n"));
}

} // namespace
} // namespace game
