#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/containers/Maybe.h"

namespace game {

// One line of a table's source, read cell by cell.
class ITableLineData {
public:
    virtual ~ITableLineData() = default;

    // Where the cell that was read last stands, for messages: "PetTable 12,C".
    virtual std::string lastPosition() const = 0;
    // The line's number in its source, from 0.
    virtual int32_t line() const = 0;
    // The index of the next cell.
    virtual int32_t column() const = 0;
    // The next cell's text. Past the last cell it is empty, however often it is read. The text stays as long
    // as the source.
    virtual std::string_view Next() = 0;
    // The text of any cell, absent where the line has none.
    virtual Text getAt(int32_t v) const = 0;
};

} // namespace game
