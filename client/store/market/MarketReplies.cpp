// What the market changes in the player's character.
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "messages/exchange/ExchangeOffers.h"
#include "messages/exchange/ExchangeSearch.h"

namespace game {
namespace {

using namespace NetMsg;

// The number in the reply replaces the held one, so it has to be the new total: with 5 held and 8
// in the reply, the player has 8. takenBack adds instead, so the two calls must not be swapped.
void bought(TeamInfo& mine, const Exchange_Buy&, const Exchange_Buy::Result& reply) {
    if (reply.item) {
        mine.inventory.addItem(reply.item);
    } else if (reply.material) {
        mine.inventory.setMaterial(reply.material->type(), reply.material->num);
    }
    Session::fireInventoryModified();
}

void offered(TeamInfo& mine, const Exchange_Register& asked, const Exchange_Register::Result& reply) {
    // A uid other than 0 means that a single item was offered. The request names it, so the reply
    // is not needed to remove it. With 0 it was a material, and the reply tells what is left.
    if (asked.itemUid != 0) {
        mine.inventory.removeItem(asked.itemUid);
    } else if (reply.remainMaterial) {
        mine.inventory.setMaterial(reply.remainMaterial->type(), reply.remainMaterial->num);
    }
    Session::fireInventoryModified();
}

void takenBack(TeamInfo& mine, const Exchange_Cancel&, const Exchange_Cancel::Result& reply) {
    if (reply.item) {
        mine.inventory.addItem(reply.item);
    } else if (reply.material) {
        // Here the reply holds only the amount that comes back: with 5 held and 3 returned, the
        // sum is 8.
        mine.inventory.addMaterial(reply.material->type(), reply.material->num);
    }
    Session::fireInventoryModified();
}

void collected(TeamInfo&, const Exchange_Withdraw&, const Exchange_Withdraw::Result& reply) {
    Session::instance()->applyReward(reply.reward.get());
}

const Replies market(bought, offered, takenBack, collected);

} // namespace
} // namespace game
