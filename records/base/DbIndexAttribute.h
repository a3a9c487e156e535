#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/generic/Enum.h"

namespace game {

// An index that the servers' database keeps of a table.
struct DbIndexAttribute {
    GAME_NESTED_ENUM(MethodType, btree, hash, gist, gin)

    bool Unique = false;
    std::vector<std::string_view> Indexes; // column names
    MethodType Method = MethodType::btree; // BuildDef leaves it to the database

    std::string BuildName(std::string_view table) const; // "idx_mails_teamId_subId"
    // The statement that creates it: "CREATE UNIQUE INDEX idx_mails_Id ON mails (Id)". The table's name is
    // part of the statement, so it never comes from outside.
    std::string BuildDef(std::string_view table) const;
};

} // namespace game
