// What the server's replies change when the character makes something.
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "messages/craft/CraftItem.h"

namespace game {
namespace {

using namespace NetMsg;

using Spent = List<std::shared_ptr<MaterialSchema>>;

// Materials are taken by kind and number, not by the id of a stack; null entries are skipped.
void spend(Inventory& bag, const Spent& removed) {
    for (const auto& each : removed) {
        if (each) bag.takeMaterial(each->subId, each->num);
    }
}

void add(Inventory& bag, const List<std::shared_ptr<ItemSchema>>& made) {
    for (const auto& each : made) {
        if (each) bag.addItem(each);
    }
}

// Also answers testers, who ask in another way.
void crafted(TeamInfo& mine, const NetMsgBase&, const CraftItem::Result& reply) {
    // What was spent goes first, then just one form of gain is booked: a reward wins over a single
    // material, and that wins over the list of items.
    spend(mine.inventory, reply.removed);
    if (reply.reward) {
        Session::instance()->applyReward(reply.reward.get());
    } else if (reply.addedMaterial) {
        mine.inventory.addMaterial(reply.addedMaterial->subId, reply.addedMaterial->num);
    } else {
        add(mine.inventory, reply.addedItems);
    }
    mine.team.SetJobExp(reply.job, reply.exp);
    // Comes after the bag and the job experience have changed, so that listeners read the new
    // state.
    Session::fireInventoryModified();
    ShortcutSlotDataMgr::refreshSlotUI();
}

void remade(TeamInfo& mine, const SpecialCraftItem&, const SpecialCraftItem::Result& reply) {
    spend(mine.inventory, reply.removed);
    // Whole items are removed by their own id, unlike the materials above.
    for (const uint64_t id : reply.deleteItems) mine.inventory.removeItem(id);
    add(mine.inventory, reply.rewardItems);
    Session::fireInventoryModified();
}

// Being a namespace-scope object, it hands over both handlers during static initialisation.
const Replies crafts(crafted, remade);

} // namespace
} // namespace game
