/*
 * Turns the signals that end a program into one flag, which stays set.
 */
#include "server/running/Interruption.h"

#include <atomic>
#include <csignal>

namespace game {

static std::atomic<bool> interrupted = false;

void Interruption::await() {
    const auto interrupt = [](int) { interrupted = true; };
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, interrupt);
    // signal returns the former handler, so SIGHUP stays ignored under nohup.
    if (std::signal(SIGHUP, interrupt) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    std::signal(SIGPIPE, SIG_IGN);
}

bool Interruption::hasCome() {
    return interrupted;
}

} // namespace game
