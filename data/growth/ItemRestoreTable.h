#pragma once

#include <cstdint>
#include <vector>

#include "data/framework/DataTable.h"
#include "data/framework/SyncObjectData.h"

namespace game {

class ItemSchemaBase;

// How much durability items of one rank give back to the item that they are used up for.
class ItemRestoreData : public SyncObjectData<int32_t> {
public:
    int32_t rank = 0;
    std::vector<int32_t> valuesByGrade; // by GradeType

    int32_t GetId() const override { return rank; }
    void SetId(int32_t value) override { rank = value; }
    bool isValid() const override { return rank != 0; }
    void sync(ISynchronizer& s) override;
};

class ItemRestoreTable : public DataTable<ItemRestoreData, int32_t> {
public:
    // 0 for what is no material.
    int32_t GetRestoreValue(const ItemSchemaBase& restoreMaterial) const;
};

} // namespace game
