#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "data/patches/ITablePatch.h"

namespace game {
class IDataTable;
class ISyncObject;
class KeyValueTable;
} // namespace game

// Changes the data tables of running clients without a new pack. The server sends what differs between its
// old and new tables,
//
//     notify.buf = TablePatchCreator::BuildBuf(TablePatchCreator::CreatePatch(oldTables, Data::tables));
//
// and each client writes it into its own:
//
//     TablePatchCreator::ApplyPatch(TablePatchCreator::ParsePatch(notify.buf));
namespace game::TablePatchCreator {

using Tables = std::unordered_map<std::type_index, ITableBase*>;
using Patch = std::unique_ptr<ITablePatch>;

// What differs in the tables that both have, in the registry's order. Rows that the new ones lack are not
// mentioned.
std::vector<Patch> CreatePatch(const Tables& oldTables, const Tables& newTables);
// Null when nothing changed.
Patch DoCreatePatch(const ITableBase& oldTable, const ITableBase& newTable);
Patch DoCreatePatchKeyValueTable(const KeyValueTable& oldTable, const KeyValueTable& newTable);
Patch DoCreatePatchDataTable(const IDataTable& oldTable, const IDataTable& newTable);
// Whether both write the same bytes.
bool AreEquals(const ISyncObject& a, const ISyncObject& b);

std::vector<uint8_t> BuildBuf(const std::vector<Patch>& patches);
// Leaves out what is for tables that are not loaded here. Throws for bytes that are no patches.
std::vector<Patch> ParsePatch(std::span<const uint8_t> buf);
Patch DoCreatePatch(const std::string& tableName, std::vector<uint8_t> buf);

// Applies the patches one after the other, each followed by the table's post-load step. One that fails
// throws; those before it stay applied.
void ApplyPatch(const std::vector<Patch>& patches);
// Whether that was done to the tables that are loaded now.
bool HasPatched();

} // namespace game::TablePatchCreator
