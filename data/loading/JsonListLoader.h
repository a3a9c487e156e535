#pragma once

#include "core/json/JsonSerialize.h"
#include "core/text/Format.h"
#include "data/loading/FolderLoader.h"

namespace game {

// A table with a JSON file for each row, all in one sub-folder. A file that cannot be read is logged, and the
// others still load.
template <class T>
class Data::JsonListLoader final : public internal::FolderLoader<T> {
    using Row = typename T::Row;

public:
    using internal::FolderLoader<T>::FolderLoader;

    std::unique_ptr<ITableBase> loadFromRawFiles() override {
        auto table = std::make_unique<T>();
        this->readFiles(".json", "## Error on loading JsonListLoader : ", [&](const std::string& path) {
            auto row = JsonSerialize::deserializeFromJson<Row>(textProvider("cab_table", path));
            if (!row) throw FormatException("Parsing Error");
            table->Add(std::move(row));
        });
        return table;
    }

    // Replaces all files of the sub-folder and gives the folder that it is in.
    Text saveRawData(const ITableBase& table, const std::string&) const override {
        std::vector<std::pair<std::string, std::string>> rows;
        for (const Row* row : dynamic_cast<const T&>(table).GetAll()) {
            rows.emplace_back(toText(row->GetId()), JsonSerialize::serializeBriefly(*row, true));
        }
        std::string folder = FileSystemDataProvider::getFolder("cab_table");
        TableFiles::writeJsonRows(folder, this->subFolderName_, rows);
        return folder;
    }
};

} // namespace game
