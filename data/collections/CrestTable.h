#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "core/json/JsonMembers.h"
#include "data/collections/CrestBingoType.h"
#include "data/framework/KeyValueTable.h"
#include "data/items/ItemType.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

class MonsterInfo;

// A step of what crests cost.
class CrestPrice {
public:
    int32_t crestCount = 0; // where the step ends or begins
    int32_t gold = 0;
    int32_t materialCount = 0; // jewels
    JSON_MEMBERS(crestCount, gold, materialCount)

    void sync(ISynchronizer& s);

    bool operator==(const CrestPrice&) const = default;
};

// The rules of the crest board.
class CrestTable : public KeyValueTable {
public:
    using Price = CrestPrice;

    // A buff of the board as it is shown.
    struct BingoUnit {
        SkillBuffUnit buff;
        CrestBingoType bingoType = CrestBingoType::None;
        int32_t line = 0; // its place among the buffs
    };

    ItemType materialItemType = ItemType{21246}; // CrestJewel_01
    // For so many crests, each step up to its count.
    std::vector<Price> pricesOne = {{1, 100, 1}, {10, 200, 2}, {25, 300, 3}};
    // For all slots but the locked ones, each step from its count of locked slots on.
    std::vector<Price> priceIfImprint = {{0, 1000, 10}, {1, 2000, 15}, {3, 3500, 25},
                                         {5, 5000, 40}, {7, 7000, 60}, {10, 10000, 85}};
    std::vector<SkillBuffUnit> bingoBuff_Amount = defaultBuffs(); // one more for each complete line
    int32_t maxLockedSlot = 0;
    JSON_MEMBERS(materialItemType, pricesOne, priceIfImprint, bingoBuff_Amount, maxLockedSlot)

    // The last step when none fits; null without steps.
    const Price* GetPrice(int32_t crestCount) const;
    const Price* GetPriceIfImprint(int32_t lockedCount) const;

    std::vector<BingoUnit> GetCrestBingoBuffList() const;
    // The same for all kinds of lines.
    const std::vector<SkillBuffUnit>& GetCrestBingoBuffList(CrestBingoType) const { return bingoBuff_Amount; }
    void AddBingoBuffs(std::vector<BingoUnit>& list, CrestBingoType bingoType) const;

    // From the numbers of complete lines of each kind: for those of one kind, or for all.
    void ApplyStaticBuff(MonsterInfo& info, std::span<const int32_t> counts,
                         CrestBingoType bingoType = CrestBingoType::None) const;

protected:
    void doSync(ISynchronizer& s) override;

private:
    static std::vector<SkillBuffUnit> defaultBuffs();
};

} // namespace game
