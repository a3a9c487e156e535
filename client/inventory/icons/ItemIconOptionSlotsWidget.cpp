/*
 * Shows on an icon how many options an item may hold and which of those places are taken. A bare
 * slot grade is first put into a blank ItemSchemaBase, so both ways in end in one loop over the
 * places.
 */
#include "client/inventory/icons/ItemIconOptionSlotsWidget.h"

#include "client/ui/helpers/EngineHelper.h"
#include "data/framework/Data.h"
#include "data/growth/ItemUpgradeTable.h"
#include "engine/templates/Authored.h"
#include "records/team/items/ItemSchemaBase.h"

namespace game {

AUTHORED(ItemIconOptionSlot, Component, fill)
AUTHORED(ItemIconOptionSlotsWidget, Component, several(4, slots))

void ItemIconOptionSlot::Set(bool active, bool hasOption) {
    object()->setActive(active);
    EngineHelper::setActive(fill, active && hasOption);
}

void ItemIconOptionSlotsWidget::Set(OptionSlotNum slotNum) {
    ItemSchemaBase empty;
    empty.optionSlotGrade = static_cast<uint8_t>(slotNum);
    Set(empty);
}
void ItemIconOptionSlotsWidget::Set(const ItemSchemaBase& item) {
    // The grade sets how many places are active: with a maximum of 2, places 0 and 1 are on, 2 and
    // 3 off.
    const int32_t max = Data::LoadedTable<ItemUpgradeTable>().getMaxOptionNum(item.optionSlotGrade);
    for (int32_t i = 0; i < std::ssize(slots); ++i) {
        const bool taken = item.GetOption(i) > 0;
        if (slots[i]) slots[i]->Set(i < max, taken);
    }
}

} // namespace game
