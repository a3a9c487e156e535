#pragma once

#include "core/text/Format.h"
#include "data/framework/CSVTableSync.h"
#include "data/framework/IDataTable.h"
#include "data/framework/LoaderBase.h"

namespace game {

namespace internal {

// How the rows of one table are read, whatever their type.
struct CsvRows {
    const std::type_info& type;
    CSVRecords::NewRow create;
    decltype(&CSVRecords::readLines) read;
    std::string (*keyText)(const IData<>& row);

    template <class T>
    static CsvRows of(decltype(&CSVRecords::readLines) read) {
        return {typeid(typename T::Row), &CSVRecords::newRow<typename T::Row>, read, &keyTextOf<T>};
    }
    template <class T>
    static std::string keyTextOf(const IData<>& row) {
        return toText(dynamic_cast<const IData<typename T::Key>&>(row).GetId());
    }
};

// Moves the rows into the table. The first row of a key wins, and the others are logged.
void addRows(std::vector<std::unique_ptr<IData<>>> rows, const std::string& name, IDataTable& table,
             std::string (*keyText)(const IData<>& row));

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
    std::vector<std::unique_ptr<IData<>>> rows;
    std::string text = textProvider("cab_table", name + ".csv");
    if (!text.empty()) {
        for (auto& row : CSVTableSync<typename T::Row>(std::move(text), onException).Datas) {
            rows.push_back(std::move(row));
        }
    }
    internal::addRows(std::move(rows), name, *table, &internal::CsvRows::keyTextOf<T>);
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
