#pragma once

#include <memory>
#include <string>

#include "tests/support/RecordBytes.h"
#include "tests/support/data/CSVLines.h"

namespace game {

// Adds the row of a line to a table, after it went there and back in both of its forms.
template <class Table>
const typename Table::Row& addLine(Table& table, const std::string& line) {
    using Row = typename Table::Row;
    auto row = std::make_unique<Row>(*roundTrip(*csvRoundTrip<Row>(line)));
    const Row& added = *row;
    table.Add(std::move(row));
    return added;
}

} // namespace game
