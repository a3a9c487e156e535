// What players see of each other's characters, wherever they are.
#include "messages/character/Profile.h"
#include "records/team/DetailTeamInfo.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"

namespace game {
namespace {

using namespace NetMsg;

// Answers questions about another character from the account records, so that he need not be
// playing. The card tells whether he is online by looking for him among the players of this
// server. An unknown character leaves the card without an avatar, but has the details refused.
void getCard(Player& player, const GetAvatarGuild& request, GetAvatarGuild::Result& reply) {
    reply.teamId = request.teamId;
    const auto team = player.server.accounts.character(request.teamId);
    if (!team) return;
    reply.avatar = std::make_shared<AvatarGuildSchema>(team->team, nullptr);
    reply.avatar->online = player.server.findPlayer(request.teamId) != nullptr;
    // Last, so that the hash is taken of the finished card, with its online mark.
    reply.avatar->RecalcHash();
}

// Found by id or by name.
void getDetails(Player& player, const GetDetailTeamInfo& request, GetDetailTeamInfo::Result& reply) {
    Accounts& accounts = player.server.accounts;
    // An id of 0 means a search by name; with any other id the name is ignored.
    const auto team = request.id ? accounts.character(request.id) : accounts.character(request.name);
    require(team != nullptr, "character.notfound");
    const DetailTeamInfo::Collections none;
    reply.teamInfo = std::make_shared<DetailTeamInfo>(team->team, none, none, *team->inventory.equips,
                                                      nullptr, Maybe<DetailTeamInfo::AvataFamilyStatus>());
    team->collection.ApplyStaticBuffs(*reply.teamInfo->monsterInfo);
    reply.teamInfo->allowCheckStat = team->options.allowCheckStat;
}

const Answers profiles(getCard, getDetails);

} // namespace
} // namespace game
