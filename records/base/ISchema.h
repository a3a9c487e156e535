#pragma once

namespace game {

struct RowCondition;

// A row of the servers' database.
class ISchema {
public:
    virtual ~ISchema() = default;
    // Selects exactly this row of its table.
    virtual RowCondition QueryWhere() const = 0;
};

} // namespace game
