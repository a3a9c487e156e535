/*
 * Binds the crafting requests with their results. SpecialCraftResultUidUnit is left out, being a
 * sync object inside a result and not a message.
 */
#include "messages/craft/CraftItem.h"
#include "messages/craft/ExtractItem.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindCraftMessages(SerializerBinder& binder) {
    binder.bind<CraftItem, CraftItem::Result, SpecialCraftItem, SpecialCraftItem::Result>();
    binder.bind<CombineItem, CombineItem::Result>();
    binder.bind<ExtractItem, ExtractItem::Result>();
}

} // namespace game
