#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/containers/Maybe.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/DataTable.h"

namespace game {

// A store entry in a group's chain.
class StoreData_GroupUnit {
public:
    std::string storeid; // a row of StoreTable
    int32_t order = 0;

    // These follow from the group when its table is loaded.
    int32_t groupId = 0;
    Text parentStoreId; // the entry before it, absent for the first
    Text childStoreId;  // the entry after it, absent for the last

    bool isParent() const { return parentStoreId.absent(); }

    bool cells(CSVCells& c);
    void sync(ISynchronizer& s);
};

// Store entries that are offered one after the other: the store shows the first that can still be bought.
class StoreData_Group : public CSVTableDataMultiLine, public IData<int32_t> {
public:
    int32_t groupId = 0;
    std::vector<StoreData_GroupUnit> units; // in the order of their chain once the table is loaded

    int32_t GetId() const override { return groupId; }
    void SetId(int32_t value) override { groupId = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class StoreTable_Group : public DataTable<StoreData_Group, int32_t> {
public:
    // Null for an entry that is in no group, or alone in one.
    const StoreData_GroupUnit* findGroupUnit(std::string_view storeId) const;

    void OnPostLoadData(bool loadFromTable) override;

private:
    Dictionary<std::string, const StoreData_GroupUnit*> groupUnitDic_; // by store id
};

} // namespace game
