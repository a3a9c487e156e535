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
    int32_t selfLv = 0;
    std::vector<float> values; // by the other's level

    int32_t GetId() const override { return selfLv; }
    void SetId(int32_t value) override { selfLv = value; }
    bool Set(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;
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
            if (!highest_ || row->selfLv > highest_->selfLv) highest_ = row;
        }
        DataTable<Row, int32_t>::OnPostLoadData(loadFromTable);
    }

private:
    const Row* highest_ = nullptr;
};

} // namespace game
