#pragma once

#include <string>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "data/framework/KeyValueTable.h"

namespace game {

// What the names of items end with that are sold in shops. Item rows have a fixed list of their own.
class ItemPostfixTable : public KeyValueTable {
public:
    List<std::string> postfix;
    JSON_MEMBERS(postfix)

    // The longest first.
    std::vector<std::string> PostfixList() const;

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
