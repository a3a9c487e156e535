/*
 * Checks that a log line leaves the program at once, by putting a pipe in the place of standard
 * output.
 */
#include "core/log/ProgramLog.h"

#include <fcntl.h>
#include <gmock/gmock.h>
#include <unistd.h>

#include "core/tools/FileDescriptor.h"

namespace game {
namespace {

TEST(ProgramLog, LinesWithTimeAndLevelReachAPipeAtOnce) {
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    const FileDescriptor reader(ends[0]), writer(ends[1]);
    // Text still buffered from earlier would otherwise end up in the pipe.
    std::fflush(stdout);
    const FileDescriptor before(dup(STDOUT_FILENO));
    dup2(writer.get(), STDOUT_FILENO);
    ProgramLog().printLine("", "Ready", Logger::levelInfo, 0);
    dup2(before.get(), STDOUT_FILENO);

    char line[64] = "";
    // If nothing has arrived, read returns at once instead of hanging.
    fcntl(reader.get(), F_SETFL, O_NONBLOCK);
    const ssize_t length = read(reader.get(), line, sizeof line);
    EXPECT_THAT(std::string(line, length > 0 ? static_cast<std::size_t>(length) : 0),
                testing::MatchesRegex("20..-..-.. ..:..:..\\.... INFO Ready\n"));
}

} // namespace
} // namespace game
