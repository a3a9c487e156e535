/*
 * Keeps a single session, or all clients together, from flooding the log: printLine asks hasRoom,
 * which counts the lines of each minute by a steady clock, and prints only what still fits.
 */
#include "server/ServerLog.h"

#include <chrono>
#include <string>

namespace game {

bool ServerLog::hasRoom(uint32_t sessionIdx, bool& isLast) {
    using namespace std::chrono;
    const std::lock_guard guard(lock_);
    const int64_t now = duration_cast<minutes>(steady_clock::now().time_since_epoch()).count();
    if (std::exchange(minute_, now) != now) {
        lines_.clear();
        ofClients_ = 0;
    }
    // Session 0 is not held to the clients' common allowance.
    if (sessionIdx != 0 && ofClients_ >= mostOfClients) return false;
    int32_t& his = lines_[sessionIdx];
    const int32_t most = sessionIdx == 0 ? mostOfOthers : mostOfClient;
    if (his >= most) return false;
    // The line that uses up an allowance is still printed; isLast makes printLine add its notice
    // after it.
    isLast = ++his == most;
    if (sessionIdx != 0) isLast |= ++ofClients_ == mostOfClients;
    return true;
}

void ServerLog::printLine(std::string_view prefix, std::string_view str, int32_t level, uint32_t sessionIdx) {
    bool isLast = false;
    if (!hasRoom(sessionIdx, isLast)) return;
    ProgramLog::printLine(prefix, str, level, sessionIdx);
    if (isLast)
        ProgramLog::printLine(prefix, "There is more of this than the log has room for in a minute", level,
                              sessionIdx);
}

} // namespace game
