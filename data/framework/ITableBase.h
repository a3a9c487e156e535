#pragma once

#include <string>
#include <typeindex>

#include "sync/ISyncObject.h"

namespace game {

class ITableSource;

// What the registry (Data.h) holds: rows by key (DataTable.h), a single record (KeyValueTable.h) or a table
// with a form of its own. Filled by one thread, then read by all.
class ITableBase : public ISyncObjectNullable {
public:
    // Stands for the source files that the table was made from, as its loader's calcHash gives it. Empty for
    // a table from the binary pack.
    std::string hash;

    virtual void Load(ITableSource&) {}

    // Builds what the table derives from its rows. Runs after every load and after every patch that the table
    // got; loadFromTable tells that it came from its source files. The tables before it in the registry are
    // ready by then.
    virtual void OnPostLoadData(bool /*loadFromTable*/) {}

    // Runs before the table is written as JSON.
    virtual void OnPreSave() {}

    // Whether the table's content is consistent. It logs what is not.
    virtual bool CheckTableError() const { return true; }

    // The type of its rows; its own type when it is a single record.
    virtual std::type_index GetDataType() const = 0;
};

} // namespace game
