#pragma once

#include <map>
#include <memory>
#include <string_view>
#include <vector>

#include "records/base/DbIndexAttribute.h"
#include "records/base/OperToolFormatAttribute.h"

namespace game {

// What the servers' database has to know of a record class besides its fields. Record classes declare it in
// `static DbTable dbTable()`; one that adds to its base starts with the base's:
//
//     DbTable TeamTable::dbTable() {
//         DbTable table = SchemaBase::dbTable();
//         table.indexes.push_back({.Unique = false, .Indexes = {"userNid"}});
//         return table;
//     }
struct DbTable {
    std::vector<std::string_view> keys; // the columns of the primary key, when the program gives their values
    std::string_view generatedKey;      // the primary key, when the database generates it
    std::vector<DbIndexAttribute> indexes;
    std::map<std::string_view, std::string_view> columnTypes; // of columns that their field does not tell
    std::map<std::string_view, std::shared_ptr<const OperToolFormatAttribute>> displayFormats;
};

} // namespace game
