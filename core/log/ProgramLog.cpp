/*
 * Writes each line with the local time and its level's name, and flushes it at once.
 */
#include "core/log/ProgramLog.h"

#include <chrono>
#include <cstdio>
#include <ctime>

namespace game {

static std::string timeNow() {
    using namespace std::chrono;
    const auto now = system_clock::now();
    const std::time_t second = system_clock::to_time_t(now);
    std::tm local{};
    // Fills a structure of the caller's own, as several threads may log at the same time.
    localtime_r(&second, &local);
    char text[32];
    const std::size_t length = std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", &local);
    // The time structure has no milliseconds, so they come from the clock's count: 1700000003007
    // leaves 7, printed as "007".
    const auto rest = duration_cast<milliseconds>(now.time_since_epoch()).count() % 1000;
    return format("{0}.{1:000}", std::string_view(text, length), rest);
}

void ProgramLog::printLine(std::string_view, std::string_view str, int32_t level, uint32_t) {
    const char* const name = level >= Logger::levelError     ? "ERROR"
                             : level == Logger::levelWarning ? "WARNING"
                             : level == Logger::levelInfo    ? "INFO"
                                                             : "DEBUG";
    const std::string line = timeNow() + " " + name + " " + std::string(str) + "\n";
    std::FILE* const channel = level >= Logger::levelWarning ? stderr : stdout;
    // The finished line goes out in one call, so that lines from several threads do not mix.
    std::fwrite(line.data(), 1, line.size(), channel);
    std::fflush(channel);
}

} // namespace game
