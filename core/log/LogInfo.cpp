/*
 * Keeps the list of living log categories: each adds itself when made and removes itself when
 * destroyed.
 */
#include "core/log/LogInfo.h"

namespace game {

namespace {

std::vector<LogInfo*>& logInfos() {
    // Made on first use, so static categories can register from any file.
    static std::vector<LogInfo*> infos;
    return infos;
}

} // namespace

LogInfo::LogInfo(std::string name, int32_t flag, std::vector<std::string> tags)
    : name(std::move(name)), tags(std::move(tags)), logFlagBySelf(flag) {
    logInfos().push_back(this);
}

LogInfo::~LogInfo() {
    std::erase(logInfos(), this);
}

const std::vector<LogInfo*>& LogInfo::GetLogInfos() {
    return logInfos();
}

} // namespace game
