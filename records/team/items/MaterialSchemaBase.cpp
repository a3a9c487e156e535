/*
 * Synchronizes a stack and finds the ItemTable row of its type, cached until the next read.
 */
#include "records/team/items/MaterialSchemaBase.h"

#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "sync/ISynchronizer.h"

namespace game {

void MaterialSchemaBase::doSync(ISynchronizer& s) {
    // Written as false, and ignored after a read.
    bool destroyed = false; // no longer in use
    s.sync("num", num);
    s.sync("expiredTick", expiredTick);
    s.sync("destroyed", destroyed);
    if (s.reading()) data_ = {};
}

const ItemData* MaterialSchemaBase::data() const {
    return data_.Get(ItemType{subId}, Data::GetTable<ItemTable>());
}

} // namespace game
