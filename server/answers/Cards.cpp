// What players see of others.
#include "messages/character/Profile.h"
#include "records/guild/AvatarGuildSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"

namespace game {
namespace {

using namespace NetMsg;

// Null for a character that does not exist.
void getAvatarGuild(Player& player, const GetAvatarGuild& request, GetAvatarGuild::Result& reply) {
    reply.teamId = request.teamId;
    const auto team = player.server.accounts.character(request.teamId);
    if (!team) return;
    reply.avatar = team->getAvatar();
    reply.avatar->online = player.server.findPlayer(request.teamId) != nullptr;
    reply.avatar->RecalcHash();
}

const Answers cards(getAvatarGuild);

} // namespace
} // namespace game
