/*
 * Turns a log export into CSLogData objects, one for each record with a servertype. read loads the
 * whole file as text, lets CSVRecords split it and hands each event to the callback, and Parse is
 * the same with a callback that collects them.
 */
#include "data/logs/CSLogAnalyzer.h"

#include <algorithm>

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/tools/FileUtil.h"
#include "data/csv/CSVCells.h"
#include "data/framework/CSVRecords.h"

namespace game {

// A brace that is never closed takes all that follows, and the next lines with it.
static bool isCut(const Text& cell) {
    // All three signs are needed: a cell that opens a brace, does not end with one and runs over a
    // line break.
    return cell->starts_with('{') && !cell->ends_with('}') && cell->find('\n') != std::string::npos;
}

bool CSLogData::cells(CSVCells& c) {
    c(servertype);
    // The cells after it are not read then.
    if (servertype.empty()) return false;
    c(serveridx);
    c(type);
    c(subtype);
    c(usernid);
    c(charnid);
    c(charsid);
    c(subnid);
    c(subsid);
    c(tick);
    c(values);
    c(logtime);
    // Listed from the last column to the first, so the search finds the last text that is filled.
    // A brace left open swallows what follows, so that is where it shows. New text columns belong
    // here too.
    const Text* const fromLast[] = {&logtime, &values, &subsid, &subnid, &charsid, &subtype, &type};
    const auto last = std::ranges::find_if(fromLast, [](const Text* each) { return !each->empty(); });
    if (c.reading() && last != std::end(fromLast) && isCut(**last))
        throw FormatException("The line was cut short");
    return true;
}

std::vector<std::unique_ptr<CSLogData>> CSLogAnalyzer::Parse(const std::filesystem::path& path) {
    std::vector<std::unique_ptr<CSLogData>> events;
    // Moving from the event is fine because read makes a new one for each record.
    read(path, [&](CSLogData& event) { events.push_back(std::make_unique<CSLogData>(std::move(event))); });
    return events;
}

void CSLogAnalyzer::read(const std::filesystem::path& path,
                         const std::function<void(CSLogData& event)>& onEvent) {
    const std::string name = path.string();
    const internal::CSVRecords lines{typeid(CSLogData), name, true, true};
    const auto onError = [](const TableException& e) { Logger::Warning(e.position + ": " + e.e); };
    lines.read(FileUtil::readText(path), onError, [&](const CsvParser::Record&, CSVLineReader& reader) {
        CSLogData event;
        if (event.Set(reader)) onEvent(event);
    });
}

} // namespace game
