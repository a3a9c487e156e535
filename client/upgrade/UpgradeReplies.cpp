// What the server's replies change in items that the player makes better.
#include "client/collections/CollectionNotifierCache.h"
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "client/widgets/BattlePowerUpHelper.h"
#include "messages/growth/OldGrowth.h"
#include "messages/growth/StrengthenItem.h"
#include "records/team/items/ItemSchema.h"
#include "state/growth/RuneMaking.h"
#include "state/growth/Strengthening.h"

namespace game {
namespace {

using namespace NetMsg;

void strengthened(TeamInfo& mine, const StrengthenItem& asked, const StrengthenItem::Result& reply) {
    if (!reply.item) return;
    const BattlePowerUpHelper powerUp;
    Strengthening{asked.stone, asked.durabledownGuardType}.settle(mine, *reply.item, reply.result);
    const auto item = mine.inventory.findItem(asked.itemId); // none when it was destroyed
    if (item) CollectionNotifierCache::OnAdded(*item, mine);
    Session::onModifiedInventory();
}

void runeMade(TeamInfo& mine, const CreateRune&, const CreateRune::Result& reply) {
    if (!reply.rune || !reply.stoneUsed) return;
    RuneMaking::settle(mine, *reply.stoneUsed, std::make_shared<ItemSchema>(*reply.rune));
    Session::onModifiedInventory();
}

const Replies upgrades(strengthened, runeMade);

} // namespace
} // namespace game
