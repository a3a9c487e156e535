#pragma once

#include <cstdint>
#include <vector>

#include "core/values/Amount.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/pets/PetSkillLevelType.h"

namespace game {

// How strong the skills of pets are at one level. Its key is that level.
class PetSkillLevelData : public CSVTableData, public IData<int32_t> {
public:
    int32_t id = 0;
    std::vector<Amount> typeAmounts; // for each PetSkillLevelType

    // Nothing, as a point, for a type without a column.
    const Amount& GetValue(PetSkillLevelType type) const;

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class PetSkillLevelTable : public DataTable<PetSkillLevelData, int32_t> {};

} // namespace game
