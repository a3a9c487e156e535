#pragma once

#include <string_view>

#include "data/framework/ITableBase.h"

namespace game {

class ITableLineData;

// A table that is a single record of named values: game parameters, settings, rules. It comes from a JSON
// text or from the binary pack:
//
//     class FatigueParameters : public KeyValueTable {
//     public:
//         int32_t maxPoint = 100;
//         JSON_MEMBERS(maxPoint)
//
//     protected:
//         void doSync(ISynchronizer& s) override { s.sync("maxPoint", maxPoint); }
//     };
class KeyValueTable : public ITableBase {
public:
    void sync(ISynchronizer& s) final { doSync(s); }
    std::type_index GetDataType() const final { return typeid(*this); }

    // Hands every line with a key to setValue.
    void Load(ITableSource& source) final;

protected:
    virtual void doSync(ISynchronizer& s) = 0;
    virtual void setValue(std::string_view /*key*/, ITableLineData& /*lineData*/) {}
};

} // namespace game
