/*
 * Registers the messages for the growth of items and runes with the binder. Each request is bound
 * together with its Result, 15 pairs and so 30 types in all. A Result is nested in its request but
 * is a type of its own, so a new request needs both names here.
 */
#include "messages/growth/IdentifyItem.h"
#include "messages/growth/InheritItem.h"
#include "messages/growth/ItemOptions.h"
#include "messages/growth/OldGrowth.h"
#include "messages/growth/RestoreItem.h"
#include "messages/growth/StrengthenItem.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindGrowthMessages(SerializerBinder& binder) {
    binder.bind<StrengthenItem, StrengthenItem::Result, StrengthenItemMulti, StrengthenItemMulti::Result>();
    binder.bind<AddOptionToItem, AddOptionToItem::Result>();
    binder.bind<DeleteOptionFromItem, DeleteOptionFromItem::Result, ItemSlotAdds, ItemSlotAdds::Result>();
    binder.bind<RestoreItemByStone, RestoreItemByStone::Result>();
    binder.bind<RestoreItemByItems, RestoreItemByItems::Result>();
    binder.bind<IdentifyItem, IdentifyItem::Result, ReidentifyItem, ReidentifyItem::Result>();
    binder.bind<RegradeItem, RegradeItem::Result>();
    binder.bind<InheritItem, InheritItem::Result>();
    binder.bind<LevelUpItem, LevelUpItem::Result, PromoteItem, PromoteItem::Result>();
    binder.bind<CreateRune, CreateRune::Result, UpgradeRune, UpgradeRune::Result>();
}

} // namespace game
