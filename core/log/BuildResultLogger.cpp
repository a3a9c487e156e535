/*
 * Hands a message to the collector if one is set, otherwise logs it as an error, "[category] msg".
 */
#include "core/log/BuildResultLogger.h"

#include "core/log/Logger.h"

namespace game {

IBuildLogger* BuildResultLogger::Logger = nullptr;

void BuildResultLogger::Send(std::string_view category, std::string_view msg) {
    if (Logger) return Logger->RequestLog(category, msg);
    game::Logger::Error(format("[{0}] {1}", category, msg));
}

} // namespace game
