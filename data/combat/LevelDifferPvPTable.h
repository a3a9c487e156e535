#pragma once

#include <cstdint>
#include <vector>

#include "core/containers/ContainerExtention.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// A player's rates against others: what the rows of the tables below have in common.
class LevelDifferPvPData : public CSVTableData, public IData<int32_t> {
public:
    std::vector<float> values; // by the other's level

    bool Set(CSVLineReader& reader) override;

protected:
    void syncRow(ISynchronizer& s, const char* levelKey, int32_t& level);
};

// The base of the tables that compare the levels of two players.
template <class Row>
class LevelDifferPvPTable : public DataTable<Row, int32_t> {
public:
    // A player's level without a row takes the highest row, another's level past the end of a row its last
    // value. 1 without rows.
    float GetValue(int32_t selfLv, int32_t targetLv) const {
        const Row* const own = this->Get(selfLv);
        const Row* const row = own ? own : highest_;
        return row ? ContainerExtention::GetClamp(row->values, targetLv) : 1;
    }

    void OnPostLoadData(bool loadFromTable) override {
        highest_ = nullptr;
        for (const Row* row : this->GetAll()) {
            if (!highest_ || row->GetId() > highest_->GetId()) highest_ = row;
        }
        DataTable<Row, int32_t>::OnPostLoadData(loadFromTable);
    }

private:
    const Row* highest_ = nullptr;
};

} // namespace game
