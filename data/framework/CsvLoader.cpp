/*
 * Fills a table from CSV text. readFile fetches the text and lets the reader named in CsvRows make
 * the rows, which addRows then moves into the table one by one.
 */
#include "data/framework/CsvLoader.h"

#include "core/log/Logger.h"

namespace game::internal {

namespace {

CSVRecords::Rows readFile(const std::string& path, const CsvRows& rows) {
    std::string text = Data::textProvider("cab_table", path);
    // No text means no rows and no report, so the table just stays empty.
    if (text.empty()) return {};
    return (CSVRecords{rows.type, path}.*rows.read)(std::move(text), Data::onException, rows.create);
}

void addRows(CSVRecords::Rows rows, const std::string& name, IDataTable& table, const CsvRows& type) {
    std::vector<std::unique_ptr<IData<>>> datas;
    datas.reserve(rows.size());
    for (auto& row : rows) datas.emplace_back(dynamic_cast<IData<>*>(row.release()));
    internal::addRows(std::move(datas), name, table, type.keyText);
}

} // namespace

void addRows(std::vector<std::unique_ptr<IData<>>> rows, const std::string& name, IDataTable& table,
             std::string (*keyText)(const IData<>& row)) {
    for (auto& row : rows) {
        // Rows added earlier in this loop count too: of the keys 5, 7, 5 the third is logged and
        // dropped.
        if (table.FindSameId(*row)) {
            Logger::Error(format("[{0}] Key is duplicated {1}", name, keyText(*row)));
        } else {
            table.Add(std::move(row));
        }
    }
}

void addCsvFile(const std::string& name, IDataTable& table, const CsvRows& rows) {
    addRows(readFile(name + ".csv", rows), name, table, rows);
}

void addCsvFile(const std::string& name, IDataTable& table, const CsvRows& rows, const std::string& path) {
    CSVRecords::Rows read = readFile(path, rows);
    // Has to come before addRows, which takes the rows away.
    for (auto& row : read) row->tblpath = path;
    addRows(std::move(read), name, table, rows);
}

} // namespace game::internal
