#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace game {

// A named category of log lines. Make them at start-up, on the main thread.
class LogInfo {
public:
    LogInfo(std::string name, std::vector<std::string> tags) : LogInfo(std::move(name), 0, std::move(tags)) {}
    LogInfo(std::string name, int32_t flag, std::vector<std::string> tags);
    LogInfo(const LogInfo&) = delete;
    LogInfo& operator=(const LogInfo&) = delete;
    ~LogInfo();

    const std::string name;
    const std::vector<std::string> tags;
    const int32_t logFlagBySelf;
    int32_t logFlagByTag = 0;

    int32_t GetFlag() const { return logFlagBySelf | logFlagByTag; }

    // Every category, in the order in which they were made.
    static const std::vector<LogInfo*>& GetLogInfos();
};

} // namespace game
