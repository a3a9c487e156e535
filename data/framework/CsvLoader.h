#pragma once

#include "core/log/Logger.h"
#include "data/framework/CSVTable.h"
#include "data/framework/CSVTableMultiLine.h"
#include "data/framework/CSVTableSync.h"
#include "data/framework/LoaderBase.h"

namespace game {

namespace internal {

// Moves the rows into the table. The first row of a key wins, and the others are logged.
template <class T>
void addRows(std::vector<std::unique_ptr<typename T::Row>> rows, const std::string& name, T& table) {
    for (auto& row : rows) {
        const typename T::Key key = row->GetId();
        if (table.ContainsKey(key)) {
            Logger::Error(format("[{0}] Key is duplicated {1}", name, key));
        } else {
            table.Add(std::move(row));
        }
    }
}

// `readRows(path, text)` gives the rows of the table's file.
template <class T, class ReadRows>
std::unique_ptr<T> loadCsvFile(const std::string& name, ReadRows readRows) {
    auto table = std::make_unique<T>();
    const std::string path = name + ".csv";
    std::string text = Data::textProvider("cab_table", path);
    if (!text.empty()) addRows(readRows(path, std::move(text)), name, *table);
    return table;
}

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
    return internal::loadCsvFile<T>(name, [](const std::string& path, std::string text) {
        return CSVTable<typename T::Row>(path, std::move(text), onException).Datas;
    });
}

template <class T>
std::unique_ptr<T> Data::loadCsvMultiLine(const std::string& name) {
    return internal::loadCsvFile<T>(name, [](const std::string& path, std::string text) {
        return CSVTableMultiLine<typename T::Row>(path, std::move(text), onException).Datas;
    });
}

template <class T>
std::unique_ptr<T> Data::loadCsvSync(const std::string& name) {
    return internal::loadCsvFile<T>(name, [](const std::string&, std::string text) {
        return CSVTableSync<typename T::Row>(std::move(text), onException).Datas;
    });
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
