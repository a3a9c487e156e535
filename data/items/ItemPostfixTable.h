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
    const std::vector<std::string>& PostfixList() const { return postfixList_; }

    void OnPostLoadData(bool loadFromTable) override;

protected:
    void doSync(ISynchronizer& s) override;

private:
    std::vector<std::string> postfixList_;
};

} // namespace game
