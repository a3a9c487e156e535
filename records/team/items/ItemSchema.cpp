/*
 * Makes up an item for display, with a fresh id.
 */
#include "records/team/items/ItemSchema.h"

#include "core/ids/Uid.h"

namespace game {

std::shared_ptr<ItemSchema> ItemSchema::createTmp(int32_t itemType) {
    auto item = std::make_shared<ItemSchema>(Uid::genUnique(), 0);
    item->type = itemType;
    item->flag = 1; // no ItemFlag: just no plain item
    item->tier = 1;
    // Grade 3 means 3 + 1 = 4 slots, one for each option.
    item->optionSlotGrade = 3;
    item->option0 = item->option1 = item->option2 = item->option3 = 1;
    return item;
}

} // namespace game
