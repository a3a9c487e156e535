// Characters who play together.
#include "server/subjects/social/Parties.h"

#include "battle/world/BattleWorld.h"
#include "data/field/FieldData.h"
#include "messages/party/Party.h"
#include "messages/party/PartyInvitations.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/social/Invitations.h"

namespace game {
namespace {

using namespace NetMsg;

const CharacterState<Pace> searchPace("partysearchpace"); // members hear each time who comes and goes

void create(Player& player, const PartyCreate& request) {
    keepPace(player, searchPace);
    player.server.parties.create(player, request.option);
}

const CharacterState<Pace> invitationPace("partypace");

// Whether the player fights where clients have no list of invitations. They ask him in each pause, over all
// that he fights with, so friends of his enemies would invite him all the time.
bool isInGuildMatch(const Player& player) {
    return player.battle && player.battle->world().fieldData.type == BattleType::GlobalMoba;
}

void invite(Player& player, const PartyInvite& request) {
    Player* const whom = player.server.findPlayer(request.targetId);
    require(whom != nullptr, "player.offline");
    // Of a guild that is invited many have a party, and hear nothing.
    require(!player.server.parties.isTaken(*whom), "party.hisparty");
    require(!isInGuildMatch(*whom), "match.busy");
    keepPace(player, invitationPace);
    if (!mayInvite(player, *whom)) {
        PartyInviteRejectUser::Notify message;
        message.byOption = true;
        message.targetName = whom->team->Name();
        return player.push(message);
    }
    player.server.parties.invite(player, *whom);
}

void join(Player& player, const PartyJoin& request, PartyJoin::Result& reply) {
    reply.expired = !player.server.parties.join(player, request.partyId);
}

// Clients leave their own party by 0. By its number they decline an invitation: on a slow line perhaps only
// after the player has accepted another one to the same party.
void leave(Player& player, const PartyLeave& request) {
    Parties& parties = player.server.parties;
    if (request.partyId != parties.idFor(player)) parties.leave(player, request.partyId);
}

void withdraw(Player& player, const PartyInviteCancel& request) {
    player.server.parties.withdraw(player, request.targetId);
}
void ban(Player& player, const PartyBan& request) {
    player.server.parties.ban(player, request.teamId);
}
void setMaster(Player& player, const PartySetMaster& request) {
    player.server.parties.setMaster(player, request.teamId);
}

// The others' arrows lead on from there, too.
void passTrigger(Player& player, const ActivateTrigger& request) {
    ActivateTrigger::Notify news;
    news.teamId = player.team->Id();
    news.triggerIndex = request.triggerIndex;
    std::vector<Player*> others = player.server.parties.membersWith(player);
    std::erase_if(others, [&](const Player* each) { return each->battle != player.battle; });
    pushToAll(others, news);
}

const Answers parties(create, invite, join, leave, withdraw, ban, setMaster, passTrigger);

} // namespace
} // namespace game
