/*
 * Decides which tutorial a character is offered. GetAvailable asks the rows in the table's order,
 * and Check lets a row pass when it is enabled, not yet passed, within its levels and all its
 * conditions hold. Nothing is recorded here, so the same row is offered again until the
 * character's state changes.
 */
#include "data/tutorials/BeginnerTutorialTable.h"

#include <algorithm>

#include "data/csv/CSVCells.h"
#include "data/items/ItemSlotType.h"
#include "records/team/items/ItemSchema.h"
#include "state/TeamInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

bool BeginnerTutorialData::Check(const TeamInfo& teamInfo) const {
    if (disabled || teamInfo.IsTutorialPassed(Id)) return false;
    // Both limits are included: with 5 and 10, levels 5 and 10 still pass. A row that leaves
    // maxLevel at 0 is offered to no level above 0.
    if (teamInfo.level() < minLevel || teamInfo.level() > maxLevel) return false;
    // Without conditions this is true, and the level alone decides.
    return std::ranges::all_of(conditions,
                               [&](Condition condition) { return DoCheckCondition(teamInfo, condition); });
}

bool BeginnerTutorialData::DoCheckCondition(const TeamInfo& teamInfo, Condition condition) {
    switch (condition) {
        case Condition::SkillPoint:
            return teamInfo.getSkillPoint() > 0;
        case Condition::MasteryPoint:
            return teamInfo.getMasteryPoint() > 0;
        case Condition::UnEnhancedEquip:
            return FindUnEnhancedEquipItem(teamInfo) != ItemSlotType::None;
        case Condition::NoVehicle:
            return teamInfo.team.selectedVehicleId == 0;
        case Condition::NoPet:
            return teamInfo.team.selectedPetId == 0;
    }
    // A value outside the cases counts as not met, which keeps its tutorial from being offered.
    return false;
}

ItemSlotType BeginnerTutorialData::FindUnEnhancedEquipItem(const TeamInfo& teamInfo) {
    for (const ItemSlotType slot : {ItemSlotType::Equip_Body, ItemSlotType::Equip_Arm,
                                    ItemSlotType::Equip_Boots, ItemSlotType::Equip_Shield}) {
        const std::shared_ptr<ItemSchema> item = teamInfo.inventory.getEquipItem(slot);
        // Empty slots are skipped, so a character without armour gives None and does not meet
        // UnEnhancedEquip.
        if (item && item->strengthen == 0) return slot;
    }
    return ItemSlotType::None;
}

bool BeginnerTutorialData::cells(CSVCells& c) {
    c(Id);
    c(disabled);
    c(rewardId);
    c(minLevel);
    c(maxLevel);
    c(conditions);
    return Id != TutorialInfoType::None;
}

void BeginnerTutorialData::sync(ISynchronizer& s) {
    s.syncenum("Id", Id);
    s.sync("disabled", disabled);
    s.sync("rewardId", rewardId);
    s.sync("minLevel", minLevel);
    s.sync("maxLevel", maxLevel);
    s.syncenum("conditions", conditions);
}

const BeginnerTutorialData* BeginnerTutorialTable::GetAvailable(const TeamInfo& teamInfo) const {
    for (const BeginnerTutorialData* row : GetAll()) {
        if (row->Check(teamInfo)) return row;
    }
    return nullptr;
}

} // namespace game
