/*
 * Reads groups of store entries, links the units of each into a chain by their order, and finds a
 * unit by its store id. Only the ids and orders are read and synced; the links and each unit's
 * groupId are worked out anew in OnPostLoadData. The index points into the groups' unit vectors,
 * so these must not be sorted or resized afterwards without running it again.
 */
#include "data/store/StoreTable_Group.h"

#include <algorithm>

#include "core/log/Logger.h"
#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

void chain(StoreData_Group& group) {
    // Orders 30, 10, 20 become 10, 20, 30. Units of equal order keep the sequence in which they
    // were read.
    std::ranges::stable_sort(group.units, {}, &StoreData_GroupUnit::order);
    StoreData_GroupUnit* previous = nullptr;
    for (StoreData_GroupUnit& unit : group.units) {
        unit.groupId = group.groupId;
        // Both are cleared because a unit's child is set only in the next round: the last one
        // would otherwise keep a link from an earlier load.
        unit.parentStoreId = unit.childStoreId = {};
        if (previous) {
            unit.parentStoreId = previous->storeid;
            previous->childStoreId = unit.storeid;
        }
        previous = &unit;
    }
}

} // namespace

bool StoreData_GroupUnit::cells(CSVCells& c) {
    c(storeid);
    if (storeid.empty()) return false;
    c(order);
    return true;
}

void StoreData_GroupUnit::sync(ISynchronizer& s) {
    s.sync("storeid", storeid);
    s.sync("order", order);
}

bool StoreData_Group::cells(CSVCells& c) {
    c(groupId);
    c.nextLines(units);
    return groupId != 0;
}

void StoreData_Group::sync(ISynchronizer& s) {
    s.sync("groupId", groupId);
    s.sync("units", units);
}

const StoreData_GroupUnit* StoreTable_Group::findGroupUnit(std::string_view storeId) const {
    const auto* const unit = groupUnitDic_.find(storeId);
    return unit ? *unit : nullptr;
}

void StoreTable_Group::OnPostLoadData(bool loadFromTable) {
    groupUnitDic_.clear();
    for (StoreData_Group* group : datas) {
        if (group->units.size() < 2) continue;
        chain(*group);
        for (const StoreData_GroupUnit& unit : group->units) {
            // The first unit with a store id stays in the index. A repeated one is logged, but
            // remains in its own group's chain.
            if (groupUnitDic_.contains(unit.storeid)) {
                Logger::Error("Error_ StoreGroup : " + unit.storeid);
            } else {
                groupUnitDic_[unit.storeid] = &unit;
            }
        }
    }
    DataTable::OnPostLoadData(loadFromTable);
}

} // namespace game
