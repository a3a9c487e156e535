// Characters who play together.
#include "server/Parties.h"
#include "messages/party/Party.h"
#include "messages/party/PartyInvitations.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"

namespace game {
namespace {

using namespace NetMsg;

// Passes requests about parties on to server.parties, which holds the parties and their rules, and
// relays triggers between members. Here the code finds the invited player by his id, turns results
// into replies and chooses who hears of a trigger.
void invite(Player& player, const PartyInvite& request) {
    Player* const whom = player.server.findPlayer(request.targetId);
    require(whom != nullptr, "player.offline");
    player.server.parties.invite(player, *whom);
}

void join(Player& player, const PartyJoin& request, PartyJoin::Result& reply) {
    // A join that fails is no error here: the client gets an ordinary reply with expired set.
    reply.expired = !player.server.parties.join(player, request.partyId);
}

void leave(Player& player, const PartyLeave& request) {
    player.server.parties.leave(player, request.partyId);
}

// The others' arrows lead on from there, too.
void passTrigger(Player& player, const ActivateTrigger& request) {
    ActivateTrigger::Notify news;
    news.teamId = player.team->Id();
    news.triggerIndex = request.triggerIndex;
    for (Player* const other : player.server.parties.membersWith(player)) {
        // The index is passed on to members in the same battle alone, since it would point to
        // nothing of theirs elsewhere.
        if (other->battle == player.battle) other->push(news);
    }
}

const Answers parties(invite, join, leave, passTrigger);

} // namespace
} // namespace game
