#pragma once

#include <algorithm>
#include <cstdint>

#include "data/framework/DataTable.h"

namespace game {

// A table with a row for each rank of items. Ranks above the highest one share its row.
template <class DataType>
class RankTable : public DataTable<DataType, int32_t> {
public:
    int32_t maxRank = 0;

    void OnPostLoadData(bool loadFromTable) override {
        maxRank = 0;
        for (const DataType* row : this->GetAll()) maxRank = std::max(maxRank, row->rank);
        DataTable<DataType, int32_t>::OnPostLoadData(loadFromTable);
    }

protected:
    // Null for a rank without a row.
    const DataType* rowOf(int32_t rank) const { return this->Get(std::min(rank, maxRank)); }
};

} // namespace game
