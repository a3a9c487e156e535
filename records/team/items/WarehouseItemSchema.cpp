/*
 * Ties an item to a character's storage: the stored copy is built with the item's id and owner 0,
 * and char_id is synced after the base fields.
 */
#include "records/team/items/WarehouseItemSchema.h"

#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

WarehouseItemSchema::WarehouseItemSchema(uint64_t char_id, const ItemSchemaBase& item)
    : ItemSchemaBase(item.Id, 0), char_id(char_id) {
    CopyFrom(item);
}

void WarehouseItemSchema::doSync(ISynchronizer& s) {
    ItemSchemaBase::doSync(s);
    s.sync("char_id", char_id);
}

RowCondition WarehouseItemSchema::BuildCharWhere(uint64_t char_id) {
    return Column("char_id") == char_id;
}

} // namespace game
