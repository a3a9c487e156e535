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
            rows.emplace_back(toText(row->GetId()), textOf(*row));
        }
        std::string folder = FileSystemDataProvider::getFolder("cab_table");
        TableFiles::writeJsonRows(folder, this->subFolderName_, rows);
        return folder;
    }

private:
    // Without what is zero or absent. But a new row may have something else there, which it would then read
    // back: such a one is written whole.
    static std::string textOf(const Row& row) {
        std::string text = JsonSerialize::serializeToJson(row, true, true, true);
        std::string whole = JsonSerialize::serializeToJson(row, true);
        return JsonSerialize::serializeToJson(*JsonSerialize::parseJson<Row>(text), true) == whole ? text
                                                                                                   : whole;
    }
};

} // namespace game
