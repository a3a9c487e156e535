#pragma once

#include "core/text/Format.h"
#include "data/framework/CSVTableSync.h"
#include "data/framework/DataTable.h"
#include "data/loading/LoaderBase.h"

namespace game {

namespace internal {

// Where a row stands, for reports; none without a line.
struct RowPlace {
    std::string_view file;
    int32_t line = 0;
};

void logDuplicate(const std::string& table, const std::string& key, const RowPlace& place);

// Moves a row into the table. The first row of a key wins, and the others are logged.
template <class T>
void addRow(T& table, const std::string& name, std::unique_ptr<typename T::Row> row,
            const RowPlace& place = {}) {
    DataTable<typename T::Row, typename T::Key>& rows = table;
    const IData<typename T::Key>& keyed = *row;
    if (rows.Get(keyed.GetId())) {
        logDuplicate(name, toText(keyed.GetId()), place);
    } else {
        rows.Add(std::move(row));
    }
}

// How the rows of one table are read and added, whatever their type.
struct CsvRows {
    const std::type_info& type;
    CSVRecords::NewRow create;
    decltype(&CSVRecords::readLines) read;
    void (*add)(IDataTable& table, const std::string& name, std::unique_ptr<CSVTableData> row,
                const RowPlace& place);

    template <class T>
    static CsvRows of(decltype(&CSVRecords::readLines) read) {
        return {typeid(typename T::Row), &CSVRecords::newRow<typename T::Row>, read, &addTo<T>};
    }
    template <class T>
    static void addTo(IDataTable& table, const std::string& name, std::unique_ptr<CSVTableData> row,
                      const RowPlace& place) {
        using Row = typename T::Row;
        addRow(static_cast<T&>(table), name, std::unique_ptr<Row>(static_cast<Row*>(row.release())), place);
    }
};

// Adds the rows of the table's file, or of one of its files, which the rows then remember.
void addCsvFile(const std::string& name, IDataTable& table, const CsvRows& rows);
void addCsvFile(const std::string& name, IDataTable& table, const CsvRows& rows, const std::string& path);

// The base of the loaders of tables that are one CSV file.
template <class T>
class CsvFileLoader : public Data::LoaderBase<T, typename T::Row> {
public:
    using Data::LoaderBase<T, typename T::Row>::LoaderBase;

    std::vector<std::string> files() const override { return {this->name() + ".csv"}; }
    Text saveRawData(const ITableBase& table, const std::string& tableName) const override {
        return TableFiles::WriteCsv(dynamic_cast<const T&>(table), tableName);
    }
};

} // namespace internal

template <class T>
std::unique_ptr<T> Data::loadCsv(const std::string& name) {
    auto table = std::make_unique<T>();
    internal::addCsvFile(name, *table, internal::CsvRows::of<T>(&internal::CSVRecords::readLines));
    return table;
}

template <class T>
std::unique_ptr<T> Data::loadCsvMultiLine(const std::string& name) {
    auto table = std::make_unique<T>();
    internal::addCsvFile(name, *table, internal::CsvRows::of<T>(&internal::CSVRecords::readMultiLine));
    return table;
}

template <class T>
std::unique_ptr<T> Data::loadCsvSync(const std::string& name) {
    auto table = std::make_unique<T>();
    std::string text = textProvider("cab_table", name + ".csv");
    if (text.empty()) return table;
    const auto report = [&](TableException e) {
        e.path = name + ".csv";
        onException(e);
    };
    CSVTableSync<typename T::Row> rows(std::move(text), report);
    for (auto& row : rows.Datas) internal::addRow(*table, name, std::move(row));
    return table;
}

// A table with a line for each row: `std::make_unique<Data::CsvLoader<PetTable>>("PetTable")` reads
// PetTable.csv.
template <class T>
class Data::CsvLoader final : public internal::CsvFileLoader<T> {
public:
    using internal::CsvFileLoader<T>::CsvFileLoader;
    std::unique_ptr<ITableBase> loadFromRawFiles() override { return loadCsv<T>(this->name()); }
};

// One whose rows span several lines.
template <class T>
class Data::CsvMultiLineLoader final : public internal::CsvFileLoader<T> {
public:
    using internal::CsvFileLoader<T>::CsvFileLoader;
    std::unique_ptr<ITableBase> loadFromRawFiles() override { return loadCsvMultiLine<T>(this->name()); }
};

// One whose rows take their cells through their `sync`.
template <class T>
class Data::CsvSyncLoader final : public internal::CsvFileLoader<T> {
public:
    using internal::CsvFileLoader<T>::CsvFileLoader;
    std::unique_ptr<ITableBase> loadFromRawFiles() override { return loadCsvSync<T>(this->name()); }

    Text saveRawData(const ITableBase& table, const std::string& tableName) const override {
        return TableFiles::WriteCsvSync(dynamic_cast<const T&>(table), tableName);
    }
};

} // namespace game
