// What an exchange changes in the player's character.
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "messages/store/RebuyItem.h"

namespace game {
namespace {

using NetMsg::RebuyItem;

// The old pet or vehicle leaves the team before the reward is applied. showGetItem is off because
// RebuyWindow presents the new one with its own card.
void rebought(TeamInfo& mine, const RebuyItem&, const RebuyItem::Result& reply) {
    if (reply.type == RewardItem::Type::Vehicle) mine.removeVehicle(reply.rebuySourceId);
    if (reply.type == RewardItem::Type::Pet) mine.removePet(reply.rebuySourceId);
    Session::instance()->applyReward(reply.reward.get(), {.showGetItem = false});
}

const Replies rebuys(rebought);

} // namespace
} // namespace game
