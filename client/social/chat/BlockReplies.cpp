/*
 * Changes the player's block list once the server has replied, with the id from the reply and the
 * name from the request; blocking also removes the whispers with that team.
 */
#include "client/net/Replies.h"
#include "client/social/chat/WhisperManager.h"
#include "messages/friends/Friends.h"
#include "state/TeamInfo.h"

namespace game {
namespace {

using namespace NetMsg;

void blocked(TeamInfo& mine, const BlockUserAdd& asked, const BlockUserAdd::Result& reply) {
    mine.blockUserInfo.Add(reply.teamId, asked.teamName);
    WhisperManager::instance().Remove(reply.teamId);
}
void unblocked(TeamInfo& mine, const BlockUserRemove&, const BlockUserRemove::Result& reply) {
    mine.blockUserInfo.Remove(reply.teamId);
}

const Replies blocks(blocked, unblocked);

} // namespace
} // namespace game
