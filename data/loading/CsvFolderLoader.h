#pragma once

#include "data/loading/CsvLoader.h"
#include "data/loading/FolderLoader.h"

namespace game {

namespace internal {

// The base of the loaders whose table is made of several CSV files. Rows may span several lines and know the
// file that they are from. A file that cannot be read is logged, and the others still load.
template <class T>
class CsvFolderLoader : public FolderLoader<T> {
public:
    using FolderLoader<T>::FolderLoader;

    std::unique_ptr<ITableBase> loadFromRawFiles() override {
        auto table = std::make_unique<T>();
        this->readFiles(".csv", "## Error on loading " + this->name() + " : ", [&](const std::string& path) {
            addCsvFile(this->name(), *table, CsvRows::of<T>(&CSVRecords::readMultiLine), path);
        });
        return table;
    }
};

} // namespace internal

// The quests.
template <class T>
class Data::QuestTableLoader final : public internal::CsvFolderLoader<T> {
public:
    explicit QuestTableLoader(std::string name)
        : internal::CsvFolderLoader<T>(std::move(name), "QuestDatas") {}

    // Writes all of them into one file.
    Text saveRawData(const ITableBase& table, const std::string& tableName) const override {
        return TableFiles::WriteCsv(dynamic_cast<const T&>(table), tableName);
    }
};

// What can be won. It is not written back.
template <class T>
class Data::RewardTableLoader final : public internal::CsvFolderLoader<T> {
public:
    explicit RewardTableLoader(std::string name)
        : internal::CsvFolderLoader<T>(std::move(name), "RewardDatas") {}

    Text saveRawData(const ITableBase&, const std::string&) const override { return {}; }
};

} // namespace game
