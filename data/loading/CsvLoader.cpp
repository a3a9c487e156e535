/*
 * Reads the text of a CSV file into rows and hands them one by one to the add function of CsvRows,
 * which knows their real type. A row whose key is taken ends in logDuplicate.
 */
#include "data/loading/CsvLoader.h"

#include "core/log/Logger.h"
#include "data/csv/MisreadCells.h"
#include "data/framework/Data.h"

namespace game::internal {

namespace {

// Hands on each row of the file, with its place.
template <class Add>
void readFile(const std::string& path, const CsvRows& rows, Add add) {
    std::string text = Data::textProvider("cab_table", path);
    // An empty text adds no rows and logs nothing here.
    if (text.empty()) return;
    // The caller's member pointer picks the reader, for single lines or for rows of several.
    auto found = (CSVRecords{rows.type, path}.*rows.read)(std::move(text), Data::onException, rows.create);
    for (std::size_t i = 0; i < found.size(); ++i)
        add(std::move(found[i]), {path, MisreadCells::areTold ? MisreadCells::linesOfRows.at(i) : 0});
}

} // namespace

void logDuplicate(const std::string& table, const std::string& key, const RowPlace& place) {
    Logger::Error(format("[{0}] Key is duplicated {1}", table, key));
    if (place.line != 0)
        Logger::Error(format("\tthe one in {0}, line {1}, is left out", place.file, place.line));
}

void addCsvFile(const std::string& name, IDataTable& table, const CsvRows& rows) {
    readFile(name + ".csv", rows, [&](std::unique_ptr<CSVTableData> row, const RowPlace& place) {
        rows.add(table, name, std::move(row), place);
    });
}

void addCsvFile(const std::string& name, IDataTable& table, const CsvRows& rows, const std::string& path) {
    readFile(path, rows, [&](std::unique_ptr<CSVTableData> row, const RowPlace& place) {
        // Set before the row is moved away.
        row->tblpath = path;
        rows.add(table, name, std::move(row), place);
    });
}

} // namespace game::internal
