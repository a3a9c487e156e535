#pragma once

#include <string_view>

namespace game {

// Takes what a build of the game's data reports.
class IBuildLogger {
public:
    virtual ~IBuildLogger() = default;
    virtual void RequestLog(std::string_view category, std::string_view msg) = 0;
};

// Passes errors in the game's data on to whoever collects them.
class BuildResultLogger {
public:
    // Null unless a build tool sets its own. Set it before anything is loaded.
    static IBuildLogger* Logger;

    // Logs an error when nobody collects.
    static void Send(std::string_view category, std::string_view msg);
};

} // namespace game
