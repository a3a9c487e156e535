// What the server's replies change when the player combines materials.
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "messages/craft/CraftItem.h"
#include "state/growth/ItemCombining.h"

namespace game {
namespace {

using namespace NetMsg;

// Applies the result without a notice, since the window shows it.
void combined(TeamInfo& mine, const CombineItem& asked, const CombineItem::Result& reply) {
    if (asked.useBoost) {
        mine.inventory.takeMaterial(ItemCombining::boostItem(), ItemCombining::triesOf(asked.materials));
    }
    for (const auto& each : reply.removed) {
        if (each) mine.inventory.takeMaterial(each->type(), each->num);
    }
    Session::instance()->applyReward(reply.reward.get(), {.showGetItem = false});
    Session::fireInventoryModified();
}

const Replies combining(combined);

} // namespace
} // namespace game
