/*
 * Splits a failure into separate error entries, with the stack trace last.
 */
#include "data/framework/LogFailure.h"

#include "core/generic/Exception.h"
#include "core/log/Logger.h"

namespace game {

void logFailure(std::string_view what, const std::exception& e) {
    Logger::Error(what);
    Logger::Error(e.what());
    Logger::Error(stackTraceOf(e));
}

} // namespace game
