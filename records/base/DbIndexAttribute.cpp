/*
 * Builds the SQL text that creates an index from a table's name and the listed columns. BuildDef
 * takes the index's name from BuildName, so the two agree.
 */
#include "records/base/DbIndexAttribute.h"

namespace game {

std::string DbIndexAttribute::BuildName(std::string_view table) const {
    std::string name = "idx_" + std::string(table);
    for (const std::string_view column : Indexes) name.append("_").append(column);
    return name;
}

std::string DbIndexAttribute::BuildDef(std::string_view table) const {
    std::string statement = Unique ? "CREATE UNIQUE INDEX " : "CREATE INDEX ";
    statement.append(BuildName(table)).append(" ON ").append(table);
    // The first column opens the bracket and later ones follow a comma: teamId and subId give "
    // (teamId, subId)". At least one column is needed.
    const char* separator = " (";
    for (const std::string_view column : Indexes) {
        statement.append(separator).append(column);
        separator = ", ";
    }
    return statement + ")";
}

} // namespace game
