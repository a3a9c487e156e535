// What the server's replies about competitions change in the player's character.
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "messages/arena/ArenaInfo.h"
#include "messages/showdown/ShowDownSingle.h"

namespace game {
namespace {

using namespace NetMsg;

constexpr RewardDisplay onlyPoints{.showGetItem = false};

// Marks the season that the reply names, not one worked out from the local clock, so the record
// agrees with the server about what is claimed.
void arenaClaimed(TeamInfo& mine, const ArenaInfo_ClaimReward&, const ArenaInfo_ClaimReward::Result& reply) {
    Session::instance()->applyReward(reply.reward.get(), onlyPoints);
    mine.arena.edit().SetClaimed(reply.claimedSeason);
}

void showDownKnown(TeamInfo& mine, const ShowDownSingle_GetInfo&,
                   const ShowDownSingle_GetInfo::Result& reply) {
    // A reply without a record leaves the one already known in place.
    if (reply.showDownSingle) mine.showDownSingle = *reply.showDownSingle;
}
void showDownClaimed(TeamInfo& mine, const ShowDownSingle_ClaimReward&,
                     const ShowDownSingle_ClaimReward::Result& reply) {
    // The reward is applied whether or not the reply brings a new record; the two are independent,
    // and a missing record keeps the old one.
    Session::instance()->applyReward(reply.reward.get(), onlyPoints);
    if (reply.showDown) mine.showDownSingle = *reply.showDown;
}

const Replies competitions(arenaClaimed, showDownKnown, showDownClaimed);

} // namespace
} // namespace game
