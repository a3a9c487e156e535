/*
 * Finds the set bonuses that a character's worn items earn. FindSetBuff takes the lowest
 * strengthening, tier and grade over the equipment slots and the lowest strengthening over the
 * cash accessories. Each minimum is then added to the hundred of its type, which gives the id of
 * the row to look up.
 */
#include "data/items/sets/ItemSetBuffTable.h"

#include <algorithm>
#include <limits>

#include "core/text/NumberText.h"
#include "data/characters/ChrData.h"
#include "data/csv/CSVCells.h"
#include "data/items/ItemData.h"
#include "data/items/ItemSlotType.h"
#include "records/team/items/ItemSchema.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

using enum ItemSlotType;

constexpr std::array equipment = {Equip_Boots, Equip_Arm,    Equip_Body,  Equip_Weapon, Equip_Shield,
                                  Acc_Ring,    Acc_Necklace, Acc_Earring, Acc_Belt};
constexpr std::array cashAccessories = {Acc_Ring_cash_1, Acc_Necklace_cash_1, Acc_Earring_cash_1,
                                        Acc_Belt_cash_1, ACC_Bracelet_cash_1};

// The last item of the slot counts.
const ItemSchema* itemIn(ItemSlotType slot, const std::vector<std::shared_ptr<ItemSchema>>& equips) {
    for (std::size_t i = equips.size(); i-- > 0;) {
        const ItemSchema* const item = equips[i].get();
        // Items without data are passed over, so callers may read data() of the result unchecked.
        if (item && item->data() && item->data()->slot == slot) return item;
    }
    return nullptr;
}

// P is compared as B, wherever P itself stands in the order of the enum.
GradeType countedGrade(GradeType grade) {
    return grade == GradeType::P ? GradeType::B : grade;
}

} // namespace

void ItemSetBuffData::SetId(int32_t value) {
    // The reverse of GetId: 207 becomes type 200 and key 7.
    key = value % 100;
    type = Type{value / 100 * 100};
}

bool ItemSetBuffData::cells(CSVCells& c) {
    c(type);
    std::string level = toText(key); // a number, or the name of a grade
    c(level);
    // Only reading parses the cell. A text that is not a number is taken as a grade name, and the
    // value of that grade becomes the key.
    if (c.reading() && !tryParse(level, key)) {
        key = static_cast<int32_t>(EnumUtil<GradeType>::Parse(level, true));
    }
    c.multi(buffs, 5, [&](SkillBuffUnit& unit) {
        c(unit.abilityType);
        c(unit.amount, Amount::ZeroPoint);
        return !unit.empty();
    });
    // Key 0 makes no row, since FindSetBuff uses 0 for a missing piece.
    return key != 0;
}

void ItemSetBuffData::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("key", key);
    s.sync("buffs", buffs);
}

ItemSetBuffTable::FindBuffResult ItemSetBuffTable::FindSetBuff(
    const ChrData& chrData, const std::vector<std::shared_ptr<ItemSchema>>& equips) const {
    constexpr int32_t most = std::numeric_limits<int32_t>::max();
    // The minima start high so that the first piece sets them. A grade above URS would still count
    // as URS.
    FindBuffResult found{most, GradeType::URS, most, most};
    for (const ItemSlotType slot : equipment) {
        // Without this skip, the empty shield slot would hold such a class at 0 in everything.
        if (slot == Equip_Shield && !chrData.needShield()) continue;
        const ItemSchema* const item = itemIn(slot, equips);
        found.strengthen = std::min<int32_t>(found.strengthen, item ? item->strengthen : 0);
        found.tier = std::min<int32_t>(found.tier, item ? item->tier : 0);
        found.grade = std::min(found.grade, item ? countedGrade(item->data()->grade) : GradeType::None);
    }
    for (const ItemSlotType slot : cashAccessories) {
        const ItemSchema* const item = itemIn(slot, equips);
        found.cashaccstr = std::min<int32_t>(found.cashaccstr, item ? item->strengthen : 0);
    }
    // Pieces strengthened by 7, 5 and 9 give 5, so the row asked for is 105.
    found.strengthenBuff = GetStrengthenBuff(found.strengthen);
    found.gradeBuff = GetGradeBuff(found.grade);
    found.tierBuff = GetTierBuff(found.tier);
    found.cashaccstrBuff = GetCashAccStrBuff(found.cashaccstr);
    return found;
}

bool ItemSetBuffTable::HasSetBuff(ItemSetBuffData::Type type) const {
    return std::ranges::any_of(GetAll(), [type](const ItemSetBuffData* row) { return row->type == type; });
}

} // namespace game
