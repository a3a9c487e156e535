#include "data/loading/CsvLoader.h"

#include "core/log/Logger.h"
#include "data/framework/Data.h"

namespace game::internal {

namespace {

CSVRecords::Rows readFile(const std::string& path, const CsvRows& rows) {
    std::string text = Data::textProvider("cab_table", path);
    if (text.empty()) return {};
    return (CSVRecords{rows.type, path}.*rows.read)(std::move(text), Data::onException, rows.create);
}

} // namespace

void logDuplicate(const std::string& table, const std::string& key) {
    Logger::Error(format("[{0}] Key is duplicated {1}", table, key));
}

void addCsvFile(const std::string& name, IDataTable& table, const CsvRows& rows) {
    for (auto& row : readFile(name + ".csv", rows)) rows.add(table, name, std::move(row));
}

void addCsvFile(const std::string& name, IDataTable& table, const CsvRows& rows, const std::string& path) {
    for (auto& row : readFile(path, rows)) {
        row->tblpath = path;
        rows.add(table, name, std::move(row));
    }
}

} // namespace game::internal
