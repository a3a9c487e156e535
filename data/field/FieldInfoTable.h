#pragma once

#include <string>

#include "core/generic/Exception.h"
#include "data/framework/DataTable.h"

namespace game {

// When and by whom a field can be entered.
class FieldInfoData : public IData<std::string> {
public:
    std::string id;         // the field's
    float duration = 10800; // of one run, in seconds
    float cooltime = 86400; // between runs
    bool pkField = false;   // players fight each other

    std::string GetId() const override { return id; }
    void sync(ISynchronizer&) override { throw NotImplementedException(); }
};

class FieldInfoTable : public DataTable<FieldInfoData, std::string> {};

} // namespace game
