#pragma once

#include <string>
#include <vector>

#include "records/base/DbValue.h"

namespace game {

// Which rows of a table the servers select, as the text of a WHERE clause. The text names columns only; each
// value is a "?" in it and bound by the data layer, in their order:
//
//     Column("guildId") == guildId && (Column("hp") == 0 || Column("endTime") <= now)
struct RowCondition {
    std::string text;
    std::vector<DbValue> values;

    bool operator==(const RowCondition&) const = default;

    friend RowCondition operator&&(const RowCondition& a, const RowCondition& b);
    friend RowCondition operator||(const RowCondition& a, const RowCondition& b);
};

// A column to select rows by. Its name is part of the query's text, so it never comes from outside.
class Column {
public:
    explicit consteval Column(const char* name) : name_(name) {}

    RowCondition operator==(const DbValue& value) const { return compare(" = ?", value); }
    RowCondition operator>(const DbValue& value) const { return compare(" > ?", value); }
    RowCondition operator<=(const DbValue& value) const { return compare(" <= ?", value); }
    RowCondition isOneOf(const std::vector<uint64_t>& ids) const { return compare(" = ANY(?)", ids); }

private:
    RowCondition compare(const char* comparison, const DbValue& value) const;

    const char* name_;
};

} // namespace game
