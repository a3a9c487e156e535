/*
 * Sends developers' lines along two separate paths. Void, Debug, Warning and Error pass the level
 * and ENABLED tests in write, get their prefix and reach the Logger through print. File looks at
 * FILE_LOG alone, puts the time in front and goes through ResourceSaver to the disk.
 */
#include "client/app/log/DebugLogWriter.h"

#include <chrono>

#include "client/app/log/ResourceSaver.h"
#include "core/log/Logger.h"
#include "engine/device/Application.h"

namespace game::Debugger {

using Clock = std::chrono::steady_clock;
static const Clock::time_point start = Clock::now();

const std::string& Configure::NAME() {
    return Application::name;
}

std::string LogWriter::GetPrefixAppFormat(std::string_view typeName) {
    return "#" + Configure::NAME() + "# - " + std::string(typeName) + " :: ";
}

void LogWriter::print(LogLevel level, const std::string& line) {
    switch (level) {
        case LogLevel::Error:
            return Logger::Error(line);
        case LogLevel::Warning:
            return Logger::Warning(line);
        default:
            // Void and Debug both land here, so the tag in the text is what tells them apart.
            return Logger::Info(line);
    }
}

// --- The file ---

void LogWriter::File(std::string_view message) {
    if (Configure::FILE_LOG) writeFile(ToTimeStamp() + " " + std::string(message));
}
void LogWriter::writeFile(const std::string& line) {
    ResourceSaver::WriteLog(line);
}

double LogWriter::GetTimeStamp() {
    return std::chrono::duration<double>(Clock::now() - start).count();
}
std::string LogWriter::ToTimeStamp() {
    return format("[{0:0.0000}]", GetTimeStamp());
}

} // namespace game::Debugger
