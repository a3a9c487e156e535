#pragma once

#include "core/json/JsonSerialize.h"
#include "core/json/UnknownKeys.h"
#include "core/log/Logger.h"
#include "data/csv/MisreadCells.h"
#include "data/framework/IDataTable.h"
#include "data/loading/LoaderBase.h"

namespace game {

namespace internal {

// What an author has written into a table without any effect: a default counts in its place.
template <class T>
void tellUnknownKeys(const std::string& path, const std::string& json, const T& read) {
    const std::string unknown = MisreadCells::areTold ? unknownKeys(json, read) : "";
    if (!unknown.empty()) Logger::Warning(format("{0} has names that nobody reads:{1}", path, unknown));
}

} // namespace internal

template <class T>
std::unique_ptr<T> Data::loadJson(const std::string& path) {
    const std::string text = textProvider("cab_table", path);
    std::unique_ptr<T> table;
    try {
        if (!text.empty()) table = JsonSerialize::parseJson<T>(text);
        if (!table && !text.empty()) Logger::Error("No table can be read from " + path);
        if (table) internal::tellUnknownKeys(path, text, *table);
    } catch (const JsonException& e) {
        Logger::Error(format("No table can be read from {0}: {1}", path, e.what()));
    }
    if (!table) return std::make_unique<T>();
    if constexpr (std::derived_from<T, IDataTable>) {
        for (const IData<>* row : table->IDataTable::GetAll()) {
            if (!row) throw FormatException(path + " has a key without a row.");
        }
    }
    return table;
}

// A table that is one JSON text, PetTable.txt for a PetTable. What the text lacks is as the table's
// constructor made it.
template <class T>
class Data::JsonLoader final : public Data::LoaderBase<T, void> {
public:
    using Data::LoaderBase<T, void>::LoaderBase;

    std::string path() const { return this->name() + ".txt"; }
    std::vector<std::string> files() const override { return {path()}; }
    std::unique_ptr<ITableBase> loadFromRawFiles() override { return loadJson<T>(path()); }

    // Writes the table that is registered.
    Text saveRawData(const ITableBase&, const std::string& tableName) const override {
        T* const table = dynamic_cast<T*>(Data::GetTable(typeid(T)));
        if (!table) throw InvalidOperationException(this->name() + " is not loaded.");
        table->OnPreSave();
        TableFiles::writeJson(tableName, JsonSerialize::serializeToJson(*table, true));
        return path();
    }
};

} // namespace game
