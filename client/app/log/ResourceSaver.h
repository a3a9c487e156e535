#pragma once

#include <fstream>
#include <string_view>

namespace game::Debugger {

// The file of the debug log, in the player's data folder. Each run begins it anew; what cannot be written is
// lost.
class ResourceSaver {
public:
    static constexpr const char* LOG_FILE_NAME = "default_debug.log";

    // Opens the file unless it is open.
    static void SetupLogFile();
    // A line that is on the disk at once.
    static void WriteLog(std::string_view message);
    static void CloseLog() { file_.close(); }

private:
    inline static std::ofstream file_;
};

} // namespace game::Debugger
