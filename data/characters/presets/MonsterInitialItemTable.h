#pragma once

#include <vector>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/items/ItemType.h"

namespace game {

// A list of items for one class of characters.
class MonsterInitialItemData : public CSVTableData, public IData<RaceType> {
public:
    RaceType raceType;
    std::vector<ItemType> list;

    RaceType GetId() const override { return raceType; }
    void SetId(RaceType value) override { raceType = std::move(value); }
    // The items reach to the first empty cell.
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

// The base of the tables that say what new characters have.
template <class Row>
class MonsterInitialItemTable : public DataTable<Row, RaceType> {
public:
    // Null for a class without a row.
    const std::vector<ItemType>* getItems(const RaceType& raceType) const {
        const Row* const row = this->Get(raceType);
        return row ? &row->list : nullptr;
    }
};

} // namespace game
