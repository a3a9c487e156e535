#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/containers/Maybe.h"

namespace game {
class CSVWriter;
class IDataTable;
class ISyncObjectNullable;
class ITableBase;
} // namespace game

// What the loaders do with files and bytes, whatever the type of the table.
namespace game::TableFiles {

// The digests of the files of an asset folder, in the order of their names.
std::string calcHash(std::vector<std::string> files, std::string_view bundleName = "cab_table");

void readSegment(std::span<const uint8_t> segment, ITableBase& table);
std::vector<uint8_t> writeSegment(const ITableBase& table);

// A data file on its way to and from the disk, through the codec of data files if so wanted. Opening gives
// the very same bytes.
std::vector<uint8_t> seal(std::vector<uint8_t> file, std::string_view name, bool fileShield);
std::span<const uint8_t> open(std::span<const uint8_t> file, std::string_view name, bool fileShield);

// The object in a field file. Throws when there is none.
std::shared_ptr<ISyncObjectNullable> readField(const std::string& path);

// Exports go to "CustomAssetBundles/table" below the working folder.

// Takes the header line over from the file that is there, else leaves it empty.
void WriteHeader(CSVWriter& writer, const std::string& path);
using HeaderWriter = std::function<void(CSVWriter& writer, const std::string& path)>;
// Writes each row through its Write, the table of sequences by race. Gives the path, absent when the file
// already held the same text. Throws for rows that write nothing, and leaves the file as it is.
Text WriteCsv(const IDataTable& table, const std::string& tableName,
              const HeaderWriter& writeHeader = &WriteHeader);
// The same through each row's `sync`.
Text WriteCsvSync(const IDataTable& table, const std::string& tableName);

// Replaces the table's JSON text, the one in the override folder if there is one.
void writeJson(const std::string& tableName, const std::string& text);

// Gives a sub-folder a file "key.json" for each of the rows, by key and text, and nothing else. Throws, and
// leaves all files as they were, when one cannot be written or its name is empty or leads elsewhere.
void writeJsonRows(const std::string& folder, const std::string& subFolderName,
                   const std::vector<std::pair<std::string, std::string>>& rows);

} // namespace game::TableFiles
