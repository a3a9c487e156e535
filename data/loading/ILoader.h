#pragma once

#include <span>

#include "core/containers/Maybe.h"
#include "data/framework/Data.h"

namespace game {

// How one table is read from its source files and from the binary pack, and written back. There is one kind
// for each form of source files: CsvLoader.h, JsonLoader.h, JsonListLoader.h, CsvFolderLoader.h,
// FieldLoader.h.
class Data::ILoader {
public:
    virtual ~ILoader() = default;

    // A new table without rows, and one from the source files.
    virtual std::unique_ptr<ITableBase> newTable() const = 0;
    virtual std::unique_ptr<ITableBase> loadFromRawFiles() = 0;

    // The table's part of the binary pack, and a new table from it. Several threads may read parts at once.
    virtual std::unique_ptr<ITableBase> loadBinary(std::span<const uint8_t> segment) const = 0;
    virtual std::vector<uint8_t> saveBinary(const ITableBase& table) const = 0;

    // A text that changes with the content of any source file.
    virtual std::string calcHash() const = 0;

    // The table's name, after which its source files are named too.
    virtual const std::string& name() const = 0;
    virtual std::type_index tableType() const = 0;
    // The type of its rows; void for a single record.
    virtual std::type_index dataType() const = 0;
    // The paths of the source files.
    virtual std::vector<std::string> files() const = 0;

    // For tools that edit tables: writes the table back to source files and tells where. Absent when that
    // would change nothing.
    virtual Text saveRawData(const ITableBase& table, const std::string& tableName) const = 0;
};

} // namespace game
