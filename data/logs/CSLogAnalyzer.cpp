#include "data/logs/CSLogAnalyzer.h"

#include "core/log/Logger.h"
#include "core/tools/FileUtil.h"
#include "data/csv/CSVCells.h"
#include "data/framework/CSVTable.h"

namespace game {

bool CSLogData::cells(CSVCells& c) {
    c(servertype);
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
    return true;
}

std::vector<std::unique_ptr<CSLogData>> CSLogAnalyzer::Parse(const std::filesystem::path& path) {
    const auto onError = [](const TableException& e) { Logger::Warning(e.position + ": " + e.e); };
    return std::move(CSVTable<CSLogData>(path.string(), FileUtil::readText(path), true, onError, true).Datas);
}

} // namespace game
