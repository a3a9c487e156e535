#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/items/GradeType.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

class ChrData;
class ItemSchema;

// A bonus for a character all of whose equipment has reached a level.
class ItemSetBuffData : public CSVTableData, public IData<int32_t> {
public:
    // What must have reached it: the strengthening, the grade or the tier of the equipment, or the
    // strengthening of the accessories that are sold for cash.
    GAME_NESTED_ENUM(Type, None, Strengthen = 100, Grade = 200, Tier = 300, CashAcc = 400)

    Type type{};
    int32_t key = 0; // the level, from 1 to 99
    List<SkillBuffUnit> buffs;

    int32_t GetId() const override { return static_cast<int32_t>(type) + key; }
    void SetId(int32_t value) override;
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class ItemSetBuffTable : public DataTable<ItemSetBuffData, int32_t> {
public:
    // The levels that all pieces have reached, 0 when one is missing, and their rows, null for none.
    struct FindBuffResult {
        int32_t strengthen = 0;
        GradeType grade = GradeType::None;
        int32_t tier = 0;
        int32_t cashaccstr = 0;
        const ItemSetBuffData* strengthenBuff = nullptr;
        const ItemSetBuffData* gradeBuff = nullptr;
        const ItemSetBuffData* tierBuff = nullptr;
        const ItemSetBuffData* cashaccstrBuff = nullptr;

        std::array<const ItemSetBuffData*, 4> rows() const {
            return {strengthenBuff, gradeBuff, tierBuff, cashaccstrBuff};
        }
    };
    // For what a character of that class wears. Classes without a shield need none.
    FindBuffResult FindSetBuff(const ChrData& chrData,
                               const std::vector<std::shared_ptr<ItemSchema>>& equips) const;

    bool HasSetBuff(ItemSetBuffData::Type type) const;
    const ItemSetBuffData* GetStrengthenBuff(int32_t strengthen) const { return Get(strengthen + 100); }
    const ItemSetBuffData* GetGradeBuff(GradeType grade) const {
        return Get(static_cast<int32_t>(grade) + 200);
    }
    const ItemSetBuffData* GetTierBuff(int32_t tier) const { return Get(tier + 300); }
    const ItemSetBuffData* GetCashAccStrBuff(int32_t strengthen) const { return Get(strengthen + 400); }
};

} // namespace game
