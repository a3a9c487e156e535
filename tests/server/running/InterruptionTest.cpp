/*
 * Checks in child processes which signals end the server in order and which it outlives; the exit
 * code carries the answer, as nothing else comes back from there.
 */
#include "server/running/Interruption.h"

#include <gtest/gtest.h>

#include <csignal>

#include "core/log/ProgramLog.h"

namespace game {
namespace {

// Raises the signal, in a process of its own. Gives 1 when it was heard.
int endAfter(int signal) {
    Interruption::await();
    std::raise(signal);
    return Interruption::hasCome() ? 1 : 0;
}

TEST(Interruption, EndsInOrderWithItsTerminal) {
    // The disposition is set before await(), as a terminal or nohup would leave it to the program.
    EXPECT_EXIT(std::signal(SIGHUP, SIG_DFL); std::_Exit(endAfter(SIGHUP)), testing::ExitedWithCode(1), "");
    // An ignored SIGHUP has to stay ignored: raise() then does nothing and the code is 0.
    EXPECT_EXIT(std::signal(SIGHUP, SIG_IGN); std::_Exit(endAfter(SIGHUP)), testing::ExitedWithCode(0), "")
        << "it was started to outlive that";
}

TEST(Interruption, GoesOnWithoutTheReaderOfItsLog) {
    const auto log = [] {
        int ends[2];
        if (pipe(ends) != 0) return 2;
        dup2(ends[1], STDOUT_FILENO);
        // With no reading end left, each write to the output raises SIGPIPE, which by default
        // would end the process before it gives 0.
        close(ends[0]);
        Interruption::await();
        ProgramLog().printLine({}, "Hunter has come", Logger::levelInfo, 0);
        return Interruption::hasCome() ? 1 : 0;
    };
    EXPECT_EXIT(std::_Exit(log()), testing::ExitedWithCode(0), "");
}

} // namespace
} // namespace game
