/*
 * Starts Xvfb as a child process and learns from a pipe which display number it took.
 */
#include "tests/support/TestDisplay.h"

#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <string>

namespace game {

TestDisplay::TestDisplay() {
    int numbers[2];
    if (pipe(numbers) != 0) return;
    server_ = fork();
    if (server_ == 0) {
        // The child inherits this end of the pipe, also through execlp.
        const std::string end = std::to_string(numbers[1]);
        close(numbers[0]);
        prctl(PR_SET_PDEATHSIG, SIGTERM); // also when the program breaks off
        execlp("Xvfb", "Xvfb", "-displayfd", end.c_str(), "-screen", "0", "1280x720x24", "-noreset",
               "-nolisten", "tcp", nullptr);
        _exit(127);
    }
    // While the parent held this end open, read would never see the end of a pipe whose child had
    // failed.
    close(numbers[1]);
    std::string number;
    // "99\n" gives DISPLAY ":99".
    for (char digit = 0; read(numbers[0], &digit, 1) == 1 && digit != '\n';) number += digit;
    close(numbers[0]);
    if (!number.empty()) setenv("DISPLAY", (":" + number).c_str(), 1);
}

TestDisplay::~TestDisplay() {
    if (server_ <= 0) return;
    kill(server_, SIGTERM);
    waitpid(server_, nullptr, 0);
}

} // namespace game
