#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace game {

class ITableBase;

// What changes in one table, as a server sends it to running clients: see TablePatchCreator.h.
class ITablePatch {
public:
    ITablePatch(std::string tableName, std::vector<uint8_t> buf)
        : TableName(std::move(tableName)), Buf(std::move(buf)) {}
    virtual ~ITablePatch() = default;

    // Changes the table in place, so that everybody who holds it or its rows sees the new values. One
    // that cannot be read throws and changes nothing.
    virtual void Apply(ITableBase& table) const = 0;

    const std::string TableName;
    const std::vector<uint8_t> Buf;
};

} // namespace game
