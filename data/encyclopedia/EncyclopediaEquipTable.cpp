/*
 * Fills the equipment book and answers its two-level choice, first by class and then by slot.
 * While a row is read, cells copies grade, slot and class flags from the item's row, so that most
 * filtering needs no lookup. BuildSubCategories and GetSubFilters produce the names that BuildList
 * later takes back as its arguments.
 */
#include "data/encyclopedia/EncyclopediaEquipTable.h"

#include "core/definitions/MonsterRaceTypeUtil.h"
#include "data/characters/ChrTable.h"
#include "data/csv/CSVCells.h"
#include "data/framework/Data.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemTable.h"
#include "sync/ISynchronizer.h"

namespace game {

const ItemData* EncyclopediaEquipData::data() const {
    return data_.Get(id, Data::ItemTable());
}

const ItemData* EncyclopediaEquipData::crafted() const {
    return crafted_.Get(craftedId, Data::ItemTable());
}

const ItemData* EncyclopediaEquipData::nolimited() const {
    return nolimited_.Get(noLimitedId, Data::ItemTable());
}

bool EncyclopediaEquipData::cells(CSVCells& c) {
    c(id);
    c(craftedId);
    c(noLimitedId);
    // Only the main item decides whether the row is kept; the other two ids are not checked, so
    // crafted() and nolimited() may give null. The item table must be loaded first.
    const ItemData* const item = Data::GetItemData(id);
    if (!item || item->disabled) return false;
    grade = item->grade;
    slot = item->slot;
    availableRaceTypeFlag = item->getAvailableRacesFlag();
    return true;
}

void EncyclopediaEquipData::sync(ISynchronizer& s) {
    s.syncenum("id", id);
    s.syncenum("craftedId", craftedId);
    s.syncenum("noLimitedId", noLimitedId);
    s.syncenum("grade", grade);
    s.syncenum("slot", slot);
    s.sync("availableRaceTypeFlag", availableRaceTypeFlag);
}

std::vector<std::string> EncyclopediaEquipTable::BuildSubCategories(bool isManager) const {
    std::vector<std::string> heroes;
    if (const ChrTable* const races = Data::ChrTable()) {
        // The names come from the heroes' ids, and isManager decides which heroes GetAllChrs
        // returns.
        for (const ChrData* hero : races->GetAllChrs(isManager)) heroes.push_back(hero->id.rtype());
    }
    return heroes;
}

std::vector<std::string> EncyclopediaEquipTable::GetSubFilters(std::string_view) const {
    using enum ItemSlotType;
    // The same slots for every sub-category, in the order shown here.
    std::vector<std::string> slots;
    for (const ItemSlotType shown :
         {Equip_Boots, Equip_Arm, Equip_Body, Equip_Weapon, Equip_Shield, Acc_Ring, Acc_Necklace, Acc_Earring,
          Acc_Belt, Acc_Ring_cash_1, Acc_Necklace_cash_1, Acc_Earring_cash_1, Acc_Belt_cash_1,
          ACC_Bracelet_cash_1}) {
        slots.push_back(EnumUtil<ItemSlotType>::ToString(shown));
    }
    return slots;
}

IEncyclopediaTable::Entries EncyclopediaEquipTable::BuildList(const std::string& subCategory,
                                                              const std::string& subFilter) const {
    ItemSlotType slot{};
    // An empty filter means every slot, while one that names no slot gives an empty list.
    if (!subFilter.empty() && !EnumUtil<ItemSlotType>::TryParse(subFilter, true, slot)) return {};
    const uint32_t flag = MonsterRaceTypeUtil::GetHeroFlag(subCategory);
    const ChrData* const hero = Data::GetChrData(RaceType(subCategory));
    const auto isFor = [&](const EncyclopediaEquipData& row) {
        // One shared bit is enough: a row with flags 6 passes for a hero with flag 4, since 6 & 4
        // is 4, but not for one with flag 1.
        if (flag != 0) return (row.availableRaceTypeFlag & flag) != 0;
        // Without a flag the item itself is asked, which needs both its row and the hero's.
        const ItemData* const item = row.data();
        return hero && hero->hero() && item && // a class of one's own has no flag
               item->canApplyByRace(*hero) == ApplyResult::Success;
    };
    return select([&](const EncyclopediaEquipData& row) {
        // The slot is compared first, so isFor runs only for rows that pass it.
        return (subFilter.empty() || row.slot == slot) && isFor(row);
    });
}

} // namespace game
