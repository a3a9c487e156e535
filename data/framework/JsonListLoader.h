#pragma once

#include "core/json/JsonSerialize.h"
#include "data/framework/FileSystemDataProvider.h"
#include "data/framework/KeyText.h"
#include "data/framework/LoaderBase.h"
#include "data/framework/LogFailure.h"

namespace game {

// A table with a JSON file for each row, all in one sub-folder. A file that cannot be read is logged, and the
// others still load.
template <class T>
class Data::JsonListLoader final : public Data::LoaderBase<T, typename T::Row> {
    using Row = typename T::Row;

public:
    JsonListLoader(std::string name, std::string subFolderName)
        : Data::LoaderBase<T, Row>(std::move(name)), subFolderName_(std::move(subFolderName)) {}

    std::vector<std::string> files() const override {
        return FileSystemDataProvider::listFiles("cab_table", subFolderName_, "");
    }

    std::unique_ptr<ITableBase> loadFromRawFiles() override {
        auto table = std::make_unique<T>();
        for (const std::string& path : fileListProvider("cab_table", subFolderName_, ".json")) {
            try {
                auto row = JsonSerialize::deserializeFromJson<Row>(textProvider("cab_table", path));
                if (!row) throw FormatException("Parsing Error");
                table->Add(std::move(row));
            } catch (const std::exception& e) {
                logFailure("## Error on loading JsonListLoader : " + path, e);
            }
        }
        return table;
    }

    // Replaces all files of the sub-folder and gives the folder that it is in.
    Text saveRawData(const ITableBase& table, const std::string&) const override {
        std::vector<std::pair<std::string, std::string>> rows;
        for (const Row* row : dynamic_cast<const T&>(table).GetAll()) {
            rows.emplace_back(keyText(row->GetId()), JsonSerialize::serializeToJson(*row, true, true, true));
        }
        std::string folder = FileSystemDataProvider::getFolder("cab_table");
        TableFiles::writeJsonRows(folder, subFolderName_, rows);
        return folder;
    }

private:
    const std::string subFolderName_;
};

} // namespace game
