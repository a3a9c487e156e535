/*
 * Collects trace lines under names that are switched on. A name in the table is on, and an empty
 * list means that it is not recording, so the order is toggle, start, log, end.
 */
#include "core/log/StepLog.h"

#include "core/log/Logger.h"

namespace game {

Dictionary<std::string, std::vector<std::string>> StepLog::logTable;

bool StepLog::toggle(std::string_view name) {
    if (logTable.remove(name)) return false;
    logTable.add(std::string(name), {});
    return true;
}

void StepLog::start(std::string_view name) {
    // The first line makes the list non-empty, which log() tests for. Starting again drops the
    // earlier lines.
    if (std::vector<std::string>* lines = logTable.find(name)) *lines = {"Start"};
}

void StepLog::end(std::string_view name, bool logToLogger) {
    std::vector<std::string>* lines = logTable.find(name);
    if (!lines) return;
    if (logToLogger) Logger::Log(makeTableString(name, *lines));
    lines->clear();
}

std::string StepLog::makeTableString(std::string_view name, const std::vector<std::string>& list) {
    std::string table = format("<<{0}>>", name);
    for (const std::string& line : list) table += '\n' + line;
    return table;
}

} // namespace game
